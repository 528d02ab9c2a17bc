import { boxAt, boxesIn, chunksOf, find, joined, type Box, type Part } from './filmBoxes'
import { textAt } from './photoNotes'

/** Reads a file from one byte to before another. */
type Read = (start: number, end: number) => Promise<Uint8Array>

/** What is written over a part of a file. */
export interface Patch {
  at: number
  bytes: Uint8Array<ArrayBuffer>
}

/** The boxes that players need. Cameras put notes beside them, in boxes of many kinds. */
const NEEDED = /^(ftyp|styp|moov|moof|mdat|imda|sidx|mfra|pnot|PICT)$/
/** The notes about a film or one of its tracks, and room that may hold old ones. */
const NOTES = /^(udta|meta|meco|uuid|free|skip|gps )$/
/** Tracks in which cameras note from moment to moment where they are, and which camera it is. */
const HIDDEN = /^(meta|data|camm|ctbx|nrtm|psmd|priv)$/
const SUBTITLES = /^(text|sbtl|subt)$/
/** Drones tell it in subtitles: "GPS (113.2644, 23.1291, 18)", "$GPRMC,…" or "latitude: 23.1291 longitude: 113.2644". */
const PLACE = /GPS ?\([^)]*\d\.\d|[A-Z]{2}(RMC|GGA),|\d\.\d{4,}\D{1,30}\d+\.\d{4}/
/** How many subtitles are looked at. */
const MOST_READ = 20

/** What two hours of film have at most, even where each picture and each sound lies by itself. */
const MOST = { boxes: 10_000, chunks: 600_000, bytes: 2 ** 24 }
/** In bytes. Notes that lie close together are written over at once: a film may have hundreds of thousands. */
const BLOCK = 2 ** 16

const FREE = Uint8Array.from('free', letter => letter.charCodeAt(0))

/** By its first twelve bytes: newer photos consist of boxes, too. */
export const isBoxedPhoto = (head: string) => /^.{4}ftyp(he[iv]|mif|msf|av(i|c[is])|crx)/s.test(head)
const isFilm = (head: string) => /^.{4}(ftyp|moov|mdat|wide|free|skip)/s.test(head) && !isBoxedPhoto(head)

/** Whether a track is notes. It lies in the box of all that is told about the film. */
async function isHidden(track: Part, about: Uint8Array, read: Read): Promise<boolean> {
  const kind = textAt(find(about, track, 'mdia', 'hdlr'), 8, 4)
  if (!SUBTITLES.test(kind)) return HIDDEN.test(kind)
  let looked = 0
  let told = 0
  for (const { start, end } of chunksOf(about, track)) {
    const bytes = await read(start, Math.min(end, start + 2000))
    if (PLACE.test(textAt(bytes, 0, bytes.length))) told++
    if (++looked === MOST_READ) break
  }
  // Some may be empty, and others may tell where a grave lies.
  return told > looked / 3
}

/** Writes over parts that come in the order of `joined`. */
async function* emptied(parts: Part[], read: Read): AsyncGenerator<Patch> {
  while (parts.length) {
    const at = parts.at(-1)!.start
    const next = Math.min(at + BLOCK, parts[0]!.end)
    const before = await read(at, next)
    const bytes = before.slice()
    let length = 0
    do {
      const { start, end } = parts.pop()!
      length = Math.min(end, next) - at
      bytes.fill(0, start - at, length)
      if (end > next) parts.push({ start: next, end })
    } while (parts.length && parts.at(-1)!.start < next)
    if (bytes.some((byte, i) => byte !== before[i])) yield { at, bytes: bytes.subarray(0, length) }
  }
}

/**
 * Finds what phones note in a film: place, device, owner. The patches make free room of it, so that all else stays where it is.
 * They come from the film's beginning to its end, and none where there is nothing to take out, or for another kind of file.
 */
export async function* filmNotes(size: number, read: Read): AsyncGenerator<Patch> {
  if (!isFilm(textAt(await read(0, Math.min(size, 12)), 0, 12))) return
  const boxes: Box[] = []
  for (let at = 0; at + 8 <= size && boxes.length < MOST.boxes; at = boxes.at(-1)!.end)
    boxes.push(boxAt(at, size, await read(at, Math.min(at + 16, size))))
  const moov = boxes.find(({ kind }) => kind === 'moov')
  if (!moov || moov.end - moov.start > MOST.bytes) return

  // All about the film stands there. In the nineties it could be packed, but nobody noted places yet.
  const about = await read(moov.start, moov.end)
  const whole = { start: 0, end: about.length }
  if (!find(about, whole, 'trak').length) return
  const clean = about.slice()
  const isFragmented = find(about, whole, 'mvex').length > 0
  const shown: Part[] = []
  const hidden: Part[] = []
  let chunks = 0

  /** Adds where the samples of a track lie. With broken lists they may lie anywhere. */
  function collect(track: Part, parts: Part[]) {
    let end = 0
    for (const chunk of chunksOf(about, track)) {
      const isSound = chunk.start >= end && ++chunks <= MOST.chunks
      parts.push(isSound ? chunk : { start: 0, end: size })
      if (!isSound) return
      end = chunk.end
    }
  }

  async function cleanBox(box: Part) {
    for (const inner of boxesIn(about, box)) {
      const isTrack = box === whole && inner.kind === 'trak'
      const isNote = isTrack ? await isHidden(inner, about, read) : NOTES.test(inner.kind)
      if (isTrack) collect(inner, isNote ? hidden : shown)
      // In a fragment the pictures may begin where the track before them ends. Without that, no player finds them.
      if (isNote && !(isTrack && isFragmented)) {
        clean.set(FREE, inner.label)
        clean.fill(0, inner.start, inner.end)
      } else if (isTrack) await cleanBox(inner)
    }
  }
  await cleanBox(whole)

  // The film is gone through from its beginning to its end, and what is ahead becomes less.
  const shownAhead = joined(shown)
  const hiddenAhead = joined(hidden)

  /**
   * Whether a part is seen or heard. What looks like a box may be the rest of the pictures, since some recorders note a wrong
   * length for them. And some programs drop what a camera noted, but not the lists of where it lay.
   */
  function isShown({ start, end }: Part): boolean {
    while (shownAhead.length && shownAhead.at(-1)!.end <= start) shownAhead.pop()
    return shownAhead.length > 0 && shownAhead.at(-1)!.start < end
  }

  function hiddenIn(box: Part): Part[] {
    const parts: Part[] = []
    while (hiddenAhead.length && hiddenAhead.at(-1)!.start < box.end) {
      const { start, end } = hiddenAhead.pop()!
      if (start >= box.start && !isShown({ start, end })) parts.push({ start, end: Math.min(end, box.end) })
    }
    return parts.reverse()
  }

  // Some cameras append notes that have no box. Those can't be told from pictures in fragments, which no list names: where a recorder
  // has noted a wrong length, any words in them look like a box.
  for (const box of boxes) {
    if (box === moov) {
      if (clean.some((byte, i) => byte !== about[i])) yield { at: moov.start, bytes: clean }
    } else if (box.kind === 'mdat') {
      yield* emptied(hiddenIn(box), read)
    } else if ((isFragmented ? NOTES.test(box.kind) : !NEEDED.test(box.kind)) && !isShown(box)) {
      if (box.kind !== 'free') yield { at: box.label, bytes: FREE }
      yield* emptied([box], read)
    }
  }
}
