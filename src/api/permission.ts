import type { ApiReply, Id } from '@/types/common'
import type { PermissionFlags, PermissionToggle, RolePermissions, RoleRecord, RoleRow } from '@/types/project'
import { httpWrapper as http, path } from '@/utils/request'

/** What the user may do in a family, and the roles of its council. */
export default {
  getRole: (id: Id) => http.get<ApiReply<RoleRecord>>('/permission/role/get', { id }),
  saveRole: (role: RoleRecord) => http.post<ApiReply>('/permission/role/save', role),
  deleteRole: (id: Id) => http.get<ApiReply>(path`/permission/role/delete/${id}`),
  roleList: (projectId: Id) => http.get<ApiReply<RoleRow[]>>('/permission/role/v2/list', { projectId }),
  setRole: (memberId: Id, roleId: Id) => http.get<ApiReply>('/permission/role/set', { memberId, roleId }),
  batchSetRole: (memberIds: Id[], roleId: Id) =>
    http.get<ApiReply>('/permission/role/batch-set', { memberIds, roleId }),
  list: (projectId: Id) => http.get<ApiReply<PermissionFlags>>('/permission/v2/list', { projectId }),
  /** `msg` 405 when the user may not see a role's permissions. */
  setting: (roleId: Id) => http.get<ApiReply<PermissionToggle[]>>('/permission/setting', { roleId }),
  save: (permissions: RolePermissions) => http.post<ApiReply>('/permission/save', permissions),
}
