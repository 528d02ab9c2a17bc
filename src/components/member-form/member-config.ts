import { api } from '@/api'
import type { ClanSettings } from '@/types/clan'
import type { FamilyScope } from '@/types/common'
import { $prompt } from '@/utils'

/** How the lineage writes its members. Forms do without it when the server refuses. */
export async function getConfig(family: FamilyScope): Promise<ClanSettings | null> {
  const reply = await api.clan.settings(family)
  if (reply.msg === 1) return reply.data
  $prompt.toast(reply.msbox)
  return null
}
