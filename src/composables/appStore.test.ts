import { beforeEach, expect, test, vi } from 'vitest'
import { api } from '@/api'
import { feedback } from '@/platform/feedback'
import { appStore, type Transaction } from '@/platform/payment'
import { $prompt } from '@/utils/prompt'
import { session } from '@/utils/session'
import { rememberStarter, restoreOrder } from './appStore'

const me = { id: 7, token: 'mine' }
const finish = vi.fn()

beforeEach(() => {
  session.hold(me)
  finish.mockReset()
  vi.spyOn(appStore, 'finish').mockImplementation(async ({ username }) => finish(username))
})

test('restored purchases end as far as the server has taken them in', async () => {
  session.hold({ id: 8, token: 'of another account' })
  rememberStarter('theirs')
  session.hold(me)
  rememberStarter('settled')

  const states: Record<string, Transaction['state']> = {
    paid: 'purchased',
    refused: 'purchased',
    failed: 'failed',
    pending: 'pending',
    settled: 'purchased',
    theirs: 'purchased',
  }
  vi.spyOn(appStore, 'restore').mockResolvedValue(
    Object.entries(states).map(([username, state]) => ({ id: username, username, state, productid: 'x' })),
  )
  const open = ['paid', 'refused', 'failed', 'pending'].map(outTradeNo => ({ outTradeNo }))
  vi.spyOn(api.payment, 'undone').mockResolvedValue({ msg: 1, data: open })
  const confirm = vi
    .spyOn(api.payment, 'confirm')
    .mockImplementation(async number =>
      number === 'paid' ? { msg: 1, data: null } : { msg: 0, msbox: '订单未支付' },
    )

  await restoreOrder()
  expect(confirm.mock.calls.map(([number]) => number)).toEqual(['paid', 'refused'])
  expect(finish.mock.calls.flat()).toEqual(['paid', 'failed', 'settled'])
})

test('the page can be used meanwhile, but for what else keeps it', async () => {
  let answer = (_: Transaction[]) => {}
  vi.spyOn(appStore, 'restore').mockReturnValue(new Promise(resolve => (answer = resolve)))
  const restored = restoreOrder()
  expect(feedback.loading).toMatchObject({ title: '正在检测已支付且未关闭的订单...' })
  expect(feedback.loading?.mask).toBeFalsy()
  $prompt.loading('正在支付中...')
  expect(feedback.loading?.mask).toBe(true)
  answer([])
  await restored
  expect(feedback.loading?.title).toBe('正在支付中...')
  $prompt.hideLoading()
})

test('nothing is restored while nobody is signed in', async () => {
  const restore = vi.spyOn(appStore, 'restore')
  session.hold({ id: 1, token: 'guest' })
  await restoreOrder()
  expect(restore).not.toHaveBeenCalled()
})
