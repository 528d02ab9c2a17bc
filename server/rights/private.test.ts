// @vitest-environment node
import { expect, test, vi } from 'vitest'
import { ContentStatus } from '@/types/content'
import { deeds } from '../../tests/deeds'
import { callOperation, recorded } from '../../tests/local'
import { contents } from '../areas/content/records'
import { accounts, signIn } from '../base/accounts'
import { tables, type Row } from '../base/records'
import { createLocalServer, type LocalServer } from '../index'
import { people } from '../sample/people'
import { operations, ownedBy, putBack } from './table'

/**
 * What belongs to one user opens to nobody else, also through operations that are yet to come. 陈晓岚 has left something
 * everywhere, and a stranger calls all operations there are. Whatever they look for in their input, they find: ids and words from
 * her records. These must stay as they are, and he must be told no more than by a second server, which lacks her private ones. Of
 * what her family owns, one record in each table must stay as it is, too.
 *
 * An operation that fails here mostly forgets to ask whose record it opens. Where all may read a new table, it belongs to `shown`.
 */

/** Her id. No other number in the records can be taken for it. */
const { ID, round } = vi.hoisted(() => ({
  ID: 777_000_777,
  /** Tells what is sent by a name at present. */
  round: { value: (_name: string): unknown => undefined },
}))
vi.mock('../sample/people', async original => {
  const { people } = await original<typeof import('../sample/people')>()
  people.chenXiaolan.id = ID
  return { people }
})
vi.mock('../base/operations', async original => {
  const module = await original<typeof import('../base/operations')>()
  function get(input: Record<string, unknown>, name: string) {
    const value = round.value(name)
    // A list of one serves who asks for a list, and reads like its value for all others.
    return value === undefined ? input[name] : [value]
  }
  const valuesOf: typeof module.valuesOf = (input, stored) =>
    module.valuesOf(new Proxy({ ...input }, { get }), stored)
  return { ...module, valuesOf }
})

/** Tables that others read as well. All others are private, new ones too. */
const shown = [
  // Who somebody is in a family, and what belongs to that or to a village.
  ['accounts', 'families', 'places', 'bindings', 'visits', 'collectors', 'collectHouseholds'],
  ['activities', 'activityMedia', 'activityReplies', 'villages'],
  // What somebody says to all, or to whoever has the link.
  ['contents', 'contentReplies', 'discoverWorks', 'workComments', 'surnameComments', 'goodReviews'],
  ['rootPosts', 'rootReplies', 'memorials'],
].flat()

/** These tell everybody who has bought or given something. Music is long. */
const open = /BuyLogs|sacrifice.ranking|music/

/** Who reads these has a book's pages and the places of essays counted, which is noted. */
const noting = /sample.preview|pw.v3.list/

/** What many do is counted for everybody. Long numbers are made by chance. */
const COUNTS =
  /,?"(likes|likeList|dislikes|keeps|popularity|share|hot|floors|scoreNumber|totalPeople|totalMoney|detail|\w+Count)":(\[[^\]]*\]|[\d.]+)|[0-9a-f-]{16,}/g

vi.useFakeTimers({ toFake: ['Date'] })
const { db, handle } = createLocalServer()
const her = db(accounts).get(ID)!
const own = signIn(db, her)
for (const [operation, input] of deeds) await callOperation(handle, own.token, operation, input)
await callOperation(handle, own.token, 'GET /charge/payment', { id: 1, payType: 1 })
her.isMuted = true

const isHers = ({ id: _, ...row }: Row) => JSON.stringify(row).includes(String(ID))
const isOfFamily = await ownedBy({ db, handle }, own.token)
/** Ids of all kinds that stand in her records, and what else stands there by the names of the fields. */
const ids = new Set<unknown>()
const words = new Map<string, Set<unknown>>()
for (const table of tables) {
  const rows = db(table)
  const hers = rows.where(isHers)
  for (const [field, value] of hers.flatMap(({ id: _, ...row }) => Object.entries(row))) {
    if (value == null || typeof value === 'object') continue
    // One of each kind is enough.
    if (field.endsWith('Id') && !words.has(field)) ids.add(value)
    words.set(field, (words.get(field) ?? new Set()).add(value))
  }
  // In each table her own id finds something of hers, or of her family.
  rows.lastId = ID - 1
  const last = hers.at(-1) ?? rows.where(row => isOfFamily(table.name, row)).at(-1)
  if (last && table.name !== accounts.name) rows.add(structuredClone(last))
  rows.lastId = ID
}

/**
 * Each round sends one id wherever an id is asked for. Words that don't fit may leave a list empty: so one round sends them, the next
 * numbers alone, and the third neither.
 */
const rounds = [ID, ID, ID, ...ids].map((id, i) => (name: string) => {
  if (/ids?$/i.test(name)) return id
  if (name === 'pageSize') return 99
  const known = [...(words.get(name) ?? [])]
  const value = known[Math.floor(i / 3) % known.length]
  return [true, typeof value !== 'string', false][i % 3] ? value : undefined
})

/** Where the middle of a number is hidden, his looks like hers. */
const stranger = db(accounts).add({ ...db(accounts).get(people.liSiyuan.id)!, phone: '13899990001' })
const { token } = signIn(db, stranger)

const without = createLocalServer()
putBack(without.db, recorded(db))
for (const table of tables) {
  const rows = without.db(table)
  if (!shown.includes(table.name)) rows.remove(isHers)
  rows.lastId = db(table).lastId
}
without.db(contents).remove(row => isHers(row) && row.status === ContentStatus.draft)
// Of her account others see a name and a picture.
const { nickName, photo, dress } = her
const face = { ...stranger, id: ID, isMuted: false, nickName, photo, dress }
Object.assign(without.db(accounts).get(ID)!, structuredClone(face))

/** What the stranger is told. A refusal tells nothing. */
async function answer(handle: LocalServer['handle'], operation: string) {
  const text = await (await callOperation(handle, token, operation, [ID])).text()
  return /^\{"msg":(?!1)/.test(text) ? '' : text.replace(COUNTS, '')
}

const hers = tables.flatMap(table =>
  db(table)
    .where(row => row.id === ID || isHers(row))
    .map(({ id }) => ({ table, id })),
)
const look = () =>
  hers.map(({ table, id }) => `${table.name} ${JSON.stringify(db(table).get(id))}`.replace(COUNTS, ''))

test('no operation changes or tells what belongs to another user', async () => {
  let before = look()
  for (const operation of operations.filter(name => !open.test(name))) {
    for (round.value of rounds) {
      const text = await answer(handle, operation)
      if (text) expect.soft(text, `${operation} tells`).toBe(await answer(without.handle, operation))
    }
    const earlier = before
    before = look()
    if (!noting.test(operation)) expect.soft(before, `${operation} changes`).toEqual(earlier)
  }
}, 200_000)
