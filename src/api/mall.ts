import type { ApiReply, Id, PageReply, RequestOptions } from '@/types/common'
import type {
  BuyLog,
  CartLine,
  CartLineChange,
  CartSelection,
  CheckoutRecord,
  MallAddressChange,
  MallOrder,
  MallOrderQuery,
  MallOrderRequest,
  NewReview,
  ProductCategory,
  ProductFavorite,
  ProductListRow,
  ProductRecord,
  ProductSku,
  Repayment,
  ReviewCounts,
  ReviewPage,
  ReviewQuery,
  ShopContact,
  SkuChoice,
} from '@/types/mall'
import type { PaymentParams } from '@/types/wallet'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /productCatalog/list': ApiReply<ProductCategory[]>
  'GET /product/list': ApiReply<PageReply<ProductListRow>>
  'GET /product/detail/:id': ApiReply<ProductRecord>
  'GET /product/sku/:productId': ApiReply<ProductSku[]>
  'GET /config/app/mall-contact.json': ShopContact
  'POST /productCollect/add': ApiReply
  'GET /productCollect/list': ApiReply<ProductFavorite[]>
  'POST /productCollect/delete': ApiReply
  'POST /shopCart/add': ApiReply
  'POST /shopCart/delete': ApiReply
  'GET /shopCart/list': ApiReply<CartLine[]>
  'POST /shopCart/changeNum': ApiReply
  'POST /shopCart/changeShopCart': ApiReply
  'POST /shopCart/selectShopCart': ApiReply
  'POST /shopCart/moveToCollect': ApiReply
  'GET /shopCart/getNum': ApiReply<number>
  'GET /mallOrder/checkoutFromCart': ApiReply<CheckoutRecord>
  'POST /mallOrder/checkoutFromSku': ApiReply<CheckoutRecord>
  'POST /mallOrder/create': ApiReply<PaymentParams>
  'GET /mallOrder/confirm': ApiReply | boolean
  'GET /mallOrder/list': ApiReply<PageReply<MallOrder>>
  'POST /mallOrder/editAddress': ApiReply
  'POST /mallOrder/cancelOrder/:id': ApiReply
  'GET /mallOrder/detail/:id': ApiReply<MallOrder>
  'GET /mallOrder/detail': ApiReply<MallOrder>
  /** No payment for an order that proves paid already. */
  'GET /mallOrder/repay/:id': ApiReply<Repayment | null>
  'POST /mallOrder/confirmReceipt/:id': ApiReply
  'GET /mallOrder/getProductBuyLogs': ApiReply<BuyLog[]>
  'GET /productComment/list/:productId': ApiReply<ReviewPage>
  'GET /productComment/stat/:productId': ApiReply<ReviewCounts>
  'POST /productComment/add': ApiReply
}

const call = caller<Replies>()

/** The shop can be looked at before anybody signs in. */
const signedOut: RequestOptions = { auth: false }

/** The shop. */
export default {
  productCatalog: {
    getList: () => call('GET /productCatalog/list', null, signedOut),
  },

  product: {
    getList: (text?: string) => call('GET /product/list', { query: text }, signedOut),
    getDetail: (id: Id) => call('GET /product/detail/:id', { id }, null, signedOut),
    getSku: (productId: Id) => call('GET /product/sku/:productId', { productId }, null, signedOut),
    /** A settings file of the host, not an envelope. */
    getContact: () => call('GET /config/app/mall-contact.json', null, signedOut),
  },

  productCollect: {
    /** Adds the product to the favourites, or takes it out. */
    addOrDelete: (productId: Id) => call('POST /productCollect/add', { productId }),
    getList: () => call('GET /productCollect/list'),
    delete: (productIds: Id[]) => call('POST /productCollect/delete', productIds),
  },

  shopCart: {
    add: (form: SkuChoice) => call('POST /shopCart/add', form),
    delete: (ids: Id[]) => call('POST /shopCart/delete', ids),
    getList: () => call('GET /shopCart/list'),
    changeNum: (record: { id: Id; num: number }) => call('POST /shopCart/changeNum', record),
    changeShopCart: (form: CartLineChange) => call('POST /shopCart/changeShopCart', form),
    selectShopCart: (record: CartSelection) => call('POST /shopCart/selectShopCart', record),
    moveToCollect: (ids: Id[]) => call('POST /shopCart/moveToCollect', ids),
    getCartNum: () => call('GET /shopCart/getNum'),
  },

  order: {
    checkOutFormCart: () => call('GET /mallOrder/checkoutFromCart'),
    checkOutFormSku: (record: SkuChoice) => call('POST /mallOrder/checkoutFromSku', record),
    create: (checkout: MallOrderRequest) => call('POST /mallOrder/create', checkout),
    /** Whether the order with this trade number was paid. The answer may come bare: test it with `accepted`. */
    confirm: (code: string) => call('GET /mallOrder/confirm', { code }),
    getList: (query: MallOrderQuery) => call('GET /mallOrder/list', query),
    editAddress: (record: MallAddressChange) => call('POST /mallOrder/editAddress', record),
    cancelOrder: (id: Id) => call('POST /mallOrder/cancelOrder/:id', { id }),
    getDetail: (id: Id) => call('GET /mallOrder/detail/:id', { id }),
    /** By its trade number. */
    getDetailByCode: (code: string) => call('GET /mallOrder/detail', { code }),
    repay: (id: Id) => call('GET /mallOrder/repay/:id', { id }),
    confirmReceipt: (id: Id) => call('POST /mallOrder/confirmReceipt/:id', { id }),
    getProductBuyLogs: (productId: Id) => call('GET /mallOrder/getProductBuyLogs', { productId }, signedOut),
  },

  comment: {
    getProductCommentList: (productId: Id, query?: ReviewQuery) =>
      call('GET /productComment/list/:productId', { productId }, query, signedOut),
    getProductCommentStat: (productId: Id) =>
      call('GET /productComment/stat/:productId', { productId }, null, signedOut),
    productCommentAdd: (form: NewReview) => call('POST /productComment/add', form),
  },
}
