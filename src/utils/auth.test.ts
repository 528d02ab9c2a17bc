import { expect, test, vi } from 'vitest'
import { feedback } from '@/platform/feedback'
import { answerCalls } from '../../tests/answers'
import { $auth } from './auth'

vi.mock('@/platform/weixin', () => ({ weixinCode: async () => 'code' }))

test('signing in through WeChat leaves no mask behind when its call breaks', async () => {
  answerCalls(() => Promise.reject(new Error('no network')))
  const signIn = $auth.wxlogin()
  expect(feedback.loading?.title).toBe('登录中')
  await expect(signIn).rejects.toThrow('no answer')
  expect(feedback.loading).toBeNull()
})
