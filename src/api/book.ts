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
import { httpWrapper as http, path } from '@/utils/request'

/** The e-book library. */
export default {
  list: (query: EbookQuery) => http.get<ApiReply<PageReply<EbookRow>>>('/book/v2/list', query),
  get: (id: Id) => http.get<ApiReply<EbookRecord>>(path`/book/v2/get/${id}`),
  share: (id: Id) => http.post<ApiReply>(path`/book/v2/share/${id}`),
  /** Keeps the reading position, unseen. */
  history: (record: ReadingPosition) => http.post<ApiReply>('/book/v2/history', record, { loading: false }),

  chapter: {
    list: (bookId: Id) => http.get<ApiReply<EbookCatalogNode[]>>('/book/v2/chapter/list', { bookId }),
    /** Answers `msg` -1 when the book must be bought first. */
    get: (id: Id, bookId: Id) => http.get<ApiReply<EbookChapter>>('/book/v2/chapter/get', { id, bookId }),
  },

  score: {
    add: (form: EbookScore) => http.post<ApiReply<EbookRecord>>('/book/v2/score/add', form),
  },

  shelf: {
    list: () => http.get<ApiReply<EbookShelfEntry[]>>('/book/v2/shelf/list'),
    add: (bookId: Id) => http.post<ApiReply>('/book/v2/shelf/add', { bookId }),
    delete: (bookId: Id) => http.post<ApiReply>('/book/v2/shelf/delete', { bookId }),
    /** Takes the ids joined by commas. */
    batchDelete: (bookIds: string) => http.post<ApiReply>(path`/book/v2/shelf/batch-delete/${bookIds}`),
  },

  order: {
    /** Coins settle the order at once; `data` is null then. */
    create: (order: EbookOrder) => http.post<ApiReply<PaymentParams | null>>('/book/v2/order/create', order),
    confirm: (record: Pick<PaymentParams, 'outTradeNo'>) =>
      http.post<ApiReply>('/book/v2/order/confirm', record),
  },
}
