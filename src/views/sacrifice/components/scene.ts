import { computed, reactive, watch } from 'vue'
import { api } from '@/api'
import { usePageLoad } from '@/composables/usePageLoad'
import { useShare } from '@/composables/useShare'
import { useMusic } from '@/platform/audio'
import type { MemorialRecord } from '@/types/sacrifice'
import { $navigate } from '@/utils'
import { queryId } from '@/utils/query'

/** What every scene of a memorial shares: its record, its music, its share card and the ways on. */

/** An entry at the foot of a scene; without `run` it stands for the scene itself. */
export interface SceneWay {
  icon: 'hall' | 'incense' | 'letter' | 'book' | 'tomb'
  label: string
  run?: () => unknown
}

interface SceneOptions {
  /** The page's own address, which its share card leads to. */
  path: string
  tomb?: boolean
}

export function useScene({ path, tomb = false }: SceneOptions) {
  const page = usePageLoad({
    ids({ id, memberId }) {
      const ids = { id: queryId(id), memberId: queryId(memberId) }
      return ids.id || ids.memberId ? ids : null
    },
    refused: 'stay',
    load: ({ id, memberId }) => api.sacrifice.get(id || null, memberId || null, tomb),
  })
  const music = useMusic()
  const { share } = useShare()
  const target = computed(() => (tomb ? { tombId: page.data.id } : { sacrificeId: page.data.id }))

  // A page that was left meanwhile hears nothing of it.
  watch(
    () => page.data,
    ({ id, name, music: piece, share: cover, tombShare }: MemorialRecord, before?: MemorialRecord) => {
      Object.assign(share, {
        title: tomb ? name : `${name} - 纪念馆`,
        imageUrl: tomb ? tombShare : cover,
        path: `${path}?id=${id}`,
      })
      if (piece && piece !== before?.music) music.play(piece)
    },
  )

  /** The tomb of the same person, or the scene to look around in that stands for it. */
  function toTomb() {
    const { id, memberId, vrId } = page.data
    const who = id ? `id=${id}` : `memberId=${memberId}`
    $navigate.nav(vrId ? `/sacrifice/tomb-vr?id=${vrId}` : `/sacrifice/tomb?${who}&source=sacrifice`)
  }

  return reactive({ page, music, share, target, toTomb })
}

export type Scene = ReturnType<typeof useScene>
