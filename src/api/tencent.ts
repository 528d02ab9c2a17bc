import type { ApiReply } from '@/types/common'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /tencent/report': ApiReply
}

const call = caller<Replies>()

export default {
  /** Reports the click on an advertisement that led here. */
  report: (clickId: string) => call('GET /tencent/report', { clickId }),
}
