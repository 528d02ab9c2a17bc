import type { ApiReply, PageQuery, PageReply } from '@/types/common'
import type { CoinLogRecord } from '@/types/wallet'
import { httpWrapper as http } from '@/utils/request'

export default {
  memberCoinLog: (query: PageQuery) => http.get<ApiReply<PageReply<CoinLogRecord>>>('clanBalance/log', query),
}
