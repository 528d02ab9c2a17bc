import { beforeEach, expect, test } from 'vitest'
import { api } from '@/api'
import type { HallRecord, HallSection, Tablet } from '@/types/hall'
import { newForm } from '@/utils/newForm'
import { data, signInAs, signInSample, useLocalServer } from '../../../../tests/local'
import { forgetMember } from '../../../family/access'
import { members } from '../../../family/records'
import { sampleMember } from '../../../sample/members'
import { people } from '../../../sample/people'
import { tablets } from './halls'

const server = useLocalServer()
const { db } = server
const as = ({ id }: { id: number }) => signInAs(server, id)
beforeEach(() => void signInSample(server))

const family = { projectId: 1 }
const bind = (sort: number, type: HallSection, pageNo: number, hallId = 1) =>
  api.hall.tablet.binding({
    id: 0,
    hallId,
    memberId: sampleMember(db, '陈国泰'),
    name: '陈国泰',
    type,
    pageNo,
    sort,
  })

test('a thousand tablets stand in their places, each in one', async () => {
  const all = db(tablets).where(({ hallId }) => hallId === 1)
  expect(all).toHaveLength(1000)
  expect(new Set(all.map(({ type, pageNo, sort }) => `${type} ${pageNo} ${sort}`)).size).toBe(1000)
  expect(new Set(all.map(({ name, memberId }) => memberId || name)).size).toBe(1000)
  const first = await data(api.hall.tablet.list(1))
  expect(first.list!.map(({ sort }) => sort)).toEqual(Array.from({ length: 27 }, (_, i) => i + 1))
  expect(first.master).toMatchObject({ name: '陈文远' })
})

test('members are bound to free places, unbound, and pages taken out, without losing any other tablet', async () => {
  const count = () => db(tablets).where(({ hallId }) => hallId === 1).length
  const { maxPageNo } = await data(api.hall.tablet.list(1, 2))
  expect((await bind(5, 2, 1)).msg).toBe(0)
  expect((await bind(28, 0, 1)).msg).toBe(0)
  expect((await bind(31, 2, maxPageNo + 1)).msg).toBe(0)
  expect((await bind(1, 2, maxPageNo + 2)).msg).toBe(0)
  expect((await bind(7, 2, maxPageNo + 1)).msg).toBe(1)
  expect(count()).toBe(1001)
  const [bound] = (await data(api.hall.tablet.list(1, 2, maxPageNo + 1))).list!
  expect(bound).toMatchObject({ name: '陈国泰', sort: 7 })

  expect((await api.hall.tablet.delpage(1, 0, 1)).msg).toBe(0)
  const second = (await data(api.hall.tablet.list(1, 2, 2))).list
  const third = (await data(api.hall.tablet.list(1, 2, 3))).list!.map(({ id }) => id)
  // The next page takes its place, and stays when the first answer was lost.
  const shown = newForm({})
  for (const _ of [1, 2]) expect((await api.hall.tablet.delpage(1, 2, 2, shown)).msg).toBe(1)
  expect(count()).toBe(1001 - second!.length)
  expect((await data(api.hall.tablet.list(1, 2, 2))).list!.map(({ id }) => id)).toEqual(third)

  expect((await api.hall.tablet.unbundle(bound!.id)).msg).toBe(1)
  expect((await api.hall.tablet.unbundle((await data(api.hall.tablet.list(1))).master!.id)).msg).toBe(0)
})

test('only who keeps the halls of a family changes them', async () => {
  as(people.chenJianguo)
  const record = { id: 1, name: '新堂号', image: '/a.png', tablets: [] as Tablet[] } as HallRecord
  for (const reply of [
    bind(1, 2, 1),
    api.hall.tablet.unbundle(5),
    api.hall.tablet.delpage(1, 2, 2),
    api.hall.getIn(family, 1),
    api.hall.saveIn(family, record),
    api.hall.saveIn(family, { ...record, id: 0 }),
    api.hall.delhall(1),
  ])
    expect((await reply).msg).toBe(405)
})

