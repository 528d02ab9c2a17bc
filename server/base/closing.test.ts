// @vitest-environment node
import { EventEmitter } from 'node:events'
import { expect, test, vi } from 'vitest'
import type { WebSocket } from 'ws'
import { content, deeds } from '../../tests/deeds'
import { callOperation, codeFor, signInAs, signInSample, useLocalServer } from '../../tests/local'
import { MINUTE } from '@/utils/time'
import { people } from '../sample/people'
import { tables } from './records'

/** No other number in the records can be taken for this id. */
const { ID } = vi.hoisted(() => ({ ID: 777_000_777 }))
vi.mock('../sample/people', async original => {
  const { people } = await original<typeof import('../sample/people')>()
  people.chenXiaolan.id = ID
  return { people }
})

const server = useLocalServer()
const { db } = server
const { phone } = people.chenXiaolan
const TRACE = new RegExp(`${ID}|${phone}|晓岚|${content}`)

/** The fields of all tables that have something of the account. */
function traces() {
  const found = new Set<string>()
  const search = (value: unknown, path: string) => {
    if (Array.isArray(value)) for (const part of value) search(part, path)
    else if (value && typeof value === 'object')
      for (const [key, part] of Object.entries(value)) search(part, `${path}.${key}`)
    else if (TRACE.test(String(value))) found.add(path)
  }
  for (const table of tables) search(db(table).all, table.name)
  return [...found]
}

/** Tables that hold nothing of an account. A new table is filled above or, if it is like these, named here. */
const impersonal = [
  'lineages',
  'invitations',
  'councilRoles',
  'collectCampaigns',
  'collectPersons',
  'essays',
  'essayCatalogs',
  'bookPlans',
  'bookContents',
  'bookEditions',
  'halls',
  'tablets',
  'vrWorks',
  'surnamePedigrees',
  'surnameShares',
  'uploads',
]

/** Columns that still name a closed account. They belong to others, and say no more than that somebody was there. */
const staying = [
  // The family's tree, albums, campaigns and log.
  'members.name',
  'activities.userId',
  'activityMedia.userId',
  'collectHouseholds.createUserId',
  'collectors.createUserId',
  'operationLog.userId',
  'operationLog.content',
  'contents.userId',
  'contents.donation.leader',
  'pledges.userId',
  'pledges.name',
  // Comments that others have answered, and the answers.
  'contentReplies.content',
  'contentReplies.userId',
  'contentReplies.toUserId',
  'rootReplies.userId',
  'rootReplies.toUserId',
  'offerings.userId',
  // The sellers' books.
  'orders.userId',
  'hongbaoCodes.usedBy',
  'shopOrders.userId',
  'printOrders.userId',
  // For a day, against those who try again and again.
  'guesses.key',
  'smsCodes.phone',
]

test('an account closes once nothing is under way, and leaves only what belongs to others', async () => {
  const { token } = signInSample(server)
  const call = (operation: string, input?: object) => callOperation(server.handle, token, operation, input)
  async function send(operation: string, input?: object) {
    const answer = await (await call(operation, input)).json()
    expect(answer?.msg ?? 1, `${operation}: ${answer?.msbox}`).toBe(1)
    return answer?.data ?? answer
  }
  const picture = new FormData()
  picture.append('file', new File(['picture'], 'picture.png'))
  const { path } = await send('POST /upload', picture)
  await send('POST /user/detail/save', { nickName: '陈晓岚', photo: path })
  await send('POST /content/add', { contentType: 0, content, media: [{ path }], status: 3 })
  for (const [operation, input] of deeds) await send(operation, input)
  const { id } = await send('POST /content/reply', { contentId: 1, content })
  const reader = signInAs(server, people.linXiuying.id).token
  const read = async (operation: string, input: object) =>
    (await callOperation(server.handle, reader, operation, input)).json()
  await read('POST /content/reply', { contentId: 1, parentId: id, content: '说得好' })
  const { outTradeNo } = await send('GET /charge/payment', { id: 1, payType: 1 })
  await call('POST /login/account', { phone, password: 'wrong-one' })

  // The chat stays connected all the while.
  const socket = Object.assign(new EventEmitter(), { send: vi.fn(), close: vi.fn() })
  server.connect(socket as unknown as WebSocket, token)
  const letter = { type: 1, target: 'send', arguments: [{ to: people.linXiuying.id, body: content }] }

  const code = codeFor(db, phone)
  const close = async () => (await (await call('POST /login/logout/:code', { code })).json()).msbox
  const filled = new Set(traces().map(field => field.split('.')[0]))
  const empty = tables.map(({ name }) => name).filter(name => !filled.has(name))
  const advice = 'a new table: write something of the user into it with `deeds`, or name it in `impersonal`'
  expect(empty.toSorted(), advice).toEqual(impersonal.toSorted())

  expect(await close()).toMatch('「充值 10 谱币」正在支付')
  await send('POST /pay/:number', { number: outTradeNo, outcome: 'cancelled' })
  expect(await close()).toMatch('「颍川陈氏族谱 卷一」还没有收货')
  await send('POST /clan-print/order/complete/:id', { id: 2 })
  expect(await close()).toMatch('「姓氏灯笼 可写自家姓」还没有收货')
  await send('POST /dev-console/orders/:id', { id: 'shop-13' })
  for (const id of [12, 13]) await send('POST /mallOrder/confirmReceipt/:id', { id })

  expect(await close()).toMatch(/您还有\d+谱币/)
  expect(await close()).toMatch('您创建的纪念馆有1条留言和3份付费祭品')
  expect(await close()).toBe('')
  socket.emit('message', JSON.stringify(letter))
  expect(socket.close).toHaveBeenCalledWith(1008, 'not signed in')
  socket.emit('close')
  const left = 'let it go with the account, or name it in `staying` where it belongs to others'
  expect(traces().toSorted(), left).toEqual(staying.toSorted())
  const open = async () => (await fetch(`http://localhost${path}`)).status
  vi.useFakeTimers({ toFake: ['Date'] })
  expect(await open()).toBe(200)
  for (const _ of 'ab') {
    server.tidy()
    vi.setSystemTime(Date.now() + 3 * MINUTE)
  }
  expect(await open()).toBe(404)
  vi.useRealTimers()
  expect((await read('GET /content/reply/list', { contentId: 1, parentId: 0 })).list).toContainEqual(
    expect.objectContaining({ id, content: '该回复已删除', nickname: '已注销用户', replyCount: 1 }),
  )
})
