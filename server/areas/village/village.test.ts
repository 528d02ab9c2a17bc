import { beforeEach, expect, test } from 'vitest'
import { api } from '@/api'
import type { VillageRecord } from '@/types/village'
import { session } from '@/utils/session'
import { data, useLocalServer } from '../../../tests/local'
import { accounts, signIn } from '../../base/accounts'
import { people } from '../../sample/people'
import { villages } from '../../sample/villages'
import { corrections } from './records'

const { db } = useLocalServer()
const as = (who: keyof typeof people) => session.hold(signIn(db, db(accounts).get(people[who].id)!))

const { gutang, xitou } = villages
const village = async (id: number) => (await api.village.detail(id)).data as VillageRecord

beforeEach(() => as('chenXiaolan'))

test('every village of the regions has an entry, and no other place', async () => {
  const [town] = (await api.area.list(3, 110101)).data!
  const [first] = (await api.area.list(4, town!.value)).data!
  expect(await village(first!.value)).toMatchObject({ name: first!.label, town: town!.label, images: [] })
  for (const id of [0, 5, town!.value, first!.value + 500])
    expect(await api.village.detail(id)).toMatchObject({ msg: 0 })
})

test('a look at a village is remembered, and counts once for its popularity', async () => {
  const { hot } = (
    await api.village.list({ province: '', city: '', district: '南靖县', pageIndex: 1, pageSize: 9 })
  ).data!.list![0]!
  await village(gutang)
  for (let i = 0; i < 3; i++) await village(110101001001)
  const seen = (await api.village.history('', 1, 3)).data!.list
  expect(seen!.map(({ id }) => id)).toEqual([110101001001, gutang, xitou])
  as('liSiyuan')
  await village(xitou)
  await village(xitou)
  expect((await api.village.history('', 1, 3)).data!.list).toMatchObject([{ id: xitou, hot: hot + 1 }])
})

test('only its managers save a village, and only what is theirs to change', async () => {
  const record = await village(gutang)
  const sent = { ...record, areaSize: '4平方公里', celebrity: '名'.repeat(200), hot: 1e6, managers: [13] }
  as('liSiyuan')
  expect(await api.village.save(sent)).toMatchObject({ msg: 405 })
  as('chenWenyuan')
  expect(await api.village.save({ ...sent, name: ' ' })).toMatchObject({ msg: 0 })
  expect(await api.village.save(sent)).toMatchObject({ msg: 1 })
  const saved = await village(gutang)
  expect(saved).toMatchObject({ areaSize: '4平方公里', vr: record.vr, isAdmin: true })
  expect([saved.celebrity.length, (saved as VillageRecord & { hot: number }).hot < 1e6]).toEqual([100, true])
  as('liSiyuan')
  expect((await village(gutang)).isAdmin).toBe(false)
})

test('a village below a city without districts can be looked at', async () => {
  const idIn = async (level: number, parent: number) => (await data(api.area.list(level, parent)))[0]!.value
  const dongguan = 441900
  expect(await data(api.area.list(2, dongguan))).toEqual([])
  const id = await idIn(4, await idIn(3, dongguan))
  expect(await village(id)).toMatchObject({ city: '东莞市', district: '', name: '上林村' })
})

test('a correction is kept for its author until a manager decides about it, once', async () => {
  as('liSiyuan')
  const blank = (await api.village.myCorrection(xitou)).data!
  expect(blank).toMatchObject({ villageId: xitou, images: [] })
  expect(await api.village.saveCorrection(blank)).toMatchObject({ msg: 0 })
  await api.village.saveCorrection({ ...blank, otherName: '老楼', province: '广东省' })
  await api.village.saveCorrection({
    ...(await api.village.myCorrection(xitou)).data!,
    areaSize: '5平方公里',
  })
  expect(await api.village.correctionList(xitou, '', 1, 10)).toMatchObject({ msg: 405 })

  as('huangChaoyang')
  const { list } = (await api.village.correctionList(xitou, '0', 1, 10)).data!
  expect(list).toMatchObject([{ otherName: '老楼', areaSize: '5平方公里', userName: '李思源', status: 0 }])
  const id = list![0]!.id!
  as('chenXiaolan')
  expect(await api.village.acceptCorrection(id)).toMatchObject({ msg: 405 })
  as('huangChaoyang')
  const before = await village(xitou)
  expect(await api.village.acceptCorrection(id)).toMatchObject({ msg: 1 })
  expect(await api.village.rejectCorrection(id)).toMatchObject({ msg: 0 })
  const original = expect.any(String)
  expect(await village(xitou)).toEqual({ ...before, otherName: '老楼', areaSize: '5平方公里', original })
  expect((await api.village.correctionList(xitou, '1', 1, 10)).data!.list).toHaveLength(1)
})

