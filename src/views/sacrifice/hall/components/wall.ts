import { computed, shallowReactive } from 'vue'
import { api } from '@/api'
import { hasMaster, type HallSection, type TabletPage } from '@/types/hall'
import { $prompt } from '@/utils'
import { latestOnly } from '@/utils/latest'
import { newForm, type Keyed } from '@/utils/newForm'
import { NO_ANSWER, refusalOf } from '@/utils/request'
import { beside, slotsOf } from './tablets'

/**
 * The page of a hall's wall that is looked at. Section and page change only once their tablets are there, so that nothing
 * is ever bound to a page that is not shown.
 */
export function useWall(hallId: number) {
  const moves = latestOnly()
  const wall = shallowReactive({
    section: 0 as HallSection,
    pageNo: 1,
    /** Undefined while there is nothing that could be shown. */
    page: undefined as (TabletPage & Keyed) | undefined,
    /** The tablets could not be read, and there are no earlier ones to show. */
    failed: false,
    async go(section: HallSection, pageNo: number) {
      const isLatest = moves.begin()
      const reply = await api.hall.tablet.list(hallId, section, pageNo).catch(refusalOf)
      if (!isLatest()) return
      if (reply?.msg !== 1) {
        wall.failed = !wall.page
        return $prompt.toast(reply ? reply.msbox : NO_ANSWER)
      }
      // A page that is read anew counts as a new form: it may have taken the place of a deleted one.
      Object.assign(wall, { section, pageNo, page: newForm(reply.data), failed: false })
    },
    turn: (step: 1 | -1) => {
      const next = wall.pageNo + step
      return next >= 1 && next <= (wall.page?.maxPageNo ?? 1) ? wall.go(wall.section, next) : undefined
    },
    move: (step: 1 | -1) => wall.go(beside(wall.section, step), 1),
    reload: () => wall.go(wall.section, wall.pageNo),
    /** Shows a page in place of one that no longer exists, whose tablets must not be used again. */
    replace(pageNo: number) {
      Object.assign(wall, { pageNo, page: undefined })
      return wall.go(wall.section, pageNo)
    },
  })
  const isFirst = computed(() => hasMaster(wall.section, wall.pageNo))
  const slots = computed(() => slotsOf(wall.page?.list ?? [], hallId, wall.section, wall.pageNo))
  return { wall, isFirst, slots }
}
