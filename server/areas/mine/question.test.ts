import { expect, test } from 'vitest'
import { api } from '@/api'
import { openablePath } from '@/utils/links'
import { useLocalServer } from '../../../tests/local'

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

test.each([
  ['怎样祭祀先人？', '怎样给父亲上香 想给爷爷扫墓 清明烧香在哪里 怎么拜太公 给奶奶献花'],
  ['怎样申请退款？', '怎么退货 东西不想要了能退钱吗 退火 怎么申请退宽 商品有问题想退'],
  ['怎样退出家族？', '怎么退出家族 我想离开这个家族 退群'],
  ['怎样添加孙子、孙女？', '怎么加孙子 怎么把小孩加进去 孙女出生了怎么填 儿子怎么加'],
  ['怎样添加配偶（妻子或丈夫）？', '如何添加儿媳妇 老婆怎么填'],
  ['忘记密码怎么办？', '密码忘了怎么登录 蜜码忘记了 想不起密码 忘记蜜马 登录不上'],
  ['怎样更换绑定的手机号？', '手机号换了怎么办 怎么改手机号码 怎么绑定新手机'],
  ['族员资料写错了，怎样更正？', '名字写错了怎么改 我爸的生日不对 家族成员资料有错'],
  ['谱币是什么？怎样充值？', '怎么充钱 普币怎么充值 一个谱币多少钱'],
  ['订单什么时候发货？', '什么时候到货 我买的东西几天送到 快递到哪了 订单怎么还没发货'],
  ['优惠券怎么用？', '优惠卷怎么使用 代金券在哪用'],
  ['别人能看到我家的族谱吗？', '外人看得到我们家谱吗 别人会偷看我家的家谱吗'],
  ['怎样创建族谱？', '怎么建家谱 新建一个族谱 我想做一本家谱'],
  ['族谱可以印成纸质书吗？', '家谱能打印出来吗 想印一本纸的'],
  ['怎样请亲人一起修谱？', '叫我弟弟一起来修谱 怎么邀请亲戚帮忙 怎么把亲戚加进来修谱'],
  ['怎样注销（删除）账号？', '怎么销户 帐号不要了 怎么注消账号'],
  ['在哪里看其他村庄的庄志？', '隔壁村的村志在哪看'],
  ['哪里有修谱和民俗的文章？', '哪里有民俗文章'],
  ['怎样删除族员或配偶？', '怎么删掉一个人 加错了人怎么删'],
  [
    undefined,
    '怎么删除帖子 怎么删除家族 怎么给宝宝起名 怎么切换账号 怎么注册 怎么改收货地址 地址填错了 怎么换封面',
  ],
  ['怎样删除族员或配偶？', '怎样删除儿子 孩子填错了怎么删'],
  [undefined, '你好 人工客服电话 谢谢 哪里能听歌 附近有什么好吃的 中国有多少人口'],
  ['怎样退出登录？', '怎么退出登陆 如何退出登录'],
  ['怎样更换头像和昵称？', '怎么换头像 照片怎么换 怎么改昵称'],
  ['怎样添加父亲、兄弟、姐妹？', '怎么添加爸爸 怎么把妹妹加到家谱里 弟弟怎么加'],
])('“%s” answers relatives in other words, and with typing mistakes: %s', async (title, asked) => {
  for (const question of asked.split(' '))
    expect((await api.question.questionSearch(question)).data?.title, question).toBe(title)
})

test('a question that is asked as it stands gets its own answer', async () => {
  for (let i = 0; i < 6; i++)
    for (const { title } of (await api.question.getList(true)).data!)
      expect((await api.question.questionSearch(title)).data?.title).toBe(title)
})

test('answers lead to pages that have no other way in', async () => {
  const sets = []
  for (let i = 0; i < 6; i++) sets.push((await api.question.getList(true)).data!)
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
