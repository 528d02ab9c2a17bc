import { beforeEach, expect, test, vi } from 'vitest'
import { api } from '@/api'
import type { DeliveryAddress } from '@/types/address'
import { GUEST_ID } from '@/types/user'
import { newForm } from '@/utils/newForm'
import { DAY } from '@/utils/time'
import { callOperation, data, signInAs, signInSample, useLocalServer } from '../../tests/local'
import { signUps } from '../areas/find/signUps'
import { people } from '../sample/people'
import { taken } from './formKeys'

const server = useLocalServer()
beforeEach(() => {
  signInSample(server)
  vi.useFakeTimers({ toFake: ['Date'] })
  return () => vi.useRealTimers()
})

/** The server answers, but nobody hears it. */
async function lose(send: () => Promise<unknown>) {
  const { fetch } = globalThis
  globalThis.fetch = async (...call) => {
    await fetch(...call)
    throw new TypeError('connection lost')
  }
  await expect(send()).rejects.toThrow('no answer')
  globalThis.fetch = fetch
}

test('a new address that got no answer is stored once, as it was sent last', async () => {
  const [known] = await data(api.address.list())
  const { length } = await data(api.address.list())
  const form = newForm<DeliveryAddress>({ ...known!, id: 0, isDefault: 0, detail: '豆巷村 8 号' })
  const added = async () => (await data(api.address.list())).slice(length)
  const save = (changes: Partial<DeliveryAddress> = {}) => api.address.save(Object.assign(form, changes))

  await lose(save)
  vi.advanceTimersByTime(20 * DAY)
  const id = (await data(save()))!
  // Somebody else corrects it on another phone.
  await lose(() => save({ detail: '豆巷村 18 号' }))
  await data(api.address.save({ ...(await data(api.address.get(id))), name: '林秀英' }))
  expect(await data(save({ phone: '13800000009' }))).toBe(id)
  expect(await added()).toMatchObject([{ id, name: '林秀英', detail: '豆巷村 18 号', phone: '13800000009' }])

  await data(api.address.del(id))
  const again = await data(save())
  expect(await added()).toMatchObject([{ id: again }])
  await data(api.address.save(newForm({ ...form })))
  expect(await added()).toHaveLength(2)
})

test('a draft of four weeks ago is still known to somebody who has sent sixty forms a day since', async () => {
  const [known] = await data(api.address.list())
  const form = newForm<DeliveryAddress>({ ...known!, id: 0, isDefault: 0 })
  server.db(taken).remove(() => true)
  await lose(() => api.address.save(form))
  const { id: _, ...first } = server.db(taken).all[0]!
  vi.advanceTimersByTime(27 * DAY)
  for (let i = 0; i < 28 * 60; i++) server.db(taken).add({ ...first, key: `later ${i}` })
  await data(api.address.save(newForm({ ...form })))
  const { length } = await data(api.address.list())
  await data(api.address.save(form))
  expect(await data(api.address.list())).toHaveLength(length)
})

test('a file is read whole each time, also with a key', async () => {
  const { token } = signInSample(server)
  const read = async () =>
    (await callOperation(server.handle, token, 'GET /images/sample/photo-gate.png?formKey=1')).arrayBuffer()
  const { byteLength } = await read()
  expect(byteLength).toBeGreaterThan(0)
  expect((await read()).byteLength).toBe(byteLength)
})

const ALREADY = { msg: 0, msbox: '之前的提交已经成功，再点一次将重新提交' }
const replies = {
  contentId: 1,
  contentUserId: 0,
  parentId: 0,
  orderBy: 0,
  type: 0,
  pageIndex: 1,
  pageSize: 99,
}
const comment = () => newForm({ contentId: 1, toUserId: 0, parentId: 0, pParentId: 0, content: '说得好' })

const text = { type: 0, style: null, content: '阿嬷只说：“饭在锅里。”', media: null }
const household = {
  clanId: 1,
  name: '陈安',
  phone: '13800000009',
  sex: '男',
  generation: 20,
  province: '福建省',
  city: '漳州市',
  county: '芗城区',
  countyId: 350602,
  town: '石码镇',
  townId: 0,
  village: '豆巷村',
}

test.each<[what: string, path: string, form: object, change: object]>([
  [
    'an article',
    '/content/add',
    { contentType: 1, publishType: 1, content: '阿公', body: [text], status: 3 },
    { content: '阿公回家' },
  ],
  [
    'an essay',
    '/pw/save',
    { clanId: 1, catalogName: '家训', title: '家训', type: 1, content: '勤俭 ' },
    { title: '旧家训' },
  ],
  ['a household', '/clan-collect/family/v2/save', household, { name: '陈宁' }],
])(
  '%s that is sent again with other words is corrected, without a warning',
  async (_, path, form, change) => {
    const { token } = signInSample(server)
    const send = async (sent: object) =>
      (await callOperation(server.handle, token, `POST ${path}?formKey=1`, sent)).json()
    const answer = await send(form)
    expect(answer).not.toMatchObject({ msg: 0 })
    expect(await send({ ...form, ...change })).toEqual(answer)
    // Back to what it was first.
    expect(await send(form)).toEqual(answer)
  },
)

