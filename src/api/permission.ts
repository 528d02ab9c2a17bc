import type { ApiReply, FamilyScope, Id } from '@/types/common'
import type { PermissionFlags, PermissionToggle, RolePermissions, RoleRecord, RoleRow } from '@/types/project'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /permission/role/get': ApiReply<RoleRecord>
  'POST /permission/role/save': ApiReply
  'GET /permission/role/delete/:id': ApiReply
  'GET /permission/role/v2/list': ApiReply<RoleRow[]>
  'GET /permission/role/set': ApiReply
  'GET /permission/role/batch-set': ApiReply
  'GET /permission/v3/list': ApiReply<PermissionFlags>
  'GET /permission/v2/list': ApiReply<PermissionFlags>
  'GET /permission/setting': ApiReply<PermissionToggle[]>
  'POST /permission/save': ApiReply
}

const call = caller<Replies>()

/** The user's rights in a family, and the roles of its council. */
export default {
  getRole: (id: Id) => call('GET /permission/role/get', { id }),
  saveRole: (role: RoleRecord) => call('POST /permission/role/save', role),
  deleteRole: (id: Id) => call('GET /permission/role/delete/:id', { id }),
  roleList: (projectId: Id) => call('GET /permission/role/v2/list', { projectId }),
  /** The user's rights in the family. */
  rights: (family: FamilyScope) => call('GET /permission/v3/list', null, family),
  list: (projectId: Id) => call('GET /permission/v2/list', { projectId }),
  /** `msg` 405 when the user may not see a role's permissions. */
  setting: (roleId: Id) => call('GET /permission/setting', { roleId }),
  save: (permissions: RolePermissions) => call('POST /permission/save', permissions),

  // No page calls these.
  setRole: (memberId: Id, roleId: Id) => call('GET /permission/role/set', { memberId, roleId }),
  batchSetRole: (memberIds: Id[], roleId: Id) =>
    call('GET /permission/role/batch-set', { memberIds, roleId }),
}
