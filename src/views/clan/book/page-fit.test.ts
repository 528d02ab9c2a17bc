import { expect, test } from 'vitest'
import { chapterAt, pageFit } from './page-fit'

test('a page loses the margin at the back of the book, and covers are shown whole', () => {
  const book = { width: 800, height: 1200, paddingLeft: 50, paddingRight: 50, cut: 1, fullSize: [0] }
  expect(pageFit(book, 1, 375)).toMatchObject({ width: '375px', height: '563px', marginLeft: undefined })
  expect(pageFit(book, 2, 375)).toMatchObject({ width: '400px', marginLeft: '-25px' })
  expect(pageFit(book, 3, 375)).toMatchObject({ width: '400px', marginLeft: undefined })
  expect(pageFit({ ...book, cut: 2 }, 3, 375).marginLeft).toBe('-25px')
})

test('the catalog marks the chapter that is being read', () => {
  const index = [5, 12, 30].map(page => ({ title: '', pageIndex: page - 3 }))
  expect([3, 12, 29, 40].map(page => chapterAt({ index, indexPageCount: 3 }, page))).toEqual([0, 1, 1, 2])
  expect(chapterAt({ index: [], indexPageCount: 3 }, 4)).toBe(0)
})
