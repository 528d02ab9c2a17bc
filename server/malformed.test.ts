// @vitest-environment node
import { expect, test } from 'vitest'
import { essays } from './areas/clan/essay'
import { accounts, signIn } from './base/accounts'
import { holdsWords } from './base/search'
import { members } from './family/records'
import { createLocalServer } from './index'
import { people } from './sample/people'

const { db, handle } = createLocalServer({ log: line => console.error(line) })
const { token } = signIn(db, db(accounts).get(people.chenXiaolan.id)!)

const plan = {
  planName: '颍川陈氏族谱',
  header: '陈氏',
  cover: {},
  config: { format: { formatId: 1, binding: 1 } },
  details: [{ title: '世系' }],
}
const form = { 'content-type': 'multipart/form-data; boundary=x' }
const long = '{年}'.repeat(34)
const TOO_LONG = '内容过长，每项最多100个字'

async function answerTo(operation: string, body?: string | FormData, headers = {}) {
  const [method, path] = operation.split(' ')
  const request = new Request(`http://localhost/app/api${path}`, {
    method,
    headers: { authorization: `Bearer ${token}`, projectid: '1', clanid: '1', ...headers },
    body,
  })
  return (await handle(request)).json()
}

test.each<[operation: string, body?: unknown, answer?: string, headers?: Record<string, string>]>([
  ['GET /address/get/%'],
  ['POST /contribution/add', '{'],
  ['POST /contribution/add', [null]],
  ['POST /project/activity/details', [null]],
  ['POST /project/activity/details', ['5']],
  ['POST /mallOrder/create', { purchaseId: 'a', orderItems: [null] }],
  ['POST /hall/v2/save', { id: 1, name: '颍川堂', image: '/images/hall.png', tablets: [null] }],
  ['POST /file2/upload', 'no form', undefined, form],
  ['POST /clan/v2/config/save', { clanId: 1, original: '{' }],
  ['POST /clan/v2/config/save', { clanId: 1, dateFormat: long }, TOO_LONG],
  ['POST /clan-print/v6/sample/create', { ...plan, details: [null] }],
  ['POST /clan-print/v6/sample/create', { ...plan, planName: 5 }, '请输入「世系」的结束世数'],
  ['POST /clan-print/v6/sample/create', { ...plan, header: long }, TOO_LONG],
  ['POST /clan-print/v6/sample/create', { ...plan, details: [{ title: long }] }, TOO_LONG],
])('%s refuses %j', async (operation, body, answer = '参数不正确', headers = {}) => {
  const text = body === undefined || typeof body === 'string' ? body : JSON.stringify(body)
  expect(await answerTo(operation, text, headers)).toEqual({ msg: 0, msbox: answer })
})

test('what is too large is refused, later where a user sends files, and a guest is asked to sign in', async () => {
  const large = 'x'.repeat(6 * 2 ** 20)
  expect(await answerTo('POST /address/save', large)).toEqual({ msg: 0, msbox: '内容过大，请减少后重试' })
  expect(await answerTo('POST /file2/upload', large, form)).toEqual({ msg: 0, msbox: '参数不正确' })
  const photo = new FormData()
  photo.append('file', new File(['x'.repeat(200_000)], 'photo.jpg'))
  expect(await answerTo('POST /file2/upload', photo, { authorization: '' })).toMatchObject({ msg: 401 })
  const ended = { ...form, authorization: 'Bearer ended' }
  expect(await answerTo('POST /file2/upload', large, ended)).toMatchObject({ msg: 401 })
})

const text = (length: number) => '谱'.repeat(length)
const address = {
  name: '林秀英',
  phone: '13800000009',
  province: '福建省',
  city: '漳州市',
  district: '龙海区',
  detail: '豆巷村 1 号',
}
const essay = { clanId: 1, catalogName: '源流', title: '家史', type: 1 }
const picture = { type: 1, media: [{ path: '/images/sample/photo-gate.png', width: 4000, height: 3000 }] }
const article = { contentType: 1, publishType: 1, projectId: 1, content: '家史', status: 3 }

