import { mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi, type MockInstance } from 'vitest'
import { accounts, signIn } from '@server/base/accounts'
import { orders } from '@server/base/payment'
import { api } from '@/api'
import { device } from '@/platform/device'
import { feedback } from '@/platform/feedback'
import { callHook, pages, topPage } from '@/platform/pages'
import { appStore, type Transaction } from '@/platform/payment'
import type { PaymentParams, PayType } from '@/types/wallet'
import { $cache } from '@/utils/cache'
import { events } from '@/utils/events'
import { isPaid, tellPaid } from '@/utils/payments'
import { $prompt } from '@/utils/prompt'
import { httpWrapper, RequestError } from '@/utils/request'
import { session } from '@/utils/session'
import { signInSample, useLocalServer } from '../../tests/local'
import { openTestPage } from '../../tests/page'
import { usePayment } from './usePayment'

/** The user's deed on the provider's page. */
const provider = vi.hoisted(() => ({ outcome: 'paid', calls: 0 }))

vi.mock('@/platform/payment', () => ({
  async requestPayment({ outTradeNo, provider: name }: PaymentParams): Promise<Transaction | null> {
    provider.calls++
    const outcome = provider.outcome === 'left' ? 'paid' : provider.outcome
    await fetch(`http://localhost/pay/${outTradeNo}`, { method: 'POST', body: JSON.stringify({ outcome }) })
    if (['cancelled', 'left'].includes(provider.outcome)) throw new Error('payment:cancel')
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
function open(isBought: (() => Promise<boolean>) | null = null) {
  let taken!: ReturnType<typeof usePayment>
  const page = mount({ setup: () => ((taken = usePayment(isBought)), () => null) })
  return { ...taken, leave: () => page.unmount() }
}
const noAnswer = () => Promise.reject(new RequestError('no answer'))
const coins = (payType: PayType = 1) => api.charge.payment({ id: 1, payType, returnUrl: '/mine/task/coin' })

let modal: MockInstance<typeof $prompt.modal>
const userAnswers = (confirm: boolean) =>
  modal.mockResolvedValue({ confirm, cancel: !confirm, errMsg: 'showModal:ok' })

beforeEach(() => {
  $cache.clear()
  Object.assign(provider, { outcome: 'paid', calls: 0 })
  feedback.toast = null
  device.isIos = false
  session.hold(user)
  modal = vi.spyOn($prompt, 'modal')
  userAnswers(true)
  vi.spyOn(console, 'warn').mockImplementation(() => {})
})

test.each([
  ['paid', 'paid', undefined, 10_00],
  ['cancelled', 'cancelled', undefined, 0],
  ['failed', 'refused', '支付失败', 0],
])('a payment that is %s', async (end, outcome, toast, gained) => {
  provider.outcome = end
  const { payment, pay } = open()
  const before = account.balance
  payment.isShowPayment = true
  const run = pay(() => coins(), 1)
  expect(payment).toMatchObject({ disabled: true, loading: true })
  expect(await run).toBe(outcome)
  expect(payment).toMatchObject({ disabled: false, loading: false, isShowPayment: outcome !== 'paid' })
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
  expect(await pay(async () => ({ msg: 0, msbox: '谱币余额不足' }), 0)).toBe('refused')
  expect(feedback.toast?.title).toBe('谱币余额不足')
  expect(await pay(noAnswer, 1)).toBe('refused')
  expect(feedback.toast?.title).toBe('网络异常，请稍后重试')
  expect(await pay(coins, 1)).toBe('paid')
  expect(payment).toMatchObject({ disabled: false, loading: false })
})

test('an earlier payment that proves paid is told, and is not the new one', async () => {
  provider.outcome = 'unclear'
  const before = account.balance
  const heard = vi.fn()
  const stop = events.on('payment-change', heard)
  expect(await open().pay(() => coins(), 1)).toBe('unclear')
  expect(heard).toHaveBeenCalledTimes(1)
  expect(modal).toHaveBeenCalledWith('确认支付结果失败,请联系客服或稍后再次确认订单状态', false)
  expect(account.balance).toBe(before)

  // Its page is gone, and so is the sheet; another account has nothing to do with it.
  provider.outcome = 'paid'
  session.hold(signIn(server.db, server.db(accounts).get(3)!))
  expect(await open().pay(() => coins(), 1)).toBe('paid')
  session.hold(user)
  heard.mockClear()
  const { pay } = open()
  expect(await pay(() => coins(), 1)).toBe('refused')
  stop()
  expect(heard).toHaveBeenCalledTimes(1)
  expect(modal).toHaveBeenLastCalledWith(
    '之前的一笔支付已经成功。这次没有扣款，如仍需购买请再次支付。',
    false,
  )
  expect(account.balance).toBe(before + 10_00)
  expect(await pay(() => coins(), 1)).toBe('paid')
  expect(account.balance).toBe(before + 20_00)
})

test('what an earlier payment or another phone has bought counts as paid, and is not paid again', async () => {
  let bought = false
  const isBought = vi.fn(async () => bought)
  const create = vi.fn(() => coins())
  provider.outcome = 'unclear'
  expect(await open(isBought).pay(create, 1)).toBe('unclear')
  modal.mockClear()
  bought = true
  const { payment, pay } = open(isBought)
  payment.isShowPayment = true
  const heard = vi.fn()
  const stop = events.on('payment-change', heard)
  expect(await pay(create, 1)).toBe('paid')
  stop()
  expect([heard, create].map(({ mock }) => mock.calls.length)).toEqual([1, 1])
  expect(payment.isShowPayment).toBe(false)
  expect(modal).not.toHaveBeenCalled()

  // Nobody pays while the server cannot say.
  isBought.mockImplementationOnce(noAnswer)
  expect(await pay(create, 1)).toBe('refused')
  expect(create).toHaveBeenCalledTimes(1)
})

test('a refusal has the page read anew, and closes the sheet where another phone was faster', async () => {
  let bought = false
  const { payment, pay } = open(async () => bought)
  payment.isShowPayment = true
  const heard = vi.fn()
  const stop = events.on('payment-change', heard)
  expect(await pay(async () => ({ msg: 0, msbox: '谱币余额不足' }), 1)).toBe('refused')
  expect([payment.isShowPayment, heard.mock.calls.length]).toEqual([true, 1])
  const tooLate = async () => {
    bought = true
    return { msg: 0, msbox: '无需购买' } as const
  }
  expect(await pay(tooLate, 1)).toBe('refused')
  stop()
  expect([payment.isShowPayment, heard.mock.calls.length]).toEqual([false, 2])
  expect(feedback.toast?.title).toBe('无需购买')
})

test('one payment runs in the whole app, until its page is closed', async () => {
  const [first, second] = [open(), open()]
  const create = vi.fn(() => coins())
  void first.pay(() => new Promise(() => {}), 1)
  expect(await second.pay(create, 1)).toBe('refused')
  first.leave()
  expect(await second.pay(create, 1)).toBe('paid')
  expect(create).toHaveBeenCalledTimes(1)
})

test('the next start tells of a payment that was made while nobody looked', async () => {
  provider.outcome = 'cancelled'
  expect(await open().pay(() => coins(), 1)).toBe('cancelled')
  await tellPaid()
  expect(modal).not.toHaveBeenCalled()
  // The provider finishes what the user has left.
  server.db(orders).all.at(-1)!.outcome = 'paid'
  await Promise.all([tellPaid(), tellPaid()])
  expect(modal.mock.calls).toEqual([['之前的一笔支付已经成功。', false]])
})

test('leaving the provider’s page while it finishes is a payment', async () => {
  provider.outcome = 'left'
  expect(await open().pay(() => coins(), 1)).toBe('paid')
})

test('a guest is asked to sign in, and can pay afterwards', async () => {
  session.hold({ id: 1, token: 'guest' })
  const { payment, pay } = open()
  userAnswers(false)
  const create = vi.fn(() => coins())
  expect(await pay(create, 1)).toBe('refused')
  expect(modal).toHaveBeenCalledWith(expect.objectContaining({ content: '您还没有登录，是否现在登录?' }))
  expect(payment).toMatchObject({ disabled: false, loading: false })
  expect(create).not.toHaveBeenCalled()
  session.hold(user)
  expect(await pay(create, 1)).toBe('paid')
})

test('an order that comes after its page was left, or for somebody else, is not paid', async () => {
  const { pay, leave } = open()
  const late = async (act: () => void) => {
    const reply = await coins()
    act()
    return reply
  }
  expect(await pay(() => late(() => session.hold({ id: 3, token: 'theirs' })), 1)).toBe('cancelled')
  session.hold(user)
  expect(await pay(() => late(leave), 1)).toBe('cancelled')
  expect(provider.calls).toBe(0)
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
  expect(await pay(() => coins(), 1)).toBe('unclear')
  expect(modal).toHaveBeenCalledTimes(1)

  userAnswers(false)
  const create = vi.fn(() => coins())
  expect(await pay(create, 1)).toBe('cancelled')
  expect(create).not.toHaveBeenCalled()

  userAnswers(true)
  post.mockRejectedValueOnce(new Error('no answer')).mockResolvedValueOnce({ msg: 1 })
  expect(await pay(create, 1)).toBe('paid')
  expect(provider.calls).toBe(2)
})

test('coins that got no answer are not spent twice unasked', async () => {
  const { pay } = open()
  const spend = vi.fn().mockImplementationOnce(noAnswer).mockResolvedValue({ msg: 1, data: null })
  const heard = vi.fn()
  const stop = events.on('payment-change', heard)
  expect(await pay(spend, 0)).toBe('unclear')
  // The balance tells the user what became of it.
  expect(heard).toHaveBeenCalled()
  stop()
  expect(modal).toHaveBeenLastCalledWith('确认支付结果失败,请联系客服或稍后再次确认订单状态', false)
  userAnswers(false)
  await pay(spend, 0)
  expect(spend).toHaveBeenCalledTimes(1)
  userAnswers(true)
  expect(await pay(spend, 0)).toBe('paid')
})

test('paying again and asking again are never taken for repeats of what got no answer', async () => {
  const { pay } = open()
  const { fetch } = globalThis
  const send = vi.fn<typeof fetch>(() => Promise.reject(new TypeError('connection lost')))
  globalThis.fetch = send
  const order = { time: 0, outTradeNo: 'a', confirmUrl: '/payment/confirm', doubtful: true }
  for (const _ of [1, 2]) {
    expect(await pay(() => coins(0), 0)).toBe('unclear')
    expect(await isPaid(order)).toBe(false)
  }
  globalThis.fetch = fetch
  const [first, asked, ...later] = send.mock.calls.map(([address]) => address)
  expect(later).toEqual([first, asked])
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
  expect(await pay(() => coins(3), 3)).toBe('refused')
  expect(appStore.finish).toHaveBeenCalledWith({ ...transaction, username: payment.outTradeNo })

  const orderInfo = { productid: 'not on sale' }
  await pay(async () => ({ msg: 1, data: { provider: 'appleiap', orderInfo, outTradeNo: 'c' } }), 3)
  expect(modal).toHaveBeenLastCalledWith('支付参数错误', false)
})

test('an App Store that was not ready is asked again when the page is shown', async () => {
  device.isIos = true
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const init = vi.spyOn(appStore, 'init').mockRejectedValueOnce(new Error('not ready'))
  let sold!: ReturnType<typeof usePayment>
  const view = openTestPage({ setup: () => ((sold = usePayment(null)), () => null) })
  await vi.waitFor(() => expect(modal).toHaveBeenCalledWith('发生错误，请重试', false))
  expect([init.mock.calls.length, sold.payment.disabled]).toEqual([1, true])
  callHook(topPage()!, 'show')
  await vi.waitFor(() => expect(sold.payment.disabled).toBe(false))
  view.unmount()
  pages.pop()
})

test('the coupon belongs to the amount that was asked last', async () => {
  const { payment, getCoupon } = open()
  await Promise.all([getCoupon(1, 100), getCoupon(1, 30)])
  expect(payment.coupon).toMatchObject({ discount: 5, condition: 30 })
  const asked = vi.spyOn(api.coupon, 'get')
  await getCoupon(0, 100)
  session.hold({ id: 1, token: 'guest' })
  await getCoupon(1, 100)
  device.isIos = true
  await getCoupon(1, 100)
  expect(payment.coupon).toBeNull()
  expect(asked).not.toHaveBeenCalled()
})
