import { LifeOwner, type MemorialTarget } from '@/types/sacrifice'
import { queryId } from '@/utils/query'

/** The address of a page with everything of one kind that belongs to a place. */
export const mediaPath = (page: 'worship' | 'article' | 'video' | 'album', target: MemorialTarget) =>
  `/sacrifice/${page}?hallId=${target.hallId ?? ''}&sacrificeId=${target.sacrificeId ?? ''}&tombId=${target.tombId ?? ''}`

/** The owner of the videos, albums or texts on a page; null when its address names none. */
export function mediaTarget(query: Record<string, string>): { type: number; targetId: number } | null {
  const [hall, member, work, tomb, memorial] = ['hallId', 'memberId', 'workId', 'tombId', 'sacrificeId'].map(
    key => queryId(query[key]),
  )
  if (hall) return { type: LifeOwner.hall, targetId: hall }
  if (member) return { type: LifeOwner.member, targetId: member }
  const targetId = work || tomb || memorial
  return targetId ? { type: LifeOwner.memorial, targetId } : null
}
