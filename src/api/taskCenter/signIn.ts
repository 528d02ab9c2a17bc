import type { ApiReply } from '@/types/common'
import type { SignInDay } from '@/types/wallet'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /signIn/log': ApiReply<SignInDay[]>
  'GET /signIn': ApiReply
}

const call = caller<Replies>()

/** The daily visit that earns points. */
export default {
  getSignInLog: () => call('GET /signIn/log'),

  // No page calls these.
  signIn: () => call('GET /signIn'),
}
