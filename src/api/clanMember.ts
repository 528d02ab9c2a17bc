import type { ApiRefusal, ApiReply, Id, PageReply } from '@/types/common'
import type {
  CorrectionMessage,
  CorrectionRequest,
  CorrectionReview,
  LineageTextQuery,
  LineageTextWindow,
  MemberAnchor,
  MemberRecord,
  MemberRelation,
  MemberSearchPage,
  WindowMember,
} from '@/types/member'
import { httpWrapper as http, path } from '@/utils/request'

/** Parents above a member are added; whoever stands below or beside one is saved under the father. */
function savePath(relation: MemberRelation, { fatherId }: Pick<MemberRecord, 'fatherId'>) {
  if (relation === 'ancestor' || relation === 'mother') return path`/clan-member/add/${relation}`
  if (relation === 'child') return path`/clan-member/save/${relation}/v2?fatherId=${fatherId}`
  return path`/clan-member/save/${relation}?fatherId=${fatherId}`
}

type Switch = boolean | null

const listBy =
  (group: 'generation' | 'village') =>
  (
    clanId: Id,
    pageIndex: number,
    pageSize: number,
    key?: string | null,
    status?: number | null,
    wife?: Switch,
    bindOnly?: Switch,
    orderby?: string | null,
  ) =>
    http.get<ApiReply>(path`/clan-member/list/${group}`, {
      clanId,
      pageIndex,
      pageSize,
      key,
      status,
      wife,
      bindOnly,
      orderby,
    })

/** Members of a lineage. */
export default {
  save: (member: MemberRecord, relation: MemberRelation) =>
    http.post<ApiReply>(savePath(relation, member), member),
  /** Places count from 1. */
  setChildRanking: (memberId: Id, ranking: number, fatherId: Id, rankingType: number) =>
    http.get<ApiReply>('/clan-member/child/ranking', { memberId, ranking, fatherId, rankingType }),
  setWifeRanking: (memberId: Id, ranking: number, husbandId: Id) =>
    http.get<ApiReply>('/clan-member/wife/ranking', { memberId, ranking, husbandId }),
  remove: (id: Id, fatherId?: Id | null) => http.get<ApiReply>('/clan-member/delete', { id, fatherId }),
  editData: (id: Id, fatherId?: Id | null) =>
    http.get<ApiReply<MemberRecord>>('/clan-member/edit-data', { id, fatherId }),

  home: (projectId: Id, clanId?: Id | null) =>
    http.get<ApiReply>('/clan-member/v2/home', { projectId, clanId }),
  family: (id: Id, location: string, women?: Switch, dna?: string | null) =>
    http.get<ApiReply>('/clan-member/family/v2', { id, location, women: women ?? true, dna }),
  /** The window of the tree around a member; the list's first item is its root. */
  familyV3: (
    id: Id,
    location: 'top' | 'bottom',
    women?: Switch,
    dna?: string | null,
    myteam?: Switch,
    rankingType?: number | null,
    loading: Switch = true,
  ) =>
    http.get<ApiReply<WindowMember[]>>(
      '/clan-member/family/v3',
      { id, location, women: women ?? true, dna, myteam, rankingType },
      { loading },
    ),
  /** So many generations below a member. */
  tree: (
    id: Id,
    generation: number,
    women?: Switch,
    expand?: Switch,
    clanId?: Id | null,
    dna?: string | null,
  ) =>
    http.get<ApiReply<WindowMember>>('/clan-member/tree', {
      id,
      clanId,
      generation,
      women: women ?? true,
      expand: expand ?? true,
      dna,
    }),
  treeSearch: (id: Id) => http.get<ApiReply>('/clan-member/tree/search', { id }),
  search: (name: string, clanId: Id, showWomen?: Switch) =>
    http.get<ApiReply<MemberSearchPage>>('/clan-member/search', { name, clanId, showWomen }),
  get: (id: Id) => http.get<ApiReply>(path`/clan-member/get/${id}`),
  detail: (id: Id) => http.get<ApiReply<MemberAnchor>>(path`/clan-member/detail/${id}`),
  listByGeneration: listBy('generation'),
  listByVillage: listBy('village'),
  listByElite: (clanId: Id) => http.get<ApiReply>('/clan-member/list/elite', { clanId }),

  favorite: (id: Id, value?: Switch) =>
    http.get<ApiReply>('/clan-member/favorite', { id, value: value ?? true }),
  favoriteList: (clanId: Id) => http.get<ApiReply>('/clan-member/favorite/my', { clanId }),
  mainWife: (id: Id) => http.get<ApiReply>(path`/clan-member/main-wife/${id}`),
  updatePhoto: (id: Id, photo: string, printPhoto: string) =>
    http.post<ApiReply>('/clan-member/photo/update', { id, photo, printPhoto }),

  bindRequest: (projectId: Id, status: number | null, pageIndex: number, pageSize: number) =>
    http.get<ApiReply>('/clan-member/admin/bind/request', { projectId, status, pageIndex, pageSize }),
  bindAccept: (id: Id) => http.post<ApiReply>(path`/clan-member/admin/bind/accept/${id}`),
  bindReject: (id: Id) => http.post<ApiReply>(path`/clan-member/admin/bind/reject/${id}`),
  bindPhoneInfo: (clanId: Id, name: string, memberId?: Id | null) =>
    http.get<ApiReply>('/clan-member/bind/phone/info', { clanId, name, memberId: memberId || null }),

  saveCorrection: (correction: CorrectionRequest) =>
    http.post<ApiReply>('/clan-member/correction/save', correction),
  /** The user's own pending correction of a member. */
  getCorrection: (id: Id) =>
    http.get<ApiReply<CorrectionRequest | null>>(path`/clan-member/correction/${id}`),
  /** Answers the text with which the user is asked to confirm. The correction carries the member's id as its own. */
  correctionCheck: (correction: CorrectionRequest) =>
    http.post<string | ApiRefusal>('/clan-member/admin/correction/check/', correction),
  correctionList: (projectId: Id, status: number | null, pageIndex: number, pageSize: number) =>
    http.get<ApiReply>('/clan-member/admin/correction/list', {
      projectId,
      status: status || null,
      pageIndex,
      pageSize,
    }),
  correctionMessage: (userId: Id, pageIndex: number, pageSize: number) =>
    http.get<ApiReply<PageReply<CorrectionMessage>>>('/clan-member/admin/correction/message', {
      userId,
      pageIndex,
      pageSize,
    }),
  correctionDetail: (id: Id) =>
    http.get<ApiReply<CorrectionReview>>(path`/clan-member/admin/correction/detail/${id}`),
  /** Leaves the member as it is: `save` follows. */
  correctionAccept: (id: Id, feedback?: string | null) =>
    http.get<ApiReply>('/clan-member/admin/correction/accept', { id, feedback }),
  correctionReject: (id: Id, feedback?: string | null) =>
    http.get<ApiReply>('/clan-member/admin/correction/reject', { id, feedback }),
  correctionDelay: (id: Id) => http.get<ApiReply>(path`/clan-member/admin/correction/delay/${id}`),

  previewList: (query: object, loading: Switch = true) =>
    http.post<ApiReply>('/clan-member/preview/list', query, { loading }),
  /** A window of a lineage's text. */
  previewList2: (query: LineageTextQuery, loading: Switch = true) =>
    http.post<ApiReply<Omit<LineageTextWindow, 'lastTime'> & { time: string }>>(
      '/clan-member/v2/preview/list',
      query,
      { loading },
    ),
}
