import { beforeEach, expect, test } from 'vitest'
import { api } from '@/api'
import type { DatePickerValue } from '@/types/date'
import type { CustomMemorial } from '@/types/sacrifice'
import { data, signInAs, signInSample, useLocalServer } from '../../../tests/local'
import { accounts } from '../../base/accounts'
import { orders } from '../../base/payment'
import { foundLineage } from '../../family/founding'
import { families, members, type Member } from '../../family/records'
import { dateOf } from '../../sample/lineage'
import { sampleMember } from '../../sample/members'
import { people } from '../../sample/people'
import { halls } from './hall/halls'
import { daysLeft } from './anniversaries'
import { inscriptions } from './inscriptions'

const server = useLocalServer()
const { db } = server
const as = ({ id }: { id: number }) => signInAs(server, id)
beforeEach(() => void signInSample(server))

const page = { pageIndex: 1, pageSize: 10 }
const offer = (itemId: number, count = 1, payType: 0 | 1 = 0, sacrificeId = 21) =>
  api.sacrifice.pool.payment({ itemId, count, payType, sacrificeId, tombId: '', returnUrl: '/' })

test('an offering costs what the server says, and stands on the altar, in the log and in the ranking', async () => {
  const { clanBalance } = await data(api.user.currency())
  const before = await data(api.sacrifice.log.scroll({ sacrificeId: 11, start: 0, end: 0, pageSize: 10 }))
  expect(await offer(5, 2, 0, 11)).toMatchObject({ msg: 1, data: null })
  expect((await data(api.user.currency())).clanBalance).toBe(clanBalance - 1000)

  const later = await data(
    api.sacrifice.log.scroll({ sacrificeId: 11, start: before.start, end: 0, pageSize: 10 }),
  )
  expect(later.list).toMatchObject([{ remark: '敬献芦柑一盘，共2份' }])
  const quiet = await data(
    api.sacrifice.log.scroll({ sacrificeId: 11, start: later.start, end: 0, pageSize: 10 }),
  )
  expect(quiet).toEqual({ list: [], start: later.start })

  const desk = await data(api.sacrifice.pool.desk({ sacrificeId: 11 }))
  expect(desk.find(({ line }) => line === 8)).toMatchObject({ itemId: 5 })
  const [newest] = (await data(api.sacrifice.pool.list({ sacrificeId: 11, ...page }))).list!
  expect(newest).toMatchObject({ itemName: '时令芦柑', quantity: 2, popularity: 10 })
  // A gift to the memorial does not lie at the tomb.
  const atTomb = await data(api.sacrifice.pool.list({ tombId: 11, ...page }))
  expect(atTomb.list![0]).not.toMatchObject({ quantity: 2 })
  const givers = await data(api.sacrifice.ranks({ projectId: 1 }, 'filialPiety', ''))
  expect(givers.map(({ rankPoint }) => rankPoint)).toEqual(
    givers.map(row => row.rankPoint).sort((a, b) => b - a),
  )
  // A giver who is searched for keeps the place that she has among all.
  const last = givers.at(-1)!
  expect(givers.length).toBeGreaterThan(3)
  expect(await data(api.sacrifice.ranks({ projectId: 1 }, 'filialPiety', last.name))).toEqual([last])
  expect(last.place).toBe(givers.length)
})

test('who somebody is in a family’s tree is told in that family alone', async () => {
  await offer(1, 1, 0, 11)
  await offer(8, 1, 0, 21)
  const at = async (sacrificeId: number) =>
    (await data(api.sacrifice.log.list({ sacrificeId, ...page }))).list![0]!
  const { name, id } = people.chenXiaolan
  db(accounts).get(id)!.nickName = '岚'
  expect([await at(11), await at(21)]).toMatchObject([
    { nickName: '岚', memberName: name },
    { nickName: '岚', memberName: '', clanName: '' },
  ])
  // A user who goes by that very name isn't named twice.
  db(accounts).get(id)!.nickName = name
  expect(await at(11)).toMatchObject({ nickName: name, memberName: '', clanName: name })
})

