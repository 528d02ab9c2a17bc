import { defineStore } from 'pinia'
import { ref } from 'vue'
import type { BookDownload, BookPlan } from '@/types/book'
import type { Id, Whole } from '@/types/common'
import { $cache } from '@/utils/cache'
import { appImage } from '@/utils/images'
import { withLists } from '@/utils/reply'
import { session } from '@/utils/session'

/** A book and the page, from 1, at which it was last read. */
export interface ReadingPosition {
  id: Id
  page: number
}

const HISTORY = 'clan-book-history'

export const coverList = [
  { id: 1, type: 1, typeName: '古籍线装', name: '默认封面', img: appImage('cover/type1-1.png') },
  { id: 101, type: 2, typeName: '硬壳精装', name: '精装封面', img: appImage('cover/type101-1.png') },
]

export const innerList = [
  { id: 1, type: 1, name: '默认扉页', img: appImage('cover/inner-list-1.png') },
  { id: 2, type: 2, name: '龙图案一', img: appImage('cover/inner-list-2.png') },
]

/** Labels for the generations that a chapter takes in; other counts are shown as numbers. */
export const generationText: Record<number, string> = { 0: '所有后代', 5: '显示五世', 10: '显示十世' }

/** Book layouts. Their pictures lie on the image host. */
export const formats = [
  { id: 1, name: '欧式', image: '/images/app2/print/format-1.png' },
  { id: 9, name: '苏式', image: '/images/app2/print/format-9.png' },
  { id: 3, name: '牒记式', image: '/images/app2/print/format-3.png' },
  { id: 5, name: '宝塔式', image: '/images/app2/print/format-5.png' },
  { id: 8, name: '现代式', image: '/images/app2/print/format-8.png' },
]

export const useClanBookStore = defineStore('clanBook', () => {
  const histories = ref($cache.get<ReadingPosition[]>(HISTORY) ?? [])

  /** Records the page being read. */
  function AddHistory(position: ReadingPosition) {
    const list = $cache.get<ReadingPosition[]>(HISTORY) ?? histories.value
    const same = ({ id }: ReadingPosition) => String(id) === String(position.id)
    histories.value = list.some(same) ? list.map(old => (same(old) ? position : old)) : [...list, position]
    $cache.set(HISTORY, histories.value)
  }

  /** By family: several books may lie open, one above the other. */
  const plans = ref<Record<number, Whole<BookPlan>>>({})
  /** The plans as the server has them, and whose edits are compared with them. */
  const stored = ref<Record<number, { plan: Whole<BookPlan>; userId?: number }>>({})

  const copyOf = (record: Whole<BookPlan>): Whole<BookPlan> => JSON.parse(JSON.stringify(record))

  /** Takes in the plan that the server answered. What this user has edited since, and not yet sent, stays. */
  function holdPlan(record: BookPlan) {
    const loaded = withLists(record, 'details')
    const { id, projectId } = loaded
    const userId = session.user?.id
    const plan = plans.value[projectId]
    const known = stored.value[projectId]
    const isEdited = !!known && JSON.stringify(plan) !== JSON.stringify(known.plan)
    if (plan && isEdited && known.userId === userId) plan.id = known.plan.id = id
    else {
      // The page for one of its parts may lie below, and goes on with the same record.
      const held = (plans.value[projectId] = Object.assign(plan ?? {}, loaded))
      stored.value[projectId] = { plan: copyOf(held), userId }
    }
  }

  return {
    histories,
    AddHistory,
    /** The book plans being edited: each is set by its page, and edited in place by the pages for its parts. */
    plans,
    stored,
    holdPlan,
    /** The plan was sent as it is, and has this id now. */
    planSent(sent: BookPlan, id: number) {
      const { projectId } = sent
      const plan = plans.value[projectId]
      if (plan) plan.id = id
      stored.value[projectId] = {
        plan: { ...copyOf(withLists(sent, 'details')), id },
        userId: session.user?.id,
      }
    },
    /** The sample that the download page hands over for an order in print. */
    samplePrint: ref<{ show: boolean; data: BookDownload | null; quantity: number }>({
      show: false,
      data: null,
      quantity: 1,
    }),
  }
})