test('a family’s longest texts are taken, and no record grows without end', async () => {
  const save = (operation: string, sent: object) => answerTo(`POST ${operation}`, JSON.stringify(sent))
  const tooLong = { msg: 0, msbox: '内容过长，每项最多500000个字' }
  const paragraph = { type: 0, content: text(300) }
  const body = Array.from({ length: 100 }, () => [paragraph, picture]).flat()
  const written = await save('/content/add', { ...article, body })
  expect(written).toEqual(expect.any(Number))
  const stored = await answerTo(`GET /content/get/${written}`)
  expect(stored.body).toHaveLength(200)
  expect(await save('/content/add', { ...stored, body: [...stored.body, paragraph] })).toBe(written)

  const saved = await save('/pw/save', { ...essay, content: text(300_000) })
  expect(saved).toMatchObject({ msg: 1 })
  const { data } = await answerTo(`GET /pw/${saved.data}`)
  expect(await save('/pw/save', { ...data, title: '旧家史' })).toMatchObject({ msg: 1 })

  expect(await save('/pw/save', { ...essay, content: text(500_001) })).toEqual(tooLong)
  expect(await save('/address/save', { ...address, detail: text(500_001) })).toEqual(tooLong)
  expect(await save('/contribution/add', [{ message: text(500_001) }])).toEqual(tooLong)
})

test('what a user begins to send waits in memory only up to a limit, and short forms are always taken', async () => {
  const part = new Uint8Array(4 * 2 ** 20).fill(32)
  const ends: (() => void)[] = []
  const sent = Array.from({ length: 12 }, () => {
    const body = new ReadableStream({
      start(stream) {
        stream.enqueue(part)
        ends.push(() => stream.close())
      },
    })
    const headers = { authorization: `Bearer ${token}` }
    const request = { method: 'POST', body, headers, duplex: 'half' }
    return handle(new Request('http://localhost/app/api/address/save', request as RequestInit))
  })
  await new Promise(done => setTimeout(done, 100))
  const short = await answerTo('POST /address/save', JSON.stringify(address))
  expect(short).toMatchObject({ msg: 1 })
  for (const end of ends) end()
  const answers = await Promise.all(sent.map(async reply => (await (await reply).json()).msbox))
  expect(answers.filter(text => text.startsWith('同时提交的内容过多'))).toHaveLength(2)
})

test('of a search that is longer than anybody types, only the beginning is looked for', () => {
  expect(holdsWords(`${'陈 '.repeat(100)}林`, ['陈志明'])).toBe(true)
})

test('a guest’s wrong passwords leave little behind', async () => {
  const all = () => JSON.stringify(db({ name: 'guesses', seed: () => [] }).all).length
  const before = all()
  const wrong = JSON.stringify({ phone: '1'.repeat(100_000), password: 'wrong' })
  expect(await answerTo('POST /login/account', wrong, { authorization: '' })).toMatchObject({ msg: 0 })
  expect(all() - before).toBeLessThan(500)
})

test('what one user sends again and again is not all remembered', async () => {
  const junk = Array.from({ length: 10 }, () => 'x'.repeat(99_000))
  const { data: id } = await answerTo('POST /address/save', JSON.stringify(address))
  for (let i = 0; i < 8; i++) {
    const sent = { ...address, junk }
    await answerTo(`POST /address/save?formKey=${i}`, JSON.stringify(sent))
    const original = JSON.stringify({ ...address, copyId: i })
    expect(await answerTo('POST /address/save', JSON.stringify({ ...sent, id, original }))).toMatchObject({
      msg: 1,
    })
  }
  for (const name of ['takenForms', 'editAttempts']) {
    const rows = JSON.stringify(db({ name, seed: () => [] }).all)
    expect(rows.length).toBeGreaterThan(10 ** 6)
    expect(rows.length).toBeLessThan(6 * 10 ** 6)
  }
})

