import { afterEach, beforeAll, expect, test } from 'vitest'
import { GUEST_ID } from '@/types/user'
import { callOperation, changedSince, namesOf, recorded, type Records } from '../../tests/local'
import { accounts, signIn } from '../base/accounts'
import { idsOf, tables, type Database, type Row } from '../base/records'
import { members, places } from '../family/records'
import { fullName } from '../family/views'
import { createLocalServer, type LocalServer } from '../index'
import { sampleFamilies } from '../sample/families'
import { people } from '../sample/people'

/**
 * The files beside this one are tables of rights. A line is an operation, who may call it, and what is sent. All other accounts
 * and the guest try the same: they have to be refused, and the records must stay as they are.
 */

const everybody = { guest: { id: GUEST_ID }, ...people }
export type Somebody = keyof typeof everybody

/** Accounts by what they are in 颍川陈氏族谱, the sample family. */
export const administrator: Somebody[] = ['chenXiaolan']
export const managers: Somebody[] = [...administrator, 'chenWenyuan']
/** May edit the third branch: 陈志明 looks after that one alone. */
export const editors: Somebody[] = [...managers, 'chenZhiming']
/** Look after the households that relatives register. */
export const collectors: Somebody[] = [...managers, 'chenXiaofeng']
/** All who have a place in the family. */
export const relatives: Somebody[] = [
  ...editors,
  'chenXiaofeng',
  'chenJianguo',
  'linXiuying',
  'chenZixuan',
  'wuLihua',
]
/** All who are signed in, and of them those who may also publish: one is muted. */
export const users = Object.keys(people) as Somebody[]
export const writers = users.filter(name => name !== 'zhangWei')

/** The id of somebody in the first lineage of the sample family. */
export const member = (fullName: string) =>
  sampleFamilies().members.find(
    ({ clanId, firstName, name }) => clanId === 1 && firstName + name === fullName,
  )!.id

/** Somebody who runs another family, and names that one with the ids of this. */
const OUTSIDER: Somebody = 'linGuohua'
const THEIRS = { projectId: 2, clanId: 3 }
const namesRecord = (input: object) => /"(?!user|project|clan)\w*ids?":/i.test(JSON.stringify(input))

const areas = import.meta.glob<{ default?: object }>(['../areas/**/*.ts', '!../areas/**/*.test.ts'], {
  eager: true,
})
/** All that a phone may call. */
export const operations = Object.values(areas)
  .flatMap(({ default: all = {} }) => Object.keys(all))
  .filter(name => !name.includes('/dev-console/'))

/** Puts records back, and tells which tables had changed. */
export function putBack(db: Database, earlier: Records) {
  const changed = changedSince(earlier, db)
  for (const table of changed) {
    const rows = db(table)
    const { lastId } = rows
    rows.remove(() => true)
    for (const row of JSON.parse(earlier.get(table.name)!)) {
      rows.lastId = row.id - 1
      rows.add(row)
    }
    rows.lastId = lastId
  }
  return namesOf(changed)
}

/** Tells which records are a family's: they go with it. Only its creator can find out. */
export async function ownedBy(
  { db, handle }: Pick<LocalServer, 'db' | 'handle'>,
  creator: string,
  family = {},
) {
  const before = recorded(db)
  const ids = () => new Map(tables.map(table => [table.name, idsOf(db(table).all)]))
  const all = ids()
  // What others have given to the family is named before it goes.
  for (const _ of ['asked', 'deleted'])
    await callOperation(handle, creator, 'POST /project/delete', {}, family)
  const left = ids()
  putBack(db, before)
  return (table: string, { id }: Row) => all.get(table)!.has(id) && !left.get(table)!.has(id)
}

/** The input of a call. A function first puts into the records what the operation needs there. */
type Input = object | ((db: Database) => object)
/** The last is what a sender who may do it puts there instead: ids of 西河林氏族谱, another family. */
type Right = [operation: string, may: Somebody[], input?: Input, foreign?: Input]

const sent = (input: Input, db: Database) => (typeof input === 'function' ? input(db) : input)

/** A list with nothing in it tells nothing. */
const isEmpty = (data: unknown): boolean =>
  Array.isArray(data)
    ? !data.length
    : !!data && typeof data === 'object' && 'list' in data && isEmpty(data.list)

/** Tests a table of rights, among records that `prepare` may change first. */
export function testRights(rights: Right[], prepare?: (db: Database) => void) {
  const { db, handle } = createLocalServer({ log: line => console.error(line) })
  const tokens = new Map<Somebody, string>()
  let samples: Records

  beforeAll(() => {
    for (const name of Object.keys(everybody) as Somebody[])
      tokens.set(name, signIn(db, db(accounts).get(everybody[name].id)!).token)
    prepare?.(db)
    samples = recorded(db)
  })

  // Also after a failure, or the next lines would fail with it.
  afterEach(() => void putBack(db, samples))

  async function succeeds(name: Somebody, operation: string, input: object, bound = {}) {
    const response = await callOperation(handle, tokens.get(name)!, operation, input, bound)
    const answer = (await response.json()) ?? {}
    return response.ok && (answer.msg ?? 1) === 1 && !isEmpty(answer.data ?? answer)
  }

  /** The traces of another family's ids in valid input: its records that change or are named anew, and names that are told. */
  async function reached(name: Somebody, operation: string, input: object, foreign: object) {
    // The user may look after both families.
    db(places).remove(
      ({ projectId, userId }) => projectId === THEIRS.projectId && userId === everybody[name].id,
    )
    const isTheirs = await ownedBy({ db, handle }, tokens.get(OUTSIDER)!, THEIRS)
    const ids = Object.entries(foreign).map(([key, value]) => `"${key}":${JSON.stringify(value)}`)
    const look = () => [
      ...tables.map(table => [table.name, JSON.stringify(db(table).where(row => isTheirs(table.name, row)))]),
      ...ids.map(id => [id, [...recorded(db).values()].join().split(id).length]),
    ]
    const earlier = look()
    const response = await callOperation(handle, tokens.get(name)!, operation, { ...input, ...foreign })
    const answer = await response.text()
    const people = db(members).where(row => isTheirs(members.name, row))
    return [
      ...look().flatMap(([what, now], i) => (now === earlier[i]![1] ? [] : [what])),
      ...people.map(fullName).filter(person => answer.includes(person)),
    ]
  }

  test.each(rights)('%s', async (operation, may, given = {}, foreign) => {
    const input = sent(given, db)
    const before = typeof given === 'function' ? recorded(db) : samples

    const passed: string[] = []
    for (const name of Object.keys(everybody) as Somebody[])
      if (!may.includes(name) && (await succeeds(name, operation, input))) passed.push(name)
    if (!may.includes(OUTSIDER) && namesRecord(input) && (await succeeds(OUTSIDER, operation, input, THEIRS)))
      passed.push(`${OUTSIDER} from another family`)
    expect(passed, 'are let through').toEqual([])
    expect(putBack(db, before), 'changed although everybody was refused').toEqual([])

    for (const name of may) {
      if (await succeeds(name, operation, input)) continue
      // An earlier user may have done it already.
      putBack(db, before)
      expect(await succeeds(name, operation, input), `${name} may`).toBe(true)
    }

    if (!foreign) return
    putBack(db, before)
    expect(await reached(may[0]!, operation, input, sent(foreign, db)), 'of another family').toEqual([])
  })
}
