import type { LibraryPages } from '@/types/seekRoot'

/** The addresses of a volume's pages, empty where they are yet to come, and how many the server gives at once. */
export interface Scans {
  list: string[]
  size: number
}

/** The batch, counted from 1, that holds the page at a position. */
export const batchOf = (position: number, size: number) => Math.floor(position / size) + 1

/** Puts a batch in its place. The server says how large its batches are, whatever was asked for. */
export function addBatch(
  { list }: Scans,
  batch: number,
  { list: added, total, pageSize }: LibraryPages,
): Scans {
  const size = pageSize || (added?.length ?? 0)
  const start = (batch - 1) * size
  return {
    size,
    list: Array.from({ length: total }, (_, i) => added?.[i - start] ?? list[i] ?? ''),
  }
}
