import type { ApiReply, Choice, Id } from '@/types/common'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /area/list': ApiReply<Choice[]>
}

const call = caller<Replies>()

/** Regions of the country. */
export default {
  /** Those of a level below a parent: 0 provinces, 1 cities, 2 districts, 3 towns, 4 villages. */
  list: (level?: number | null, parentId?: Id | null) =>
    call('GET /area/list', { level: level || 0, parentId: parentId || 0 }, { auth: false, loading: false }),
}
