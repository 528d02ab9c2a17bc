import type { ApiReply } from '@/types/common'
import type { SignInDay } from '@/types/wallet'
import { httpWrapper as http } from '@/utils/request'

/** The daily visit that earns points. */
export default {
  getSignInLog: () => http.get<ApiReply<SignInDay[]>>('signIn/log'),
  signIn: () => http.get<ApiReply>('signIn'),
}
