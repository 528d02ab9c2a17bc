import type { ApiReply } from '@/types/common'
import type { UploadedPicture } from '@/types/user'
import { caller } from '@/utils/request'
import { dressing } from '@/utils/dressing'

export interface Replies {
  'POST /userAvatar/updateAvatar': ApiReply
}

const call = caller<Replies>()

/** Avatars to wear or to buy. */
export default {
  ...dressing('userAvatar'),
  update: (record: { photo: UploadedPicture['path'] }) => call('POST /userAvatar/updateAvatar', record),
}
