import type { Replies } from '@/api/permission'
import { rebased, withOriginal } from '../../base/edits'
import { forUsers, ok, refuse, type Call, type Operations } from '../../base/operations'
import { seedOnce } from '../../base/records'
import { familyOf, needRight, openFamily, standing } from '../../family/access'
import { logOperation } from '../../family/log'
import { councilRoles, type CouncilRole } from '../../family/records'
import { compiling, managing, type Right } from '../../family/rights'
import { sampleMember } from '../../sample/members'

/** The rights of a user in a family, and the roles of its council. */

const rights = Object.entries({ ...compiling, ...managing }) as [Right, string][]

const needCouncil = (call: Call, projectId: number) =>
  needRight(openFamily(call, projectId), 'clanPermission').family.id

/** The role that the call names, if the caller may manage those of its family. */
function openRole(call: Call, id: number): CouncilRole {
  const role = call.db(councilRoles).get(id) ?? refuse('角色不存在或已删除')
  needCouncil(call, role.projectId)
  return role
}

const recordOf = ({ id, roleName, projectId }: CouncilRole) => ({ id, roleName, projectId })

function save(call: Call) {
  const { db, int } = call
  const role = int('id') ? openRole(call, int('id')) : undefined
  const { limited } = rebased(call, role && recordOf(role), { roleName: '角色名称' })
  const roleName = limited('roleName', 25) || refuse('请输入角色名称')
  if (role) role.roleName = roleName
  else {
    const projectId = needCouncil(call, int('projectId'))
    db(councilRoles).add({ projectId, roleName, rights: [], memberIds: [] })
    logOperation(call, projectId, '添加角色', roleName)
  }
}

function remove(call: Call) {
  const role = openRole(call, call.int('id'))
  if (role.memberIds.length) refuse('还有族员担任该角色，不能删除')
  call.db(councilRoles).remove(row => row === role)
  logOperation(call, role.projectId, '删除角色', role.roleName)
}

/** Every right, and whether the role has it. */
const togglesOf = (role: CouncilRole) =>
  rights.map(([right, name]) => ({ name, value: role.rights.includes(right), right }))

function savePermissions(call: Call) {
  const role = openRole(call, call.int('roleId'))
  const { list } = call.input
  if (!Array.isArray(list)) refuse('请选择权限')
  const sent = new Map(list.map(toggle => [toggle?.right, toggle]))
  const chosen = togglesOf(role).filter(known => {
    const body = sent.get(known.right)
    return rebased({ ...call, body, input: Object(body) }, known).flag('value')
  })
  role.rights = chosen.map(({ right }) => right)
  logOperation(call, role.projectId, '修改角色权限', role.roleName)
}

seedOnce('council: roles of the sample family', db => {
  const council: [roleName: string, rights: Right[], holders: string[]][] = [
    ['理事长', ['projectTranRequest', 'projectTranBind', 'projectTranLog'], ['陈志远']],
    ['副理事长', ['projectTranPost'], []],
    ['修谱主编', ['projectEditMember', 'projectEditArticle', 'projectEditBook'], []],
  ]
  for (const [roleName, rights, holders] of council)
    db(councilRoles).add({
      projectId: 1,
      roleName,
      rights,
      memberIds: holders.map(name => sampleMember(db, name)).filter(Boolean),
    })
})

export default {
  'GET /permission/v3/list': call => ok(standing(call, familyOf(call, call.projectId)).permission),
  'GET /permission/v2/list': call => ok(standing(call, familyOf(call, call.int('projectId'))).permission),

  'GET /permission/role/v2/list': forUsers(call => {
    const projectId = needCouncil(call, call.int('projectId'))
    const roles = call.db(councilRoles).where(row => row.projectId === projectId)
    return ok(roles.map(({ id, roleName, memberIds }) => ({ id, roleName, canDelete: !memberIds.length })))
  }),
  'GET /permission/role/get': forUsers(call => {
    return ok(withOriginal(recordOf(openRole(call, call.int('id')))))
  }),
  'POST /permission/role/save': forUsers(call => {
    save(call)
    return ok()
  }),
  'GET /permission/role/delete/:id': forUsers(call => {
    remove(call)
    return ok()
  }),
  'GET /permission/setting': forUsers(call => {
    return ok(togglesOf(openRole(call, call.int('roleId'))).map(withOriginal))
  }),
  'POST /permission/save': forUsers(call => {
    savePermissions(call)
    return ok()
  }),
} satisfies Operations<Replies>
