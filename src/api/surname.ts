import type { ApiReply, Id, PageReply } from '@/types/common'
import type {
  Celebrity,
  CommentPage,
  CommentQuery,
  CommentReactions,
  ContentComment,
  FoundingAncestor,
  HallChoice,
  NewComment,
  NewsArticle,
  NewsQuery,
  NewsRow,
  NewsTag,
  PedigreeHome,
  PedigreeIntro,
  PedigreeNode,
  PedigreePlan,
  PedigreeQuery,
  PedigreeSection,
  SurnameContent,
  SurnameContentGroup,
  SurnameContentQuery,
  SurnameContentRow,
  SurnameDetail,
  SurnameExplorer,
  SurnameGroup,
  SurnameGuide,
  SurnameHall,
  SurnameHome,
  SurnameOverview,
  SurnameProduct,
  SurnameQuery,
  SurnameRecord,
  SurnameSingle,
} from '@/types/surname'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /surname/v2/list': ApiReply<PageReply<SurnameRecord>>
  'GET /surname/v2/rank-list': ApiReply<SurnameRecord[]>
  'GET /surname/v2/group-list': ApiReply<SurnameGroup[]>
  'GET /surname/v2/get': ApiReply<SurnameHome | null>
  'GET /surname/v2/edition': ApiReply<boolean | null>
  'GET /surname/v3/get': ApiReply<SurnameExplorer | null>
  'GET /surname/v3/info/:surnameId': ApiReply<SurnameOverview>
  'GET /surname/v3/product/:surnameId': ApiReply<SurnameProduct | null>
  'GET /surname/v3/check': ApiReply<HallChoice | null>
  'GET /surname/v3/guide': ApiReply<SurnameGuide>
  'POST /surname/v3/first-name/:name': ApiReply
  'GET /surname/v2/article/ancestor-list': ApiReply<PageReply<FoundingAncestor>>
  'GET /surname/v2/article/get': ApiReply<SurnameDetail>
  'GET /surname/v2/celebrity/list': ApiReply<Celebrity[]>
  'GET /surname/v2/celebrity/recommend-list': ApiReply<Celebrity[]>
  'GET /surname/v2/celebrity/get/:id': ApiReply<SurnameDetail>
  'GET /surname/v2/hall/list': ApiReply<SurnameHall[]>
  'GET /surname/v2/hall/recommend-list': ApiReply<SurnameHall[]>
  'GET /surname/v2/hall/get/:id': ApiReply<SurnameDetail>
  'GET /gw-news/tag/list': ApiReply<NewsTag[]>
  'GET /gw-news/type/list': ApiReply<NewsTag[]>
  'GET /gw-news/list': ApiReply<PageReply<NewsRow>>
  'GET /gw-news/get/:id': ApiReply<NewsArticle>
  'GET /surname/v3/content/list': ApiReply<PageReply<SurnameContentGroup>>
  'GET /surname/v3/content/hot-list/:surnameId': ApiReply<SurnameContentRow[]>
  'GET /surname/v3/content/get-init/:id': ApiReply<SurnameContent[]>
  'GET /surname/v3/content/get/:id': ApiReply<SurnameContent>
  'GET /surname/v3/content/get': ApiReply<SurnameContent>
  'POST /surname/v3/content/like/:id': ApiReply
  'POST /surname/v3/content/share/:id': ApiReply
  'POST /surname/v3/content/history/:id': ApiReply
  'GET /surname/v3/content/single/get': ApiReply<SurnameSingle>
  'GET /surname/v3/content/comment/list': ApiReply<CommentPage>
  'GET /surname/v3/content/comment/get/:id': ApiReply<ContentComment>
  'POST /surname/v3/content/comment/add': ApiReply
  'POST /surname/v3/content/comment/like/:id': ApiReply<CommentReactions>
  'POST /surname/v3/content/comment/dislike/:id': ApiReply<CommentReactions>
  'POST /surname/v3/content/comment/delete/:id': ApiReply
  'GET /surname/v3/member/info/:planDetailId': ApiReply<PedigreePlan>
  'GET /surname/v3/member/special/:surnameId': ApiReply<PedigreeSection[]>
  'GET /surname/v3/member/tree/home/:surnameId': ApiReply<PedigreeHome>
  'GET /surname/v3/member/tree/list': ApiReply<PedigreeNode[]>
  'GET /surname/v3/member/details/:id': ApiReply<PedigreeIntro>
}

const call = caller<Replies>()

