import type { ApiRefusal, ApiReply, Id, PageReply, RequestOptions } from '@/types/common'
import type { MemberDetails } from '@/types/member'
import type { MessageCount, MessageRecord } from '@/types/message'
import type {
  Currency,
  FriendRecord,
  PasswordChange,
  PhoneChange,
  ProfileForm,
  SignInForm,
  UserProfile,
  UserRecord,
} from '@/types/user'
import { caller } from '@/utils/request'
import { session } from '@/utils/session'

export interface Replies {
  'GET /user/check/user': ApiReply<UserRecord>
  'POST /user/check/user': ApiReply<UserRecord>
  'GET /user/login/debug': ApiReply<UserRecord>
  'GET /login/guest': SignIn
  'POST /login/account': SignIn
  'POST /login/phone': SignIn
  'GET /sms/:phone': ApiReply
  'GET /login/scan': ApiReply
  'POST /login/password/change': ApiReply
  'POST /user/change/phone': ApiReply
  'POST /login/logout/:code': ApiReply
  'GET /user/search': ApiReply
  'GET /user/same/name': ApiReply
  'GET /user/same/city': ApiReply
  'GET /user/bind/clan/member/birth': ApiReply
  'GET /user/bind/clan/member/id': ApiReply
  'GET /user/unbind/clan/member': ApiReply
  'GET /user/bind/list': ApiReply
  'GET /user/bind/list2': ApiReply
  'GET /user/bind/v2/change': ApiReply<UserRecord>
  'GET /user/bind/clan/member/apply': ApiReply
  'POST /user/bind/wxinfo2': ApiReply<UserRecord>
  'POST /user/bind/wxphone': ApiReply<UserRecord>
  'POST /user/bind/phone/:value': ApiReply<UserRecord>
  'GET /user/bind/account/:accountId': ApiReply
  'GET /user/friend/attention/:userId': ApiReply | boolean
  'GET /user/friend/apply/:userId': ApiReply
  'GET /user/friend/confirm/:userId': ApiReply
  'GET /user/friend/reject/:userId': ApiReply
  'GET /user/friend/delete/:userId': ApiReply
  'GET /user/friend/fans-delete/:userId': ApiReply
  'GET /user/friend/list': ApiReply<FriendRecord[]>
  'GET /user/friend/fans': ApiReply<FriendRecord[]>
  'GET /user/friend/request/list': ApiReply
  'GET /user/friend/request/my': ApiReply
  'GET /user/currency': ApiReply<Currency>
  'GET /user/currency/log': ApiReply
  'GET /user/message/count': ApiReply<MessageCount[]>
  'GET /user/message/list': ApiReply<PageReply<MessageRecord>>
  'GET /user/sign': ApiReply
  'GET /user/sign/data': ApiReply
  'GET /user/sign/list': ApiReply
  'GET /user/sign/log': ApiReply
  'GET /user/first-name': ApiReply
  'GET /user/first-name/count': ApiReply<number>
  'GET /user/update/signature': ApiReply
  'POST /user/update/photo': ApiReply
  'POST /user/update/background': ApiReply
  'GET /user/is-publish-lock/:id': ApiReply<boolean>
  'GET /user/detail/user-or-member': ApiReply
  'GET /user/detail/user-and-member': ApiReply<MemberDetails>
  'GET /user/detail': ApiReply<UserProfile>
  'POST /user/detail/save': ApiReply
  'POST /user/default-page/:value': ApiReply
}

const call = caller<Replies>()

/** A sign-in answers the account itself; only a refusal carries `msg`. */
type SignIn = UserRecord | ApiRefusal

const open = { auth: false }

/** Asks the server about the account of a token, the held user's if none is given, and takes in what it answers. */
async function refresh(token: string | null, ask: () => Promise<ApiReply<UserRecord>>) {
  const asked = token ?? session.user?.token
  const reply = await ask()
  if (reply.msg === 1) session.refresh(asked, reply.data)
  return reply
}

