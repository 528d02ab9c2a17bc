import type { Id, PageQuery, SentList } from './common'
import type { PaymentChoice } from './wallet'

export interface EbookQuery extends PageQuery {
  name?: string
}

export interface EbookRow {
  id: number
  name: string
  cover: string
  /** 0 to 10. */
  score: number
  scoreNumber: number
  introduction: string
  /** 1 for a book of the web reader. */
  bookType: number
}

/** An e-book with what the user has done with it. */
export interface EbookRecord extends EbookRow {
  author: string
  /** In yuan; a free book has none. */
  price?: number | null
  isBuy: boolean
  isShelf: boolean
  isScore: boolean
  myScore: number
  chapterCount: number
  lastReadChapter?: number | null
  /** Scroll offset in that chapter, in px. */
  lastReadPosition?: number
}

/** A node of the table of contents: a group has children, a chapter none. */
export interface EbookCatalogNode {
  id: number
  name: string
  children: SentList<EbookCatalogNode>
  /** Can be read without buying the book. */
  isFree: boolean
}

export interface EbookChapter {
  id: number
  name: string
  /** Markup from the server. */
  details: string
  prevId?: number | null
  nextId?: number | null
}

export interface ReadingPosition {
  bookId: Id
  chapterId: Id
  /** Scroll offset in whole px. */
  position: number
}

export interface EbookScore {
  bookId: Id
  fraction: number
}

export interface EbookShelfEntry {
  bookId: number
  name: string
  author: string
  cover: string
  /** Per cent read. */
  progress: number
  isNew: 0 | 1
  bookType: number
}

export interface EbookOrder extends PaymentChoice {
  bookId: Id
}
