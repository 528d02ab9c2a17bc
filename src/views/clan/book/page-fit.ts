import type { CSSProperties } from 'vue'
import type { BookPreview } from '@/types/book'

type Trim = Pick<BookPreview, 'width' | 'height' | 'paddingLeft' | 'paddingRight' | 'cut' | 'fullSize'>

/** Lays a page out so that its printed part spans the window: the margin at the book's back lies outside. */
export function pageFit(book: Trim, page: number, window: number): CSSProperties {
  const { width, height, paddingLeft, paddingRight, cut, fullSize } = book
  const n = page - 1
  const isWhole = fullSize?.includes(n)
  const isLeft = !isWhole && ((cut === 1 && n % 2 === 1) || (cut === 2 && n % 2 === 0))
  const margin = isWhole ? 0 : isLeft ? paddingLeft : paddingRight
  const scale = window / (width - margin)
  return {
    width: `${Math.ceil(width * scale)}px`,
    height: `${Math.ceil(height * scale)}px`,
    marginLeft: isLeft ? `${-Math.ceil(paddingLeft * scale)}px` : undefined,
  }
}

/** The chapter that a page belongs to; a page before all of them counts to the first. */
export function chapterAt(
  { index, indexPageCount }: Pick<BookPreview, 'index' | 'indexPageCount'>,
  page: number,
) {
  return Math.max(
    (index ?? []).findLastIndex(({ pageIndex }) => pageIndex + indexPageCount <= page),
    0,
  )
}
