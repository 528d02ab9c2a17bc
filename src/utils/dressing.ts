import type { ApiReply, Id } from '@/types/common'
import type { DressItem } from '@/types/user'
import type { PaymentChoice, PaymentParams } from '@/types/wallet'
import { httpWrapper as http, path } from './request'

/** An order for an avatar or a frame; both name it `avatarId`. */
export interface DressOrder extends PaymentChoice {
  avatarId: Id
  /** False where the phone has no store of its own for it. */
  appleProductId?: string | false
}

/** What avatars and avatar frames have in common. */
export const dressing = (area: 'userAvatar' | 'userAvatarBox') => ({
  getList: () => http.get<ApiReply<DressItem[]>>(`${area}/list`),
  dressUp: (id: Id) => http.get<ApiReply>(`${area}${path`/dressUp/${id}`}`),
  dressDown: () => http.get<ApiReply>(`${area}/dressDown`),
  createOrder: (order: DressOrder) => http.post<ApiReply<PaymentParams>>(`${area}/createOrder`, order),
  confirmOrder: (outTradeNo: string, resultData: unknown = null) =>
    http.post<ApiReply>(`${area}/confirmOrder`, { outTradeNo, resultData }),
})
