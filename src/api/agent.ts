import type { ApiReply, Id } from '@/types/common'
import { httpWrapper as http, path } from '@/utils/request'

/** The referral programme. */
export default {
  join: (shareValue: string) => http.get<ApiReply>('/agent/join', { shareValue }),
  home: () => http.get<ApiReply>('/agent/home'),
  teams: (query: object) => http.get<ApiReply>('/agent/members', query),
  settlement: (month: string) => http.get<ApiReply>('/agent/settlement/list/month', { month }),
  qrcode: () => http.get<ApiReply>('/agent/qrcode/wx'),
  images: {
    list: () => http.get<ApiReply>('/agent/images/list'),
    save: (record: object) => http.post<ApiReply>('/agent/images/save', record),
    remove: (id: Id) => http.get<ApiReply>(path`/agent/images/delete/${id}`),
  },
}
