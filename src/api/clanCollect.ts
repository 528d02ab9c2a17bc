import type {
  CollectCampaign,
  CollectedMember,
  Collector,
  CollectorDetails,
  CollectorRow,
  DuplicateHousehold,
  Household,
  HouseholdDetails,
  HouseholdMember,
  HouseholdQuery,
  HouseholdRow,
  HouseholdTextGroup,
  NamedId,
  ParentChoice,
} from '@/types/collect'
import type { ApiRefusal, ApiReply, Id, PageReply } from '@/types/common'
import { httpWrapper as http, path } from '@/utils/request'

/** Collecting the members of a family from its relatives. */
export default {
  save: (campaign: CollectCampaign) => http.post<ApiReply>('/clan-collect/v2/save', campaign),
  get: (query?: object) => http.get<ApiReply<CollectCampaign | null>>('/clan-collect/v3/get', query),

  /** The households. */
  family: {
    save: (household: Household) => http.post<ApiReply>('/clan-collect/family/save', household),
    /** `assist` is off for who only looks at the household. */
    get: (id: Id, assist: boolean) =>
      http.get<ApiReply<HouseholdDetails>>('/clan-collect/family/v3/get', { id, assist }),
    list: (query: HouseholdQuery) =>
      http.post<ApiReply<PageReply<HouseholdRow>>>('/clan-collect/family/v2/list', query),
    /** Households that the campaign may already have under this head. */
    check: (collectId: Id, name: string, generation: Id, phone: string) =>
      http.get<ApiReply<DuplicateHousehold[]>>('/clan-collect/family/check', {
        collectId,
        name,
        generation,
        phone,
      }),
    finish: (id: Id) => http.get<ApiReply>('/clan-collect/family/finish', { id }),
    delete: (id: Id) => http.get<ApiReply>('/clan-collect/family/delete', { id }),
    disable: (id: Id) => http.get<ApiReply>('/clan-collect/family/disable', { id }),
    /** Brings a disabled household back. */
    recover: (id: Id) => http.get<ApiReply>('/clan-collect/family/cancel-relation', { id }),
  },

  /** The members of one household. Places count from 1. */
  member: {
    save: (member: CollectedMember) => http.post<ApiReply>('/clan-collect/member/save', member),
    setmain: (familyId: Id, memberId: Id) =>
      http.get<ApiReply>('/clan-collect/member/setmain', { familyId, memberId }),
    get: (id: Id) => http.get<ApiReply<CollectedMember>>('/clan-collect/member/get/v2', { id }),
    tree: (familyId: Id, rankingType?: number | null) =>
      http.get<ApiReply<HouseholdMember>>('/clan-collect/member/tree', { familyId, rankingType }),
    list: (familyId: Id) =>
      http.get<ApiReply<HouseholdTextGroup[]>>('/clan-collect/member/list', { familyId }),
    /** For a member who exists, or for a new child of `fatherId`. */
    mothers: (id?: Id | null, fatherId?: Id | null) =>
      http.get<ApiReply<ParentChoice[]>>('/clan-collect/member/mothers', { id, fatherId }),
    text: (member: object) => http.post<ApiReply>('/clan-collect/member/text', member, { loading: false }),
    delete: (id: Id) => http.get<ApiReply>('/clan-collect/member/delete', { id }),
    childRanking: (memberId: Id, ranking: number, rankingType?: number | null) =>
      http.get<ApiReply>('/clan-collect/member/ranking/child', { memberId, ranking, rankingType }),
    wifeRanking: (memberId: Id, ranking: number) =>
      http.get<ApiReply>('/clan-collect/member/ranking/wife', { memberId, ranking }),
  },

  /** The collectors. */
  admin: {
    save: (collector: Collector) => http.post<ApiReply>('/clan-collect/admin/v3/save', collector),
    clanList: (collectId: Id) =>
      http.get<ApiReply<NamedId[]>>(path`/clan-collect/admin/clan/list/v2/${collectId}`),
    bind: (id: Id, phone: string) => http.get<ApiReply>('/clan-collect/admin/bind', { id, phone }),
    /** Answers the list itself. */
    list: (collectId: Id) =>
      http.get<CollectorRow[] | ApiRefusal>('/clan-collect/admin/v2/list', { collectId }),
    get: (id: Id) => http.get<ApiReply<CollectorDetails>>(path`/clan-collect/admin/v3/get/${id}`),
    delete: (id: Id) => http.get<ApiReply>('/clan-collect/admin/delete', { id }),
    village: (collectId: Id, adminId?: Id | null) =>
      http.get<ApiReply<{ village: string }[]>>('/clan-collect/village/list', { collectId, adminId }),
  },
}
