// @vitest-environment node
import { expect, test } from 'vitest'
import { callOperation, recorded } from '../../tests/local'
import { campaigns, households } from '../areas/clan/collect/records'
import { accounts, signIn } from '../base/accounts'
import { councilRoles, families, lineages, places } from '../family/records'
import { createLocalServer } from '../index'
import { people } from '../sample/people'
import { villages } from '../sample/villages'
import { member, operations, ownedBy, putBack } from './table'

/** People who have left a closed family may read little of it, and no list must forget to ask. */

const { db, handle } = createLocalServer({ log: line => console.error(line) })
const enter = ({ id }: { id: number }) => signIn(db, db(accounts).get(id)!).token
const { id: leaver } = people.liSiyuan
const token = enter(people.liSiyuan)
const creator = enter(people.chenXiaolan)

const answer = async (who: string, operation: string, input?: object) =>
  (await callOperation(handle, who, operation, input)).text()
async function done(who: string, operation: string, input?: object) {
  const reply = JSON.parse(await answer(who, operation, input))
  expect([operation, reply.msg ?? 1]).toEqual([operation, 1])
  return reply.data ?? reply
}

const page = { pageIndex: 1, pageSize: 999 }
const place = { province: '福建省', city: '漳州市', county: '芗城区', town: '石桥镇', village: '上林村' }
const head = { clanId: 1, name: '陈国强', phone: '13700000000', generation: 11, ...place }
const print = { sampleType: 2, binding: 1, paperTypes: [{ id: 1, pageCount: 10 }], quantity: 1 }
const free = { itemId: 1, count: 1, payType: 0 }
const about = { memberId: member('陈世泽') }
const inFamily = { publishType: 1, status: 3, content: '离开以前写的' }
const ARTICLE = 2

/** Ids and the like for reads that are no lists. */
const wanted = {
  ...about,
  id: 1,
  contentId: ARTICLE,
  hallId: 1,
  sacrificeId: 11,
  sampleId: 1,
  activityId: 1,
  familyId: 1,
  villageId: villages.gutang,
  firstName: '陈',
}

/** Deeds in a family that leave something to their user. */
const deeds: [operation: string, input?: object][] = [
  ['POST /project/bind/bind-request', { memberId: member('陈子豪') }],
  ['POST /project/favotite'],
  ['POST /project/add-history'],
  ['GET /clan-member/favorite', { id: about.memberId }],
  ['POST /clan-member/correction/save', { ...about, content: '有误' }],
  ['POST /hall/favorite', { hallId: 1 }],
  ['POST /sacrifice/favorite', { sacrificeId: 11 }],
  ['POST /sacrifice/custom/add-or-edit', { ...about, name: '外公' }],
  ['POST /sacrifice/message/add', { sacrificeId: 11, content: '思念' }],
  ['POST /sacrifice/pool/payment', { sacrificeId: 11, ...free }],
  ['POST /sacrifice/pool/payment', { tombId: 12, ...free }],
  ['POST /sacrifice/pool/payment', { hallId: 1, ...free }],
  ['POST /clan-print/v2/sample/favorite/:id', { id: 1 }],
  ['POST /clan-print/order/v3/create', { sampleId: 1, ...print }],
  ['POST /clan-collect/family/v2/save', head],
  ['POST /content/add', { contentType: 2, ...inFamily }],
  ['GET /content/like/:id', { id: ARTICLE }],
]

const SECRET = '机密'
/** The record with another text wherever people read one. */
const hidden = (record: object) =>
  JSON.parse(JSON.stringify(record), (_, value) =>
    typeof value === 'string' && /[一-龥]{2}/.test(value) ? SECRET : value,
  )

test('who was removed from a closed family reads nothing more of it', async () => {
  const memberIds = [member('陈子豪')]
  for (const role of [3, 4, 7, 8] as const)
    db(places).add({ projectId: 1, userId: leaver, role, scopes: null })
  db(councilRoles).add({ projectId: 1, roleName: '文书', rights: ['projectTranLog'], memberIds })
  Object.assign(db(households).get(1)!, { assistIds: [leaver], readerIds: [leaver] })
  for (const [operation, input] of deeds) await done(token, operation, input)
  const { id: said } = await done(token, 'POST /content/reply', { contentId: ARTICLE, content: '好文' })
  const post = await done(token, 'POST /content/add', { contentType: 0, ...inFamily })
  await done(creator, 'POST /content/reply', { contentId: ARTICLE, parentId: said, content: '多谢' })
  await done(creator, 'POST /content/reply', { contentId: post, content: '欢迎' })

  await done(creator, 'POST /project/bind/quit', { userId: leaver })
  Object.assign(db(families).get(1)!.appConfig, { privacyType: 0, isScan: 0 })
  db(campaigns).remove(() => true)

  // The texts in the family's records become secret. Everybody may know its name and its lineages.
  const records = recorded(db)
  const isTheirs = await ownedBy({ db, handle }, creator)
  for (const [name, rows] of records) {
    if ([families.name, lineages.name].includes(name)) continue
    const all = (JSON.parse(rows) as { id: number; userId?: number }[]).map(row =>
      isTheirs(name, row) && row.userId !== leaver ? hidden(row) : row,
    )
    records.set(name, JSON.stringify(all))
  }
  putBack(db, records)

  const telling = new Set<string>()
  for (const operation of operations.filter(name => !name.includes(':')))
    // Lists show everything for one type or the other.
    for (const type of [0, 99])
      if ((await answer(token, operation, { ...page, ...wanted, type, userId: leaver })).includes(SECRET))
        telling.add(operation)
  // Users who prove to be somebody of the family name the lineage by its ancestor.
  expect([...telling]).toEqual(['GET /project/list/v2/clan'])
})