test('free offerings are given once a day, and nobody gets anything for a wrong number or without coins', async () => {
  // However it is to be paid, nothing is to pay.
  expect(await offer(7, 1, 1)).toMatchObject({ msg: 1, data: null })
  expect(await offer(7, 1, 1)).toMatchObject({ msg: 0, msbox: '免费祭品每天只能送一次' })
  expect(await offer(1, 3)).toMatchObject({ msg: 0 })
  expect(await offer(2, 0)).toMatchObject({ msg: 0 })
  expect(await offer(2, -5)).toMatchObject({ msg: 0 })
  expect(await offer(3, 9999)).toMatchObject({ msg: 0, msbox: '谱币余额不足' })
})

test('an offering paid online appears once it is confirmed, and once only', async () => {
  const order = (await data(offer(6, 1, 1)))!
  const count = async () => (await data(api.sacrifice.pool.list({ sacrificeId: 21, ...page }))).total
  const before = await count()
  const confirm = () => api.payment.confirm(order.outTradeNo)
  expect((await confirm()).msg).toBe(0)
  const { page: address } = order.orderInfo as { page: string }
  await fetch(`http://localhost${address}`, { method: 'POST', body: JSON.stringify({ outcome: 'paid' }) })
  expect([(await confirm()).msg, (await confirm()).msg]).toEqual([1, 1])
  expect(await count()).toBe(before! + 1)
})

test('a condolence is deleted by its writer alone', async () => {
  const say = (content: string) => api.sacrifice.message.add({ sacrificeId: 11, content })
  const list = async () =>
    (await data(api.sacrifice.message.list({ sacrificeId: 11, tombId: '', ...page }))).list
  expect((await say('  ')).msg).toBe(0)
  expect((await say('念'.repeat(501))).msg).toBe(0)
  expect((await say(' 阿公，我回来了 ')).msg).toBe(1)
  const [mine] = (await list())!
  expect(mine).toMatchObject({ content: ' 阿公，我回来了 ', isMine: true })
  as(people.chenJianguo)
  expect((await list())![0]).toMatchObject({ isMine: false })
  expect((await api.sacrifice.message.delete(mine!.id)).msg).toBe(405)
  signInSample(server)
  expect((await api.sacrifice.message.delete(mine!.id)).msg).toBe(1)
  expect((await list())!.some(({ id }) => id === mine!.id)).toBe(false)
})

test('a deceased member has one memorial, which those who edit the member may change', async () => {
  const memberId = sampleMember(db, '陈国泰')
  const first = await data(api.sacrifice.get(null, memberId))
  expect(first).toMatchObject({ name: '陈国泰', memberId, isEdit: true })
  expect(await data(api.sacrifice.redirect(null, memberId))).toMatchObject({ id: first.id })
  expect(await api.sacrifice.get(null, sampleMember(db, '陈国栋'))).toMatchObject({ msg: 0 })

  const record = await data(api.sacrifice.custom.get(first.id))
  expect((await api.sacrifice.custom.edit({ ...record, style: 2, musicId: null })).msg).toBe(1)
  expect(await data(api.sacrifice.redirect(first.id))).toMatchObject({ style: 2 })
  expect(await data(api.sacrifice.get(first.id))).toMatchObject({ music: '' })

  as(people.chenJianguo)
  expect(await data(api.sacrifice.get(first.id))).toMatchObject({ isEdit: false })
  expect((await api.sacrifice.custom.edit({ ...record, name: '别人' })).msg).toBe(405)
  expect((await api.sacrifice.custom.delete(first.id)).msg).toBe(405)
  expect((await api.sacrifice.custom.get(21)).msg).toBe(405)
})

