import type { ApiRefusal, ApiReply } from '@/types/common'
import { accepted, dataOf } from './reply'

/**
 * Deletes the record that a page shows. When that is refused, the answer to an earlier tap may have got lost: what can be
 * read no longer is gone.
 *
 *     await removeRecord(() => api.address.del(id), () => api.address.get(id))
 */
export async function removeRecord(send: () => Promise<ApiReply>, read: () => Promise<unknown>) {
  const reply = await send()
  if (reply.msg === 1) return
  const now = await read()
  // Without the right to read it, nobody knows.
  if (accepted(now) || (now as ApiRefusal).msg !== 0) dataOf(reply)
}
