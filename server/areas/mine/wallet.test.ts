import { beforeEach, expect, test } from 'vitest'
import { api } from '@/api'
import { PayType } from '@/types/wallet'
import { signInSample, useLocalServer } from '../../../tests/local'
import { accounts } from '../../base/accounts'
import { coupons } from '../../base/coupons'
import { coinLog, orders } from '../../base/payment'
import { day } from '../../base/time'
import { inquiries } from '../../naming/records'
import { hongbaoLeft, spendHongbao } from './hongbao/records'
import { pointLog } from './points'

const server = useLocalServer()
const { db } = server
let userId = 0
beforeEach(() => void (userId = signInSample(server).id))

const account = () => db(accounts).get(userId)!
const first = { pageIndex: 1, pageSize: 50 }

test('what the sample user has is what its details add up to', () => {
  const sum = (changes: number[]) => changes.reduce((sum, change) => sum + change)
  const own = (row: { userId: number }) => row.userId === userId
  expect(
    sum(
      db(coinLog)
        .where(own)
        .map(({ change }) => change),
    ),
  ).toBe(account().balance)
  expect(
    sum(
      db(pointLog)
        .where(own)
        .map(({ point }) => point),
    ),
  ).toBe(account().point)
})

test('a task is rewarded once, after it was done', async () => {
  const signIn = async () => (await api.task.getList(0)).data![0]!
  const before = account().point
  const { id, point } = await signIn()
  expect(point).toBe(10)
  expect(await api.task.drawTaskReward(id)).toMatchObject({ msg: 0, msbox: '任务还没有完成' })
  expect(await api.task.execute(0)).toMatchObject({ msg: 1 })
  expect(await api.task.execute(0)).toMatchObject({ msg: 0, msbox: '今天已经签到过了' })
  expect(await signIn()).toMatchObject({ progress: 1, count: 1, isDrawReward: false })
  expect((await api.signIn.getSignInLog()).data!.filter(day => day.isSignIn)).toHaveLength(4)
  await Promise.all([api.task.drawTaskReward(id), api.task.drawTaskReward(id)])
  expect(account().point).toBe(before + point)
  expect(await signIn()).toMatchObject({ isDrawReward: true })

  for (let i = 0; i < 5; i++) await api.task.execute(1)
  expect((await api.task.getList(0)).data![1]).toMatchObject({ progress: 3, count: 3 })
})

test('points buy as long as they last', async () => {
  account().point = 700
  const coins = account().balance
  const [flowers, , coupon, fiveCoins] = (await api.point.getList()).data!
  expect(await api.point.changeCredit(fiveCoins!.id)).toMatchObject({ msg: 1 })
  expect(await api.point.changeCredit(flowers!.id)).toMatchObject({ msg: 0, msbox: '积分不足' })
  expect([account().point, account().balance]).toEqual([200, coins + 500])
  expect(db(coinLog).all.at(-1)).toMatchObject({ change: 500 })
  expect(coupon!.name).toBe('10元商城券 满60可用')
  expect(await api.point.changeCredit(coupon!.id)).toMatchObject({ msg: 0 })
  expect((await api.point.memberPointLog(first)).data!.list![0]).toMatchObject({ point: -500 })
})

test('an offered coupon is received once, and general ones pay in the shop alone', async () => {
  const offers = async () => (await api.coupon.issue.list({ ...first, platform: 'App-android' })).data!.list
  const [general] = (await offers())!
  expect(await api.coupon.receive({ issueMode: 0, code: general!.code })).toMatchObject({ msg: 1 })
  expect(await api.coupon.receive({ issueMode: 0, code: general!.code })).toMatchObject({ msg: 0 })
  expect((await offers())!.some(({ id }) => id === general!.id)).toBe(false)
  const fitting = async (mode: number) =>
    (await api.coupon.list({ ...first, mode, price: 50, status: 0 })).data!.list
  expect((await fitting(8))!.filter(({ isNew }) => isNew)).toMatchObject([{ title: general!.title }])
  expect((await fitting(1))!.every(({ mode }) => mode.value === 1)).toBe(true)
})