/** In ms. What grows with the square of a list takes longer on any machine, and nobody else gets an answer meanwhile. */
const LONG = 15_000

const numbers = Array.from({ length: 100_000 }, (_, i) => i)
const naming = { familyName: '陈', city: 350_600, year: 2026, month: 12, day: 21 }
const settings = { clanId: 1, original: JSON.stringify({ showFields: numbers }) }
const right = { right: 'projectEditMember', value: true }
const rights = numbers.slice(0, 30_000).map(copyId => ({ ...right, original: JSON.stringify({ copyId }) }))

test.each<[operation: string, body: object]>([
  ['POST /named', { ...naming, ignore: numbers }],
  ['POST /elite/batch-set', { memberIds: numbers.map(() => 3), types: [1] }],
  ['POST /clan/v2/config/save', { ...settings, showFields: numbers.map(String) }],
  ['POST /permission/save', { roleId: 100_001, list: rights }],
])('%s does not compute for long on a long list', async (operation, body) => {
  const text = JSON.stringify(body)
  const start = performance.now()
  await answerTo(operation, text)
  expect(performance.now() - start).toBeLessThan(LONG)
})

test.each<[operation: string, record: object, texts: object]>([
  // An essay from the web site for computers.
  ['GET /pw/3', db(essays).get(3)!, { content: '<'.repeat(300_000) }],
  [
    'GET /user/detail/user-and-member?memberId=3',
    db(members).get(3)!,
    { titles: `${'，'.repeat(200_000)}乡贤` },
  ],
])('%s shows a text of one sign again and again at once', async (operation, record, texts) => {
  Object.assign(record, texts)
  const start = performance.now()
  expect(await answerTo(operation)).toMatchObject({ msg: 1 })
  expect(performance.now() - start).toBeLessThan(LONG)
})

/** A phone's photo of a kind that browsers don't show, which has very many sizes. */
function photoOfManySizes() {
  const box = (kind: string, ...parts: Buffer[]): Buffer => {
    const content = Buffer.concat(parts)
    const head = Buffer.alloc(8)
    head.writeUInt32BE(content.length + 8)
    head.write(kind, 4, 'latin1')
    return Buffer.concat([head, content])
  }
  const sizes = Array.from({ length: 100_000 }, () => box('ispe', Buffer.alloc(12)))
  const index = box('meta', Buffer.alloc(4), box('iprp', box('ipco', ...sizes)))
  return Buffer.concat([box('ftyp', Buffer.from('heic')), index])
}

test('a picture that browsers cannot show is refused, and not measured', async () => {
  const body = new FormData()
  body.append('file', new File([photoOfManySizes()], 'photo.jpg'))
  const start = performance.now()
  expect(await answerTo('POST /file2/upload', body)).toEqual({
    msg: 0,
    msbox: '这个文件不是可以显示的图片，请更换',
  })
  expect(performance.now() - start).toBeLessThan(LONG)
})

test.each(['/file2/upload', '/upload'])('%s takes no picture that fills the memory of phones', async path => {
  /** The beginning of a PNG. */
  const send = (side: string) => {
    const body = new FormData()
    const picture = Buffer.from(`89504e470d0a1a0a0000000d49484452${side}${side}`, 'hex')
    body.append('file', new File([picture], 'photo'))
    return answerTo(`POST ${path}`, body)
  }
  expect(await send('00002170')).toMatchObject({ msg: 1 })
  expect(await send('00002200')).toMatchObject({ msg: 0, msbox: expect.stringContaining('尺寸过大') })
})

test('JSON that would stop what works on it is refused', async () => {
  const nested = '['.repeat(4000) + ']'.repeat(4000)
  const wide = JSON.stringify(Object.fromEntries(numbers.map(n => [`field ${n}`, n])))
  const many = `[${'[],'.repeat(200_000)}0]`
  for (const name of ['{"toString":1}', '[{"toString":1}]', nested, wide, many])
    expect(await answerTo('POST /address/save', `{"name":${name}}`)).toEqual({ msg: 0, msbox: '参数不正确' })
})
