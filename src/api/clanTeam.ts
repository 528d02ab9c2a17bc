import type { ApiReply, Id } from '@/types/common'
import type { Collaborator, CollaboratorPermission } from '@/types/project'
import { httpWrapper as http, path } from '@/utils/request'

/** A family's collaborators. */
export default {
  list: (query?: object) => http.get<ApiReply>('/clan-team/list', query),
  memberList: (query?: object) => http.get<ApiReply>('/clan-team/member/list', query),
  get: (id: Id) => http.get<ApiReply<Collaborator>>(path`/clan-team/v2/get/${id}`),
  edit: (collaborator: object) => http.post<ApiReply>('/clan-team/add-or-edit', collaborator),
  /** -1 bars a collaborator, 1 lets them in again. Co-managers have a 0 for that. */
  status: (id: Id, status: Collaborator['status']) =>
    http.get<ApiReply>('/clan-team/set-status', { id, status }),
  remarks: (id: Id, remarks: string) => http.get<ApiReply>('/clan-team/set-remarks', { id, remarks }),
  delete: (id: Id) => http.post<ApiReply>(path`/clan-team/delete/${id}`),
  logList: (query?: object) => http.get<ApiReply>('/clan-team/log/list', query),
  permissionList: () => http.get<ApiReply<CollaboratorPermission[]>>('/clan-team/permission/list'),
}
