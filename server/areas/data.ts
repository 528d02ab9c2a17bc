import { ok, type Operations } from '../base/operations'

export default {
  // This server never has a newer app than the one that asks.
  'GET /data/version': () => ok(null),
} satisfies Operations
