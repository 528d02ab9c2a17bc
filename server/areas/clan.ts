import type { Replies } from '@/api/clan'
import { ok, type Operations } from '../base/operations'
import { openLineage } from '../family/access'

export default {
  'GET /clan/v2/config': call => ok(openLineage(call).lineage.settings),
} satisfies Operations<Replies>
