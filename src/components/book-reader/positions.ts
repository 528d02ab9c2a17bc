/** 0 a book that opens on the left, 1 one that opens on the right: its first page lies rightmost. */
export type Direction = 0 | 1

/** Where a page lies among the pictures from left to right. Pages count from 1, positions from 0. */
export const positionOf = (page: number, count: number, direction: Direction) =>
  direction ? count - page : page - 1

/** The page that lies at a position. */
export const pageAt = (position: number, count: number, direction: Direction) =>
  direction ? count - position : position + 1

/** The page that somebody typed: a whole number, or 0 for anything else. */
export const typedPage = (text: string | number) => {
  const typed = String(text).trim()
  return /^\d{1,6}$/.test(typed) ? Number(typed) : 0
}

/**
 * The list positions that three places show which follow each other in a ring, when one of them shows `position`.
 * However long a book is, no more than three of its pages are drawn.
 */
export function ringAround(place: number, position: number, length: number): [number, number, number] {
  const ring: [number, number, number] = [0, 0, 0]
  if (!length) return ring
  ring[place] = position
  ring[(place + 1) % 3] = (position + 1) % length
  ring[(place + 2) % 3] = (position + length - 1) % length
  return ring
}
