import type { Replies } from '@/api/clan'
import { ok, refuse, type Operations } from '../base/operations'
import { lineagesOf } from '../family/access'
import { lineages } from '../family/records'

export default {
  // They name nobody, and relatives who register a household need them before they may see a private family.
  'GET /clan/v2/config': call => {
    const lineage = call.clanId ? call.db(lineages).get(call.clanId) : lineagesOf(call, call.projectId)[0]
    return ok((lineage ?? refuse('谱系不存在或已删除')).settings)
  },
} satisfies Operations<Replies>
