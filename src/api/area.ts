import type { ApiReply, Choice, Id } from '@/types/common'
import { httpWrapper as http } from '@/utils/request'

/** Regions of the country. */
export default {
  /** Those of a level below a parent: 0 provinces, 1 cities, 2 districts, 3 towns, 4 villages. */
  list: (level?: number | null, parentId?: Id | null) =>
    http.get<ApiReply<Choice[]>>(
      '/area/list',
      { level: level || 0, parentId: parentId || 0 },
      { auth: false },
    ),
}
