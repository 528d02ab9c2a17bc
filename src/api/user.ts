import type { ApiRefusal, ApiReply, Id, PageReply } from '@/types/common'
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
import { httpWrapper as http, path } from '@/utils/request'
import { session } from '@/utils/session'

/** A sign-in answers the account itself; only a refusal carries `msg`. */
type SignIn = UserRecord | ApiRefusal

const open = { auth: false }

/** Holds the account that the server confirmed; null leaves the held one as it was. */
function hold(reply: ApiReply<UserRecord>) {
  if (reply.msg !== 1) return null
  session.login(reply.data)
  return reply.data
}

/** Accounts: signing in, the profile, friends, messages. */
export default {
  check: async (token: string | null = null) =>
    hold(await http.get<ApiReply<UserRecord>>('/user/check/user', null, { token })),
  check2: async (cid: string | null = null, token: string | null = null) =>
    hold(await http.post<ApiReply<UserRecord>>('/user/check/user', { cid }, { token })),
  debugLogin: (code: string) => http.get<ApiReply<UserRecord>>('/user/login/debug', { code }, open),
  loginGuest: () => http.get<SignIn>('/login/guest', null, open),
  loginWithAccount: (form: SignInForm) => http.post<SignIn>('/login/account', form, open),
  loginWithPhone: (form: SignInForm) => http.post<SignIn>('/login/phone', form, open),
  sendCode: (phone: string) => http.get<ApiReply>(path`/sms/${phone}`, {}, open),
  scanLogin: (code: string) => http.get<ApiReply>(path`/login/scan?code=${code}`),
  changePassword: (form: PasswordChange) => http.post<ApiReply>('/login/password/change', form),
  changePhone: (form: PhoneChange) => http.post<ApiReply>('/user/change/phone', form),
  /** Closes the account for good. Signing out is the user store's `logout`. */
  logout: (code: string) => http.post<ApiReply>(path`/login/logout/${code}`, {}),

  search: (query: object) => http.get<ApiReply>('/user/search', query),
  sameName: (name: string) => http.get<ApiReply>('/user/same/name', { name }),
  sameCity: (city: string) => http.get<ApiReply>('/user/same/city', { city }),

  bind: (query: object) => http.get<ApiReply>('/user/bind/clan/member/birth', query),
  bind2: (memberId: Id, phone: string | null = null) =>
    http.get<ApiReply>('/user/bind/clan/member/id', { memberId, phone }),
  unbind: (memberId: Id) => http.get<ApiReply>('/user/unbind/clan/member', { memberId }),
  bindList: () => http.get<ApiReply>('/user/bind/list'),
  bindList2: (query: object) => http.get<ApiReply>('/user/bind/list2', query),
  /** Switches to the identity that the user has in a family. */
  bindChange: (projectId: Id) => http.get<ApiReply<UserRecord>>('/user/bind/v2/change', { projectId }),
  bindApply: (id: Id, dna: string) => http.get<ApiReply>('/user/bind/clan/member/apply', { id, dna }),
  bindInfo: (userInfo: object) => http.post<ApiReply<UserRecord>>('/user/bind/wxinfo2', userInfo),
  /** -1: sign in through WeChat first. -2: another account has the number; `msbox` is what `bindPhone` takes. */
  bindWXPhone: (detail: object) => http.post<ApiReply<UserRecord>>('/user/bind/wxphone', detail),
  /** Merges the two accounts. */
  bindPhone: (value: string) => http.post<ApiReply<UserRecord>>(path`/user/bind/phone/${value}`),
  bindAdmin: (accountId: Id, query: object) =>
    http.get<ApiReply>(path`/user/bind/account/${accountId}`, query),

  /** Follows back. Any answer that is no refusal counts as done. */
  friendAttention: (userId: Id) => http.get<ApiReply | boolean>(path`/user/friend/attention/${userId}`),
  friendApply: (userId: Id) => http.get<ApiReply>(path`/user/friend/apply/${userId}`),
  friendConfirm: (userId: Id) => http.get<ApiReply>(path`/user/friend/confirm/${userId}`),
  friendReject: (userId: Id) => http.get<ApiReply>(path`/user/friend/reject/${userId}`),
  friendDelete: (userId: Id) => http.get<ApiReply>(path`/user/friend/delete/${userId}`),
  fansDelete: (userId: Id) => http.get<ApiReply>(path`/user/friend/fans-delete/${userId}`),
  friendList: () => http.get<ApiReply<FriendRecord[]>>('/user/friend/list'),
  fansList: () => http.get<ApiReply<FriendRecord[]>>('/user/friend/fans'),
  friendApplyList: () => http.get<ApiReply>('/user/friend/request/list'),
  myFriendApplyList: () => http.get<ApiReply>('/user/friend/request/my'),

  currency: () => http.get<ApiReply<Currency>>('/user/currency'),
  currencyLog: (query: object) => http.get<ApiReply>('/user/currency/log', query),

  messageCount: () => http.get<ApiReply<MessageCount[]>>('/user/message/count'),
  /** 0 notifications, -1 the system's, 6 comments, 9 likes, 10 corrections. */
  message: (type: number, userId: Id | null, operateId: Id | null, pageIndex: number, pageSize: number) =>
    http.get<ApiReply<PageReply<MessageRecord>>>('/user/message/list', {
      type,
      userId,
      operateId,
      pageIndex,
      pageSize,
    }),

  sign: () => http.get<ApiReply>('/user/sign'),
  signData: () => http.get<ApiReply>('/user/sign/data'),
  signList: (month: string) => http.get<ApiReply>('/user/sign/list', { month }),
  signLog: () => http.get<ApiReply>('/user/sign/log'),

  saveFirstName: (firstName: string) => http.get<ApiReply>('/user/first-name', { firstName }),
  firstNameCount: () => http.get<ApiReply<number>>('/user/first-name/count'),
  updateSignature: (signature: string) => http.get<ApiReply>('/user/update/signature', { signature }),
  updatePhoto: (url: string) => http.post<ApiReply>('/user/update/photo', { id: 0, url }),
  updateBackground: (url: string) => http.post<ApiReply>('/user/update/background', { id: 0, url }),
  isPublishLock: (userId: Id) => http.get<ApiReply<boolean>>(path`/user/is-publish-lock/${userId}`),
  userOrMemberDetail: (userId: Id, memberId: Id) =>
    http.get<ApiReply>('/user/detail/user-or-member', { userId, memberId }),
  userAndMemberDetails: (projectId: Id, userId: Id | null = null, memberId: Id | null = null) =>
    http.get<ApiReply<MemberDetails>>('/user/detail/user-and-member', {
      projectId,
      userId,
      memberId,
    }),
  detail: (id: Id) => http.get<ApiReply<UserProfile>>('/user/detail', { id }),
  detailSave: (profile: ProfileForm) => http.post<ApiReply>('/user/detail/save', profile),
  setDefaultPage: (value: 0 | 1) => http.post<ApiReply>(path`/user/default-page/${value}`),
}
