import type { ApiReply, FamilyScope, Id, PageReply } from '@/types/common'
import type { BindApplication, BindApplicationRow } from '@/types/member'
import type {
  ApplicationQuery,
  Decision,
  FamilyUserGroup,
  FamilyUserQuery,
  JoinApplication,
  JoinApplicationRow,
  MemberCheck,
  RelativeQuiz,
} from '@/types/project'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /project/bind/list': ApiReply<PageReply<JoinApplicationRow | BindApplicationRow>>
  'GET /project/bind/groups': ApiReply<FamilyUserGroup[]>
  'POST /project/bind/request': ApiReply
  'POST /project/bind/password/:password': ApiReply<boolean>
  'POST /project/bind/bind-request': ApiReply
  'POST /project/bind/unbind': ApiReply
  'POST /project/bind/level': ApiReply
  'POST /project/bind/quit': ApiReply
  'POST /project/bind/add': ApiReply
  'POST /project/bind/examine': ApiReply
  'POST /project/bind/bind': ApiReply
  'POST /project/bind/verify-member': ApiReply
  'POST /project/bind/relative': ApiReply<RelativeQuiz>
}

const call = caller<Replies>()

/** Binding accounts to members of a family. */
export default {
  /** The family's users, by the initials of their names. */
  users: (family: FamilyScope, query: FamilyUserQuery) => call('GET /project/bind/groups', query, family),
  /** Applications to join the family, or to be bound to a member. */
  applications: (family: FamilyScope, query: ApplicationQuery) =>
    call('GET /project/bind/list', query, family),
  review: (family: FamilyScope, decision: Decision) => call('POST /project/bind/examine', decision, family),
  join: (family: FamilyScope, application: JoinApplication) =>
    call('POST /project/bind/request', application, family),
  /** Answers in `data` whether the password lets the user in. */
  enter: (family: FamilyScope, password: string) =>
    call('POST /project/bind/password/:password', { password }, null, family),
  /** Asks to be bound to a member; done at once for who needs nobody's consent. */
  apply: (family: FamilyScope, application: BindApplication) =>
    call('POST /project/bind/bind-request', application, family),
  unbind: (family: FamilyScope, userId: Id, memberId: Id) =>
    call('POST /project/bind/unbind', { userId, memberId }, family),
  /** The user gives the co-manager's role back. */
  resign: (family: FamilyScope) => call('POST /project/bind/level', null, family),
  /** Removes a user from the family, or leaves it. */
  quit: (family: FamilyScope, userId: Id) => call('POST /project/bind/quit', { userId }, family),
  /** Binds the account to the member whom the user has proved to be. `msg` -1 tells that the `answer` is wrong. */
  bind: (family: FamilyScope, check: MemberCheck) => call('POST /project/bind/bind', check, family),
  /** Lets the user in who has proved to be somebody of the tree. `msg` -1 as above. */
  verify: (family: FamilyScope, check: MemberCheck) =>
    call('POST /project/bind/verify-member', check, family),
  /** Pictures among which to point out a relative; another set when the check has a `memberId`. */
  relative: (family: FamilyScope, check: MemberCheck) => call('POST /project/bind/relative', check, family),

  // No page calls these.
  list: (query?: object) => call('GET /project/bind/list', query),
  add: (form: object) => call('POST /project/bind/add', form),
  examine: (decision: Decision) => call('POST /project/bind/examine', decision),
}
