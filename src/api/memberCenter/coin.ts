import type { ApiReply, PageQuery, PageReply } from '@/types/common'
import type { CoinLogRecord } from '@/types/wallet'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /clanBalance/log': ApiReply<PageReply<CoinLogRecord>>
}

const call = caller<Replies>()

export default {
  memberCoinLog: (query: PageQuery) => call('GET /clanBalance/log', query),
}
