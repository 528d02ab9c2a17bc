import { api } from '@/api'
import type { SharePayload } from '@/composables/useShare'
import type { SeekRootPost } from '@/types/seekRoot'
import { dataOf } from '@/utils/reply'
import { session } from '@/utils/session'

/** The share card of a search for somebody's roots. */
export const boostCard = ({ id, images }: Pick<SeekRootPost, 'id' | 'images'>): SharePayload => ({
  id,
  title: '我正在助力TA寻根，快来看看吧~',
  path: `/seekroot/details?id=${id}`,
  imageUrl: images?.[0]?.url ?? images?.[0]?.path ?? '',
})

/** Counts a post that was sent. A link that was only copied is no boost yet, nor is what a guest shares. */
export async function countBoost(id: number) {
  if (session.hasLogin) dataOf(await api.seekRoot.share(id))
}
