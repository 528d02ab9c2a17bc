import type { ApiReply, Id } from '@/types/common'
import type { DressItem, UploadedPicture } from '@/types/user'
import type { PaymentChoice, PaymentParams } from '@/types/wallet'
import { caller } from '@/utils/request'

/** An order for an avatar or a frame; both name it `avatarId`. */
interface DressOrder extends PaymentChoice {
  avatarId: Id
  /** False where the phone has no store of its own for it. */
  appleProductId?: string | false
}

type Area = 'userAvatar' | 'userAvatarBox'

export type Replies = Record<`GET /${Area}/list`, ApiReply<DressItem[]>> &
  Record<`GET /${Area}/dressUp/:id` | `GET /${Area}/dressDown` | `POST /${Area}/confirmOrder`, ApiReply> &
  Record<`POST /${Area}/createOrder`, ApiReply<PaymentParams>> &
  Record<'POST /userAvatar/updateAvatar', ApiReply>

const call = caller<Replies>()

/** The operations that avatars and the frames around them share. */
export const dressing = (area: Area) => ({
  getList: () => call(`GET /${area}/list`),
  dressUp: (id: Id) => call(`GET /${area}/dressUp/:id`, { id }),
  dressDown: () => call(`GET /${area}/dressDown`),
  createOrder: (order: DressOrder) => call(`POST /${area}/createOrder`, order),
  confirmOrder: (outTradeNo: string, resultData: unknown = null) =>
    call(`POST /${area}/confirmOrder`, { outTradeNo, resultData }),
})

/** Avatars to wear or to buy. */
export default {
  ...dressing('userAvatar'),
  update: (record: { photo: UploadedPicture['path'] }) => call('POST /userAvatar/updateAvatar', record),
}
