import type { ApiReply, Id, PageReply } from '@/types/common'
import type {
  EbookCatalogNode,
  EbookChapter,
  EbookOrder,
  EbookQuery,
  EbookRecord,
  EbookRow,
  EbookScore,
  EbookShelfEntry,
  ReadingPosition,
} from '@/types/ebook'
import type { PaymentParams } from '@/types/wallet'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /book/v2/list': ApiReply<PageReply<EbookRow>>
  'GET /book/v2/get/:id': ApiReply<EbookRecord>
  'POST /book/v2/share/:id': ApiReply
  'POST /book/v2/history': ApiReply
  'GET /book/v2/chapter/list': ApiReply<EbookCatalogNode[]>
  'GET /book/v2/chapter/get': ApiReply<EbookChapter>
  'POST /book/v2/score/add': ApiReply<EbookRecord>
  'GET /book/v2/shelf/list': ApiReply<EbookShelfEntry[]>
  'POST /book/v2/shelf/add': ApiReply
  'POST /book/v2/shelf/delete': ApiReply
  'POST /book/v2/shelf/batch-delete/:bookIds': ApiReply
  'POST /book/v2/order/create': ApiReply<PaymentParams | null>
  'POST /book/v2/order/confirm': ApiReply
}

const call = caller<Replies>()

/** The e-book library. */
export default {
  list: (query: EbookQuery) => call('GET /book/v2/list', query),
  get: (id: Id) => call('GET /book/v2/get/:id', { id }),
  share: (id: Id) => call('POST /book/v2/share/:id', { id }),
  /** Keeps the reading position, unseen, also while the app is being closed. */
  history: (record: ReadingPosition) =>
    call('POST /book/v2/history', record, { quiet: true, keepalive: true }),

  chapter: {
    list: (bookId: Id) => call('GET /book/v2/chapter/list', { bookId }),
    /** Answers `msg` -1 when the book must be bought first. */
    get: (id: Id, bookId: Id) => call('GET /book/v2/chapter/get', { id, bookId }),
  },

  score: {
    add: (form: EbookScore) => call('POST /book/v2/score/add', form),
  },

  shelf: {
    list: () => call('GET /book/v2/shelf/list'),
    add: (bookId: Id) => call('POST /book/v2/shelf/add', { bookId }),
    delete: (bookId: Id) => call('POST /book/v2/shelf/delete', { bookId }),
    /** Takes the ids joined by commas. */
    batchDelete: (bookIds: string) => call('POST /book/v2/shelf/batch-delete/:bookIds', { bookIds }),
  },

  order: {
    /** Coins settle the order at once; `data` is null then. */
    create: (order: EbookOrder) => call('POST /book/v2/order/create', order),

    // No page calls these.
    confirm: (record: Pick<PaymentParams, 'outTradeNo'>) => call('POST /book/v2/order/confirm', record),
  },
}
