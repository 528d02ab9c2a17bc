import { ChapterType, type BookChapter, type BookPlan, type PdfType } from '@/types/book'
import type { Whole } from '@/types/common'
import { cycleName } from '../base/calendar'
import type { Database } from '../base/records'
import { sampleMember } from './members'
import { addYears, yearsSince } from './years'

/** The day of publication for samples that show how a book waits for it. */
export const FAR = Date.parse('2099-01-01')

const lineage = (db: Database, name: string, takeGeneration: string, uniqueId: number): BookChapter => ({
  type: ChapterType.descendants,
  groupId: 1,
  uniqueId,
  takeGeneration,
  title: `${name}派下`,
  firstMemberId: sampleMember(db, name),
})
const essay = (articleId: number, title: string, uniqueId: number): BookChapter => ({
  type: ChapterType.essay,
  groupId: 1,
  uniqueId,
  takeGeneration: '0',
  title,
  articleId,
  extData: { layout: null },
})

type Texts = Pick<BookPlan, 'planName' | 'header' | 'volume' | 'hall' | 'editor' | 'editDate'>

/** The texts of a book on its cover and its title page. */
const coverTexts = ({ planName, volume, hall, editor, editDate }: Texts) => ({
  title: planName,
  volume,
  hall,
  editor,
  editDate,
  innerTitle: planName,
  innerVolume: volume,
  innerHall: hall,
  mainEditor: editor,
  innerEditDate: editDate,
})

/** Editions and the plan move on together, on the day of the latest one, so that their order stays. */
const yearsPassed = () => yearsSince('2026-12-20 20:17')

/** The sample family's plan: its second volume is being made. */
export function samplePlan(db: Database, fields: Partial<Whole<BookPlan>> = {}): Whole<BookPlan> {
  const texts: Texts = {
    planName: '颍川陈氏族谱',
    header: '陈氏族谱',
    volume: '卷二',
    hall: '颍川堂',
    editor: '陈文渊',
    editDate: `${cycleName(2026 + yearsPassed())}年冬至`,
    ...fields,
  }
  return {
    projectId: 1,
    clanId: 1,
    ...texts,
    formatId: 1,
    config: { format: { formatId: 1, binding: 1, direction: 1, pageSize: 0 } },
    cover: { type: 1, innerType: 1, showCover: 1, showInnerPage: 1, ...coverTexts(texts) },
    details: [essay(1, '重修族谱序', -1), essay(2, '家训十则', -2), lineage(db, '陈世福', '0', -3)],
    ...fields,
  }
}

interface SampleEdition {
  createTime: string
  plan: Whole<BookPlan>
  publishAt?: number
  bought?: Partial<Record<PdfType, number>>
  failure?: string
}

/** Editions in every state, the newest last, one of them a hardcover that opens on the left. */
export function sampleEditions(db: Database): SampleEdition[] {
  const whole = [
    essay(1, '重修族谱序', -1),
    essay(3, '颍川衍派述略', -2),
    essay(2, '家训十则', -3),
    lineage(db, '陈文远', '0', -4),
  ]
  const modern: Partial<Whole<BookPlan>> = {
    formatId: 8,
    config: { format: { formatId: 8, binding: 2, direction: 0, pageSize: 2 } },
    volume: '现代卷',
  }
  const cover = (plan: Whole<BookPlan>) => ({ ...plan, cover: { ...plan.cover, type: 101, innerType: 2 } })
  const bought = { 1: 1, 2: 1 }
  const passed = yearsPassed()
  const editions: SampleEdition[] = [
    {
      createTime: '2026-04-05 09:12:00',
      plan: samplePlan(db, { volume: '卷一', editDate: `${cycleName(2026 + passed)}年清明`, details: whole }),
      publishAt: 1,
      bought,
    },
    {
      createTime: '2026-11-08 21:05:00',
      plan: samplePlan(db),
      failure: '世系中有两位族员互为父子，请核对后重新制作',
    },
    {
      createTime: '2026-11-09 19:42:00',
      plan: cover(samplePlan(db, modern)),
      publishAt: 1,
      bought: { 2: 1 },
    },
    { createTime: '2026-12-02 08:30:00', plan: samplePlan(db), publishAt: FAR, bought: { 2: 1 } },
    { createTime: '2026-12-20 20:16:00', plan: samplePlan(db) },
  ]
  return editions.map(edition => ({ ...edition, createTime: addYears(edition.createTime, passed) }))
}
