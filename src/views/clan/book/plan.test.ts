import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test } from 'vitest'
import { useClanBookStore } from '@/store/modules/clanBook'
import type { BookPlan } from '@/types/book'
import { copyTexts, planToSend } from './plan'

const plan = (): BookPlan => ({
  id: 0,
  projectId: 1,
  clanId: 1,
  planName: '颍川陈氏族谱',
  header: '陈氏族谱',
  volume: '卷一',
  hall: '颍川堂',
  editor: '文渊',
  editDate: '',
  formatId: 1,
  details: [],
  config: { format: { formatId: 1, binding: 1, direction: 1, pageSize: 0 } },
  cover: { showCover: 1, showInnerPage: 1, volume: '卷一', innerVolume: '上卷', mainEditor: '文渊' },
})

beforeEach(() => setActivePinia(createPinia()))

test('a step that was left without saving still reaches the book, but no text that was its own', () => {
  const before = plan()
  Object.assign(before.cover, { title: before.planName, innerTitle: before.header })
  const changed = { ...structuredClone(before), volume: '卷二', editor: '晓岚', formatId: 5 }
  Object.assign(changed, { planName: '陈氏宗谱', header: '宗谱' })
  const { cover, config } = planToSend(changed, before)
  expect(config.format.formatId).toBe(5)
  expect(cover).toMatchObject({ volume: '卷二', innerVolume: '上卷', mainEditor: '晓岚' })
  expect(cover).toMatchObject({ title: '陈氏宗谱', innerTitle: '宗谱' })
  expect(planToSend({ ...changed, cover: { ...changed.cover, title: '家乘' } }, before).cover.title).toBe(
    '家乘',
  )
  copyTexts(changed, changed.header)
  expect(changed.cover).toMatchObject({
    title: '宗谱',
    innerTitle: '宗谱',
    innerVolume: '卷二',
    hall: '颍川堂',
  })
})

test('loading the plan again keeps what was edited and not sent', () => {
  const book = useClanBookStore()
  book.holdPlan(plan())
  book.holdPlan({ ...plan(), volume: '卷三' })
  expect(book.plans[1]?.volume).toBe('卷三')
  book.plans[1]!.volume = '卷四'
  book.holdPlan({ ...plan(), id: 7 })
  expect(book.plans[1]).toMatchObject({ id: 7, volume: '卷四' })
  book.planSent(book.plans[1]!, 7)
  // The page for its texts is open below.
  const opened = book.plans[1]!
  book.holdPlan({ ...plan(), id: 7, volume: '卷五' })
  expect(book.plans[1]?.volume).toBe('卷五')
  opened.volume = '卷六'
  book.holdPlan({ ...plan(), projectId: 2 })
  expect(book.plans).toMatchObject({ 1: { volume: '卷六' }, 2: { volume: '卷一' } })
})
