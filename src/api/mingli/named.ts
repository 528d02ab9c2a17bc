import type { ApiReply, Id, PageQuery } from '@/types/common'
import type {
  NameRecordPage,
  NameTestForm,
  NameTestResult,
  NamingForm,
  NamingNotice,
  NamingOrder,
  NamingResult,
  Place,
} from '@/types/named'
import type { PaymentParams } from '@/types/wallet'
import { httpWrapper as http, path } from '@/utils/request'

/** Testing a name and finding one. */
export default {
  message: () => http.get<ApiReply<NamingNotice[]>>('/named/message'),
  postTestName: (form: NameTestForm) => http.post<ApiReply<NameTestResult>>('/named/score', form),
  postCalcName: (form: NamingForm) => http.post<ApiReply<NamingResult>>('/named', form),
  getCalcNameDetails: (id: Id) =>
    http.get<ApiReply<NamingResult>>(path`/named/named-record-details?id=${id}`),
  getTestNameLog: (query: PageQuery) => http.get<ApiReply<NameRecordPage>>('/named/score-record', query),
  getCalcNameLog: (query: PageQuery) => http.get<ApiReply<NameRecordPage>>('/named/named-record', query),
  /** Level 1 are provinces, 2 cities, 3 districts; the provinces' parent is 0. */
  getCity: (parentId: Id, level: number) =>
    http.get<ApiReply<Place[]>>(path`/city/city-list?pid=${parentId}&rank=${level}`),
  nameDelete: (id: Id) => http.post<ApiReply>(path`/named/delete/${id}`),
  /** Unlocks the names of a naming. */
  createOrder: (record: NamingOrder) => http.post<ApiReply<PaymentParams>>('/named/createOrder', record),
}