test('a hall for two is created with two members of the family, and saving it keeps its tablets', async () => {
  const person = (name: string) =>
    ({ memberId: sampleMember(db, name), onload: 'alert(1)' }) as unknown as Tablet
  const record = {
    id: 0,
    type: 2,
    name: '𠅤思堂',
    image: '/uploads/a.png',
    musicId: 2,
    tablets: [person('陈建业'), person('黄秀珍')],
  } as HallRecord
  const save = (changes: Partial<HallRecord>) => api.hall.saveIn(family, { ...record, ...changes })
  expect(await save({ name: '思堂' })).toMatchObject({ msbox: '宗祠名称3~5个字' })
  expect(await save({ tablets: [person('陈建业')] })).toMatchObject({ msbox: '请选择宗祠人物' })
  expect((await save({})).msg).toBe(1)
  const { list } = await data(api.hall.listIn(family, { pageIndex: 1, pageSize: 10 }))
  const { id } = list!.find(({ name }) => name === record.name)!
  const stored = await data(api.hall.getIn(family, id))
  expect(stored.tablets!.map(({ name, isMaster }) => [name, isMaster])).toEqual([
    ['陈建业', 1],
    ['黄秀珍', 0],
  ])
  expect(JSON.stringify(stored)).not.toContain('onload')
  const elsewhere = stored.tablets!.map(tablet => ({ ...tablet, photo: 'https://elsewhere.test/1.png' }))
  expect((await api.hall.saveIn(family, { ...stored, name: '半存堂', tablets: elsewhere })).msg).toBe(0)
  const unchanged = { ...stored, original: expect.any(String) }
  expect(await data(api.hall.getIn(family, id))).toEqual(unchanged)
  expect((await api.hall.saveIn(family, { ...stored, name: '永慕堂', tablets: [] })).msg).toBe(1)
  expect((await data(api.hall.getIn(family, id))).tablets).toHaveLength(2)
  expect(await data(api.hall.info(id, true))).toMatchObject({ name: '永慕堂', isFirstVisit: false })
  expect(await data(api.hall.info(id, true))).toMatchObject({ isFirstVisit: true })
  expect((await api.hall.delhall(id)).msg).toBe(1)
  expect((await api.hall.info(id)).msg).toBe(0)
})

test('a hall for two that lost its second tablet in an earlier version gets another one', async () => {
  db(tablets).remove(({ hallId, isMaster }) => hallId === 2 && !isMaster)
  const person = { id: 0, memberId: sampleMember(db, '黄秀珍') } as Tablet
  for (const added of [[], [{ id: 0, memberId: 0 } as Tablet], [person], [person]]) {
    const hall = await data(api.hall.getIn(family, 2))
    expect((await api.hall.saveIn(family, { ...hall, tablets: [...hall.tablets!, ...added] })).msg).toBe(1)
  }
  const { list, master } = await data(api.hall.tablet.list(2))
  expect(list!.map(({ name }) => name)).toEqual([master!.name, '黄秀珍'])
})

test('tablets read as the tree does, and go with their member where others can take their place', async () => {
  const names = async () => {
    const { list, master } = await data(api.hall.tablet.list(2))
    return [master?.name, ...list!.map(({ name }) => name)]
  }
  const [grandfather, grandmother] = ['陈建业', '黄秀珍'].map(name =>
    db(members).get(sampleMember(db, name))!,
  )
  Object.assign(grandfather!, { name: '建烨' })
  Object.assign(grandmother!, { name: '秀贞' })
  expect(await names()).toEqual(['陈建烨', '陈建烨', '黄秀贞'])
  expect((await data(api.hall.getIn(family, 2))).tablets![0]).toMatchObject({ name: '陈建烨' })
  expect((await data(api.hall.tablet.search(1, '建烨'))).map(({ name }) => name)).toEqual(['陈建烨'])
  expect(await api.hall.tablet.search(1, '建业')).toMatchObject({ data: [] })

  forgetMember(db, grandmother!)
  forgetMember(db, grandfather!)
  expect(await names()).toEqual(['陈建烨', '陈建烨', '黄秀贞'])
  expect(await data(api.hall.tablet.search(1, '秀贞'))).toEqual([])
  // Nobody's tomb lies behind it now.
  expect(await data(api.hall.info(2))).toMatchObject({ master: null })
})
