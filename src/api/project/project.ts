import type { ClanForm, ClanRecord } from '@/types/clan'
import type { ApiReply, FamilyScope, Id, PageReply } from '@/types/common'
import type {
  AdminCheck,
  BoundFamily,
  BoundFamilyQuery,
  FamilyArea,
  FamilyCircle,
  FamilyDetails,
  FamilyEntry,
  FamilyGroup,
  FamilyOrder,
  FamilyPrivacy,
  FamilyQuery,
  FavoriteFamily,
  GenerationEntry,
  ProjectAccess,
  ProjectRecord,
  VisitorQuery,
  VisitorRow,
} from '@/types/project'
import { caller } from '@/utils/request'

export interface Replies {
  'POST /project/auth': ApiReply<ProjectAccess>
  'GET /project/groups': ApiReply<FamilyGroup[]>
  'GET /project/get/:id': ApiReply<ProjectRecord>
  'GET /project/circle': ApiReply<FamilyCircle>
  'GET /project/details': ApiReply<FamilyDetails>
  'GET /project/list/v2/clan': ApiReply<ClanRecord[]>
  'GET /project/get': ApiReply<ProjectRecord>
  'POST /project/v2/add-or-edit': ApiReply<number>
  'POST /project/delete': ApiReply
  'GET /project/privacy': ApiReply<FamilyPrivacy>
  'POST /project/v2/edit-privacy': ApiReply
  'GET /project/clan/v2/get': ApiReply<ClanForm>
  'POST /project/clan/v2/add-or-edit': ApiReply
  'POST /project/clan/v2/delete': ApiReply
  'POST /project/favotite': ApiReply
  'POST /project/add-history': ApiReply
  'GET /project/v2/ticket/guest': ApiReply
  'GET /project/detail/:id': ApiReply<FamilyDetails>
  'GET /project/circle/:id': ApiReply<FamilyCircle>
  'GET /project/privacy/:id': ApiReply<FamilyPrivacy>
  'GET /project/config/:id': ApiReply
  'GET /project/area': ApiReply<FamilyArea>
  'GET /project/history-list': ApiReply<PageReply<VisitorRow>>
  'POST /project/add-or-edit': ApiReply
  'POST /project/edit-privacy': ApiReply
  'POST /project/favotite/:id': ApiReply
  'POST /project/add-history/:id': ApiReply
  'POST /project/update-circle': ApiReply
  'POST /project/verify/password': ApiReply
  'GET /project/admin/check': ApiReply
  'POST /project/sort': ApiReply
  'POST /project/delete/:id': ApiReply
  'GET /project/list/my': ApiReply
  'GET /project/list/admin': ApiReply
  'GET /project/list/team': ApiReply
  'GET /project/list/collect/admin': ApiReply
  'GET /project/list/collect': ApiReply
  'GET /project/list/example': ApiReply
  'GET /project/list/v2/all': ApiReply<PageReply<FamilyEntry>>
  'GET /project/list/v2/favotite': ApiReply<PageReply<FavoriteFamily>>
  'GET /project/list/reward': ApiReply
  'GET /project/list/bind': ApiReply<BoundFamily[]>
  'GET /project/list/clan': ApiReply<ClanRecord[]>
  'GET /project/list/generation': ApiReply<GenerationEntry[]>
  'GET /project/clan/get/:id': ApiReply<ClanForm>
  'GET /project/clan/count': ApiReply
  'POST /project/clan/add-or-edit': ApiReply
  'POST /project/clan/delete/:id': ApiReply
  'GET /project/ticket/check/:id': ApiReply
  'GET /project/ticket/guest': ApiReply
  'GET /project/ticket/guest/clan': ApiReply
}

const call = caller<Replies>()