test('a coupon shows its own dates, and can be had again once it has ended', async () => {
  db(coupons).remove(({ offerId }) => !!offerId)
  const inShop = async () => (await api.coupon.product(1)).data![0]!
  const offer = await inShop()
  const receive = () => api.coupon.receive({ issueMode: 0, code: offer.code })
  await receive()
  const own = db(coupons).all.at(-1)!
  const dates = { enableTime: day(-30), expiredTime: day(5) }
  Object.assign(own, dates, { used: true })
  expect(await inShop()).toMatchObject({ issued: true, ...dates })
  expect(await receive()).toMatchObject({ msg: 0, msbox: '您已经领取过这张优惠券' })
  own.expiredTime = day(-1)
  expect(await inShop()).toEqual(offer)
  expect(await receive()).toMatchObject({ msg: 1 })
})

test('red packets are redeemed once, and spent by their end', async () => {
  const stats = async (expired?: boolean) => (await api.hongbao.receive({ ...first, expired })).data!
  expect((await stats()).stats.totalAmount).toBe(12.5)
  expect(await stats(true)).toMatchObject({ stats: { totalAmount: 12.5 }, list: [{ isWillExpired: true }] })
  expect(await api.hongbao.exchange(' jiapu2026')).toMatchObject({ msg: 1, data: { amount: 8 } })
  expect(await api.hongbao.exchange('JIAPU2026')).toMatchObject({ msg: 0, msbox: '兑换码已被使用' })

  expect(spendHongbao(db, userId, 6_00, '')).toBe(6_00)
  expect((await stats(true)).list![0]).toMatchObject({ balance: 0, useList: [{ useAmount: 4.5 }] })
  expect(spendHongbao(db, userId, 100_00, '')).toBe(14_50)
  expect(hongbaoLeft(db, userId)).toBe(0)
})

test('nobody finds a voucher’s code by trying', async () => {
  // One that was used already is no right one either.
  for (const code of ['A', 'JIAPU2026', 'B', 'JIAPU2026', 'C']) await api.hongbao.exchange(code)
  expect(await api.hongbao.exchange('TUANYUAN88')).toMatchObject({
    msbox: expect.stringContaining('错误次数过多'),
  })
})

const pay = { payType: 1, returnUrl: '/' } as const
const birth = {
  sex: 1,
  city: 350602,
  calendarType: 0,
  year: 2024,
  month: 3,
  day: 9,
  hour: 8,
  minute: 0,
  second: 0,
}

test.each([
  [
    'a memorial',
    () => api.sacrifice.pool.payment({ ...pay, itemId: 5, count: 1, sacrificeId: 22 }),
    () => api.sacrifice.custom.delete(22),
  ],
  [
    'a hall',
    () => api.sacrifice.pool.payment({ ...pay, itemId: 5, count: 1, hallId: 3 }),
    () => api.hall.delhall(3),
  ],
  [
    'a naming',
    async () => {
      const wish = { isSingleCharacter: false, isDesignated: false, designatedName: '', ignore: [] }
      const { data } = await api.named.postCalcName({ ...birth, ...wish, familyName: '陈' })
      return api.named.createOrder({ id: data!.recordId, payType: 1 })
    },
    () => api.named.nameDelete(db(inquiries).all.at(-1)!.id),
  ],
])('%s that is deleted meanwhile is no longer paid for', async (_, begin, remove) => {
  const { outTradeNo } = (await begin()).data!
  expect(await remove()).toMatchObject({ msg: 1 })
  expect(db(orders).find(row => row.outTradeNo === outTradeNo)).toMatchObject({ outcome: 'cancelled' })
})

const order = { payType: PayType.wechat, returnUrl: '/' } as const
test.each([
  {
    thing: 'an avatar',
    buy: () => api.userAvatar.createOrder({ ...order, avatarId: 8 }),
    count: async () => (await api.userAvatar.getList()).data!.filter(({ own }) => own).length,
  },
  {
    thing: 'a volume of the library',
    buy: () => api.osg.payment({ ...order, osgClanId: 103, orderId: 0, quantity: 1, platform: 'app' }),
    count: async () =>
      (await api.seekRoot.getOsgBookMyList(first)).data!.list!.reduce((sum, row) => sum + row.buyCount!, 0),
  },
  {
    thing: 'an e-book',
    buy: () => api.book.order.create({ ...order, bookId: 5 }),
    count: async () => (await api.book.shelf.list()).data!.length,
  },
])('$thing is shown as its buyer’s own once an unclear payment has proved paid', async ({ buy, count }) => {
  const before = await count()
  expect(await buy()).toMatchObject({ msg: 1 })
  db(orders).all.at(-1)!.outcome = 'unclear'
  expect(await count()).toBe(before + 1)
})
