import type { Replies } from '@/api/area'
import { ok, type Operations } from '../base/operations'
import { regionsBelow } from '../base/regions'

export default {
  'GET /area/list': call => ok(regionsBelow(call.int('level'), call.int('parentId'))),
} satisfies Operations<Replies>
