/*
 * Reads and changes the members of a lineage, and carries corrections to them from proposal to
 * decision. Methods that take a `FamilyScope` pass it as request options; the others name a
 * member, lineage or project by an id in the query, path or body. For a correction the order
 * matters: `correctionCheck` gives the text to confirm, `correctionAccept` settles the request,
 * and the member changes when `save` is called after it. Several routes are built from a narrow
 * union such as `'child' | 'wife'`, so that each result is still a key of `Replies`. Replies are
 * returned as they come, refusals included.
 */
import type { ApiRefusal, ApiReply, FamilyScope, Id, PageQuery, PageReply } from '@/types/common'
import type {
  CorrectionMessage,
  CorrectionRequest,
  CorrectionReview,
  CorrectionRow,
  GenerationGroup,
  GenerationQuery,
  LineageTextQuery,
  LineageTextWindow,
  MemberAnchor,
  MemberGroup,
  MemberRecord,
  MemberRelation,
  MemberSearchPage,
  TreeContext,
  WindowMember,
} from '@/types/member'
import { caller } from '@/utils/request'

/**
 * The keys must match the strings built below to the letter, including the `?fatherId=:fatherId`
 * part and the closing slash of the correction check. That check answers plain text instead of an
 * envelope, and the v2 preview has a `time` string where the v3 one has `lastTime`.
 */
export interface Replies {
  'POST /clan-member/add/ancestor': ApiReply
  'POST /clan-member/add/mother': ApiReply
  'POST /clan-member/save/child/v2?fatherId=:fatherId': ApiReply
  'POST /clan-member/save/wife?fatherId=:fatherId': ApiReply
  'POST /clan-member/add/v2/ancestor': ApiReply
  'POST /clan-member/add/v2/mother': ApiReply
  'POST /clan-member/save/v2/child': ApiReply
  'POST /clan-member/save/v2/wife': ApiReply
  'GET /clan-member/child/ranking': ApiReply
  'GET /clan-member/wife/ranking': ApiReply
  'GET /clan-member/delete': ApiReply
  'GET /clan-member/edit-data': ApiReply<MemberRecord>
  'GET /clan-member/v3/home': ApiReply<TreeContext>
  'GET /clan-member/v2/search': ApiReply<MemberSearchPage>
  'GET /clan-member/groups/branch': ApiReply<MemberGroup[]>
  'GET /clan-member/groups/favorite': ApiReply<MemberGroup[]>
  'POST /clan-member/v3/preview/list': ApiReply<LineageTextWindow>
  'GET /clan-member/v2/home': ApiReply
  'GET /clan-member/family/v2': ApiReply
  'GET /clan-member/family/v3': ApiReply<WindowMember[]>
  'GET /clan-member/tree': ApiReply<WindowMember>
  'GET /clan-member/tree/search': ApiReply
  'GET /clan-member/search': ApiReply<MemberSearchPage>
  'GET /clan-member/get/:id': ApiReply
  'GET /clan-member/detail/:id': ApiReply<MemberAnchor>
  'GET /clan-member/list/v2/village': ApiReply<GenerationGroup[]>
  'GET /clan-member/list/generation': ApiReply
  'GET /clan-member/list/v2/generation': ApiReply<GenerationGroup[]>
  'GET /clan-member/list/village': ApiReply
  'GET /clan-member/list/elite': ApiReply
  'GET /clan-member/favorite': ApiReply
  'GET /clan-member/favorite/my': ApiReply
  'GET /clan-member/main-wife/:id': ApiReply
  'POST /clan-member/photo/update': ApiReply
  'GET /clan-member/admin/bind/request': ApiReply
  'POST /clan-member/admin/bind/accept/:id': ApiReply
  'POST /clan-member/admin/bind/reject/:id': ApiReply
  'GET /clan-member/bind/phone/info': ApiReply
  'POST /clan-member/correction/save': ApiReply
  'GET /clan-member/correction/:id': ApiReply<CorrectionRequest | null>
  'POST /clan-member/admin/correction/check/': string | ApiRefusal
  'GET /clan-member/admin/correction/list': ApiReply
  'GET /clan-member/admin/correction/v2/list': ApiReply<PageReply<CorrectionRow>>
  'GET /clan-member/admin/correction/message': ApiReply<PageReply<CorrectionMessage>>
  'GET /clan-member/admin/correction/detail/:id': ApiReply<CorrectionReview>
  'GET /clan-member/admin/correction/accept': ApiReply
  'GET /clan-member/admin/correction/reject': ApiReply
  'GET /clan-member/admin/correction/delay/:id': ApiReply
  'POST /clan-member/preview/list': ApiReply
  'POST /clan-member/v2/preview/list': ApiReply<Omit<LineageTextWindow, 'lastTime'> & { time: string }>
}

const call = caller<Replies>()

