// @vitest-environment node
import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import { afterEach, expect, test, vi } from 'vitest'
import { setRoom, temporaryFolder } from '../tests/disk'
import { callOperation, recorded } from '../tests/local'
import { accounts, signIn } from './base/accounts'
import { createLocalServer } from './index'
import { people } from './sample/people'

vi.mock('@photostructure/sqlite', async load =>
  (await import('../tests/disk')).smallDisk(await load<typeof import('@photostructure/sqlite')>()),
)

const folder = temporaryFolder('server')
afterEach(() => void vi.useRealTimers())

/** Calls that read, and leave a trace of it. */
const reads: [operation: string, input?: object][] = [
  ['GET /pw/v3/list'],
  ['GET /clan-print/v6/sample/publish/list'],
  ['GET /clan-collect/family/v3/get', { id: 1 }],
  ['GET /user/detail/user-and-member', { memberId: 101 }],
  ['GET /user/message/list'],
  ['GET /chat/conversation', { id: people.linXiuying.id }],
  ['GET /hall/info/:id', { id: 1, isView: true }],
  ['GET /village/detail/:id', { id: 350_602_005_010 }],
  ['GET /osgBook/health'],
  ['POST /project/add-history'],
]

const address = {
  name: '林秀英',
  phone: '13800000009',
  province: '福建省',
  city: '漳州市',
  district: '龙海区',
  detail: '豆巷村 1 号',
}

/** A server on which a sample user is signed in. What it logs as a fault fails the test. */
function start(name: string) {
  const { db, handle, tidy, close } = createLocalServer({
    file: join(folder, name),
    log: line => console.error(line),
  })
  const account = db(accounts).get(people.chenXiaolan.id)!
  const { token } = signIn(db, account)
  const call = async (operation: string, input?: object) =>
    (await callOperation(handle, token, operation, input)).json()
  return { db, account, token, handle, call, tidy, close }
}

test('on a full disk what would change something is refused, and all else answered', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const { db, account, handle, call, tidy, close } = start('full.db')
  const stranger = signIn(db, db(accounts).get(people.liSiyuan.id)!)
  vi.runOnlyPendingTimers()
  const told = vi.spyOn(console, 'error').mockImplementation(() => {})
  setRoom(false)
  account.nickName = '陈'.repeat(100_000)
  expect(await call('POST /address/save', address)).toMatchObject({ msg: 1 })
  await call('POST /clan-member/correction/save', { memberId: 20 })
  vi.runOnlyPendingTimers()
  expect(told).toHaveBeenCalled()

  const { data: before } = await call('GET /address/list')
  const [{ id }] = before
  const refusal = { msg: 0, msbox: '暂时无法保存，请稍后再试' }
  expect(await call('POST /address/save', address)).toEqual(refusal)
  expect(await call('POST /address/save', { ...address, id })).toEqual(refusal)
  expect(await call('GET /address/delete/:id', { id })).toEqual(refusal)
  expect((await call('GET /address/list')).data).toEqual(before)
  for (const [operation, input] of reads) expect((await call(operation, input)).msg ?? 1, operation).toBe(1)
  expect((await call('GET /clan-member/admin/correction/message')).data.list).toHaveLength(1)
  // The app then says that nobody can be invited now.
  const household = await call('GET /clan-collect/family/v3/get', { id: 1 })
  const { data } = await call('GET /user/detail/user-and-member', { memberId: 101 })
  expect([household.data.inviteKey, data.member.inviteKey]).toEqual(['', ''])
  // A wrong number can't be counted now, so the right one is answered like it.
  const head = { collectId: 1, name: '陈国强', generation: 11 }
  const guessed = async (phone: string) => {
    const sent = { ...head, phone }
    return (await callOperation(handle, stranger.token, 'GET /clan-collect/family/check', sent)).json()
  }
  const wrong = await guessed('13911112001')
  expect(wrong.data).toHaveLength(1)
  expect(await guessed('13900002001')).toEqual(wrong)
  const guest = await call('GET /login/guest')
  const home = await callOperation(handle, guest.token, 'GET /project/groups')
  expect(await home.json()).toMatchObject({ msg: 1 })

  setRoom(true)
  vi.advanceTimersByTime(5000)
  expect(await call('POST /address/save', address)).toMatchObject({ msg: 1 })
  tidy()
  close()
  const next = start('full.db')
  expect(recorded(next.db).get('sessions')).toContain(guest.token)
  expect((await next.call('GET /address/list')).data).toHaveLength(before.length + 1)
  next.close()
})

test('a call that ends after its server was closed is not answered as carried out', async () => {
  const { token, handle, close } = start('closed.db')
  const { readable, writable } = new TransformStream()
  const reply = handle(
    new Request('http://localhost/app/api/address/save', {
      method: 'POST',
      headers: { authorization: `Bearer ${token}` },
      body: readable,
      duplex: 'half',
    } as RequestInit),
  )
  close()
  await new Response(JSON.stringify(address)).body!.pipeTo(writable)
  expect((await reply).status).toBe(503)
})

test('a file is asked for by its headers alone, as a whole, or in part while it is the same one', async () => {
  const { handle, call, close } = start('files.db')
  const form = new FormData()
  form.append('file', new File(['0123456789'], 'film.mp4'))
  const { path } = await call('POST /upload', form)
  const ask = async (method: string, address: string, headers = {}) => {
    const reply = await handle(new Request(`http://localhost${address}`, { method, headers }))
    return [reply.status, reply.headers.get('Content-Length'), await reply.text()]
  }
  const range = 'bytes=2-4'
  expect(await ask('HEAD', path)).toEqual([200, '10', ''])
  expect(await ask('HEAD', path, { range })).toEqual([206, '3', ''])
  expect(await ask('GET', path, { range })).toEqual([206, '3', '234'])
  expect(await ask('GET', path, { range, 'if-range': '"older"' })).toEqual([200, '10', '0123456789'])
  for (const missing of [`/uploads/${'0a'.repeat(12)}.mp4`, '/uploads/sample/none.webm'])
    expect(await ask('HEAD', missing)).toEqual([404, null, ''])
  close()
})

test.each<[what: string, end: (stream: TransformStreamDefaultController) => void, text: string]>([
  ['breaks off', stream => stream.error(new Error('gone')), '参数不正确'],
  ['ends too early', () => {}, '参数不正确'],
  ['nobody wants', stream => stream.enqueue(Buffer.from('\r\n--x--')), '请填写完整的收货地址'],
])('an upload that %s leaves nothing', async (_, end, text) => {
  const { token, handle, close } = start('broken.db')
  const uploads = () => readdirSync(join(folder, 'uploads'))
  const before = uploads()
  const head = '--x\r\nContent-Disposition: form-data; name="file"; filename="film.mp4"\r\n\r\n'
  const { readable, writable } = new TransformStream({ flush: end })
  const reply = handle(
    new Request('http://localhost/app/api/address/save', {
      method: 'POST',
      headers: { authorization: `Bearer ${token}`, 'content-type': 'multipart/form-data; boundary=x' },
      body: readable,
      duplex: 'half',
    } as RequestInit),
  )
  const writer = writable.getWriter()
  await writer.write(Buffer.from(head))
  await writer.write(Buffer.alloc(2 ** 20))
  await vi.waitFor(() => expect(uploads().length).toBeGreaterThan(before.length))
  await writer.close().catch(() => {})
  expect(await (await reply).json()).toMatchObject({ msg: 0, msbox: text })
  expect(uploads()).toEqual(before)
  close()
})
