import type { ApiReply, Id } from '@/types/common'
import type { Collaborator, CollaboratorPermission } from '@/types/project'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /clan-team/list': ApiReply
  'GET /clan-team/member/list': ApiReply
  'GET /clan-team/v2/get/:id': ApiReply<Collaborator>
  'POST /clan-team/add-or-edit': ApiReply
  'GET /clan-team/set-status': ApiReply
  'GET /clan-team/set-remarks': ApiReply
  'POST /clan-team/delete/:id': ApiReply
  'GET /clan-team/log/list': ApiReply
  'GET /clan-team/permission/list': ApiReply<CollaboratorPermission[]>
}

const call = caller<Replies>()

/** A family's collaborators. */
export default {
  list: (query?: object) => call('GET /clan-team/list', query),
  memberList: (query?: object) => call('GET /clan-team/member/list', query),
  get: (id: Id) => call('GET /clan-team/v2/get/:id', { id }),
  edit: (collaborator: object) => call('POST /clan-team/add-or-edit', collaborator),
  /** -1 bars a collaborator, 1 lets them in again. Co-managers have a 0 for that. */
  status: (id: Id, status: Collaborator['status']) => call('GET /clan-team/set-status', { id, status }),
  remarks: (id: Id, remarks: string) => call('GET /clan-team/set-remarks', { id, remarks }),
  delete: (id: Id) => call('POST /clan-team/delete/:id', { id }),
  logList: (query?: object) => call('GET /clan-team/log/list', query),
  permissionList: () => call('GET /clan-team/permission/list'),
}
