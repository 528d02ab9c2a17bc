import type { ApiReply, Id, PageReply } from '@/types/common'
import type {
  VillageCorrection,
  VillageMember,
  VillageMemberQuery,
  VillageQuery,
  VillageRecord,
  VillageRow,
} from '@/types/village'
import { httpWrapper as http, path } from '@/utils/request'

/** The village gazetteer. */
export default {
  save: (village: VillageRecord) => http.post<ApiReply>('/village/save', village),
  detail: (id: Id) => http.get<ApiReply<VillageRecord>>(path`/village/detail/${id}`),
  my: () => http.get<ApiReply<VillageRow | null>>('/village/my'),
  list: (query: VillageQuery) => http.get<ApiReply<PageReply<VillageRow>>>('/village/list', query),
  clanList: (id: Id) => http.get<ApiReply<VillageRow[]>>(path`/village/clanList/${id}`),
  projectList: (id: Id) => http.get<ApiReply<VillageRow[]>>(path`/village/projectList/${id}`),
  memberList: (query: VillageMemberQuery) =>
    http.get<ApiReply<PageReply<VillageMember>>>('/village/memberList', query),
  /** Villages that the user looked at. */
  history: (key: string, pageIndex: number, pageSize: number) =>
    http.get<ApiReply<PageReply<VillageRow>>>('/village/history', { key, pageIndex, pageSize }),

  saveCorrection: (correction: VillageCorrection) =>
    http.post<ApiReply>('/village/correction/save', correction),
  /** The user's own correction of a village. */
  myCorrection: (id: Id) => http.get<ApiReply<VillageCorrection>>(path`/village/correction/my/${id}`),
  correctionDetail: (id: Id) => http.get<ApiReply<VillageCorrection>>(path`/village/correction/detail/${id}`),
  /** The server wants an empty `status` for all of them, not none. */
  correctionList: (villageId: Id, status: '' | '0' | '1' | '-1', pageIndex: number, pageSize: number) =>
    http.get<ApiReply<PageReply<VillageCorrection>>>('/village/correction/list', {
      villageId,
      status,
      pageIndex,
      pageSize,
    }),
  acceptCorrection: (id: Id) => http.get<ApiReply>(path`/village/correction/accept/${id}`),
  rejectCorrection: (id: Id) => http.get<ApiReply>(path`/village/correction/reject/${id}`),
}
