import { computed, ref, shallowRef } from 'vue'
import type { ApiReply } from '@/types/common'
import type { WindowMember } from '@/types/member'
import { $prompt } from '@/utils'
import { latestOnly } from '@/utils/latest'
import { readOpen } from '@/utils/readOpen'
import { listOf } from '@/utils/reply'
import { NO_ANSWER, refusalOf } from '@/utils/request'
import { layoutTree, type TreeCard } from './layout'
import {
  afterDelete,
  expand,
  firstWindow,
  fold,
  withoutFoldsAbove,
  type TreeWindow,
  type WindowLoad,
} from './tree-window'

/** The drawn part of the tree, and where it comes to lie on the screen. */
interface Shown {
  /** None while another lineage's first members are on their way. */
  root?: WindowMember
  window: TreeWindow
  /** Bring the loaded member to the middle; else this member stays where it stands. */
  centre: boolean
  anchorId: number
}

/** Asks the server for a window; `loading` lets the request show that it takes its time. */
type Ask = (load: WindowLoad, loading: boolean) => Promise<ApiReply<WindowMember[]>>

/** The part of a lineage that the tree shows: a few generations around one member, as many as the server's windows have. */
export function useFamilyWindow(ask: Ask, generations?: number) {
  const shown = shallowRef<Shown>()
  /** The highlighted card. */
  const selectId = ref(0)
  /** Why the first members did not come. */
  const fault = ref('')

  const current = () => shown.value?.window ?? firstWindow
  /** None until the first members have come. */
  const layout = computed(
    () => shown.value?.root && layoutTree(shown.value.root, { ...shown.value.window, generations }),
  )

  const calls = latestOnly()
  let waiting = false
  async function read(load: WindowLoad, loading: boolean): Promise<boolean> {
    const { window, centre, unfold } = load
    const { familyId } = window
    if (!familyId) return false
    const isLatest = calls.begin()
    waiting = true
    fault.value = ''
    const reply = await readOpen(() => ask(load, loading)).catch(refusalOf)
    if (!isLatest()) return false
    waiting = false
    const root = reply?.msg === 1 ? listOf(reply)[0] : undefined
    if (root) {
      // Cards may have been folded meanwhile.
      const folded = current().exclude
      const exclude = unfold ? withoutFoldsAbove(folded, root, familyId) : folded
      shown.value = { root, window: { ...window, exclude }, centre, anchorId: familyId }
      selectId.value = familyId
      return true
    }
    if (reply?.msg === 0 && load.otherwise) return read(load.otherwise, loading)
    // A tapped card is highlighted before its part of the tree has come.
    selectId.value = current().familyId
    if (!layout.value) fault.value = reply?.msbox || '加载失败，请检查网络后重试'
    else $prompt.toast(reply?.msbox || NO_ANSWER)
    return false
  }

  /**
   * Resolves with whether the tree now shows what was asked for or, where somebody else has deleted the member of a card, what
   * is left there. A later call drops this one.
   */
  function loadFamily(load: WindowLoad, loading = true): Promise<boolean> {
    const card = layout.value?.familyList.find(({ member }) => member.id === load.window.familyId)
    const otherwise = card && afterDelete(current(), card.member, shown.value?.root)
    return read({ ...load, otherwise }, loading)
  }

  /** Loads the shown window anew. */
  const refresh = (loading = true) => loadFamily({ window: current(), centre: false }, loading)

  /** Another lineage begins with nothing on the screen. */
  function clear() {
    calls.drop()
    waiting = false
    fault.value = ''
    if (shown.value) shown.value = { ...shown.value, root: undefined }
  }

  /** Cards fold at once; the server is only asked whether anything else has changed. */
  function onFold(change: typeof fold | typeof expand, card: TreeCard) {
    if (!shown.value) return
    const load = change(shown.value.window, card)
    shown.value = { ...shown.value, window: load.window, centre: false, anchorId: card.member.id }
    if (!waiting) void loadFamily(load, false)
  }

  return {
    shown,
    layout,
    selectId,
    fault,
    current,
    loadFamily,
    refresh,
    clear,
    fold: (card: TreeCard) => onFold(fold, card),
    expand: (card: TreeCard) => onFold(expand, card),
  }
}
