import type { ApiReply, RequestOptions } from '@/types/common'
import type { BaseInfo } from '@/types/user'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /user/baseInfo': ApiReply<BaseInfo>
  'POST /user/changePassword': ApiReply
}

const call = caller<Replies>()

/** The profile with level, coins and points. */
export default {
  getBaseInfo: (options?: RequestOptions) => call('GET /user/baseInfo', null, options),

  // No page calls these.
  changePassword: (form: object) => call('POST /user/changePassword', form),
}
