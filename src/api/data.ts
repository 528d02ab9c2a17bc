import type { Region } from '@/types/area'
import type { ApiReply, Id, PageQuery, PageReply } from '@/types/common'
import type { VersionRecord } from '@/types/user'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /data/first-names': ApiReply
  'GET /data/mine/statistics': ApiReply
  'GET /data/notice': ApiReply<unknown[]>
  'GET /data/makefont': ApiReply
  'GET /data/address': ApiReply<Region>
  'GET /data/version/list': ApiReply<PageReply<VersionRecord>>
}

const call = caller<Replies>()

/** Reads that belong to no other area. */
export default {
  /** The region of a gcj02 location. */
  address: (latitude: number, longitude: number) => call('GET /data/address', { latitude, longitude }),
  versionList: (query: PageQuery & { platform?: string | null }) => call('GET /data/version/list', query),

  // No page calls these.
  /** All surnames for 1, else the usual ones. */
  firstNames: (flag?: Id | null) => call('GET /data/first-names', { all: Number(flag) === 1 }),
  mineStatistics: () => call('GET /data/mine/statistics'),
  notice: (type: number | null, pageIndex: number, pageSize: number) =>
    call('GET /data/notice', { type: type || null, pageIndex, pageSize }),
  makefont: (projectId: Id) => call('GET /data/makefont', { projectId }),
}
