import type { Region } from '@/types/area'
import type { ApiReply, Id, PageQuery, PageReply } from '@/types/common'
import type { VersionRecord } from '@/types/user'
import { httpWrapper as http, path } from '@/utils/request'

/** Reads that belong to no other area. */
export default {
  /** All surnames for 1, else the usual ones. */
  firstNames: (flag?: Id | null) => http.get<ApiReply>('/data/first-names', { all: Number(flag) === 1 }),
  mineStatistics: () => http.get<ApiReply>('/data/mine/statistics'),
  notice: (type: number | null, pageIndex: number, pageSize: number) =>
    http.get<ApiReply<unknown[]>>('/data/notice', { type: type || null, pageIndex, pageSize }),
  makefont: (projectId: Id) => http.get<ApiReply>(path`/data/makefont?projectId=${projectId}`),
  /** The region of a gcj02 location. */
  address: (latitude: number, longitude: number) =>
    http.get<ApiReply<Region>>('/data/address', { latitude, longitude }),
  versionList: (query: PageQuery & { platform?: string | null }) =>
    http.get<ApiReply<PageReply<VersionRecord>>>('/data/version/list', query),
}
