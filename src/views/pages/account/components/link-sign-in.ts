import type { ApiRefusal } from '@/types/common'
import type { UserRecord } from '@/types/user'
import { $prompt } from '@/utils'
import { phoneHide } from '@/utils/filters'

/** A link may not sign anybody in unasked. */
export async function confirmAccount(phone?: string | null): Promise<boolean> {
  const { confirm } = await $prompt.modal({
    content: `是否登录账号 ${phoneHide(phone ?? '')}？`,
    showCancel: true,
    confirmText: '确定登录',
  })
  return confirm
}

/** The answer to a sign-in is an account with a token, and no refusal. */
export const isAccount = (reply?: UserRecord | ApiRefusal | null): reply is UserRecord =>
  !!reply && typeof reply === 'object' && !('msg' in reply) && !!reply.id && !!reply.token
