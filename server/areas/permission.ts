import { ok, type Operations } from '../base/operations'
import { familyOf, openLineage, standing } from '../family/access'

export default {
  'GET /permission/v3/list': call => ok(openLineage(call).permission),
  'GET /permission/v2/list': call => ok(standing(call, familyOf(call, call.int('projectId'))).permission),
} satisfies Operations
