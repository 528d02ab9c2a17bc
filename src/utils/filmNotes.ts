import { textAt, viewOf } from './photoNotes'

/** Reads a file from one byte to before another. */
type Read = (start: number, end: number) => Promise<Uint8Array>

/** What is written over a part of a file. */
export interface Patch {
  at: number
  bytes: Uint8Array<ArrayBuffer>
}

/** Films consist of boxes, which may hold others. */
interface Box {
  kind: string
  /** Where its kind stands. */
  label: number
  start: number
  end: number
}

/** The boxes that a film needs. All else is notes, or room that may hold old ones. */
const needed: Record<string, RegExp> = {
  film: /^(ftyp|styp|moov|moof|mdat|sidx|mfra)$/,
  moov: /^(mvhd|trak|mvex|iods)$/,
  trak: /^(tkhd|mdia|edts|tref|tapt)$/,
}
/** Tracks that are seen, heard or read. In others, cameras note where they are from moment to moment. */
const SHOWN = /^(vide|soun|text|sbtl|subt|clcp)$/

const FREE = Uint8Array.from('free', letter => letter.charCodeAt(0))
const ZEROS = new Uint8Array(2 ** 16)
/** No film has more boxes, and none of its lists takes more bytes. */
const MOST = { boxes: 100_000, bytes: 2 ** 24 }

/** By its first twelve bytes: newer photos consist of boxes, too. */
export const isBoxedPhoto = (head: string) => /^.{4}ftyp(he[iv]|mif|msf|avi)/s.test(head)
const isFilm = (head: string) => /^.{4}(ftyp|moov|mdat|wide|free|skip)/s.test(head) && !isBoxedPhoto(head)

/**
 * Finds what phones note in a film: place, device, owner. The patches make free room of it, so that all else stays where it is.
 * They come in any order, and none where there is nothing to take out, or for another kind of file.
 */
export async function* filmNotes(size: number, read: Read): AsyncGenerator<Patch> {
  let boxes = 0
  /** How many bytes may still be written: the lists of a broken film may name one place again and again. */
  let left = size

  async function* boxesIn({ start, end }: { start: number; end: number }): AsyncGenerator<Box> {
    for (let at = start; at + 8 <= end && boxes < MOST.boxes; boxes++) {
      const bytes = await read(at, Math.min(at + 16, end))
      const head = viewOf(bytes)
      const isLong = head.getUint32(0) === 1 && bytes.length === 16
      const length = isLong ? head.getUint32(8) * 2 ** 32 + head.getUint32(12) : head.getUint32(0)
      const inner = at + (isLong ? 16 : 8)
      // The last one may leave its length open. After a broken one, no player finds the next.
      const next = at + length < inner ? end : Math.min(at + length, end)
      yield { kind: textAt(bytes, 4, 4), label: at + 4, start: inner, end: next }
      at = next
    }
  }

  async function find(box: Box, ...path: string[]): Promise<Box | undefined> {
    const [kind, ...rest] = path
    if (!kind) return box
    for await (const inner of boxesIn(box)) if (inner.kind === kind) return find(inner, ...rest)
    return undefined
  }

  /** The numbers that a box lists. */
  async function numbersIn(box: Box, kind: string): Promise<number[]> {
    const list = await find(box, 'mdia', 'minf', 'stbl', kind)
    if (!list || list.end - list.start > MOST.bytes) return []
    const view = viewOf(await read(list.start, list.end))
    return Array.from({ length: Math.floor(view.byteLength / 4) }, (_, i) => view.getUint32(i * 4))
  }

  async function* erase(start: number, end: number): AsyncGenerator<Patch> {
    for (let at = start; at < Math.min(end, size) && left > 0; at += ZEROS.length) {
      const bytes = ZEROS.subarray(0, Math.min(end, size) - at)
      left -= bytes.length
      if ((await read(at, at + bytes.length)).some(Boolean)) yield { at, bytes }
    }
  }

  /** What a track plays lies elsewhere in the film, in chunks of some samples each. */
  async function* eraseSamples(track: Box): AsyncGenerator<Patch> {
    const [, common = 0, , ...sizes] = await numbersIn(track, 'stsz')
    const [, , ...runs] = await numbersIn(track, 'stsc')
    const [, , ...places] = await numbersIn(track, 'stco')
    const [, , ...longPlaces] = await numbersIn(track, 'co64')
    for (let i = 0; i < longPlaces.length; i += 2) places.push(longPlaces[i]! * 2 ** 32 + longPlaces[i + 1]!)
    let run = 0
    let sample = 0
    for (const [chunk, at] of places.entries()) {
      if (runs[run + 3]! <= chunk + 1) run += 3
      const samples = runs[run + 1] ?? 0
      let length = common * samples
      if (!common) for (const size of sizes.slice(sample, (sample += samples))) length += size
      yield* erase(at, at + length)
    }
  }

  async function isShown(track: Box): Promise<boolean> {
    const handler = await find(track, 'mdia', 'hdlr')
    return !!handler && SHOWN.test(textAt(await read(handler.start + 8, handler.start + 12), 0, 4))
  }

  async function* notesIn(box: { start: number; end: number }, kind: string): AsyncGenerator<Patch> {
    for await (const inner of boxesIn(box)) {
      const isHiddenTrack = inner.kind === 'trak' && !(await isShown(inner))
      if (isHiddenTrack) yield* eraseSamples(inner)
      if (isHiddenTrack || !needed[kind]!.test(inner.kind)) {
        if (inner.kind !== 'free') yield { at: inner.label, bytes: FREE }
        yield* erase(inner.start, inner.end)
      } else if (needed[inner.kind]) {
        yield* notesIn(inner, inner.kind)
      }
    }
  }

  if (isFilm(textAt(await read(0, Math.min(size, 12)), 0, 12)))
    yield* notesIn({ start: 0, end: size }, 'film')
}
