import type { ApiReply, Id } from '@/types/common'
import type { DonationPledge } from '@/types/content'
import { httpWrapper as http, path } from '@/utils/request'

/** Amounts may come as they were typed. */
type Amount = number | string

interface NewPledge extends Pick<DonationPledge, 'newsId' | 'name' | 'phone' | 'remark' | 'message'> {
  amount: Amount
}

/** Pledges of a donation campaign. */
export default {
  add: (pledges: NewPledge[]) => http.post<ApiReply>('/contribution/add', pledges),
  /** Raises a pledge by `amount`. */
  append: (id: Id, amount: Amount, message?: string | null) =>
    http.get<ApiReply>('/contribution/append', { id, amount, message }),
  /** Says that `amount` arrived. */
  confirm: (id: Id, amount: Amount, message?: string | null) =>
    http.get<ApiReply>('/contribution/confirm', { id, amount, message }),
  del: (id: Id) => http.get<ApiReply>(path`/contribution/delete/${id}`),
  /** Of the campaign `id`. */
  details: (id: Id, orderby?: string | null) =>
    http.get<ApiReply<DonationPledge[]>>('/contribution/details', { id, orderby }),
  my: (id: Id, orderby?: string | null) =>
    http.get<ApiReply<DonationPledge[]>>('/contribution/details/my', { id, orderby }),
}
