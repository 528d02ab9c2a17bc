import { expect, test } from 'vitest'
import type { BookPlan } from '@/types/book'
import type { EssayChapter } from './contents'
import { numeral } from '../base/numerals'
import { layOut } from './pages'

const plan = {
  header: '谱',
  volume: '',
  hall: '',
  config: { format: { formatId: 8, binding: 2, direction: 0, pageSize: 1 } },
  cover: { type: 1, innerType: 1, showCover: 1, showInnerPage: 1 },
} as BookPlan
const essay = (title: string, fields: Partial<EssayChapter> = {}): EssayChapter => ({
  kind: 'essay',
  title,
  text: '字'.repeat(900),
  upright: false,
  ...fields,
})

test('the catalog names the leaves on which chapters begin, as they are numbered there', () => {
  const titles = Array.from({ length: 13 }, (_, i) => `第${i}篇`)
  const book = layOut(
    plan,
    titles.map(title => essay(title)),
    'open',
  )
  const textsOf = (page: number) => book.page(page).marks.flatMap(mark => ('text' in mark ? [mark.text] : []))
  const catalog = [2, 3].flatMap(textsOf)
  expect(book.indexPageCount).toBe(4)
  for (const { title, pageIndex } of book.index) {
    const leaf = Number(catalog[catalog.indexOf(title) + 1])
    const page = textsOf(book.indexPageCount + pageIndex - 1)
    expect(page).toContain(title)
    expect(page).toContain(numeral(leaf))
  }
})

test('columns keep parentheses, and the names of books in angle brackets', () => {
  const text = '按<漳州府志>(卷三)。'
  const textOf = (upright: boolean) => {
    const { page } = layOut(plan, [essay('序', { text, upright })], 'open')
    return page(3).marks.flatMap(mark => ('text' in mark ? [mark.text] : []))
  }
  expect(textOf(true)).toContain('按〈漳州府志〉（卷三）')
  expect(textOf(false)).toContain(text)
})

test('a picture stands on a page before its essay', () => {
  const { index, page } = layOut(plan, [essay('像赞', { picture: 'a.jpg' }), essay('序')], 'open')
  expect(page(3).marks).toContainEqual(expect.objectContaining({ picture: 'a.jpg' }))
  expect(index[1]!.pageIndex).toBeGreaterThan(2)
})
