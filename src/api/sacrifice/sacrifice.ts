import type { ApiReply, Id, PageQuery, PageReply } from '@/types/common'
import type {
  CustomMemorial,
  LifeAlbum,
  LifeAlbumRow,
  LifeArticle,
  LifeArticleRow,
  LifeMediaQuery,
  LifeStory,
  LifeVideo,
  MemorialListQuery,
  MemorialMessage,
  MemorialPageQuery,
  MemorialRank,
  MemorialRecord,
  MemorialRedirect,
  MemorialRow,
  MemorialTarget,
  MusicEntry,
  NewMemorialMessage,
  OfferingCategory,
  OfferingItem,
  OfferingPayment,
  OfferingQuery,
  PlacedOffering,
  WorshipHistory,
  WorshipHistoryQuery,
  WorshipLog,
  WorshipQuery,
  WorshipRecord,
  WorshipScroll,
  WorshipScrollQuery,
} from '@/types/sacrifice'
import type { PaymentParams } from '@/types/wallet'
import { httpWrapper as http, path } from '@/utils/request'

type Page<T> = ApiReply<PageReply<T>>

/** Memorials and tombs, and what people bring to them. */
export default {
  total: () => http.get<ApiReply>('/sacrifice/total'),
  redirect: (id?: Id | null, memberId?: Id | null) =>
    http.get<ApiReply<MemorialRedirect>>('/sacrifice/redirect', { id, memberId }),
  get: (id?: Id | null, memberId?: Id | null, tomb = false) =>
    http.get<ApiReply<MemorialRecord>>('/sacrifice/get', { id, memberId, tomb }),
  /** Adds the memorial to the favourites, or takes it out. */
  favorite: (record: Pick<MemorialTarget, 'sacrificeId' | 'tombId'>) =>
    http.post<ApiReply>('/sacrifice/favorite', record),

  list: {
    all: (query: PageQuery) => http.get<Page<MemorialRow>>('/sacrifice/list/all', query),
    project: (query: PageQuery) => http.get<Page<MemorialRow>>('/sacrifice/list/project', query),
    type: (query: PageQuery) => http.get<Page<MemorialRow>>('/sacrifice/list/type', query),
    favorite: (query: PageQuery) => http.get<Page<MemorialRow>>('/sacrifice/list/favorite', query),
  },

  ranking: {
    popularity: (query: PageQuery) => http.get<Page<MemorialRank>>('/sacrifice/ranking/popularity', query),
    filialPiety: (query: PageQuery) => http.get<Page<MemorialRank>>('/sacrifice/ranking/filialPiety', query),
  },

  /** Memorials that users made themselves. */
  custom: {
    list: (query: MemorialListQuery) => http.get<Page<MemorialRow>>('/sacrifice/custom/list', query),
    get: (id: Id) => http.get<ApiReply<CustomMemorial>>(path`/sacrifice/custom/get/${id}`),
    edit: (record: CustomMemorial) => http.post<ApiReply>('/sacrifice/custom/add-or-edit', record),
    delete: (sacrificeId: Id) => http.post<ApiReply>(path`/sacrifice/custom/delete/${sacrificeId}`),
  },

  message: {
    list: (query: MemorialPageQuery) => http.get<Page<MemorialMessage>>('/sacrifice/message/list', query),
    add: (record: NewMemorialMessage) => http.post<ApiReply>('/sacrifice/message/add', record),
    delete: (id: Id) => http.post<ApiReply>(path`/sacrifice/message/delete/${id}`),
  },

  /** What can be offered. */
  item: {
    categories: (display: string) =>
      http.get<ApiReply<OfferingCategory[]>>('/sacrifice/item/categories', { display }),
    list: (query: OfferingQuery) => http.get<ApiReply<OfferingItem[]>>('/sacrifice/item/list', query),
  },

  /** What has been offered. */
  pool: {
    desk: (query: MemorialTarget) => http.get<ApiReply<PlacedOffering[]>>('/sacrifice/pool/list/desk', query),
    list: (query: WorshipQuery) => http.get<Page<WorshipRecord>>('/sacrifice/pool/list', query),
    /** Coins settle the order at once; `data` is null then. */
    payment: (order: OfferingPayment) =>
      http.post<ApiReply<PaymentParams | null>>('/sacrifice/pool/payment', order),
    paymentConfirm: (outTradeNo: string) =>
      http.post<ApiReply>('/sacrifice/pool/payment/confirm', { outTradeNo }),
  },

  lifetime: {
    get: (query: MemorialTarget) => http.get<ApiReply<LifeStory>>('/sacrifice/lifetime/get', query),
    member: (memberId: Id) =>
      http.get<ApiReply<LifeStory>>(path`/sacrifice/lifetime/member/get?memberId=${memberId}`),
    article: {
      list: (query: LifeMediaQuery) =>
        http.get<Page<LifeArticleRow>>('/sacrifice/lifetime/article/list', query),
      get: (id: Id) => http.get<ApiReply<LifeArticle>>(path`/sacrifice/lifetime/article/get/${id}`),
    },
    album: {
      list: (query: LifeMediaQuery) => http.get<Page<LifeAlbumRow>>('/sacrifice/lifetime/album/list', query),
      get: (id: Id) => http.get<ApiReply<LifeAlbum>>(path`/sacrifice/lifetime/album/get/${id}`),
    },
    video: {
      list: (query: LifeMediaQuery) => http.get<Page<LifeVideo>>('/sacrifice/lifetime/video/list', query),
      get: (id: Id) => http.get<ApiReply<LifeVideo>>(path`/sacrifice/lifetime/video/get/${id}`),
    },
  },

  music: {
    list: (key?: string) => http.get<ApiReply<MusicEntry[]>>('/sacrifice/music/list', { key }),
  },

  log: {
    list: (query: MemorialPageQuery) => http.get<Page<WorshipLog>>('/sacrifice/log/list', query),
    scroll: (query: WorshipScrollQuery) =>
      http.get<ApiReply<WorshipScroll>>('/sacrifice/log/list/scroll', query),
    history: (query: WorshipHistoryQuery) =>
      http.get<Page<WorshipHistory>>('/sacrifice/log/list/history', query),
  },
}
