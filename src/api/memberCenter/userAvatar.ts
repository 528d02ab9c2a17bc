import type { ApiReply } from '@/types/common'
import type { UploadedPicture } from '@/types/user'
import { httpWrapper as http } from '@/utils/request'
import { dressing } from '@/utils/dressing'

/** Avatars to wear or to buy. */
export default {
  ...dressing('userAvatar'),
  update: (record: { photo: UploadedPicture['path'] }) =>
    http.post<ApiReply>('userAvatar/updateAvatar', record),
}
