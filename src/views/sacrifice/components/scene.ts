import { computed, reactive, watch } from 'vue'
import { api } from '@/api'
import { memorialPath } from '@/composables/actions'
import { useEvent } from '@/composables/useEvent'
import { openInstead, usePageLoad } from '@/composables/usePageLoad'
import { useShare } from '@/composables/useShare'
import { useMusic } from '@/platform/audio'
import { $navigate } from '@/utils'
import { queryId } from '@/utils/query'

/** The shared parts of all scenes of a memorial: its record, its music, its share card and the ways on. */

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

/** Goes into the address when a scene with its music turned off is replaced by one in another style. */
const SILENT = 'silent'

export function useScene({ path, tomb = false }: SceneOptions) {
  /** The page of the style that was chosen meanwhile. */
  let chosenPath = path
  const page = usePageLoad({
    ids({ id, memberId }) {
      const ids = { id: queryId(id), memberId: queryId(memberId) }
      return ids.id || ids.memberId ? ids : null
    },
    refused: 'stay',
    load({ id, memberId }) {
      if (chosenPath !== path)
        openInstead(`${chosenPath}?id=${page.data.id}${music.isOff() ? `&${SILENT}=1` : ''}`)
      return api.sacrifice.get(id || null, memberId || null, tomb)
    },
  })
  const music = useMusic({ isOn: !page.query[SILENT] })
  const { share } = useShare()
  const target = computed(() => (tomb ? { tombId: page.data.id } : { sacrificeId: page.data.id }))

  useEvent('memorial-change', ({ id, style }) => {
    if (page.state !== 'ready' || id !== page.data.id) return
    if (!tomb) chosenPath = memorialPath(style)
    // Another style may still be chosen before this page is seen again, which is when it reads anew by itself.
    if (chosenPath === path) void page.reload()
  })

  // A page that was left meanwhile hears nothing of it.
  watch(
    () => page.data,
    ({ id, name, music: piece, share: cover, tombShare }) => {
      Object.assign(share, {
        title: tomb ? name : `${name} - 纪念馆`,
        imageUrl: tomb ? tombShare : cover,
        path: `${path}?id=${id}`,
      })
      music.follow(piece)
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
