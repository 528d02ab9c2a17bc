import type { ApiReply, Id } from '@/types/common'
import type { DonationPledge } from '@/types/content'
import { caller } from '@/utils/request'

export interface Replies {
  'POST /contribution/add': ApiReply
  'GET /contribution/append': ApiReply
  'GET /contribution/confirm': ApiReply
  'GET /contribution/delete/:id': ApiReply
  'GET /contribution/details': ApiReply<DonationPledge[]>
  'GET /contribution/details/my': ApiReply<DonationPledge[]>
}

const call = caller<Replies>()

/** Amounts may come as they were typed. */
type Amount = number | string

interface NewPledge extends Pick<DonationPledge, 'newsId' | 'name' | 'phone' | 'remark' | 'message'> {
  amount: Amount
}

/** Pledges of a donation campaign. */
export default {
  add: (pledges: NewPledge[]) => call('POST /contribution/add', pledges),
  /** Raises a pledge by `amount`. */
  append: (id: Id, amount: Amount, message?: string | null) =>
    call('GET /contribution/append', { id, amount, message }),
  /** Says that `amount` arrived. */
  confirm: (id: Id, amount: Amount, message?: string | null) =>
    call('GET /contribution/confirm', { id, amount, message }),
  del: (id: Id) => call('GET /contribution/delete/:id', { id }),
  /** The pledges of the campaign `id`. */
  details: (id: Id, orderby?: string | null) => call('GET /contribution/details', { id, orderby }),
  my: (id: Id, orderby?: string | null) => call('GET /contribution/details/my', { id, orderby }),
}
