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
import { httpWrapper as http, path } from '@/utils/request'

/** Surnames, their halls and articles, and the news. Nothing in `data` with `msg` 1 means that there is no such surname. */
export default {
  list: (query: SurnameQuery) => http.get<ApiReply<PageReply<SurnameRecord>>>('/surname/v2/list', query),
  rankList: (top: number) => http.get<ApiReply<SurnameRecord[]>>('/surname/v2/rank-list', { top }),
  groupList: (name?: string | null, all?: boolean | null) =>
    http.get<ApiReply<SurnameGroup[]>>('/surname/v2/group-list', { name, all }),
  get: (firstName?: string | null, id?: Id | null) =>
    http.get<ApiReply<SurnameHome | null>>('/surname/v2/get', { firstName, id }),
  /** Whether the surname has the newer explorer. */
  edition: (firstName?: string | null, id?: Id | null) =>
    http.get<ApiReply<boolean | null>>('/surname/v2/edition', { firstName, id }),
  getV3: (firstName?: string | null, id?: Id | null) =>
    http.get<ApiReply<SurnameExplorer | null>>('/surname/v3/get', { firstName, id }),
  info: (surnameId: Id) => http.get<ApiReply<SurnameOverview>>(path`/surname/v3/info/${surnameId}`),
  product: (surnameId: Id) =>
    http.get<ApiReply<SurnameProduct | null>>(path`/surname/v3/product/${surnameId}`),
  check: (firstName: string | null = null) =>
    http.get<ApiReply<HallChoice | null>>('/surname/v3/check', { firstName }),
  guide: (firstName: string | null = null) =>
    http.get<ApiReply<SurnameGuide>>('/surname/v3/guide', { firstName }),
  /** Records the signed-in user's surname. */
  firstName: (name: string) => http.post<ApiReply>(path`/surname/v3/first-name/${name}`),

  article: {
    ancestorList: (query: SurnameQuery) =>
      http.get<ApiReply<PageReply<FoundingAncestor>>>('/surname/v2/article/ancestor-list', query),
    /** 2 the founder, 5 generation names, 6 family traditions, 7 the encyclopaedia's entry. */
    get: (surnameId: Id, type: Id) =>
      http.get<ApiReply<SurnameDetail>>('/surname/v2/article/get', { surnameId, type }),
  },

  celebrity: {
    list: (surnameId: Id) => http.get<ApiReply<Celebrity[]>>('/surname/v2/celebrity/list', { surnameId }),
    recommend: (surnameId: Id) =>
      http.get<ApiReply<Celebrity[]>>('/surname/v2/celebrity/recommend-list', { surnameId }),
    get: (id: Id) => http.get<ApiReply<SurnameDetail>>(path`/surname/v2/celebrity/get/${id}`),
  },

  hall: {
    list: (surnameId: Id) => http.get<ApiReply<SurnameHall[]>>('/surname/v2/hall/list', { surnameId }),
    recommend: (surnameId: Id) =>
      http.get<ApiReply<SurnameHall[]>>('/surname/v2/hall/recommend-list', { surnameId }),
    get: (id: Id) => http.get<ApiReply<SurnameDetail>>(path`/surname/v2/hall/get/${id}`),
  },

  news: {
    tagList: () => http.get<ApiReply<NewsTag[]>>('/gw-news/tag/list'),
    typeList: () => http.get<ApiReply<NewsTag[]>>('/gw-news/type/list'),
    list: (query: NewsQuery) => http.get<ApiReply<PageReply<NewsRow>>>('/gw-news/list', query),
    get: (id: Id) => http.get<ApiReply<NewsArticle>>(path`/gw-news/get/${id}`),
  },

  content: {
    list: (query: SurnameContentQuery) =>
      http.get<ApiReply<PageReply<SurnameContentGroup>>>('/surname/v3/content/list', query),
    hotList: (surnameId: Id) =>
      http.get<ApiReply<SurnameContentRow[]>>(path`/surname/v3/content/hot-list/${surnameId}`),
    /** The article and the one after it. */
    init: (id: Id) => http.get<ApiReply<SurnameContent[]>>(path`/surname/v3/content/get-init/${id}`),
    get: (id: Id) => http.get<ApiReply<SurnameContent>>(path`/surname/v3/content/get/${id}`),
    search: (surnameId: Id, type: number) =>
      http.get<ApiReply<SurnameContent>>('/surname/v3/content/get', { surnameId, type }),
    /** Likes the article, or takes the like back. */
    like: (id: Id) => http.post<ApiReply>(path`/surname/v3/content/like/${id}`),
    share: (id: Id) => http.post<ApiReply>(path`/surname/v3/content/share/${id}`),
    history: (id: Id) => http.post<ApiReply>(path`/surname/v3/content/history/${id}`),
    /** 1 the typical pedigrees; 2 to 4 the introductions of the kinds of famous people. */
    single: (surnameId: Id, type: number) =>
      http.get<ApiReply<SurnameSingle>>('/surname/v3/content/single/get', { surnameId, type }),
    commentList: (query: CommentQuery) =>
      http.get<ApiReply<CommentPage>>('/surname/v3/content/comment/list', query),
    commentGet: (id: Id) => http.get<ApiReply<ContentComment>>(path`/surname/v3/content/comment/get/${id}`),
    commentAdd: (comment: NewComment) => http.post<ApiReply>('/surname/v3/content/comment/add', comment),
    commentLike: (id: Id) =>
      http.post<ApiReply<CommentReactions>>(path`/surname/v3/content/comment/like/${id}`),
    commentDislike: (id: Id) =>
      http.post<ApiReply<CommentReactions>>(path`/surname/v3/content/comment/dislike/${id}`),
    commentDelete: (id: Id) => http.post<ApiReply>(path`/surname/v3/content/comment/delete/${id}`),
  },

  /** Members of the sample families. */
  member: {
    info: (planDetailId: Id) =>
      http.get<ApiReply<PedigreePlan>>(path`/surname/v3/member/info/${planDetailId}`),
    special: (surnameId: Id) =>
      http.get<ApiReply<PedigreeSection[]>>(path`/surname/v3/member/special/${surnameId}`),
    treeHome: (surnameId: Id) =>
      http.get<ApiReply<PedigreeHome>>(path`/surname/v3/member/tree/home/${surnameId}`),
    treeList: (query: PedigreeQuery) =>
      http.get<ApiReply<PedigreeNode[]>>('/surname/v3/member/tree/list', query),
    details: (id: Id) => http.get<ApiReply<PedigreeIntro>>(path`/surname/v3/member/details/${id}`),
  },
}