/**
 * Null counts as "not chosen", but what becomes of it depends on the method. `women ?? true` turns
 * both null and undefined into true, while a parameter default such as `loading: Switch = true`
 * replaces undefined and lets null through.
 */
type Switch = boolean | null

/**
 * Makes one list method per group: `listBy('village')` returns a function that calls
 * `/clan-member/list/village`. Its filters are positional, and `wife` and `bindOnly` share a type,
 * so swapping them still compiles. Omitted filters stay undefined; nothing is defaulted here,
 * unlike `women` in `family` and `tree`.
 */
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
    call(`GET /clan-member/list/${group}`, {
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
  /** Parents above a member are added; whoever stands below or beside one is saved under the father. */
  save(member: MemberRecord, relation: MemberRelation) {
    // Taken from the record itself, so the caller must have set it before saving a child or a
    // wife; nothing here checks it.
    const { fatherId } = member
    // These two need no father in the address: the relation completes the route and the member is
    // the whole body.
    if (relation === 'ancestor' || relation === 'mother')
      return call(`POST /clan-member/add/${relation}`, member)
    // The first object fills the placeholder and the second is the body. With `fatherId` 12 the
    // member is posted to `/clan-member/save/child/v2?fatherId=12`, and the body still holds its
    // own `fatherId` too.
    if (relation === 'child')
      return call('POST /clan-member/save/child/v2?fatherId=:fatherId', { fatherId }, member)
    // Whatever relation is left ends here, so a new kind in `MemberRelation` would be saved as a
    // wife unless it gets a branch of its own above.
    return call('POST /clan-member/save/wife?fatherId=:fatherId', { fatherId }, member)
  },
  // Splits the relations as `save` does, but names the family in the options and leaves the father
  // in the body alone. The test also narrows the type: `mother` gives `/add/v2/mother` and `child`
  // gives `/save/v2/child`, and neither template can form a route that `Replies` lacks.
  saveIn: (family: FamilyScope, member: MemberRecord, relation: MemberRelation) =>
    relation === 'ancestor' || relation === 'mother'
      ? call(`POST /clan-member/add/v2/${relation}`, member, family)
      : call(`POST /clan-member/save/v2/${relation}`, member, family),
  /** Places count from 1. */
  setChildRanking: (memberId: Id, ranking: number, fatherId: Id, rankingType: number) =>
    call('GET /clan-member/child/ranking', { memberId, ranking, fatherId, rankingType }),
  // Both ids have the same type and stand on either side of the place, so swapping them still
  // compiles. There is no `rankingType` here, unlike for children.
  setWifeRanking: (memberId: Id, ranking: number, husbandId: Id) =>
    call('GET /clan-member/wife/ranking', { memberId, ranking, husbandId }),
  // `fatherId` may be missing or null, here and in `editData`, and is passed on unchanged.
  remove: (id: Id, fatherId?: Id | null) => call('GET /clan-member/delete', { id, fatherId }),
  editData: (id: Id, fatherId?: Id | null) => call('GET /clan-member/edit-data', { id, fatherId }),

  /** The member that the lineage's tree begins with, and the user's rights there. */
  context: (family: FamilyScope) => call('GET /clan-member/v3/home', null, family),
  find: (family: FamilyScope, name: string, showWomen = true) =>
    call('GET /clan-member/v2/search', { name, showWomen }, family),
  /** Members to jump to: where branches begin, or the user's favourites. */
  groups: (family: FamilyScope, kind: 'branch' | 'favorite') =>
    call(`GET /clan-member/groups/${kind}`, null, family),
  /** A page of the lineage's members. A generation may go on in the next one, and past the end there is none. */
  byGeneration: (family: FamilyScope, query: GenerationQuery) =>
    call('GET /clan-member/list/v2/generation', query, family),
  // Takes the same query and answers the same groups as `byGeneration`, so a page can switch
  // between the two without reshaping its data.
  byVillage: (family: FamilyScope, query: GenerationQuery) =>
    call('GET /clan-member/list/v2/village', query, family),
  /** Corrections of the family's members that users have proposed; all of them without a `status`. */
  corrections: (family: FamilyScope, query: PageQuery & { status?: number }) =>
    call('GET /clan-member/admin/correction/v2/list', query, family),
  /** A window of the lineage's text. */
  text: (family: FamilyScope, query: LineageTextQuery, loading = true) =>
    call('POST /clan-member/v3/preview/list', query, { ...family, loading }),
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
    call(
      'GET /clan-member/family/v3',
      { id, location, women: women ?? true, dna, myteam, rankingType },
      { loading },
    ),
  // Answers the same page type as `find`, but names the lineage by `clanId` in the query. An
  // omitted `showWomen` stays undefined here, where `find` sends true.
  search: (name: string, clanId: Id, showWomen?: Switch) =>
    call('GET /clan-member/search', { name, clanId, showWomen }),
  detail: (id: Id) => call('GET /clan-member/detail/:id', { id }),

  // Leaving `value` out, or passing null, sends true: `favorite(5)` sends `{ id: 5, value: true
  // }`. To send false it must be given explicitly.
  favorite: (id: Id, value?: Switch) => call('GET /clan-member/favorite', { id, value: value ?? true }),

  // `getCorrection` gives back the same shape, or null as its data, so a form has to cope with
  // both.
  saveCorrection: (correction: CorrectionRequest) => call('POST /clan-member/correction/save', correction),
  /** The user's own pending correction of a member. */
  getCorrection: (id: Id) => call('GET /clan-member/correction/:id', { id }),
  /** Answers the text with which the user is asked to confirm. The correction carries the member's id as its own. */
  correctionCheck: (correction: CorrectionRequest) =>
    call('POST /clan-member/admin/correction/check/', correction, { text: true }),
  correctionMessage: (userId: Id, pageIndex: number, pageSize: number) =>
    call('GET /clan-member/admin/correction/message', {
      userId,
      pageIndex,
      pageSize,
    }),
  correctionDetail: (id: Id) => call('GET /clan-member/admin/correction/detail/:id', { id }),
  /** Leaves the member as it is: `save` follows. */
  correctionAccept: (id: Id, feedback?: string | null) =>
    call('GET /clan-member/admin/correction/accept', { id, feedback }),
  correctionReject: (id: Id, feedback?: string | null) =>
    call('GET /clan-member/admin/correction/reject', { id, feedback }),
  // The id goes in the path here, while accepting and rejecting put it in the query beside their
  // feedback.
  correctionDelay: (id: Id) => call('GET /clan-member/admin/correction/delay/:id', { id }),
  /** A window of a lineage's text. */
  previewList2: (query: LineageTextQuery, loading: Switch = true) =>
    call('POST /clan-member/v2/preview/list', query, { loading }),

  // No page calls these.
  home: (projectId: Id, clanId?: Id | null) => call('GET /clan-member/v2/home', { projectId, clanId }),
  // `women` falls back to true for null as well as undefined, and an explicit false is kept; `dna`
  // goes out as given.
  family: (id: Id, location: string, women?: Switch, dna?: string | null) =>
    call('GET /clan-member/family/v2', { id, location, women: women ?? true, dna }),
  /** So many generations below a member. */
  tree: (
    id: Id,
    generation: number,
    women?: Switch,
    expand?: Switch,
    clanId?: Id | null,
    dna?: string | null,
  ) =>
    call('GET /clan-member/tree', {
      id,
      clanId,
      generation,
      women: women ?? true,
      expand: expand ?? true,
      dna,
    }),
  treeSearch: (id: Id) => call('GET /clan-member/tree/search', { id }),
  get: (id: Id) => call('GET /clan-member/get/:id', { id }),
  listByGeneration: listBy('generation'),
  listByVillage: listBy('village'),
  listByElite: (clanId: Id) => call('GET /clan-member/list/elite', { clanId }),
  favoriteList: (clanId: Id) => call('GET /clan-member/favorite/my', { clanId }),
  mainWife: (id: Id) => call('GET /clan-member/main-wife/:id', { id }),
  // Both photos are strings and go in one body, so their order in the call is the one thing that
  // tells them apart.
  updatePhoto: (id: Id, photo: string, printPhoto: string) =>
    call('POST /clan-member/photo/update', { id, photo, printPhoto }),
  bindRequest: (projectId: Id, status: number | null, pageIndex: number, pageSize: number) =>
    call('GET /clan-member/admin/bind/request', { projectId, status, pageIndex, pageSize }),
  bindAccept: (id: Id) => call('POST /clan-member/admin/bind/accept/:id', { id }),
  bindReject: (id: Id) => call('POST /clan-member/admin/bind/reject/:id', { id }),
  // `||` turns a missing, zero or empty `memberId` into null, so the query holds either a real id
  // or null.
  bindPhoneInfo: (clanId: Id, name: string, memberId?: Id | null) =>
    call('GET /clan-member/bind/phone/info', { clanId, name, memberId: memberId || null }),
  // A `status` of 0 goes out as null here, whereas `bindRequest` passes its status on unchanged.
  correctionList: (projectId: Id, status: number | null, pageIndex: number, pageSize: number) =>
    call('GET /clan-member/admin/correction/list', {
      projectId,
      status: status || null,
      pageIndex,
      pageSize,
    }),
  // `query` is unchecked here; `previewList2` and `text` take a typed one. The options hold
  // `loading` alone, so the lineage has to be named in the query.
  previewList: (query: object, loading: Switch = true) =>
    call('POST /clan-member/preview/list', query, { loading }),
}
