import type { ApiReply, Id } from '@/types/common'
import type { DressItem } from '@/types/user'
import type { PaymentChoice, PaymentParams } from '@/types/wallet'
import { caller } from './request'

/** An order for an avatar or a frame; both name it `avatarId`. */
export interface DressOrder extends PaymentChoice {
  avatarId: Id
  /** False where the phone has no store of its own for it. */
  appleProductId?: string | false
}

type Area = 'userAvatar' | 'userAvatarBox'

/** What the operations of either area answer. */
export type DressReplies = Record<`GET /${Area}/list`, ApiReply<DressItem[]>> &
  Record<`GET /${Area}/dressUp/:id` | `GET /${Area}/dressDown` | `POST /${Area}/confirmOrder`, ApiReply> &
  Record<`POST /${Area}/createOrder`, ApiReply<PaymentParams>>

const call = caller<DressReplies>()

/** What avatars and avatar frames have in common. */
export const dressing = (area: Area) => ({
  getList: () => call(`GET /${area}/list`),
  dressUp: (id: Id) => call(`GET /${area}/dressUp/:id`, { id }),
  dressDown: () => call(`GET /${area}/dressDown`),
  createOrder: (order: DressOrder) => call(`POST /${area}/createOrder`, order),
  confirmOrder: (outTradeNo: string, resultData: unknown = null) =>
    call(`POST /${area}/confirmOrder`, { outTradeNo, resultData }),
})
