import { mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi, type MockInstance } from 'vitest'
import { accounts } from '@server/base/accounts'
import { orders } from '@server/base/payment'
import { api } from '@/api'
import { device } from '@/platform/device'
import { feedback } from '@/platform/feedback'
import { appStore, type Transaction } from '@/platform/payment'
import type { PaymentParams, PayType } from '@/types/wallet'
import { $prompt } from '@/utils/prompt'
import { httpWrapper } from '@/utils/request'
import { session } from '@/utils/session'
import { signInSample, useLocalServer } from '../../tests/local'
import { usePayment } from './payment'

/** What the user does on the provider's page. */
const provider = vi.hoisted(() => ({ outcome: 'paid', calls: 0 }))

vi.mock('@/platform/payment', () => ({
  async requestPayment({ outTradeNo, provider: name }: PaymentParams): Promise<Transaction | null> {
    provider.calls++
    await fetch(`http://localhost/pay/${outTradeNo}`, { method: 'POST', body: JSON.stringify(provider) })
    if (provider.outcome === 'cancelled') throw new Error('payment:cancel')
    if (provider.outcome === 'failed') throw new Error('no network')
    return name === 'appleiap' ? { ...transaction, username: outTradeNo } : null
  },
  appStore: {
    init: async () => {},
    products: async (ids: string[]) => ids.map(productid => ({ productid })),
    restore: async () => [],
    finish: vi.fn(async () => {}),
  },
}))

const transaction: Transaction = { id: 't', state: 'purchased', productid: 'qrvlreward01', username: '' }
const server = useLocalServer()
const user = signInSample(server)
const account = server.db(accounts).get(user.id)!

/** A page that takes payments. */
function open() {
  let taken!: ReturnType<typeof usePayment>
  mount({ setup: () => ((taken = usePayment()), () => null) })
  return taken
}
const coins = (payType: PayType = 1) => api.charge.payment({ id: 1, payType, returnUrl: '/mine/task/coin' })

let modal: MockInstance<typeof $prompt.modal>
const userAnswers = (confirm: boolean) =>
  modal.mockResolvedValue({ confirm, cancel: !confirm, errMsg: 'showModal:ok' })

beforeEach(() => {
  Object.assign(provider, { outcome: 'paid', calls: 0 })
  Object.assign(feedback, { toast: null, loading: null })
  device.isIos = false
  session.hold(user)
  modal = vi.spyOn($prompt, 'modal')
  userAnswers(true)
  vi.spyOn(console, 'warn').mockImplementation(() => {})
})

test.each([
  ['paid', 1, undefined, 10_00],
  ['cancelled', undefined, undefined, 0],
  ['failed', undefined, '支付失败', 0],
])('a payment that is %s', async (outcome, msg, toast, gained) => {
  provider.outcome = outcome
  const { payment, pay } = open()
  const before = account.balance
  payment.isShowPayment = true
  const run = pay(() => coins(), 1)
  expect(payment).toMatchObject({ disabled: true, loading: true })
  expect((await run)?.msg).toBe(msg)
  expect(payment).toMatchObject({ disabled: false, loading: false, isShowPayment: !msg })
  expect(feedback.toast?.title).toBe(toast)
  expect(feedback.loading).toBeNull()
  expect(account.balance).toBe(before + gained)
})

test('further taps do nothing until the outcome is known, also while the order is made', async () => {
  const { pay } = open()
  const before = server.db(orders).all.length
  await Promise.all([pay(() => coins(), 1), pay(() => coins(), 1), pay(() => coins(), 1)])
  expect(server.db(orders).all).toHaveLength(before + 1)
})

test('a refused order says why and releases the page', async () => {
  const { payment, pay } = open()
  const reply = await pay(async () => ({ msg: 0, msbox: '谱币余额不足' }), 0)
  expect(reply?.msg).toBe(0)
  expect(feedback.toast?.title).toBe('谱币余额不足')
  await expect(pay(() => Promise.reject(new Error('no answer')), 1)).rejects.toThrow()
  expect(payment).toMatchObject({ disabled: false, loading: false })
})

test('after an unclear answer the next tap asks about that order and charges nothing', async () => {
  provider.outcome = 'unclear'
  const { pay } = open()
  const before = account.balance
  expect((await pay(() => coins(), 1))?.msg).toBe(0)
  expect(modal).toHaveBeenCalledWith('确认支付结果失败,请联系客服或稍后再次确认订单状态', false)
  expect(account.balance).toBe(before)
  expect((await pay(() => coins(), 1))?.msg).toBe(1)
  expect(modal).toHaveBeenLastCalledWith('上一次的支付已经成功，这次没有再扣款', false)
  expect(provider.calls).toBe(1)
  expect(account.balance).toBe(before + 10_00)
})

