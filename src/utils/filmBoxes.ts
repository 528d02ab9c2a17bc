import { textAt, viewOf } from './photoNotes'

/** From one byte of a film to before another. */
export interface Part {
  start: number
  end: number
}

/** Films consist of boxes, which may hold others. This is what one holds. */
export interface Box extends Part {
  kind: string
  /** Where its kind stands. */
  label: number
}

/** No box about a film holds so many others. */
const MOST = 100

/** The box that begins at `at`, by its first 16 bytes. What holds it ends at `end`. */
export function boxAt(at: number, end: number, bytes: Uint8Array): Box {
  const head = viewOf(bytes)
  const isLong = head.getUint32(0) === 1 && bytes.length === 16
  const length = isLong ? head.getUint32(8) * 2 ** 32 + head.getUint32(12) : head.getUint32(0)
  const start = at + (isLong ? 16 : 8)
  // The last one may leave its length open. After a broken one, no player finds the next.
  const next = at + length < start ? end : Math.min(at + length, end)
  return { kind: textAt(bytes, 4, 4), label: at + 4, start, end: next }
}

export function* boxesIn(bytes: Uint8Array, { start, end }: Part): Generator<Box> {
  for (let at = start, count = 0; at + 8 <= end && count < MOST; count++) {
    const box = boxAt(at, end, bytes.subarray(at, Math.min(at + 16, end)))
    yield box
    at = box.end
  }
}

/** What lies in a box in one of the first kind, there in one of the second kind, and so on. */
export function find(bytes: Uint8Array, box: Part, ...kinds: string[]): Uint8Array {
  const [kind, ...others] = kinds
  if (!kind) return bytes.subarray(box.start, box.end)
  for (const inner of boxesIn(bytes, box)) if (inner.kind === kind) return find(bytes, inner, ...others)
  return new Uint8Array()
}

/**
 * What a track plays lies elsewhere in the film, in chunks of some samples each. Its lists tell how long the samples are, how many
 * a chunk has, and where that begins: in one number or in two.
 */
export function* chunksOf(bytes: Uint8Array, track: Part): Generator<Part> {
  const numbersIn = (list: string) => {
    const view = viewOf(find(bytes, track, 'mdia', 'minf', 'stbl', list))
    return new Uint32Array(Math.floor(view.byteLength / 4)).map((_, i) => view.getUint32(i * 4))
  }
  const sizes = numbersIn('stsz')
  const runs = numbersIn('stsc')
  const places = numbersIn('stco')
  const longPlaces = numbersIn('co64')
  const [, common = 0, samples = 0] = sizes
  const count = Math.max(places.length - 2, longPlaces.length / 2 - 1)
  for (let chunk = 0, run = 2, sample = 0; chunk < count; chunk++) {
    const start = places[chunk + 2] ?? longPlaces[2 * chunk + 2]! * 2 ** 32 + longPlaces[2 * chunk + 3]!
    if (runs[run + 3]! <= chunk + 1) run += 3
    const next = Math.min(sample + (runs[run + 1] ?? 0), samples)
    let end = start + common * (next - sample)
    if (!common) for (const size of sizes.subarray(3 + sample, 3 + next)) end += size
    yield { start, end }
    sample = next
  }
}

/** The same parts from the film's end to its beginning. Those that meet become one. */
export function joined(parts: Part[]): Part[] {
  const all: Part[] = []
  for (const part of parts.sort((a, b) => b.end - a.end)) {
    const last = all.at(-1)
    if (last && part.end >= last.start) last.start = Math.min(last.start, part.start)
    else all.push(part)
  }
  return all
}