test("a member's memorial follows the tree, but for what its editors wrote otherwise", async () => {
  const memberId = sampleMember(db, '陈国泰')
  const member = db(members).get(memberId)!
  const { id } = await data(api.sacrifice.redirect(null, memberId))
  await offer(1, 1, 0, id)
  const open = () => data(api.sacrifice.custom.get(id))
  const edit = async (changes: Partial<CustomMemorial>, record?: CustomMemorial) =>
    data(api.sacrifice.custom.edit({ ...(record ?? (await open())), ...changes }))
  /** The person's name on every page that shows the memorial. */
  const names = async () => {
    const query = { key: '', type: 1, generation: null, clanId: '', pageIndex: 1, pageSize: 999 } as const
    const rows = [
      await data(api.sacrifice.get(id)),
      (await data(api.sacrifice.list.family({ projectId: 1 }, query))).list!.find(row => row.id === id),
      (await data(api.sacrifice.log.history({ type: 1, ...page }))).list![0],
      (await data(api.sacrifice.ranks({ projectId: 1 }, 'popularity', '泰'))).find(
        row => row.rankPoint === 1,
      ),
    ]
    return [...new Set(rows.map(row => row?.name))]
  }

  const before = await open()
  await edit({ musicId: 3 })
  Object.assign(member, { name: '国太泰', deathData: date(1, 4, 5) })
  expect(await names()).toEqual(['陈国太泰'])
  // The form was opened before the name was corrected.
  await edit({ photo: '/uploads/x.png', style: 1 }, before)
  expect(await names()).toEqual(['陈国太泰'])
  expect(await data(api.sacrifice.get(id))).toMatchObject({
    photo: '/uploads/x.png',
    deathData: { month: 4 },
  })
  expect(member.sacrificeStyle).toBe(1)
  member.sacrificeStyle = 2
  expect(await data(api.sacrifice.redirect(id))).toMatchObject({ style: 2 })

  await edit({ name: '泰公' })
  member.name = '国泰'
  expect(await names()).toEqual(['泰公'])
  await edit({ name: '陈国泰' })
  member.name = '国太泰'
  expect(await names()).toEqual(['陈国太泰'])
  member.name = '国泰'

  expect(await api.sacrifice.custom.delete(id)).toMatchObject({ msg: 0, msbox: '家族成员的纪念馆不能删除' })
  expect((await api.sacrifice.get(id)).msg).toBe(1)
})

test('whoever brought something reads to whom, also when it is gone', async () => {
  const history = async () =>
    (await data(api.sacrifice.log.history({ type: 1, ...page }))).list!.map(({ name, photo }) => [
      name,
      !!photo,
    ])
  const twin = { ...db(members).get(sampleMember(db, '陈国泰'))!, name: '国安' }
  const { id: memberId } = db(members).add(twin)
  const { id } = await data(api.sacrifice.redirect(null, memberId))
  await data(offer(1, 1, 0, id))
  await data(offer(1, 1, 0, 22))
  await data(api.sacrifice.favorite({ sacrificeId: 22 }))
  await data(api.sacrifice.custom.delete(22))
  await data(api.clanMember.remove(memberId))
  expect((await history()).slice(0, 2)).toEqual([
    ['郑玉叶', true],
    ['陈国安', true],
  ])
  expect((await data(api.sacrifice.list.favorite(page))).list!.map(row => row.id)).not.toContain(22)
})

test('a member is deleted with words and paid offerings only by who was told of them', async () => {
  const twin = { ...db(members).get(sampleMember(db, '陈国泰'))!, name: '国安' }
  const { id: memberId } = db(members).add(twin)
  const { id } = await data(api.sacrifice.redirect(null, memberId))
  await data(offer(1, 1, 0, id))
  await data(offer(5, 2, 0, id))
  const { outTradeNo } = (await data(offer(5, 1, 1, id)))!
  // Nobody has asked yet what became of the payment.
  db(orders).find(row => row.outTradeNo === outTradeNo)!.outcome = 'paid'
  const remove = () => api.clanMember.remove(memberId)
  const told = (lost: string) => ({ msg: 0, msbox: `陈国安的纪念馆有${lost}，再次删除将一并删除` })
  expect(await remove()).toMatchObject(told('3份付费祭品'))
  await data(api.sacrifice.message.add({ sacrificeId: id, content: '一路走好' }))
  expect(await remove()).toMatchObject(told('1条留言和3份付费祭品'))
  expect(db(members).get(memberId)).toBeDefined()
  expect(await remove()).toMatchObject({ msg: 1 })
})

