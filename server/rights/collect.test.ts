// @vitest-environment node
import { households } from '../areas/clan/collect/records'
import { people } from '../sample/people'
import { collectors, managers, testRights, users, type Somebody } from './table'

/** Rights in a collection: to run it, and to change the households that relatives register. */

const campaign = { title: '采丁', description: '请各户登记', endTime: '2099-01-01' }
const place = { province: '福建省', city: '漳州市', county: '芗城区', town: '石桥镇', village: '上林村' }
const head = { name: '陈国强', phone: '13700000000', generation: 11, ...place }
const { phone } = people.chenZixuan
/** 陈建国 has registered the first household and not yet submitted it. One helps him to fill it in, and one looks at it. */
const owners: Somebody[] = [...collectors, 'chenJianguo']
const helpers: Somebody[] = [...owners, 'liSiyuan']
const readers: Somebody[] = [...helpers, 'wuLihua']
const [HEAD, WIFE, CHILD] = [1, 2, 3]

testRights(
  [
    ['POST /clan-collect/v3/save', managers, campaign],
    ['GET /clan-collect/admin/v2/list', managers, { collectId: 1 }],
    ['GET /clan-collect/admin/clan/list/v2/:collectId', managers, { collectId: 1 }],
    ['GET /clan-collect/admin/v3/get/:id', users, { id: 1 }],
    ['POST /clan-collect/admin/v3/save', managers, { collectId: 1, name: '李思源', phone: '13700000000' }],
    ['POST /clan-collect/admin/v3/save', managers, { id: 1, name: '陈晓峰', phone }],
    ['GET /clan-collect/admin/bind', ['chenZixuan'], { id: 2, phone }],
    ['GET /clan-collect/admin/delete', managers, { id: 1 }],
    ['GET /clan-collect/village/list', collectors, { collectId: 1 }],

    ['POST /clan-collect/family/v3/list', collectors],
    ['POST /clan-collect/family/v2/save', owners, { id: 1, ...head }],
    ['GET /clan-collect/family/v3/get', readers, { id: 1 }],
    ['GET /clan-collect/family/finish', helpers, { id: 1 }],
    ['GET /clan-collect/family/disable', collectors, { id: 1 }],
    ['GET /clan-collect/family/cancel-relation', collectors, { id: 14 }],
    ['GET /clan-collect/family/delete', owners, { id: 1 }],
    ['GET /clan-collect/family/delete', collectors, { id: 2 }],

    ['GET /clan-collect/member/tree', readers, { familyId: 1 }],
    ['GET /clan-collect/member/list', readers, { familyId: 1 }],
    ['GET /clan-collect/member/get/v2', helpers, { id: HEAD }],
    ['GET /clan-collect/member/mothers', helpers, { id: CHILD }],
    [
      'POST /clan-collect/member/save',
      helpers,
      { familyId: 1, fatherId: HEAD, firstName: '陈', name: '晓新' },
    ],
    ['POST /clan-collect/member/save', helpers, { id: HEAD, firstName: '陈', name: '国强' }],
    ['GET /clan-collect/member/delete', helpers, { id: CHILD }],
    ['GET /clan-collect/member/setmain', helpers, { memberId: CHILD }],
    ['GET /clan-collect/member/ranking/child', helpers, { memberId: CHILD, ranking: 2 }],
    ['GET /clan-collect/member/ranking/wife', helpers, { memberId: WIFE, ranking: 1 }],
  ],
  db => {
    Object.assign(db(households).get(1)!, { assistIds: [people.liSiyuan.id], readerIds: [people.wuLihua.id] })
  },
)
