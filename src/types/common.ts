/** The answer of most server operations. Test `msg` first: only 1 carries `data`; any other value explains itself in `msbox`. */
export type ApiReply<T = unknown> = ApiSuccess<T> | ApiRefusal

export interface ApiSuccess<T> {
  msg: 1
  msbox?: string
  data: T extends (infer Row)[] ? SentList<Row> : T
}

export interface ApiRefusal {
  /** 0 failure, 401 not signed in, 405 no right; the negative ones are told by the operations that answer them. */
  msg: 0 | -1 | -2 | 401 | 405
  msbox: string
  data?: undefined
  /** The closed family in which it lies, whose page has the ways in. */
  projectId?: number
}

/** A list as the server sends it: an empty one may come as null, or not at all. */
export type SentList<T> = T[] | null | undefined

/** A record that has all its lists, as forms hold it and the local server keeps it. */
export type Whole<T> = { [K in keyof T]: NonNullable<T[K]> extends unknown[] ? NonNullable<T[K]> : T[K] }

/** A page of a list as it is asked for; lists add their own filters beside it. */
export interface PageQuery {
  pageIndex: number
  pageSize: number
}

/** A page of a list as it is answered. */
export interface PageReply<T> {
  list: SentList<T>
  hasNext: boolean
  total?: number
}

/** An enumeration as the server sends it. */
export interface Choice<V = number> {
  value: V
  label: string
}

/** Options of one server call, read by the HTTP layer. */
export interface RequestOptions {
  /** Off: the call goes out at once, with the held user's token if there is one. */
  auth?: boolean | null
  /** Sent instead of the held user's token. */
  token?: string | null
  /** Off: this call never shows the loading indicator. */
  loading?: boolean | null
  /** The user has not asked for this call: no loading indicator, no notice of its failure, and a 401 only fails it. */
  quiet?: boolean | null
  /** The answer may be a plain text in place of JSON. */
  text?: boolean
  /** The call is finished also when the app is closed meanwhile. */
  keepalive?: boolean
  /** Hears which share of an upload has been sent, from 0 to 1. */
  onProgress?: (share: number) => void
  /** Ends an upload. Nobody is told of it. */
  signal?: AbortSignal
  appId?: string | number | null
  fileType?: number | null
  projectId?: string | number | null
  clanId?: string | number | null
}

export type Id = number | string

/** The values of an object of named constants. */
export type ValueOf<T> = T[keyof T]

/** The state of a request or proposal, such as a correction to a member. */
export const ReviewStatus = { pending: 0, accepted: 1, delayed: 2, rejected: -1 } as const
export type ReviewStatus = ValueOf<typeof ReviewStatus>
export type Verdict = typeof ReviewStatus.accepted | typeof ReviewStatus.rejected

/** Names a family, and maybe one of its lineages, to the operations of its pages. A family's client is one, too. */
export interface FamilyScope {
  projectId: Id
  clanId?: Id
}
