// @vitest-environment node
import { pledges } from '../areas/content/records'
import { foundUsers } from '../areas/clan/projectAdmin'
import { offerings } from '../areas/sacrifice/offerings'
import type { Database } from '../base/records'
import { editions } from '../book/editions'
import { people } from '../sample/people'
import { administrator, managers, member, testRights } from './table'

/** Rights to look after a family: its record, its people, and what they ask for. */

const family = { name: '颍川陈氏', firstName: '陈', ancestor: '陈文远', province: '福建省' }
const branch = JSON.stringify([{ clanId: 1, members: [{ id: member('陈启贤') }] }])
const CO_MANAGER = 2
const COLLABORATOR = 3
const ROLE = 100_002

/** Somebody whom everybody has found by his phone. */
function found(db: Database) {
  const otherId = people.liSiyuan.id
  for (const { id } of Object.values(people)) db(foundUsers).add({ userId: id, otherId })
  return { userId: otherId }
}

testRights([
  ['GET /project/get', managers],
  ['POST /project/v2/add-or-edit', managers, { id: 1, ...family }],
  [
    'POST /project/delete',
    administrator,
    db => {
      // Who deletes it with what others have paid for is asked first.
      db(pledges).remove(() => true)
      db(offerings).remove(() => true)
      for (const edition of db(editions).all) edition.bought = {}
      return {}
    },
  ],
  ['GET /project/privacy', administrator],
  ['POST /project/v2/edit-privacy', administrator, { appConfig: { privacyType: 0 } }],
  ['GET /project/admin/check', managers, { permission: 'projectTranLog' }],
  ['POST /log/v2/list', managers],

  ['GET /project-admin/list', administrator],
  ['GET /project-admin/search/:phone', administrator, { phone: people.liSiyuan.phone }],
  ['GET /project-admin/add/:userId', administrator, found],
  ['GET /project-admin/get/:id', administrator, { id: CO_MANAGER }],
  ['GET /project-admin/set-status', administrator, { id: CO_MANAGER, status: -1 }],
  ['POST /project-admin/delete/:id', administrator, { id: CO_MANAGER }],

  ['GET /clan-team/v2/list', managers],
  ['GET /clan-team/v2/get/:id', managers, { id: COLLABORATOR }],
  ['POST /clan-team/v2/add-or-edit', managers, { phone: people.liSiyuan.phone, scopeList: branch }],
  ['POST /clan-team/v2/add-or-edit', managers, { id: COLLABORATOR, scopeList: branch }],
  ['GET /clan-team/set-status', managers, { id: COLLABORATOR, status: -1 }],
  ['POST /clan-team/delete/:id', managers, { id: COLLABORATOR }],
  ['GET /clan-team/member/v2/list', managers],
  ['GET /clan-team/log/v2/list', managers],

  ['GET /permission/role/v2/list', administrator],
  ['GET /permission/role/get', administrator, { id: ROLE }],
  ['POST /permission/role/save', administrator, { roleName: '文书' }],
  ['POST /permission/role/save', administrator, { id: ROLE, roleName: '文书' }],
  ['GET /permission/role/delete/:id', administrator, { id: ROLE }],
  ['GET /permission/setting', administrator, { roleId: ROLE }],
  ['POST /permission/save', administrator, { roleId: ROLE, list: [] }],

  ['GET /project/bind/list', managers, { type: 1 }],
  ['GET /project/bind/list', managers, { type: 2 }],
  ['POST /project/bind/examine', managers, { ids: [1], status: 1 }],
  ['POST /project/bind/examine', managers, { ids: [2], status: -1 }],
  ['POST /project/bind/unbind', [...managers, 'chenJianguo'], { memberId: member('陈国梁') }],
  ['POST /project/bind/quit', [...managers, 'chenJianguo'], { userId: people.chenJianguo.id }],
  ['POST /project/bind/level', ['chenWenyuan']],

  ['GET /clan-member/admin/correction/v2/list', managers],
  ['GET /clan-member/admin/correction/detail/:id', managers, { id: 1 }],
  ['GET /clan-member/admin/correction/accept', managers, { id: 1 }],
  ['GET /clan-member/admin/correction/reject', managers, { id: 1 }],
  ['GET /clan-member/admin/correction/delay/:id', managers, { id: 1 }],
])
