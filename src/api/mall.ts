import { BuildConfig } from '@/config'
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
import { httpWrapper as http, path } from '@/utils/request'

/** The shop can be looked at before anybody signs in. */
const signedOut: RequestOptions = { auth: false }

/** The shop. */
export default {
  productCatalog: {
    getList: () => http.get<ApiReply<ProductCategory[]>>('/productCatalog/list', null, signedOut),
  },

  product: {
    getList: (text?: string) =>
      http.get<ApiReply<PageReply<ProductListRow>>>('/product/list', { query: text }, signedOut),
    getDetail: (id: Id) => http.get<ApiReply<ProductRecord>>(path`/product/detail/${id}`, null, signedOut),
    getSku: (productId: Id) =>
      http.get<ApiReply<ProductSku[]>>(path`/product/sku/${productId}`, null, signedOut),
    /** A settings file of the host, not an envelope. */
    getContact: () =>
      http.get<ShopContact>(`${BuildConfig.baseUrl}/config/app/mall-contact.json`, null, signedOut),
  },

  productCollect: {
    /** Adds the product to the favourites, or takes it out. */
    addOrDelete: (productId: Id) => http.post<ApiReply>('/productCollect/add', { productId }),
    getList: () => http.get<ApiReply<ProductFavorite[]>>('/productCollect/list'),
    delete: (productIds: Id[]) => http.post<ApiReply>('/productCollect/delete', productIds),
  },

  shopCart: {
    add: (form: SkuChoice) => http.post<ApiReply>('/shopCart/add', form),
    delete: (ids: Id[]) => http.post<ApiReply>('/shopCart/delete', ids),
    getList: () => http.get<ApiReply<CartLine[]>>('/shopCart/list'),
    changeNum: (record: { id: Id; num: number }) => http.post<ApiReply>('shopCart/changeNum', record),
    changeShopCart: (form: CartLineChange) => http.post<ApiReply>('shopCart/changeShopCart', form),
    selectShopCart: (record: CartSelection) => http.post<ApiReply>('shopCart/selectShopCart', record),
    moveToCollect: (ids: Id[]) => http.post<ApiReply>('shopCart/moveToCollect', ids),
    getCartNum: () => http.get<ApiReply<number>>('shopCart/getNum'),
  },

  order: {
    checkOutFormCart: () => http.get<ApiReply<CheckoutRecord>>('mallOrder/checkoutFromCart'),
    checkOutFormSku: (record: SkuChoice) =>
      http.post<ApiReply<CheckoutRecord>>('mallOrder/checkoutFromSku', record),
    create: (checkout: MallOrderRequest) => http.post<ApiReply<PaymentParams>>('mallOrder/create', checkout),
    /** Whether the order with this trade number was paid. The answer may come bare: test it with `accepted`. */
    confirm: (code: string) => http.get<ApiReply | boolean>(path`mallOrder/confirm?code=${code}`),
    getList: (query: MallOrderQuery) => http.get<ApiReply<PageReply<MallOrder>>>('mallOrder/list', query),
    editAddress: (record: MallAddressChange) => http.post<ApiReply>('mallOrder/editAddress', record),
    cancelOrder: (id: Id) => http.post<ApiReply>(path`mallOrder/cancelOrder/${id}`),
    getDetail: (id: Id) => http.get<ApiReply<MallOrder>>(path`mallOrder/detail/${id}`),
    /** By its trade number. */
    getDetailByCode: (code: string) => http.get<ApiReply<MallOrder>>(path`mallOrder/detail?code=${code}`),
    repay: (id: Id) => http.get<ApiReply<Repayment>>(path`mallOrder/repay/${id}`),
    confirmReceipt: (id: Id) => http.post<ApiReply>(path`mallOrder/confirmReceipt/${id}`),
    getProductBuyLogs: (productId: Id) =>
      http.get<ApiReply<BuyLog[]>>('mallOrder/getProductBuyLogs', { productId }, signedOut),
  },

  comment: {
    getProductCommentList: (productId: Id, query?: ReviewQuery) =>
      http.get<ApiReply<ReviewPage>>(path`productComment/list/${productId}`, query, signedOut),
    getProductCommentStat: (productId: Id) =>
      http.get<ApiReply<ReviewCounts>>(path`productComment/stat/${productId}`, null, signedOut),
    productCommentAdd: (form: NewReview) => http.post<ApiReply>('productComment/add', form),
  },
}
