// @vitest-environment node
import { ownCatalogs } from '../areas/clan/essay'
import { tablets } from '../areas/sacrifice/hall/halls'
import { editions } from '../book/editions'
import type { Database } from '../base/records'
import { foundLineage } from '../family/founding'
import { samplePlan } from '../sample/books'
import { editors, managers, member, testRights } from './table'

/** Rights to write a family's genealogy: its lineages and members, its essays, books and halls. */

/** The third branch has an editor of its own. */
const ofBranch = member('陈世泽')
const other = member('陈子豪')
const man = { firstName: '陈', name: '新', sex: '男', status: 1 }
const woman = { firstName: '林', name: '氏', sex: '女', status: 1 }
const lineage = {
  name: '二房',
  firstName: '陈',
  ancestor: '启明',
  hall: '',
  province: '福建省',
  city: '',
  district: '',
}
const essay = { catalogName: '家训', title: '家训', content: '和为贵' }
const print = { binding: 1, paperTypes: [{ id: 1, pageCount: 10 }], quantity: 1 }
const hall = { name: '颍川堂', image: '/images/sample/photo-altar-wide.png' }

/** A member and the tablet of a hall of 西河林氏族谱. */
const THEIR_MEMBER = 459
function theirTablet(db: Database) {
  const place = { hallId: 5, isMaster: 1, type: 0, pageNo: 1, sort: 1 } as const
  const { id } = db(tablets).add({ ...place, memberId: THEIR_MEMBER, name: '林国华' })
  return { tablets: [{ id, photo: '/uploads/1.png' }] }
}

/** A book of one essay, which was paid for and waits to be published. */
function bought(db: Database) {
  const edition = db(editions).get(5)!
  edition.plan.details.length = 1
  edition.bought = { 2: 1 }
  return { id: edition.id }
}

/** A book whose files nobody has bought. It is deleted without a question. */
function unsold(db: Database) {
  const edition = db(editions).get(1)!
  edition.bought = {}
  return { id: edition.deleteId }
}

testRights([
  ['GET /project/clan/v2/get', managers],
  ['POST /project/clan/v2/add-or-edit', managers, lineage],
  ['POST /project/clan/v2/add-or-edit', managers, { id: 1, ...lineage }],
  ['POST /project/clan/v2/delete', managers, db => ({ clanId: foundLineage(db, 1, lineage).id })],
  ['POST /clan/v2/config/save', managers, { rankingType: 1 }],

  ['POST /clan-member/save/v2/child', editors, { fatherId: ofBranch, ...man }],
  ['POST /clan-member/save/v2/child', managers, { fatherId: other, ...man }],
  ['POST /clan-member/save/v2/child', editors, { id: ofBranch, ...man }],
  ['POST /clan-member/save/v2/child', managers, { id: other, ...man }],
  ['POST /clan-member/save/child/v2', editors, { fatherId: ofBranch, ...man }],
  ['POST /clan-member/save/v2/wife', editors, { husbandId: ofBranch, ...woman }],
  ['POST /clan-member/save/wife', editors, { husbandId: ofBranch, ...woman }],
  ['POST /clan-member/add/v2/ancestor', managers, man],
  ['POST /clan-member/add/ancestor', managers, man],
  ['POST /clan-member/add/v2/mother', editors, { id: ofBranch, ...woman }],
  ['POST /clan-member/add/mother', editors, { id: ofBranch, ...woman }],
  ['GET /clan-member/delete', editors, { id: member('陈雨桐') }],
  ['GET /clan-member/delete', managers, { id: member('陈一鸣') }],
  ['GET /clan-member/child/ranking', editors, { memberId: ofBranch, ranking: 1 }],
  ['GET /clan-member/child/ranking', managers, { memberId: member('陈文远'), ranking: 1 }],
  ['GET /clan-member/wife/ranking', editors, { memberId: member('谢玉珍'), ranking: 1 }],
  ['POST /elite/batch-set', editors, { memberIds: [ofBranch], types: [1] }],
  ['POST /elite/batch-set', managers, { memberIds: [ofBranch, other], types: [1] }],

  ['POST /pw/save', managers, essay],
  ['POST /pw/save', managers, { id: 1, ...essay }],
  ['POST /pw/sort', managers, [{ id: 1, sort: 3 }]],
  ['POST /pw/del/:id', managers, { id: 1 }],
  ['POST /pwCatalog/add', managers, { title: '族规' }],
  ['POST /pwCatalog/del/:id', managers, db => db(ownCatalogs).add({ clanId: 1, name: '族规' })],

  ['GET /clan-print/v6/plan/default', managers],
  ['GET /clan-print/v6/sample/list', managers],
  ['POST /clan-print/v6/sample/create', managers, samplePlan],
  ['GET /clan-print/v6/sample/delete/:id', managers, unsold],
  ['GET /clan-print/v6/sample/publish/:id', managers, bought],
  ['GET /clan-print/v4/sample/publish/:id', managers, bought],
  ['GET /clan-print/v6/sample/clear/:id', managers, { id: 1 }],
  ['GET /clan-print/v4/sample/download', managers, bought],
  ['GET /clan-print/v4/sample/confirm', managers, { id: 1 }],
  ['GET /clan-print/v4/sample/payment', managers, { id: 5, pdfType: 2, payType: 1 }],
  ['GET /clan-print/order/home', managers, { sampleId: 1 }],
  ['POST /clan-print/order/v3/create', managers, { sampleId: 1, sampleType: 2, ...print }],

  ['GET /hall/get/:id', managers, { id: 1 }],
  ['POST /hall/v2/save', managers, { id: 1, ...hall }, theirTablet],
  ['POST /hall/delete/:id', managers, { id: 3 }],
  [
    'POST /hall/tablet/binding',
    managers,
    { hallId: 3, type: 0, pageNo: 1, sort: 2, memberId: ofBranch },
    { memberId: THEIR_MEMBER },
  ],
  ['GET /hall/tablet/unbundle', managers, { id: 2 }],
  ['GET /hall/tablet/delpage', managers, { hallId: 1, type: 0, pageIndex: 2 }],

  ['GET /sacrifice/custom/get/:id', managers, { id: 11 }],
  ['POST /sacrifice/custom/add-or-edit', managers, { id: 11, name: '陈建业' }],
])
