import type { ClanForm, ClanRecord } from '@/types/clan'
import type { ApiReply, Id, PageReply } from '@/types/common'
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
import { httpWrapper as http, path } from '@/utils/request'

/** Families, which the server calls projects. */
export default {
  /** Asks whether the user may enter; either id will do. */
  auth: (projectId: Id | null = null, clanId: Id | null = null) =>
    http.post<ApiReply<ProjectAccess>>('/project/auth', { projectId, clanId }),
  groups: () => http.get<ApiReply<FamilyGroup[]>>('/project/groups'),
  get: (id: Id) => http.get<ApiReply<ProjectRecord>>(path`/project/get/${id}`),
  detail: (id: Id) => http.get<ApiReply<FamilyDetails>>(path`/project/detail/${id}`),
  circle: (id: Id) => http.get<ApiReply<FamilyCircle>>(path`/project/circle/${id}`),
  privacy: (id: Id) => http.get<ApiReply<FamilyPrivacy>>(path`/project/privacy/${id}`),
  config: (id: Id) => http.get<ApiReply>(path`/project/config/${id}`),
  area: (id: Id, clanId?: Id | null) => http.get<ApiReply<FamilyArea>>('/project/area', { id, clanId }),
  historyList: (query: VisitorQuery) =>
    http.get<ApiReply<PageReply<VisitorRow>>>('/project/history-list', query),
  edit: (family: ProjectRecord) => http.post<ApiReply>('/project/add-or-edit', family),
  editPrivacy: (privacy: FamilyPrivacy) => http.post<ApiReply>('/project/edit-privacy', privacy),
  /** Adds the family to the favourites, or takes it out. */
  favotite: (id: Id) => http.post<ApiReply>(path`/project/favotite/${id}`),
  addHistory: (id: Id) => http.post<ApiReply>(path`/project/add-history/${id}`),
  updateCircle: (circle: object) => http.post<ApiReply>('/project/update-circle', circle),
  verifyPassword: (form: object) => http.post<ApiReply>('/project/verify/password', form),
  /** Answers in `msg` whether the user holds the right. */
  checkAdmin: (query: AdminCheck) => http.get<ApiReply>('/project/admin/check', query),
  sort: (order: FamilyOrder) => http.post<ApiReply>('/project/sort', order),
  delete: (id: Id) => http.post<ApiReply>(path`/project/delete/${id}`),

  list: {
    my: (query?: object) => http.get<ApiReply>('/project/list/my', query),
    admin: (query?: object) => http.get<ApiReply>('/project/list/admin', query),
    team: (query?: object) => http.get<ApiReply>('/project/list/team', query),
    collectAdmin: (query?: object) => http.get<ApiReply>('/project/list/collect/admin', query),
    collect: (query?: object) => http.get<ApiReply>('/project/list/collect', query),
    example: (query?: object) => http.get<ApiReply>('/project/list/example', query),
    all: (query: FamilyQuery) => http.get<ApiReply<PageReply<FamilyEntry>>>('/project/list/v2/all', query),
    favotite: (query: FamilyQuery) =>
      http.get<ApiReply<PageReply<FavoriteFamily>>>('/project/list/v2/favotite', query),
    reward: (query?: object) => http.get<ApiReply>('/project/list/reward', query),
    bind: (query: BoundFamilyQuery) => http.get<ApiReply<BoundFamily[]>>('/project/list/bind', query),
    clan: (projectId: Id) => http.get<ApiReply<ClanRecord[]>>('/project/list/clan', { projectId }),
    generation: (projectId: Id, min?: number | null, max?: number | null) =>
      http.get<ApiReply<GenerationEntry[]>>('/project/list/generation', { projectId, min, max }),
  },

  /** The family's lineages. */
  clan: {
    get: (id: Id) => http.get<ApiReply<ClanForm>>(path`/project/clan/get/${id}`),
    count: () => http.get<ApiReply>('/project/clan/count'),
    edit: (clan: ClanForm) => http.post<ApiReply>('/project/clan/add-or-edit', clan),
    delete: (id: Id) => http.post<ApiReply>(path`/project/clan/delete/${id}`),
  },

  /** What lets guests look at a family or a lineage for some days. */
  ticket: {
    check: (id: Id) => http.get<ApiReply>(path`/project/ticket/check/${id}`),
    guest: (projectId: Id, days: number) => http.get<ApiReply>('/project/ticket/guest', { projectId, days }),
    guestClan: (clanId: Id, days: number) =>
      http.get<ApiReply>('/project/ticket/guest/clan', { clanId, days }),
  },
}
