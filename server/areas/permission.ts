import type { Replies } from '@/api/permission'
import { ok, type Operations } from '../base/operations'
import { familyOf, standing } from '../family/access'

export default {
  'GET /permission/v3/list': call => ok(standing(call, familyOf(call, call.projectId)).permission),
  'GET /permission/v2/list': call => ok(standing(call, familyOf(call, call.int('projectId'))).permission),
} satisfies Operations<Replies>
