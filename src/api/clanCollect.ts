import type { ClanSettings } from '@/types/clan'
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
import type { ApiRefusal, ApiReply, FamilyScope, Id, PageReply } from '@/types/common'
import type { FamilyArea, GenerationEntry } from '@/types/project'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /clan-collect/get': ApiReply<CollectCampaign | null>
  'POST /clan-collect/v3/save': ApiReply
  'POST /clan-collect/family/v3/list': ApiReply<PageReply<HouseholdRow> & { totalPages: number }>
  'POST /clan-collect/family/v2/save': ApiReply<number>
  'GET /project/list/v2/generation': ApiReply<GenerationEntry[]>
  'GET /project/v2/area': ApiReply<FamilyArea>
  'GET /project/v2/config': ApiReply<Pick<ClanSettings, 'rankingType'>>
  'POST /clan-collect/v2/save': ApiReply
  'GET /clan-collect/v3/get': ApiReply<CollectCampaign | null>
  'POST /clan-collect/family/save': ApiReply
  'GET /clan-collect/family/v3/get': ApiReply<HouseholdDetails>
  'POST /clan-collect/family/v2/list': ApiReply<PageReply<HouseholdRow> & { totalPages: number }>
  'GET /clan-collect/family/check': ApiReply<DuplicateHousehold[]>
  'GET /clan-collect/family/finish': ApiReply
  'GET /clan-collect/family/delete': ApiReply
  'GET /clan-collect/family/disable': ApiReply
  'GET /clan-collect/family/cancel-relation': ApiReply
  'POST /clan-collect/member/save': ApiReply
  'GET /clan-collect/member/setmain': ApiReply
  'GET /clan-collect/member/get/v2': ApiReply<CollectedMember>
  'GET /clan-collect/member/tree': ApiReply<HouseholdMember>
  'GET /clan-collect/member/list': ApiReply<HouseholdTextGroup[]>
  'GET /clan-collect/member/mothers': ApiReply<ParentChoice[]>
  'POST /clan-collect/member/text': ApiReply
  'GET /clan-collect/member/delete': ApiReply
  'GET /clan-collect/member/ranking/child': ApiReply
  'GET /clan-collect/member/ranking/wife': ApiReply
  'POST /clan-collect/admin/v3/save': ApiReply
  'GET /clan-collect/admin/clan/list/v2/:collectId': ApiReply<NamedId[]>
  'GET /clan-collect/admin/bind': ApiReply
  'GET /clan-collect/admin/v2/list': CollectorRow[] | ApiRefusal
  'GET /clan-collect/admin/v3/get/:id': ApiReply<CollectorDetails>
  'GET /clan-collect/admin/delete': ApiReply
  'GET /clan-collect/village/list': ApiReply<{ village: string }[]>
}

const call = caller<Replies>()

/** Collecting the members of a family from its relatives. */
export default {
  /** The campaign of a family; none before it has begun one. With `isInit`, collectors get their own part of it. */
  campaign: (family: FamilyScope, adminId?: Id | null, isInit?: boolean) =>
    call('GET /clan-collect/get', { adminId, isInit }, family),
  saveCampaign: (family: FamilyScope, campaign: Partial<CollectCampaign>) =>
    call('POST /clan-collect/v3/save', campaign, family),
  /** Generations that can head a household. */
  generations: (family: FamilyScope, min: Id) =>
    call('GET /project/list/v2/generation', { min, max: 200 }, family),
  area: (family: FamilyScope) => call('GET /project/v2/area', null, family),
  /** How the lineage ranks siblings. */
  config: (family: FamilyScope) => call('GET /project/v2/config', null, family),

  /** The households. */
  family: {
    /** Those of a family's campaign that the caller may see. */
    search: (family: FamilyScope, query: HouseholdQuery) =>
      call('POST /clan-collect/family/v3/list', query, family),
    /** Answers the id of the household. */
    register: (family: FamilyScope, household: Household) =>
      call('POST /clan-collect/family/v2/save', household, family),
    /** `assist` is off for who only looks at the household; `key` comes with an invitation to edit it. */
    get: (id: Id, assist: boolean, key?: string) =>
      call('GET /clan-collect/family/v3/get', { id, assist, key }),
    /** Households that the campaign may already have under this head. */
    check: (collectId: Id, name: string, generation: Id, phone: string) =>
      call('GET /clan-collect/family/check', {
        collectId,
        name,
        generation,
        phone,
      }),
    finish: (id: Id) => call('GET /clan-collect/family/finish', { id }),
    delete: (id: Id) => call('GET /clan-collect/family/delete', { id }),
    disable: (id: Id) => call('GET /clan-collect/family/disable', { id }),
    /** Brings a disabled household back. */
    recover: (id: Id) => call('GET /clan-collect/family/cancel-relation', { id }),

    // No page calls these.
    save: (household: Household) => call('POST /clan-collect/family/save', household),
    list: (query: HouseholdQuery) => call('POST /clan-collect/family/v2/list', query),
  },

  /** The members of one household. Places count from 1. */
  member: {
    save: (member: CollectedMember) => call('POST /clan-collect/member/save', member),
    setmain: (familyId: Id, memberId: Id) => call('GET /clan-collect/member/setmain', { familyId, memberId }),
    get: (id: Id) => call('GET /clan-collect/member/get/v2', { id }),
    tree: (familyId: Id, rankingType?: number | null) =>
      call('GET /clan-collect/member/tree', { familyId, rankingType }),
    list: (familyId: Id) => call('GET /clan-collect/member/list', { familyId }),
    /** For a member who exists, or for a new child of `fatherId`. */
    mothers: (id?: Id | null, fatherId?: Id | null) =>
      call('GET /clan-collect/member/mothers', { id, fatherId }),
    delete: (id: Id) => call('GET /clan-collect/member/delete', { id }),
    childRanking: (memberId: Id, ranking: number, rankingType?: number | null) =>
      call('GET /clan-collect/member/ranking/child', { memberId, ranking, rankingType }),
    wifeRanking: (memberId: Id, ranking: number) =>
      call('GET /clan-collect/member/ranking/wife', { memberId, ranking }),

    // No page calls these.
    text: (member: object) => call('POST /clan-collect/member/text', member, { loading: false }),
  },

  /** The collectors. */
  admin: {
    save: (collector: Collector) => call('POST /clan-collect/admin/v3/save', collector),
    clanList: (collectId: Id) => call('GET /clan-collect/admin/clan/list/v2/:collectId', { collectId }),
    bind: (id: Id, phone: string) => call('GET /clan-collect/admin/bind', { id, phone }),
    /** Answers the list itself. */
    list: (collectId: Id) => call('GET /clan-collect/admin/v2/list', { collectId }),
    get: (id: Id) => call('GET /clan-collect/admin/v3/get/:id', { id }),
    delete: (id: Id) => call('GET /clan-collect/admin/delete', { id }),
    village: (collectId: Id, adminId?: Id | null) =>
      call('GET /clan-collect/village/list', { collectId, adminId }),
  },

  // No page calls these.
  save: (campaign: CollectCampaign) => call('POST /clan-collect/v2/save', campaign),
  get: (query?: object) => call('GET /clan-collect/v3/get', query),
}
