import type { ApiReply, FamilyScope, Id, PageQuery, PageReply } from '@/types/common'
import type {
  BranchHead,
  CollaborationLogRow,
  Collaborator,
  CollaboratorForm,
  CollaboratorPermission,
  PeopleQuery,
} from '@/types/project'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /clan-team/list': ApiReply
  'GET /clan-team/member/list': ApiReply
  'GET /clan-team/v2/list': ApiReply<PageReply<Collaborator>>
  'POST /clan-team/v2/add-or-edit': ApiReply
  'GET /clan-team/log/v2/list': ApiReply<PageReply<CollaborationLogRow>>
  'GET /clan-team/member/v2/list': ApiReply<PageReply<BranchHead>>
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
  people: (family: FamilyScope, query: PeopleQuery) => call('GET /clan-team/v2/list', query, family),
  /** Invites a collaborator, or changes the one whose `id` is given. */
  save: (family: FamilyScope, collaborator: CollaboratorForm) =>
    call('POST /clan-team/v2/add-or-edit', collaborator, family),
  /** The log of collaborators: their deeds, and those of others that concerned them. */
  log: (family: FamilyScope, query: PageQuery) => call('GET /clan-team/log/v2/list', query, family),
  /** The members of a lineage whose branches can be given to somebody. */
  branches: (family: FamilyScope, query: PageQuery & { name: string }) =>
    call('GET /clan-team/member/v2/list', query, family),
  get: (id: Id) => call('GET /clan-team/v2/get/:id', { id }),
  /** -1 bars a collaborator, 1 lets them in again. Co-managers have a 0 for that. */
  status: (id: Id, status: Collaborator['status']) => call('GET /clan-team/set-status', { id, status }),
  delete: (id: Id) => call('POST /clan-team/delete/:id', { id }),
  permissionList: () => call('GET /clan-team/permission/list'),

  // No page calls these.
  list: (query?: object) => call('GET /clan-team/list', query),
  memberList: (query?: object) => call('GET /clan-team/member/list', query),
  edit: (collaborator: object) => call('POST /clan-team/add-or-edit', collaborator),
  remarks: (id: Id, remarks: string) => call('GET /clan-team/set-remarks', { id, remarks }),
  logList: (query?: object) => call('GET /clan-team/log/list', query),
}