test('a lineage takes the offerings to its ancestor along only after a word', async () => {
  const founded = { name: '陈氏支谱', firstName: '陈', ancestor: '开元', hall: '', province: '福建省' }
  const { id: clanId } = foundLineage(db, 1, { ...founded, city: '', district: '' })
  const ancestor = db(members).find(member => member.clanId === clanId)!
  await data(offer(5, 2, 0, (await data(api.sacrifice.redirect(null, ancestor.id))).id))
  const remove = () => api.project.clan.remove({ projectId: 1, clanId })
  expect(await remove()).toMatchObject({ msbox: '陈开元的纪念馆有2份付费祭品，再次删除将一并删除' })
  expect(await remove()).toMatchObject({ msg: 1 })
})

test('favourites are of any family and the own ones, as long as one may see them', async () => {
  const kept = async () => (await data(api.sacrifice.list.favorite(page))).list!.map(({ name }) => name)
  const before = await kept()
  await data(api.sacrifice.favorite({ sacrificeId: 12 }))
  await data(api.sacrifice.favorite({ tombId: 23 }))
  expect(await data(api.sacrifice.get(12))).toMatchObject({ isFavorite: true })
  expect(await kept()).toEqual([...before, '黄秀珍', '简秀凤'])
  as(people.liSiyuan)
  expect(await data(api.sacrifice.get(12))).toMatchObject({ isFavorite: false })
  await data(api.sacrifice.favorite({ sacrificeId: 12 }))
  expect(await kept()).toEqual(['黄秀珍'])
  const { appConfig } = db(families).get(1)!
  const open = appConfig.privacyType
  appConfig.privacyType = 0
  expect(await kept()).toEqual([])
  appConfig.privacyType = open
})

test("a grandmother's stone names her sons as the grandfather's does", async () => {
  const [his, hers] = [await data(api.sacrifice.get(11)), await data(api.sacrifice.get(12))]
  expect(his.inscriptionLeft).toMatch(/^子.+敬立$/)
  expect(hers.inscriptionLeft).toBe(his.inscriptionLeft)
})

test('a stone names the sons who were there to set it, whoever reads it', async () => {
  const died = (year: number) => ({ status: 1 as const, deathData: dateOf(year, 1, 1) })
  const wife = db(members).get((await data(api.sacrifice.get(12))).memberId)!
  const [first] = db(members).where(({ fatherId }) => fatherId === wife.husbandId)
  const { id: _, ...son } = first!
  db(members).remove(({ fatherId }) => fatherId === wife.husbandId)
  Object.assign(wife, died(1960))
  const add = (...sons: Partial<Member>[]) =>
    sons.forEach((one, i) =>
      db(members).add({ ...son, sex: '男', status: 0, lifeTime: 0, motherId: 0, ranking: i, ...one }),
    )
  const cut = async () => (await data(api.sacrifice.get(12))).inscriptionLeft
  add({ name: '殇', status: 1, lifeTime: 4 }, { name: '早', ...died(1950) }, { name: '' })
  expect(await cut()).toBe('后人敬立')
  // Somebody had marked 健 as deceased by mistake, and the record keeps the date.
  add({ name: '大', ...died(1990), motherId: wife.id }, { name: '健', ...died(1950), status: 0 })
  expect(await cut()).toBe('子大健敬立')
  db(families).get(1)!.appConfig.deathViewType = 0
  as(people.liSiyuan)
  expect(await data(api.sacrifice.get(12))).toMatchObject({ deathData: null, inscriptionLeft: '子大健敬立' })
  const other = { ...wife, id: undefined, ranking: 2 }
  db(members).add(other)
  expect(await cut()).toBe('子大敬立')
})

const date = (type: 1 | 2, month: number, day: number) =>
  ({ type, year: 1961, month, day, value: '' }) as DatePickerValue

test.each([
  ['today', date(1, 4, 5), 0],
  ['tomorrow', date(1, 4, 6), 1],
  ['yesterday, so in a year', date(1, 4, 4), 364],
  ['by the moon: the fifteenth of the eighth month', date(2, 8, 15), 173],
  ['a month without a day', date(1, 4, 0), null],
  ['in a month that there never was', date(1, 99, 5), null],
  ['by the moon in such a month', date(2, 99, 5), null],
  ['in a leap month', date(2, -8, 15), 173],
  ['unknown', null, null],
])('an anniversary that is %s', (_, death, days) => {
  expect(daysLeft(death, new Date(2026, 3, 5, 20))).toBe(days)
})

