import type { ApiReply } from '@/types/common'
import type { HongbaoPage, HongbaoQuery, RedeemedHongbao } from '@/types/wallet'
import type { Keyed } from '@/utils/newForm'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /hongbao/receive': ApiReply<HongbaoPage>
  'POST /hongbao/exchange/:code': ApiReply<RedeemedHongbao>
}

const call = caller<Replies>()

export default {
  receive: (query: HongbaoQuery) => call('GET /hongbao/receive', query),
  exchange: (code: string, form?: Keyed) => call('POST /hongbao/exchange/:code', { code }, form),
}
