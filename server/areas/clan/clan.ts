import type { Replies } from '@/api/clan'
import { withOriginal } from '../../base/edits'
import { ok, refuse, type Operations } from '../../base/operations'
import { lineagesOf } from '../../family/access'
import { lineages } from '../../family/records'
import { openToRelatives } from './collect/records'

export default {
  'GET /clan/v2/config': call => {
    const lineage =
      (call.clanId ? call.db(lineages).get(call.clanId) : lineagesOf(call, call.projectId)[0]) ??
      refuse('谱系不存在或已删除')
    openToRelatives(call, lineage.projectId)
    return ok(withOriginal(lineage.settings))
  },
} satisfies Operations<Replies>
