import type { ApiRefusal, ApiReply } from '@/types/common'
import { dataOf } from './reply'

interface Turn<M extends string, C extends string> {
  /** Reads the record as the server has it now. */
  read: () => Promise<ApiReply<Record<M, boolean>> | Record<M, boolean> | ApiRefusal>
  /** Turns the mark round. */
  send: () => Promise<unknown>
  /** The field that counts how many have done the same. */
  count?: C
}

/**
 * Likes, keeps or follows what a page shows, or takes that back. The server's calls only turn round what they find, and
 * another phone may have been there first: so the call is sent where the record isn't yet as the user wants it.
 * Tells how it is now.
 *
 *     const [like] = useSending(
 *       (work: DiscoverWork) =>
 *         toggle(work, 'isLike', { read: () => api.find.get(work.id), send: () => api.find.like(work.id), count: 'like' }),
 *       { signedIn: true },
 *     )
 */
export async function toggle<M extends string, C extends string = never>(
  shown: Record<M, boolean> & Record<NoInfer<C>, number>,
  mark: M,
  { read, send, count }: Turn<M, C>,
): Promise<boolean> {
  const marks: Record<M, boolean> = shown
  const counts: Record<C, number> = shown
  const wanted = !marks[mark]
  const found = dataOf(await read()) as Record<M, boolean>
  if (found[mark] !== wanted) dataOf(await send())
  // A page above may have told it meanwhile.
  if (marks[mark] === wanted) return wanted
  marks[mark] = wanted
  if (count) counts[count] += wanted ? 1 : -1
  return wanted
}
