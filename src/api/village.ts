import type { ApiReply, FamilyScope, Id, PageReply } from '@/types/common'
import type {
  VillageCorrection,
  VillageMember,
  VillageMemberQuery,
  VillageQuery,
  VillageRecord,
  VillageRow,
} from '@/types/village'
import { caller } from '@/utils/request'

export interface Replies {
  'POST /village/save': ApiReply
  'GET /village/detail/:id': ApiReply<VillageRecord>
  'GET /village/my': ApiReply<VillageRow | null>
  'GET /village/list': ApiReply<PageReply<VillageRow>>
  'GET /village/clanList/:id': ApiReply<VillageRow[]>
  'GET /village/v2/projectList': ApiReply<VillageRow[]>
  'GET /village/projectList/:id': ApiReply<VillageRow[]>
  'GET /village/memberList': ApiReply<PageReply<VillageMember>>
  'GET /village/history': ApiReply<PageReply<VillageRow>>
  'POST /village/correction/save': ApiReply
  'GET /village/correction/my/:id': ApiReply<VillageCorrection>
  'GET /village/correction/detail/:id': ApiReply<VillageCorrection>
  'GET /village/correction/list': ApiReply<PageReply<VillageCorrection>>
  'GET /village/correction/accept/:id': ApiReply
  'GET /village/correction/reject/:id': ApiReply
}

const call = caller<Replies>()

/** The village gazetteer. */
export default {
  save: (village: VillageRecord) => call('POST /village/save', village),
  detail: (id: Id) => call('GET /village/detail/:id', { id }),
  my: () => call('GET /village/my'),
  list: (query: VillageQuery) => call('GET /village/list', query),
  clanList: (id: Id) => call('GET /village/clanList/:id', { id }),
  /** Those where the family lives. */
  ofFamily: (family: FamilyScope) => call('GET /village/v2/projectList', null, family),
  memberList: (query: VillageMemberQuery) => call('GET /village/memberList', query),
  /** Villages that the user looked at. */
  history: (key: string, pageIndex: number, pageSize: number) =>
    call('GET /village/history', { key, pageIndex, pageSize }),

  saveCorrection: (correction: VillageCorrection) => call('POST /village/correction/save', correction),
  /** The user's own correction of a village. */
  myCorrection: (id: Id) => call('GET /village/correction/my/:id', { id }),
  correctionDetail: (id: Id) => call('GET /village/correction/detail/:id', { id }),
  /** The server wants an empty `status` for all of them, not none. */
  correctionList: (villageId: Id, status: '' | '0' | '1' | '-1', pageIndex: number, pageSize: number) =>
    call('GET /village/correction/list', {
      villageId,
      status,
      pageIndex,
      pageSize,
    }),
  acceptCorrection: (id: Id) => call('GET /village/correction/accept/:id', { id }),
  rejectCorrection: (id: Id) => call('GET /village/correction/reject/:id', { id }),

  // No page calls these.
  projectList: (id: Id) => call('GET /village/projectList/:id', { id }),
}
