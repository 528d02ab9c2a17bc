import type { ClanSettings } from '@/types/clan'
import type { ApiReply } from '@/types/common'
import { $prompt } from '@/utils'
import type { ProjectApiClient } from '@/utils/projectApi'

/** How the client's lineage writes its members. Forms do without it when the server refuses. */
export async function getConfig(client: ProjectApiClient): Promise<ClanSettings | null> {
  const reply = await client.get<ApiReply<ClanSettings>>('/clan/v2/config')
  if (reply.msg === 1) return reply.data
  $prompt.toast(reply.msbox)
  return null
}
