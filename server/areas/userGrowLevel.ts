import type { Replies } from '@/api/memberCenter/userGrowLevel'
import { levels } from '../base/levels'
import { ok, type Operations } from '../base/operations'

export default {
  'GET /userGrowLevel/list': () => ok(levels),
} satisfies Operations<Replies>
