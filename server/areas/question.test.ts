import { expect, test } from 'vitest'
import { api } from '@/api'
import { openablePath } from '@/utils/links'
import { useLocalServer } from '../../tests/local'

useLocalServer()

test.each([
  ['怎么印书', '族谱可以印成纸质书吗？'],
  ['忘了密码', '忘记密码怎么办？'],
  ['优惠券怎么用？', '优惠券怎么用？'],
  ['我的收藏在哪', '在哪里看我的收藏？'],
  ['怎么删除族员', '怎样删除族员或配偶？'],
  ['怎么注销账号', '怎样注销（删除）账号？'],
  ['怎么加配偶', '怎样添加配偶（妻子或丈夫）？'],
  ['怎么加妻子', '怎样添加配偶（妻子或丈夫）？'],
  ['删除配偶', '怎样删除族员或配偶？'],
  ['删除账号', '怎样注销（删除）账号？'],
  ['今天天气怎么样', undefined],
])('“%s” is answered by what it is about', async (asked, title) => {
  expect((await api.question.questionSearch(asked)).data?.title).toBe(title)
})

test('answers lead to pages that have no other way in', async () => {
  const sets = []
  for (let i = 0; i < 5; i++) sets.push((await api.question.getList(true)).data!)
  const links = sets
    .flat()
    .flatMap(({ content }) => [...content.matchAll(/href="(.+?)"/g)].map(([, path]) => path!))
  expect(links.filter(path => openablePath(path) !== path)).toEqual([])
  for (const path of [
    '/mine/favotite',
    '/sacrifice/index',
    '/sacrifice/history',
    '/content/news-list',
    '/village/hot',
    '/mall/order',
  ])
    expect(links).toContain(path)
})