test('what cannot be edited is told once to be stored already, and then added', async () => {
  const form = comment()
  const said = async () => {
    const reply = await api.content.getReplyList(replies)
    return 'list' in reply
      ? reply.list!.map(({ content }) => content).filter(text => text.startsWith('说得'))
      : []
  }
  await lose(() => api.content.reply(form))
  expect(await api.content.reply(form)).toMatchObject({ content: '说得好' })
  for (const content of ['说得对', '说得很对']) {
    expect(await api.content.reply({ ...form, content })).toEqual(ALREADY)
    await lose(() => api.content.reply({ ...form, content }))
    expect(await api.content.reply({ ...form, content })).toMatchObject({ content })
  }
  expect(await said()).toEqual(['说得好', '说得对', '说得很对'])
})

test('a refusal is not kept, and nobody gets the answers of others', async () => {
  const form = comment()
  expect(await api.content.reply({ ...form, content: '' })).toMatchObject({ msg: 0 })
  expect(await api.content.reply(form)).toMatchObject({ userId: people.chenXiaolan.id })
  signInAs(server, people.chenWenyuan.id)
  expect(await api.content.reply(form)).toMatchObject({ userId: people.chenWenyuan.id })
})

test('what was put into the cart and taken out again goes in again, also on top of a line', async () => {
  const { shopCart } = api.mall
  const [sku] = await data(api.mall.product.getSku(1))
  const num = async () => (await data(shopCart.getList())).find(line => line.sku.id === sku!.id)?.num
  const empty = async () => shopCart.delete((await data(shopCart.getList())).map(({ id }) => id))
  await empty()
  for (const before of [0, 2]) {
    if (before) await data(shopCart.add({ skuId: sku!.id, num: before }))
    const form = newForm({ skuId: sku!.id, num: 1 })
    await lose(() => shopCart.add(form))
    await data(shopCart.add(form))
    expect(await num()).toBe(before + 1)
    await empty()
    await data(shopCart.add(form))
    expect(await num()).toBe(1)
    await empty()
  }
})

test('goods for points are sent once, also where the same were ordered on another phone meanwhile', async () => {
  const [goods] = await data(api.point.getList())
  const points = async () => (await data(api.user2.getBaseInfo())).point
  const before = await points()
  const form = newForm({})
  await lose(() => api.point.changeCredit(goods!.id, form))
  await data(api.point.changeCredit(goods!.id, newForm({})))
  await data(api.point.changeCredit(goods!.id, form))
  expect(await points()).toBe(before - 2 * goods!.point)
})

test('what comes again while the first call is under way is added once', async () => {
  const form = comment()
  const send = () => api.content.reply(form)
  const [first, ...others] = await Promise.all([send(), send(), send()])
  expect(first).toMatchObject({ content: '说得好' })
  expect(others).toEqual([first, first])
})

test('a book that is made again from its plan as it stands by then counts once', async () => {
  const family = { projectId: 1 }
  const plan = () => data(api.clanPrint.plan(family))
  const edition = newForm({})
  const make = async () => api.clanPrint.make(family, { ...(await plan()), ...edition })
  const editions = async () => (await data(api.clanPrint.samples(family, (await plan()).id!)))!.length
  const before = await editions()
  await lose(make)
  await data(make())
  expect(await editions()).toBe(before + 1)
})

test('a guest leaves nothing behind with a key but what the call has added', async () => {
  const { token } = signInAs(server, GUEST_ID)
  const send = async (operation: string, form: object) =>
    (await callOperation(server.handle, token, `${operation}?formKey=1`, form)).json()
  const kept = () => server.db(taken).all.filter(({ userId }) => userId === GUEST_ID).length
  expect(await send('GET /find/order/list', {})).toMatchObject({ msg: 1 })
  expect(kept()).toBe(0)
  const signUp = {
    name: '陈安',
    phone: '13800000009',
    province: '福建省',
    city: '漳州市',
    district: '芗城区',
  }
  const before = server.db(signUps).all.length
  for (const _ of [1, 2]) expect(await send('POST /find/order/edit', signUp)).toMatchObject({ msg: 1 })
  expect(server.db(signUps).all).toHaveLength(before + 1)
})
