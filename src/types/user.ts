/** The account that the app holds: a signed-in user, or the guest account, whose `id` is 1. */
export interface UserRecord {
  id: number
  token: string
  /** The account kind, sent as the `appId` header. */
  zqAppId?: number | string | null
  /** The home that the user chose: 0 the Mobrin entry page, 1 the Tavo tab. */
  defaultPage?: number
  /** The referral value that rides on shared links. */
  shareValue?: string | null
  nickName?: string
  photo?: string | null
  phone?: string | null
}