test('stones carry no figures', () => {
  const value = (value: string) => ({ ...date(1, 1, 1), value })
  const cut = inscriptions({ birthData: value('1921年3月15日'), deathData: value('1994年10月30日') })
  expect(cut.inscriptionRight).toBe('生于一九二一年三月十五日卒于一九九四年十月三十日')
})

test('whoever may not see a family sees neither its memorials nor its halls', async () => {
  const { appConfig } = db(families).get(1)!
  const open = appConfig.privacyType
  appConfig.privacyType = 0
  as(people.liSiyuan)
  for (const reply of [
    api.sacrifice.get(11),
    api.sacrifice.log.scroll({ tombId: 11, start: 0, end: 0, pageSize: 10 }),
    api.sacrifice.lifetime.get({ hallId: 1 }),
    api.hall.info(1),
    api.hall.tablet.list(1),
  ])
    expect(await reply).toMatchObject({ msg: 0, msbox: '您无权限查看该族谱' })
  expect((await data(api.vrSacrifice.info(2))).url).toMatch(/name=$/)
  appConfig.privacyType = open
})

const reminders = async () =>
  (await data(api.user.message(0, null, null, 1, 50)))
    .list!.filter(({ title }) => title === '纪念日提醒')
    .map(({ content }) => content)

function todays(): DatePickerValue {
  const now = new Date()
  // In a leap year, which has every day.
  return { ...date(1, now.getMonth() + 1, now.getDate()), year: 1960, value: '今天' }
}

test('whoever made a memorial is told on its anniversary, once, unless they want no reminder', async () => {
  const memorial = (name: string, isRemind: boolean) =>
    ({ id: 0, type: 1, name, photo: '', sex: '', deathData: todays(), style: 0, isRemind }) as CustomMemorial
  await api.sacrifice.custom.edit(memorial('外公', true))
  await api.sacrifice.custom.edit(memorial('邻居', false))
  expect(await reminders()).toEqual(['今天是外公的忌日'])
  expect(await reminders()).toHaveLength(1)
})

test("of a member's anniversary each is told who asked for it, as long as they may see the date", async () => {
  const { appConfig } = db(families).get(1)!
  const usual = { ...appConfig }
  Object.assign(appConfig, { memberEditType: 2 })
  const member = db(members).get(sampleMember(db, '陈文远'))!
  const { deathData } = member
  member.deathData = todays()

  as(people.chenJianguo)
  const record = await data(api.sacrifice.custom.get(14))
  expect(record.isRemind).toBe(false)
  await data(api.sacrifice.custom.edit({ ...record, isRemind: true }))
  expect(await data(api.sacrifice.custom.get(14))).toMatchObject({ isRemind: true })
  Object.assign(appConfig, { memberEditType: 0, deathViewType: 0 })
  expect(await reminders()).toEqual([])
  Object.assign(appConfig, { deathViewType: 1 })
  expect(await reminders()).toEqual(['今天是陈文远的忌日'])

  signInSample(server)
  expect(await data(api.sacrifice.custom.get(14))).toMatchObject({ isRemind: false })
  expect(await reminders()).not.toContain('今天是陈文远的忌日')
  Object.assign(appConfig, usual)
  member.deathData = deathData
})

test('an own memorial and a hall go with what others gave only after a word', async () => {
  await data(offer(5, 2, 0, 23))
  const last = db(halls).add({ ...db(halls).get(3)!, name: '怀远堂' }).id
  await data(api.sacrifice.message.add({ hallId: last, content: '先人在上' }))
  const cases = [
    [() => api.sacrifice.custom.delete(23), '简秀凤的纪念馆有2份付费祭品，再次删除将一并删除'],
    [() => api.hall.delhall(last), '怀远堂有1条留言，再次删除将一并删除'],
  ] as const
  for (const [remove, msbox] of cases) {
    expect(await remove()).toMatchObject({ msg: 0, msbox })
    expect(await remove()).toMatchObject({ msg: 1 })
  }
})