test('a page goes on once the user has read that the outcome is unclear, and is not locked till then', async () => {
  provider.outcome = 'unclear'
  const { payment, pay } = open()
  let read = () => {}
  modal.mockReturnValue(
    new Promise(resolve => (read = () => resolve({ confirm: true, cancel: false, errMsg: '' }))),
  )
  const wentOn = vi.fn()
  const run = pay(() => coins(), 1).then(wentOn)
  await vi.waitFor(() => expect(modal).toHaveBeenCalled())
  expect(payment).toMatchObject({ disabled: false, loading: false })
  expect(wentOn).not.toHaveBeenCalled()
  read()
  await run
})

test('while the earlier order stays unclear, only the user can let a second one be made', async () => {
  const { pay } = open()
  const post = vi.spyOn(httpWrapper, 'post').mockRejectedValue(new Error('no answer'))
  expect(await pay(() => coins(), 1)).toBeUndefined()
  expect(modal).toHaveBeenCalledTimes(1)

  userAnswers(false)
  const create = vi.fn(() => coins())
  expect(await pay(create, 1)).toBeUndefined()
  expect(create).not.toHaveBeenCalled()

  userAnswers(true)
  post.mockRejectedValueOnce(new Error('no answer')).mockResolvedValueOnce({ msg: 1 })
  expect((await pay(create, 1))?.msg).toBe(1)
  expect(provider.calls).toBe(2)
})

test('coins that got no answer are not spent twice unasked', async () => {
  const { pay } = open()
  const spend = vi
    .fn()
    .mockRejectedValueOnce(new Error('no answer'))
    .mockResolvedValue({ msg: 1, data: null })
  await expect(pay(spend, 0)).rejects.toThrow()
  userAnswers(false)
  await pay(spend, 0)
  expect(spend).toHaveBeenCalledTimes(1)
  userAnswers(true)
  expect((await pay(spend, 0))?.msg).toBe(1)
})

test('an order’s own confirmation path holds for the later ones, too', async () => {
  const { pay, confirmPayment } = open()
  await confirmPayment()
  expect(feedback.toast?.title).toBe('无法确认支付结果')
  const post = vi.spyOn(httpWrapper, 'post').mockResolvedValue({ msg: 1 })
  const params = { provider: 'wxpay', orderInfo: '', outTradeNo: 'a', confirmUrl: '/mallOrder/confirm' }
  await pay(async () => ({ msg: 1, data: params }), 1)
  await pay(async () => ({ msg: 1, data: { ...params, outTradeNo: 'b', confirmUrl: undefined } }), 1)
  expect(post.mock.calls.map(([url, body]) => [url, body])).toEqual([
    ['/mallOrder/confirm', { outTradeNo: 'a', resultData: null }],
    ['/mallOrder/confirm', { outTradeNo: 'b', resultData: null }],
  ])
})

test('an Apple purchase is finished only once the server has confirmed it', async () => {
  device.isIos = true
  provider.outcome = 'unclear'
  const { payment, pay } = open()
  expect(payment.disabled).toBe(true)
  await vi.waitFor(() => expect(payment.disabled).toBe(false))
  await pay(() => coins(3), 3)
  expect(appStore.finish).not.toHaveBeenCalled()
  expect((await pay(() => coins(3), 3))?.msg).toBe(1)
  expect(appStore.finish).toHaveBeenCalledWith({ ...transaction, username: payment.outTradeNo })

  const orderInfo = { productid: 'not on sale' }
  await pay(async () => ({ msg: 1, data: { provider: 'appleiap', orderInfo, outTradeNo: 'c' } }), 3)
  expect(modal).toHaveBeenLastCalledWith('支付参数错误', false)
})

test('the coupon belongs to the amount that was asked last', async () => {
  const { payment, getCoupon } = open()
  await Promise.all([getCoupon(1, 100), getCoupon(1, 30)])
  expect(payment.coupon).toMatchObject({ discount: 5, condition: 30 })
  const asked = vi.spyOn(api.coupon, 'get')
  await getCoupon(0, 100)
  device.isIos = true
  await getCoupon(1, 100)
  expect(payment.coupon).toBeNull()
  expect(asked).not.toHaveBeenCalled()
})