test('a text that a correction made longer than its form takes stays whole, also when it is mended', async () => {
  as('liSiyuan')
  await api.village.saveCorrection({ villageId: xitou, images: [], celebrity: '名'.repeat(239) })
  as('huangChaoyang')
  const { list } = (await api.village.correctionList(xitou, '0', 1, 10)).data!
  await api.village.acceptCorrection(list![0]!.id!)
  const record = await village(xitou)
  await api.village.save({ ...record, areaSize: '6平方公里' })
  expect((await village(xitou)).celebrity).toBe('名'.repeat(239))
  await api.village.save({ ...record, celebrity: `贤${'名'.repeat(240)}` })
  expect((await village(xitou)).celebrity).toBe(`贤${'名'.repeat(238)}`)
})

test('a correction that was sent anew while a manager read it cannot be accepted unseen', async () => {
  const waiting = async () => {
    as('chenXiaolan')
    return (await api.village.correctionList(gutang, '0', 1, 10)).data!.list!.map(({ id }) => id!)
  }
  const send = async (otherName: string) => {
    as('liSiyuan')
    const mine = (await api.village.myCorrection(gutang)).data!
    await api.village.saveCorrection({ ...mine, otherName })
  }
  await send('老厝')
  const before = await waiting()
  await send('新厝')
  const after = await waiting()
  expect(after).toHaveLength(before.length)
  const [read] = before.filter(id => !after.includes(id))
  expect(await api.village.acceptCorrection(read!)).toMatchObject({ msg: 0 })
  expect((await village(gutang)).otherName).not.toBe('新厝')
})

test('no text that is no web address takes the place of a VR scene', async () => {
  as('huangChaoyang')
  const record = await village(xitou)
  expect(record.vr).toMatch(/^http/)
  for (const vr of [
    'vr.example.com',
    'javascript:alert(1)',
    '暂无',
    `https://vr.example.com/${'a'.repeat(600)}`,
  ]) {
    expect(await api.village.save({ ...record, areaSize: '9', vr })).toMatchObject({ msg: 0 })
    const correction = { villageId: xitou, images: [], vr }
    expect(await api.village.saveCorrection(correction)).toMatchObject({ msg: 0 })
  }
  expect(await api.village.save({ ...record, areaSize: '5平方公里' })).toMatchObject({ msg: 1 })
  const { id } = db(corrections).add({
    villageId: xitou,
    userId: people.liSiyuan.id,
    createTime: '2026-01-01 10:00:00',
    status: 0,
    images: [],
    otherName: '老楼',
    vr: 'vr.example.com',
  })
  expect(await api.village.acceptCorrection(id)).toMatchObject({ msg: 1 })
  expect(await village(xitou)).toMatchObject({ otherName: '老楼', vr: record.vr })

  await api.village.save({ ...record, vr: 'https://vr.example.com/a' })
  expect((await village(xitou)).vr).toBe('https://vr.example.com/a')
  await api.village.save({ ...(await village(xitou)), vr: '' })
  expect((await village(xitou)).vr).toBe('')
})

test('the people of a closed family stay hidden from strangers', async () => {
  const taiyuan = 140110005006
  const peopleOf = async (villageId: number) =>
    (await api.village.memberList({ villageId, pageIndex: 1, pageSize: 12 })).data!.list!.length
  as('liSiyuan')
  expect([await peopleOf(taiyuan), await peopleOf(gutang)]).toEqual([0, 12])
  as('chenWenyuan')
  expect(await peopleOf(taiyuan)).toBeGreaterThan(0)
})
