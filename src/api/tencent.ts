import type { ApiReply } from '@/types/common'
import { httpWrapper as http } from '@/utils/request'

export default {
  /** Reports the click on an advertisement that led here. */
  report: (clickId: string) => http.get<ApiReply>('tencent/report', { clickId }),
}
