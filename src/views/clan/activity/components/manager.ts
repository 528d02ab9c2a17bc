import { api } from '@/api'
import type { FamilyScope } from '@/types/common'
import { $prompt } from '@/utils/prompt'

/** The user looks after the family's albums. If the server does not say, the answer is no. */
export async function mayManage(family: FamilyScope): Promise<boolean> {
  const reply = await api.permission.rights(family)
  if (reply.msg === 1) return !!(reply.data.isCreator || reply.data.projectTran)
  $prompt.toast(reply.msbox)
  return false
}
