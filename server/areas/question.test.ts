import { expect, test } from 'vitest'
import { api } from '@/api'
import { useLocalServer } from '../../tests/local'

useLocalServer()

test.each([
  ['怎么印书', '族谱可以印成纸质书吗？'],
  ['忘了密码', '忘记密码怎么办？'],
  ['优惠券怎么用？', '优惠券怎么用？'],
  ['今天天气怎么样', undefined],
])('“%s” is answered by what it is about', async (asked, title) => {
  expect((await api.question.questionSearch(asked)).data?.title).toBe(title)
})
