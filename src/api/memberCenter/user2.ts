import type { ApiReply } from '@/types/common'
import type { BaseInfo } from '@/types/user'
import { httpWrapper as http } from '@/utils/request'

/** The profile with level, coins and points. */
export default {
  getBaseInfo: () => http.get<ApiReply<BaseInfo>>('user/baseInfo'),
  changePassword: (form: object) => http.post<ApiReply>('user/changePassword', form),
}