/** Accounts: signing in, the profile, friends, messages. */
export default {
  check: async (token: string | null = null) => {
    const reply = await refresh(token, () => call('GET /user/check/user', null, { token }))
    return reply.msg === 1 ? reply.data : null
  },
  /** The same for the launch, which tells why the server refuses. */
  check2: (cid: string | null = null, token: string | null = null) =>
    refresh(token, () => call('POST /user/check/user', { cid }, { token, quiet: true })),
  debugLogin: (code: string) => call('GET /user/login/debug', { code }, open),
  loginGuest: () => call('GET /login/guest', null, { auth: false, quiet: true }),
  loginWithAccount: (form: SignInForm) => call('POST /login/account', form, open),
  loginWithPhone: (form: SignInForm) => call('POST /login/phone', form, open),
  sendCode: (phone: string) => call('GET /sms/:phone', { phone }, {}, open),
  scanLogin: (code: string) => call('GET /login/scan', { code }),
  changePassword: (form: PasswordChange) => call('POST /login/password/change', form),
  changePhone: (form: PhoneChange) => call('POST /user/change/phone', form),
  /** Closes the account for good. Signing out is the user store's `logout`. */
  logout: (code: string) => call('POST /login/logout/:code', { code }, {}),
  /** Switches to the identity that the user has in a family. */
  bindChange: (projectId: Id) => call('GET /user/bind/v2/change', { projectId }),

  /** Follows back. Any answer that is no refusal counts as done. */
  friendAttention: (userId: Id) => call('GET /user/friend/attention/:userId', { userId }),
  friendDelete: (userId: Id) => call('GET /user/friend/delete/:userId', { userId }),
  fansDelete: (userId: Id) => call('GET /user/friend/fans-delete/:userId', { userId }),
  friendList: () => call('GET /user/friend/list'),
  fansList: () => call('GET /user/friend/fans'),

  currency: () => call('GET /user/currency'),

  messageCount: () => call('GET /user/message/count', null, { quiet: true }),
  /** 0 notifications, -1 the system's, 6 comments, 9 likes, 10 corrections. */
  message: (type: number, userId: Id | null, operateId: Id | null, pageIndex: number, pageSize: number) =>
    call('GET /user/message/list', {
      type,
      userId,
      operateId,
      pageIndex,
      pageSize,
    }),

  saveFirstName: (firstName: string) => call('GET /user/first-name', { firstName }),
  isPublishLock: (userId: Id, options?: RequestOptions) =>
    call('GET /user/is-publish-lock/:id', { id: userId }, null, options),
  userAndMemberDetails: (projectId: Id, userId: Id | null = null, memberId: Id | null = null) =>
    call('GET /user/detail/user-and-member', {
      projectId,
      userId,
      memberId,
    }),
  detail: (id: Id) => call('GET /user/detail', { id }),
  detailSave: (profile: ProfileForm) => call('POST /user/detail/save', profile),
  setDefaultPage: (value: 0 | 1) => call('POST /user/default-page/:value', { value }),

  // No page calls these.
  search: (query: object) => call('GET /user/search', query),
  sameName: (name: string) => call('GET /user/same/name', { name }),
  sameCity: (city: string) => call('GET /user/same/city', { city }),
  bind: (query: object) => call('GET /user/bind/clan/member/birth', query),
  bind2: (memberId: Id, phone: string | null = null) =>
    call('GET /user/bind/clan/member/id', { memberId, phone }),
  unbind: (memberId: Id) => call('GET /user/unbind/clan/member', { memberId }),
  bindList: () => call('GET /user/bind/list'),
  bindList2: (query: object) => call('GET /user/bind/list2', query),
  bindApply: (id: Id, dna: string) => call('GET /user/bind/clan/member/apply', { id, dna }),
  bindInfo: (userInfo: object) => call('POST /user/bind/wxinfo2', userInfo),
  /** -1: sign in through WeChat first. -2: another account has the number; `msbox` is what `bindPhone` takes. */
  bindWXPhone: (detail: object) => call('POST /user/bind/wxphone', detail),
  /** Merges the two accounts. */
  bindPhone: (value: string) => call('POST /user/bind/phone/:value', { value }),
  bindAdmin: (accountId: Id, query: object) =>
    call('GET /user/bind/account/:accountId', { accountId }, query),
  friendApply: (userId: Id) => call('GET /user/friend/apply/:userId', { userId }),
  friendConfirm: (userId: Id) => call('GET /user/friend/confirm/:userId', { userId }),
  friendReject: (userId: Id) => call('GET /user/friend/reject/:userId', { userId }),
  friendApplyList: () => call('GET /user/friend/request/list'),
  myFriendApplyList: () => call('GET /user/friend/request/my'),
  currencyLog: (query: object) => call('GET /user/currency/log', query),
  sign: () => call('GET /user/sign'),
  signData: () => call('GET /user/sign/data'),
  signList: (month: string) => call('GET /user/sign/list', { month }),
  signLog: () => call('GET /user/sign/log'),
  firstNameCount: () => call('GET /user/first-name/count'),
  updateSignature: (signature: string) => call('GET /user/update/signature', { signature }),
  updatePhoto: (url: string) => call('POST /user/update/photo', { id: 0, url }),
  updateBackground: (url: string) => call('POST /user/update/background', { id: 0, url }),
  userOrMemberDetail: (userId: Id, memberId: Id) =>
    call('GET /user/detail/user-or-member', { userId, memberId }),
}
