import type { ApiReply, FamilyScope, Id, PageReply } from '@/types/common'
import type { CoManager, PeopleQuery } from '@/types/project'
import type { UserCard } from '@/types/user'
import type { Keyed } from '@/utils/newForm'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /project-admin/list': ApiReply<PageReply<CoManager>>
  'GET /project-admin/search/:phone': ApiReply<FoundUser | null>
  'GET /project-admin/add/:userId': ApiReply
  'GET /project-admin/get/:id': ApiReply<CoManager>
  'GET /project-admin/set-status': ApiReply
  'POST /project-admin/delete/:id': ApiReply
}

export type FoundUser = Pick<UserCard, 'id' | 'photo' | 'nickName' | 'phone'>

const call = caller<Replies>()

/** A family's co-managers. */
export default {
  list: (family: FamilyScope, query: PeopleQuery) => call('GET /project-admin/list', query, family),
  /** The user who has the phone, if anybody has. */
  search: (family: FamilyScope, phone: string) =>
    call('GET /project-admin/search/:phone', { phone }, null, family),
  add: (family: FamilyScope, userId: Id, form?: Keyed) =>
    call('GET /project-admin/add/:userId', { userId }, form, family),
  get: (id: Id) => call('GET /project-admin/get/:id', { id }),
  /** -1 bars a co-manager, 0 lets them in again. Collaborators have a 1 for that. */
  status: (id: Id, status: CoManager['status']) => call('GET /project-admin/set-status', { id, status }),
  delete: (id: Id) => call('POST /project-admin/delete/:id', { id }),
}
