import type { ApiReply, FamilyScope, Id, PageQuery, PageReply } from '@/types/common'
import type {
  CustomMemorial,
  LifeAlbum,
  LifeAlbumRow,
  LifeArticle,
  LifeArticleRow,
  LifeMediaQuery,
  LifeStory,
  LifeVideo,
  MemorialFamilyQuery,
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
import { caller } from '@/utils/request'

export interface Replies {
  'GET /sacrifice/total': ApiReply
  'GET /sacrifice/redirect': ApiReply<MemorialRedirect>
  'GET /sacrifice/get': ApiReply<MemorialRecord>
  'POST /sacrifice/favorite': ApiReply
  'GET /sacrifice/list/all': Page<MemorialRow>
  'GET /sacrifice/list/project': Page<MemorialRow>
  'GET /sacrifice/list/type': Page<MemorialRow>
  'GET /sacrifice/list/v2/project': Page<MemorialRow>
  'GET /sacrifice/list/favorite': Page<MemorialRow>
  'GET /sacrifice/ranking/popularity': Page<MemorialRank>
  'GET /sacrifice/ranking/filialPiety': Page<MemorialRank>
  'GET /sacrifice/ranking/v2/popularity': ApiReply<MemorialRank[]>
  'GET /sacrifice/ranking/v2/filialPiety': ApiReply<MemorialRank[]>
  'GET /sacrifice/custom/list': Page<MemorialRow>
  'GET /sacrifice/custom/get/:id': ApiReply<CustomMemorial>
  'POST /sacrifice/custom/add-or-edit': ApiReply
  'POST /sacrifice/custom/delete/:sacrificeId': ApiReply
  'GET /sacrifice/message/list': Page<MemorialMessage>
  'POST /sacrifice/message/add': ApiReply
  'POST /sacrifice/message/delete/:id': ApiReply
  'GET /sacrifice/item/categories': ApiReply<OfferingCategory[]>
  'GET /sacrifice/item/list': ApiReply<OfferingItem[]>
  'GET /sacrifice/pool/list/desk': ApiReply<PlacedOffering[]>
  'GET /sacrifice/pool/list': Page<WorshipRecord>
  'POST /sacrifice/pool/payment': ApiReply<PaymentParams | null>
  'POST /sacrifice/pool/payment/confirm': ApiReply
  'GET /sacrifice/lifetime/get': ApiReply<LifeStory>
  'GET /sacrifice/lifetime/member/get': ApiReply<LifeStory>
  'GET /sacrifice/lifetime/article/list': Page<LifeArticleRow>
  'GET /sacrifice/lifetime/article/get/:id': ApiReply<LifeArticle>
  'GET /sacrifice/lifetime/album/list': Page<LifeAlbumRow>
  'GET /sacrifice/lifetime/album/get/:id': ApiReply<LifeAlbum>
  'GET /sacrifice/lifetime/video/list': Page<LifeVideo>
  'GET /sacrifice/lifetime/video/get/:id': ApiReply<LifeVideo>
  'GET /sacrifice/music/list': ApiReply<MusicEntry[]>
  'GET /sacrifice/log/list': Page<WorshipLog>
  'GET /sacrifice/log/list/scroll': ApiReply<WorshipScroll>
  'GET /sacrifice/log/list/history': Page<WorshipHistory>
}

const call = caller<Replies>()

type Page<T> = ApiReply<PageReply<T>>

/** Memorials and tombs, and what people bring to them. */
export default {
  redirect: (id?: Id | null, memberId?: Id | null) => call('GET /sacrifice/redirect', { id, memberId }),
  get: (id?: Id | null, memberId?: Id | null, tomb = false) =>
    call('GET /sacrifice/get', { id, memberId, tomb }),
  /** Adds the memorial to the favourites, or takes it out. */
  favorite: (record: Pick<MemorialTarget, 'sacrificeId' | 'tombId'>) =>
    call('POST /sacrifice/favorite', record),

  list: {
    favorite: (query: PageQuery) => call('GET /sacrifice/list/favorite', query),
    /** The deceased members of a family. */
    family: (family: FamilyScope, query: MemorialFamilyQuery) =>
      call('GET /sacrifice/list/v2/project', query, family),

    // No page calls these.
    all: (query: PageQuery) => call('GET /sacrifice/list/all', query),
    project: (query: PageQuery) => call('GET /sacrifice/list/project', query),
    type: (query: PageQuery) => call('GET /sacrifice/list/type', query),
  },

  /** The family's memorials by their incense, or its people by what they gave. */
  ranks: (family: FamilyScope, kind: 'popularity' | 'filialPiety', key: string) =>
    call(`GET /sacrifice/ranking/v2/${kind}`, { key, pageSize: 50 }, family),

  /** Memorials that users made themselves. */
  custom: {
    list: (query: MemorialListQuery) => call('GET /sacrifice/custom/list', query),
    get: (id: Id) => call('GET /sacrifice/custom/get/:id', { id }),
    edit: (record: CustomMemorial) => call('POST /sacrifice/custom/add-or-edit', record),
    delete: (sacrificeId: Id) => call('POST /sacrifice/custom/delete/:sacrificeId', { sacrificeId }),
  },

  message: {
    list: (query: MemorialPageQuery) => call('GET /sacrifice/message/list', query),
    add: (record: NewMemorialMessage) => call('POST /sacrifice/message/add', record),
    delete: (id: Id) => call('POST /sacrifice/message/delete/:id', { id }),
  },

  /** The gifts that can be offered. */
  item: {
    list: (query: OfferingQuery) => call('GET /sacrifice/item/list', query),

    // No page calls these.
    categories: (display: string) => call('GET /sacrifice/item/categories', { display }),
  },

  /** The gifts that have been offered. */
  pool: {
    desk: (query: MemorialTarget) => call('GET /sacrifice/pool/list/desk', query),
    list: (query: WorshipQuery) => call('GET /sacrifice/pool/list', query),
    /** Coins settle the order at once; `data` is null then. */
    payment: (order: OfferingPayment) => call('POST /sacrifice/pool/payment', order),

    // No page calls these.
    paymentConfirm: (outTradeNo: string) => call('POST /sacrifice/pool/payment/confirm', { outTradeNo }),
  },

  lifetime: {
    get: (query: MemorialTarget) => call('GET /sacrifice/lifetime/get', query),
    article: {
      list: (query: LifeMediaQuery) => call('GET /sacrifice/lifetime/article/list', query),
      get: (id: Id) => call('GET /sacrifice/lifetime/article/get/:id', { id }),
    },
    album: {
      list: (query: LifeMediaQuery) => call('GET /sacrifice/lifetime/album/list', query),
      get: (id: Id) => call('GET /sacrifice/lifetime/album/get/:id', { id }),
    },
    video: {
      list: (query: LifeMediaQuery) => call('GET /sacrifice/lifetime/video/list', query),

      // No page calls these.
      get: (id: Id) => call('GET /sacrifice/lifetime/video/get/:id', { id }),
    },

    // No page calls these.
    member: (memberId: Id) => call('GET /sacrifice/lifetime/member/get', { memberId }),
  },

  music: {
    list: (key?: string) => call('GET /sacrifice/music/list', { key }),
  },

  log: {
    list: (query: MemorialPageQuery) => call('GET /sacrifice/log/list', query),
    /** Nobody waits for it, so it shows no indicator. */
    scroll: (query: WorshipScrollQuery) => call('GET /sacrifice/log/list/scroll', query, { quiet: true }),
    history: (query: WorshipHistoryQuery) => call('GET /sacrifice/log/list/history', query),
  },

  // No page calls these.
  total: () => call('GET /sacrifice/total'),
  ranking: {
    popularity: (query: PageQuery) => call('GET /sacrifice/ranking/popularity', query),
    filialPiety: (query: PageQuery) => call('GET /sacrifice/ranking/filialPiety', query),
  },
}