/** Surnames, their halls and articles, and the news. Nothing in `data` with `msg` 1 means that there is no such surname. */
export default {
  list: (query: SurnameQuery) => call('GET /surname/v2/list', query),
  rankList: (top: number) => call('GET /surname/v2/rank-list', { top }),
  groupList: (name?: string | null, all?: boolean | null) =>
    call('GET /surname/v2/group-list', { name, all }, { loading: false }),
  get: (firstName?: string | null, id?: Id | null) => call('GET /surname/v2/get', { firstName, id }),
  /** Whether the surname has the newer explorer. */
  edition: (firstName?: string | null, id?: Id | null) => call('GET /surname/v2/edition', { firstName, id }),
  getV3: (firstName?: string | null, id?: Id | null) => call('GET /surname/v3/get', { firstName, id }),
  info: (surnameId: Id) => call('GET /surname/v3/info/:surnameId', { surnameId }),
  product: (surnameId: Id) => call('GET /surname/v3/product/:surnameId', { surnameId }),
  check: (firstName: string | null = null) => call('GET /surname/v3/check', { firstName }),
  guide: (firstName: string | null = null) => call('GET /surname/v3/guide', { firstName }),
  /** Records the signed-in user's surname. */
  firstName: (name: string) => call('POST /surname/v3/first-name/:name', { name }),

  article: {
    ancestorList: (query: SurnameQuery) => call('GET /surname/v2/article/ancestor-list', query),
    /** 2 the founder, 5 generation names, 6 family traditions, 7 the encyclopaedia's entry. */
    get: (surnameId: Id, type: Id) => call('GET /surname/v2/article/get', { surnameId, type }),
  },

  celebrity: {
    list: (surnameId: Id) => call('GET /surname/v2/celebrity/list', { surnameId }),
    recommend: (surnameId: Id) => call('GET /surname/v2/celebrity/recommend-list', { surnameId }),
    get: (id: Id) => call('GET /surname/v2/celebrity/get/:id', { id }),
  },

  hall: {
    list: (surnameId: Id) => call('GET /surname/v2/hall/list', { surnameId }),
    recommend: (surnameId: Id) => call('GET /surname/v2/hall/recommend-list', { surnameId }),
    get: (id: Id) => call('GET /surname/v2/hall/get/:id', { id }),
  },

  news: {
    tagList: () => call('GET /gw-news/tag/list'),
    list: (query: NewsQuery) => call('GET /gw-news/list', query),
    get: (id: Id) => call('GET /gw-news/get/:id', { id }),

    // No page calls these.
    typeList: () => call('GET /gw-news/type/list'),
  },

  content: {
    list: (query: SurnameContentQuery) => call('GET /surname/v3/content/list', query),
    hotList: (surnameId: Id) => call('GET /surname/v3/content/hot-list/:surnameId', { surnameId }),
    /** The article and the one after it. */
    init: (id: Id) => call('GET /surname/v3/content/get-init/:id', { id }),
    get: (id: Id) => call('GET /surname/v3/content/get/:id', { id }),
    /** Likes the article, or takes the like back. */
    like: (id: Id) => call('POST /surname/v3/content/like/:id', { id }),
    share: (id: Id) => call('POST /surname/v3/content/share/:id', { id }),
    history: (id: Id) => call('POST /surname/v3/content/history/:id', { id }),
    /** 1 the typical pedigrees; 2 to 4 the introductions of the kinds of famous people. */
    single: (surnameId: Id, type: number) => call('GET /surname/v3/content/single/get', { surnameId, type }),
    commentList: (query: CommentQuery) => call('GET /surname/v3/content/comment/list', query),
    commentAdd: (comment: NewComment) => call('POST /surname/v3/content/comment/add', comment),
    commentLike: (id: Id) => call('POST /surname/v3/content/comment/like/:id', { id }),
    commentDislike: (id: Id) => call('POST /surname/v3/content/comment/dislike/:id', { id }),

    // No page calls these.
    search: (surnameId: Id, type: number) => call('GET /surname/v3/content/get', { surnameId, type }),
    commentGet: (id: Id) => call('GET /surname/v3/content/comment/get/:id', { id }),
    commentDelete: (id: Id) => call('POST /surname/v3/content/comment/delete/:id', { id }),
  },

  /** Members of the sample families. */
  member: {
    info: (planDetailId: Id) => call('GET /surname/v3/member/info/:planDetailId', { planDetailId }),
    special: (surnameId: Id) => call('GET /surname/v3/member/special/:surnameId', { surnameId }),
    treeHome: (surnameId: Id) => call('GET /surname/v3/member/tree/home/:surnameId', { surnameId }),
    treeList: (query: PedigreeQuery) => call('GET /surname/v3/member/tree/list', query),
    details: (id: Id) => call('GET /surname/v3/member/details/:id', { id }),
  },
}
