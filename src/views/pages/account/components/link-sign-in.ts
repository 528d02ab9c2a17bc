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

/** Whether a sign-in answered an account that can be held. */
export const isAccount = (reply?: UserRecord | ApiRefusal | null): reply is UserRecord =>
  !!reply && typeof reply === 'object' && !('msg' in reply) && !!reply.id && !!reply.token
