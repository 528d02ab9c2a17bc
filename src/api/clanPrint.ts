import { BuildConfig } from '@/config'
import type {
  BookDownload,
  BookPayment,
  BookPlan,
  BookPreview,
  BookQuote,
  BookRow,
  FactoryAttribute,
  FavoriteBook,
  PdfType,
  PrintOptions,
  PrintOrder,
  PrintOrderForm,
  PrintPayment,
  PrintSetting,
  ProofOrderForm,
  TieredOrderForm,
} from '@/types/book'
import type { ApiRefusal, ApiReply, Id } from '@/types/common'
import type { PaymentParams } from '@/types/wallet'
import { httpWrapper as http, path } from '@/utils/request'

/** A family's books: editions, their files and printed copies. */
export default {
  list: (projectId: Id) => http.get<ApiReply<BookRow[]>>('/clan-print/v5/sample/list', { projectId }),
  getPlan: (id: Id) => http.get<ApiReply<BookPlan>>(path`clan-print/v5/plan/default/${id}`),
  create: (plan: BookPlan) => http.post<ApiReply>('/clan-print/v4/sample/create', plan),
  publish: (id: Id) => http.get<ApiReply>(path`/clan-print/v4/sample/publish/${id}`),
  detail: (id: Id) => http.get<ApiReply<BookPreview>>('/clan-print/v4/sample/preview', { id }),
  download: (id: Id) => http.get<ApiReply<BookDownload>>('/clan-print/v4/sample/download', { id }),
  /** What the file costs. */
  confirm: (id: Id, pdfType: PdfType) =>
    http.get<ApiReply<BookQuote>>('/clan-print/v4/sample/confirm', { id, pdfType }),
  /** Done at once when coins pay; otherwise `data` goes to the phone's payment provider. */
  payment: (payment: BookPayment) =>
    http.get<ApiReply<PaymentParams | null>>('/clan-print/v4/sample/payment', payment),
  payConfirm: (outTradeNo: string, resultData: unknown) =>
    http.post<ApiReply>('/clan-print/v3/sample/payment/confirm', { outTradeNo, resultData }),
  remove: (id: Id) => http.get<ApiReply>(path`/clan-print/v4/sample/delete/${id}`),
  /** A settings file of the host, not an envelope. */
  createVideo: () => http.get<unknown>(`${BuildConfig.baseUrl}/config/app/print-create-video.json`),
  /** Adds the book to the favourites, or takes it out. */
  favorite: (id: Id) => http.post<ApiReply>(path`/clan-print/v2/sample/favorite/${id}`),
  favoriteList: () => http.get<ApiReply<FavoriteBook[]>>('/clan-print/v3/sample/favorite/list'),

  /** Orders for printed copies. */
  order: {
    home: (sampleId: Id) => http.get<ApiReply<PrintOptions>>('/clan-print/order/home', { sampleId, type: 1 }),
    get: (id: Id) => http.get<ApiReply<PrintOrder>>(path`/clan-print/order/get/${id}`),
    list: (pageIndex: number, pageSize: number, status?: number | null, expressStatus?: number | null) =>
      http.get<ApiReply>('/clan-print/order/list', { pageIndex, pageSize, status, expressStatus }),
    cancel: (id: Id) => http.post<ApiReply>(path`/clan-print/order/cancel/${id}`),
    /** The copies arrived. */
    complete: (id: Id) => http.post<ApiReply>(path`/clan-print/order/complete/${id}`),
    /** Answers the new order's id. */
    create: (order: PrintOrderForm | TieredOrderForm | ProofOrderForm) =>
      http.post<ApiReply<number>>('/clan-print/order/v3/create', order),

    payment: {
      create: (payment: PrintPayment) =>
        http.post<ApiReply<PaymentParams>>('/clan-print/order/v2/payment/create', payment),
      confirm: (outTradeNo: string, resultData: unknown) =>
        http.post<ApiReply>('/clan-print/order/payment/confirm', { outTradeNo, resultData }),
    },
  },

  /** Settings of the price calculator. They lie outside the app's own interface and come as bare lists. */
  calculate: {
    config: () => http.get<PrintSetting[] | ApiRefusal>('../../admin/api/calculate/config/list'),
    factoryConfig: (id: Id) =>
      http.get<FactoryAttribute[] | ApiRefusal>(path`../../admin/api/calculate/factory/attributes/${id}`),
  },
}