/** Families, which the server calls projects. */
export default {
  /** Asks whether the user may enter; either id will do. */
  auth: (projectId: Id | null = null, clanId: Id | null = null) =>
    call('POST /project/auth', { projectId, clanId }),
  groups: () => call('GET /project/groups'),
  get: (id: Id) => call('GET /project/get/:id', { id }),
  /** Everything that the family's home shows. */
  home: (family: FamilyScope) => call('GET /project/circle', null, family),
  details: (family: FamilyScope) => call('GET /project/details', null, family),
  lineages: (family: FamilyScope) => call('GET /project/list/v2/clan', null, family),
  /** A family as its form edits it. */
  record: (family: FamilyScope) => call('GET /project/get', null, family),
  /** Answers the family's id. A new family has no scope yet. */
  save: (record: ProjectRecord, family?: FamilyScope) => call('POST /project/v2/add-or-edit', record, family),
  remove: (family: FamilyScope) => call('POST /project/delete', null, family),
  access: (family: FamilyScope) => call('GET /project/privacy', null, family),
  saveAccess: (family: FamilyScope, privacy: FamilyPrivacy) =>
    call('POST /project/v2/edit-privacy', privacy, family),
  /** Adds the family to the favourites, or takes it out. */
  favor: (family: FamilyScope) => call('POST /project/favotite', null, family),
  /** Counts the visit. */
  visit: (family: FamilyScope) => call('POST /project/add-history', null, family),
  /** Lets a guest look at the family for some days. */
  admit: (family: FamilyScope, days: number) => call('GET /project/v2/ticket/guest', { days }, family),
  historyList: (query: VisitorQuery) => call('GET /project/history-list', query),
  /** Answers in `msg` whether the user holds the right. */
  checkAdmin: (query: AdminCheck) => call('GET /project/admin/check', query),
  sort: (order: FamilyOrder) => call('POST /project/sort', order),

  list: {
    all: (query: FamilyQuery) => call('GET /project/list/v2/all', query),
    favotite: (query: FamilyQuery) => call('GET /project/list/v2/favotite', query),
    bind: (query: BoundFamilyQuery) => call('GET /project/list/bind', query),

    // No page calls these.
    my: (query?: object) => call('GET /project/list/my', query),
    admin: (query?: object) => call('GET /project/list/admin', query),
    team: (query?: object) => call('GET /project/list/team', query),
    collectAdmin: (query?: object) => call('GET /project/list/collect/admin', query),
    collect: (query?: object) => call('GET /project/list/collect', query),
    example: (query?: object) => call('GET /project/list/example', query),
    reward: (query?: object) => call('GET /project/list/reward', query),
    clan: (projectId: Id) => call('GET /project/list/clan', { projectId }),
    generation: (projectId: Id, min?: number | null, max?: number | null) =>
      call('GET /project/list/generation', { projectId, min, max }),
  },

  /** The family's lineages. */
  clan: {
    /** The lineage of the scope, as its form edits it. */
    record: (family: FamilyScope) => call('GET /project/clan/v2/get', null, family),
    /** The form's `id` tells which lineage; one without is new. */
    save: (family: FamilyScope, clan: ClanForm) => call('POST /project/clan/v2/add-or-edit', clan, family),
    remove: (family: FamilyScope) => call('POST /project/clan/v2/delete', null, family),

    // No page calls these.
    get: (id: Id) => call('GET /project/clan/get/:id', { id }),
    count: () => call('GET /project/clan/count'),
    edit: (clan: ClanForm) => call('POST /project/clan/add-or-edit', clan),
    delete: (id: Id) => call('POST /project/clan/delete/:id', { id }),
  },

  // No page calls these.
  detail: (id: Id) => call('GET /project/detail/:id', { id }),
  circle: (id: Id) => call('GET /project/circle/:id', { id }),
  privacy: (id: Id) => call('GET /project/privacy/:id', { id }),
  config: (id: Id) => call('GET /project/config/:id', { id }),
  area: (id: Id, clanId?: Id | null) => call('GET /project/area', { id, clanId }),
  edit: (family: ProjectRecord) => call('POST /project/add-or-edit', family),
  editPrivacy: (privacy: FamilyPrivacy) => call('POST /project/edit-privacy', privacy),
  /** Adds the family to the favourites, or takes it out. */
  favotite: (id: Id) => call('POST /project/favotite/:id', { id }),
  addHistory: (id: Id) => call('POST /project/add-history/:id', { id }),
  updateCircle: (circle: object) => call('POST /project/update-circle', circle),
  verifyPassword: (form: object) => call('POST /project/verify/password', form),
  delete: (id: Id) => call('POST /project/delete/:id', { id }),
  /** A link with which guests may look at a family or a lineage for some days. */
  ticket: {
    check: (id: Id) => call('GET /project/ticket/check/:id', { id }),
    guest: (projectId: Id, days: number) => call('GET /project/ticket/guest', { projectId, days }),
    guestClan: (clanId: Id, days: number) => call('GET /project/ticket/guest/clan', { clanId, days }),
  },
}
