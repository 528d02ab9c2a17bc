import type { ApiReply } from '@/types/common'
import { dataOf } from './reply'

/**
 * Deletes the record that a form shows. When that is refused, the answer to an earlier tap may have got lost: what can be
 * read no longer is gone.
 *
 *     await removeRecord(() => api.address.del(id), () => api.address.get(id))
 */
export async function removeRecord(send: () => Promise<ApiReply>, read: () => Promise<ApiReply>) {
  const reply = await send()
  // Without the right to read it, nobody knows.
  if (reply.msg === 1 || (await read()).msg !== 0) dataOf(reply)
}
