import type {
  BookDownload,
  BookPayment,
  BookPlan,
  BookPreview,
  BookQuote,
  BookRecord,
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
import type { ApiRefusal, ApiReply, FamilyScope, Id, RequestOptions } from '@/types/common'
import type { PaymentParams } from '@/types/wallet'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /clan-print/v6/plan/default': ApiReply<BookPlan>
  'GET /clan-print/v6/sample/list': ApiReply<BookRecord[]>
  'GET /clan-print/v6/sample/publish/list': ApiReply<BookRecord[]>
  'POST /clan-print/v6/sample/create': ApiReply<number>
  'GET /clan-print/v6/sample/delete/:id': ApiReply
  'GET /clan-print/v6/sample/publish/:id': ApiReply
  'GET /clan-print/v6/sample/clear/:id': ApiReply
  'GET /clan-print/v5/sample/list': ApiReply<BookRow[]>
  'GET /clan-print/v5/plan/default/:id': ApiReply<BookPlan>
  'POST /clan-print/v4/sample/create': ApiReply
  'GET /clan-print/v4/sample/publish/:id': ApiReply
  'GET /clan-print/v4/sample/preview': ApiReply<BookPreview>
  'GET /clan-print/v4/sample/download': ApiReply<BookDownload>
  'GET /clan-print/v4/sample/confirm': ApiReply<BookQuote>
  'GET /clan-print/v4/sample/payment': ApiReply<PaymentParams | null>
  'POST /clan-print/v3/sample/payment/confirm': ApiReply
  'GET /clan-print/v4/sample/delete/:id': ApiReply
  'GET /config/app/print-create-video.json': unknown
  'POST /clan-print/v2/sample/favorite/:id': ApiReply
  'GET /clan-print/v3/sample/favorite/list': ApiReply<FavoriteBook[]>
  'GET /clan-print/order/home': ApiReply<PrintOptions>
  'GET /clan-print/order/get/:id': ApiReply<PrintOrder>
  'GET /clan-print/order/list': ApiReply
  'POST /clan-print/order/cancel/:id': ApiReply
  'POST /clan-print/order/complete/:id': ApiReply
  'POST /clan-print/order/v3/create': ApiReply<number>
  'POST /clan-print/order/v2/payment/create': ApiReply<PaymentParams>
  'POST /clan-print/order/payment/confirm': ApiReply
  'GET /admin/api/calculate/config/list': PrintSetting[] | ApiRefusal
  'GET /admin/api/calculate/factory/attributes/:id': FactoryAttribute[] | ApiRefusal
}

const call = caller<Replies>()

/** A family's books: editions, their files and printed copies. */
export default {
  /** The family's one plan, complete even before anything was made from it. */
  plan: (family: FamilyScope) => call('GET /clan-print/v6/plan/default', null, family),
  /** Editions of a plan. They are made, published, withdrawn and deleted in the family's name. */
  samples: (family: FamilyScope & RequestOptions, planId: number) =>
    call('GET /clan-print/v6/sample/list', { planId }, family),
  published: (family: FamilyScope) => call('GET /clan-print/v6/sample/publish/list', null, family),
  /** Makes an edition and answers the plan's id. */
  make: (family: FamilyScope, plan: BookPlan) => call('POST /clan-print/v6/sample/create', plan, family),
  /** Takes an edition's `deleteId`. */
  deleteSample: (family: FamilyScope, id: number) =>
    call('GET /clan-print/v6/sample/delete/:id', { id }, null, family),
  publishSample: (family: FamilyScope, id: number) =>
    call('GET /clan-print/v6/sample/publish/:id', { id }, null, family),
  /** Takes a published edition back. */
  withdraw: (family: FamilyScope, id: number) =>
    call('GET /clan-print/v6/sample/clear/:id', { id }, null, family),

  list: (projectId: Id) => call('GET /clan-print/v5/sample/list', { projectId }),
  publish: (id: Id) => call('GET /clan-print/v4/sample/publish/:id', { id }),
  detail: (id: Id, options?: RequestOptions) => call('GET /clan-print/v4/sample/preview', { id }, options),
  download: (id: Id) => call('GET /clan-print/v4/sample/download', { id }),
  /** The price of the file. */
  confirm: (id: Id, pdfType: PdfType) => call('GET /clan-print/v4/sample/confirm', { id, pdfType }),
  /** Done at once when coins pay; otherwise `data` goes to the phone's payment provider. */
  payment: (payment: BookPayment) => call('GET /clan-print/v4/sample/payment', payment),
  /** Adds the book to the favourites, or takes it out. */
  favorite: (id: Id) => call('POST /clan-print/v2/sample/favorite/:id', { id }),
  favoriteList: () => call('GET /clan-print/v3/sample/favorite/list'),

  /** Orders for printed copies. */
  order: {
    home: (sampleId: Id) => call('GET /clan-print/order/home', { sampleId, type: 1 }),
    get: (id: Id) => call('GET /clan-print/order/get/:id', { id }),
    cancel: (id: Id) => call('POST /clan-print/order/cancel/:id', { id }),
    /** The copies arrived. */
    complete: (id: Id) => call('POST /clan-print/order/complete/:id', { id }),
    /** Answers the new order's id. */
    create: (order: PrintOrderForm | TieredOrderForm | ProofOrderForm) =>
      call('POST /clan-print/order/v3/create', order),

    payment: {
      create: (payment: PrintPayment) => call('POST /clan-print/order/v2/payment/create', payment),

      // No page calls these.
      confirm: (outTradeNo: string, resultData: unknown) =>
        call('POST /clan-print/order/payment/confirm', { outTradeNo, resultData }),
    },

    // No page calls these.
    list: (pageIndex: number, pageSize: number, status?: number | null, expressStatus?: number | null) =>
      call('GET /clan-print/order/list', { pageIndex, pageSize, status, expressStatus }),
  },

  /** Settings of the price calculator. They lie outside the app's own interface and come as bare lists. */
  calculate: {
    config: () => call('GET /admin/api/calculate/config/list'),
    factoryConfig: (id: Id) => call('GET /admin/api/calculate/factory/attributes/:id', { id }),
  },

  // No page calls these.
  getPlan: (id: Id) => call('GET /clan-print/v5/plan/default/:id', { id }),
  create: (plan: BookPlan) => call('POST /clan-print/v4/sample/create', plan),
  payConfirm: (outTradeNo: string, resultData: unknown) =>
    call('POST /clan-print/v3/sample/payment/confirm', { outTradeNo, resultData }),
  remove: (id: Id) => call('GET /clan-print/v4/sample/delete/:id', { id }),
  /** A settings file of the host, not an envelope. */
  createVideo: () => call('GET /config/app/print-create-video.json'),
}
