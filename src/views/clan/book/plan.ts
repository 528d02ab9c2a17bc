import type { BookBinding, BookCover, BookDirection, BookPlan } from '@/types/book'

export const bindingNames: Record<BookBinding, string> = { 1: '仿古线装', 2: '硬壳精装' }
export const directionNames: Record<BookDirection, string> = { 0: '左开', 1: '右开' }
export const sizeNames = [
  '标准线装(18.5*29.0厘米)',
  '正度16开（18.5*26.0厘米）',
  '大度16开（21.0*28.5厘米）',
] as const

/** The cover and the title page keep copies of these fields of the plan. */
const copies = {
  volume: ['volume', 'innerVolume'],
  hall: ['hall', 'innerHall'],
  editor: ['editor', 'mainEditor'],
  editDate: ['editDate', 'innerEditDate'],
} as const satisfies Partial<Record<keyof BookPlan, (keyof BookCover)[]>>
const fields = Object.keys(copies) as (keyof typeof copies)[]

/** Prints the plan's texts, under this title, on the cover and the title page. */
export function copyTexts(plan: BookPlan, title: string) {
  plan.cover.title = plan.cover.innerTitle = title
  for (const field of fields) for (const copy of copies[field]) plan.cover[copy] = plan[field]
}

/**
 * The plan as it is to be sent. A user who left a step without saving still sees the change there, so the book gets it too: a
 * copy follows its field if both were the same before.
 */
export function planToSend(plan: BookPlan, before: BookPlan): BookPlan {
  const sent: BookPlan = JSON.parse(JSON.stringify(plan))
  sent.config.format.formatId = sent.formatId
  for (const field of fields) {
    if (plan[field] === before[field]) continue
    for (const copy of copies[field])
      if ((sent.cover[copy] ?? '') === (before[field] ?? '')) sent.cover[copy] = plan[field]
  }
  // The steps print the book's name, or the header, as the title.
  for (const title of ['title', 'innerTitle'] as const) {
    const old = before.cover[title]
    const field = (['planName', 'header'] as const).find(name => before[name] === old)
    if (field && sent.cover[title] === old) sent.cover[title] = plan[field]
  }
  return sent
}
