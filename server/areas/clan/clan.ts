import type { Replies } from '@/api/clan'
import { withOriginal } from '../../base/edits'
import { ok, type Operations } from '../../base/operations'
import { chosenLineage } from '../../family/access'
import { openToRelatives } from './collect/records'

export default {
  'GET /clan/v2/config': call => {
    const lineage = chosenLineage(call)
    openToRelatives(call, lineage.projectId)
    return ok(withOriginal(lineage.settings))
  },
} satisfies Operations<Replies>
