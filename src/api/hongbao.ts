import type { ApiReply } from '@/types/common'
import type { HongbaoPage, HongbaoQuery, RedeemedHongbao } from '@/types/wallet'
import { httpWrapper as http, path } from '@/utils/request'

export default {
  receive: (query: HongbaoQuery) => http.get<ApiReply<HongbaoPage>>('/hongbao/receive', query),
  exchange: (code: string) => http.post<ApiReply<RedeemedHongbao>>(path`/hongbao/exchange/${code}`),
}
