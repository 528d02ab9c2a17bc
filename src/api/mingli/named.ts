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
import { caller } from '@/utils/request'

export interface Replies {
  'GET /named/message': ApiReply<NamingNotice[]>
  'POST /named/score': ApiReply<NameTestResult>
  'POST /named': ApiReply<NamingResult>
  'GET /named/named-record-details': ApiReply<NamingResult>
  'GET /named/score-record': ApiReply<NameRecordPage>
  'GET /named/named-record': ApiReply<NameRecordPage>
  'GET /city/city-list': ApiReply<Place[]>
  'POST /named/delete/:id': ApiReply
  'POST /named/createOrder': ApiReply<PaymentParams>
}

const call = caller<Replies>()

/** Testing a name and finding one. */
export default {
  message: () => call('GET /named/message'),
  postTestName: (form: NameTestForm) => call('POST /named/score', form),
  postCalcName: (form: NamingForm) => call('POST /named', form),
  getCalcNameDetails: (id: Id) => call('GET /named/named-record-details', { id }),
  getTestNameLog: (query: PageQuery) => call('GET /named/score-record', query),
  getCalcNameLog: (query: PageQuery) => call('GET /named/named-record', query),
  /** Level 1 are provinces, 2 cities, 3 districts; the provinces' parent is 0. */
  getCity: (parentId: Id, level: number) => call('GET /city/city-list', { pid: parentId, rank: level }),
  nameDelete: (id: Id) => call('POST /named/delete/:id', { id }),
  /** Unlocks the names of a naming. */
  createOrder: (record: NamingOrder) => call('POST /named/createOrder', record),
}
