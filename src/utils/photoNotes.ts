/**
 * Photos without what phones note in them: place, device, owner. The picture stays as it is, byte for byte, with its colours and
 * the way it is turned.
 */

export const textAt = (bytes: Uint8Array, at: number, length: number) =>
  String.fromCharCode(...bytes.subarray(at, at + length))

export const viewOf = ({ buffer, byteOffset, byteLength }: Uint8Array) =>
  new DataView(buffer, byteOffset, byteLength)

/** Notes with a single entry, which says how the picture is turned. */
// prettier-ignore
const TURN_ONLY = [0x4d, 0x4d, 0, 42, 0, 0, 0, 8, 0, 1, 1, 0x12, 0, 3, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0, 0]
const TURN_AT = 19

/** What remains of a photo's notes: how it is turned, or nothing when it stands upright. */
function turnIn(notes: Uint8Array): Uint8Array | undefined {
  // As short as that, they are broken. So what remains is never longer than what was there.
  if (notes.length < TURN_ONLY.length) return undefined
  const view = viewOf(notes)
  const little = textAt(notes, 0, 2) === 'II'
  const start = view.getUint32(4, little)
  const count = start + 2 <= notes.length ? view.getUint16(start, little) : 0
  for (let i = 0, at = start + 2; i < count && at + 12 <= notes.length; i++, at += 12) {
    if (view.getUint16(at, little) !== 0x112) continue
    // Browsers heed nothing but a single short number.
    if (view.getUint16(at + 2, little) !== 3 || view.getUint32(at + 4, little) !== 1) return undefined
    const turn = view.getUint16(at + 8, little)
    return turn > 1 && turn < 9 ? Uint8Array.from(TURN_ONLY).fill(turn, TURN_AT, TURN_AT + 1) : undefined
  }
  return undefined
}

const bytesOf = (text: string) => Uint8Array.from(text, letter => letter.charCodeAt(0))

/** No photo has so many parts. In one that does, the server would search for long. */
const MOST_PARTS = 100_000

/** Where a JPEG's picture ends. Bytes that an old disk has spoilt may look like any other mark, with more of the picture behind. */
function pictureEnd(photo: Uint8Array, start: number): number {
  for (let at = start; at < photo.length; at++) if (photo[at] === 0xff && photo[at + 1] === 0xd9) return at
  return photo.length
}

/** What follows the picture goes, too: phones append a film there, with a place of its own. */
function* jpegParts(photo: Uint8Array): Generator<Uint8Array> {
  yield photo.subarray(0, 2)
  let isTurnKnown = false
  // Programs forgive what lies between two parts.
  for (let at = 2, parts = 0; (at = photo.indexOf(0xff, at)) >= 0 && parts < MOST_PARTS; parts++) {
    while (photo[at + 1] === 0xff) at++
    const kind = photo[at + 1]!
    if (kind === 0xd9) {
      yield photo.subarray(at, at + 2)
      return
    }
    // These stand alone, and mean nothing here.
    if (kind < 2 || (kind >= 0xd0 && kind <= 0xd8)) {
      at += 2
      continue
    }
    let end = at + 2 + ((photo[at + 2]! << 8) | photo[at + 3]!)
    if (kind === 0xda) end = pictureEnd(photo, end)
    if (kind >= 0xc0 && kind <= 0xdf) {
      yield photo.subarray(at, end)
    } else if (kind >= 0xe0 && kind <= 0xef) {
      const name = textAt(photo, at + 4, 12)
      if (/^(JFIF\0|ICC_PROFILE\0|Adobe)/.test(name)) yield photo.subarray(at, end)
      else if (name.startsWith('Exif\0') && !isTurnKnown) {
        // Browsers heed the first notes alone. A program that has turned a picture may leave older ones behind its own.
        isTurnKnown = true
        const turn = turnIn(photo.subarray(at + 10, end))
        if (turn) {
          yield bytesOf(`\xff\xe1\0${String.fromCharCode(turn.length + 8)}Exif\0\0`)
          yield turn
        }
      }
    }
    at = end
  }
}

/** The sum that ends each part of a PNG. */
function checksum(bytes: Uint8Array): number {
  let sum = -1
  for (const byte of bytes) {
    sum ^= byte
    for (let bit = 0; bit < 8; bit++) sum = (sum >>> 1) ^ (sum & 1 && 0xedb88320)
  }
  return ~sum
}

function* pngParts(photo: Uint8Array): Generator<Uint8Array> {
  const view = viewOf(photo)
  yield photo.subarray(0, 8)
  for (let at = 8, parts = 0; at + 12 <= photo.length && parts < MOST_PARTS; parts++) {
    const end = at + 12 + view.getUint32(at)
    const kind = textAt(photo, at + 4, 4)
    const turn = kind === 'eXIf' && end <= photo.length && turnIn(photo.subarray(at + 8, end - 4))
    if (/^([A-Z]{4}|tRNS|gAMA|cHRM|sRGB|iCCP|cICP|sBIT|pHYs|acTL|fcTL|fdAT)$/.test(kind)) {
      yield photo.subarray(at, end)
    } else if (turn) {
      const part = new Uint8Array(12 + turn.length)
      part.set([0, 0, 0, turn.length, ...bytesOf(kind), ...turn])
      viewOf(part).setInt32(8 + turn.length, checksum(part.subarray(4, -4)))
      yield part
    }
    if (kind === 'IEND') return
    at = end
  }
}

function* webpParts(photo: Uint8Array): Generator<Uint8Array> {
  const view = viewOf(photo)
  yield photo.subarray(0, 12)
  for (let at = 12, parts = 0; at + 8 <= photo.length && parts < MOST_PARTS; parts++) {
    const size = view.getUint32(at + 4, true)
    const end = at + 8 + size + (size % 2)
    const kind = textAt(photo, at, 4)
    if (/^(VP8[ LX]|ALPH|ANIM|ANMF|ICCP)$/.test(kind)) yield photo.subarray(at, end)
    else if (kind === 'EXIF') {
      const start = textAt(photo, at + 8, 6) === 'Exif\0\0' ? at + 14 : at + 8
      const turn = turnIn(photo.subarray(start, end))
      if (turn) yield Uint8Array.of(...bytesOf(kind), turn.length, 0, 0, 0, ...turn)
    }
    at = end
  }
}

/** The head of a WebP tells its length, and which notes follow. */
function mendWebpHead(photo: Uint8Array) {
  viewOf(photo).setUint32(4, photo.length - 8, true)
  if (textAt(photo, 12, 4) !== 'VP8X') return
  // Notes lie behind the picture.
  const isTurned = textAt(photo, photo.length - TURN_ONLY.length - 8, 4) === 'EXIF'
  photo[20] = (photo[20]! & ~0x0c) | (isTurned ? 0x08 : 0)
}

const forms = [
  { name: /^\xff\xd8/, parts: jpegParts },
  { name: /^\x89PNG/, parts: pngParts },
  { name: /^RIFF.{4}WEBP/s, parts: webpParts, mendHead: mendWebpHead },
]

const formOf = (head: string) => forms.find(({ name }) => name.test(head))

/** By its first twelve bytes. */
export const isPhoto = (head: string) => !!formOf(head)

/** A photo without its notes, or nothing for another kind of file. */
export function photoWithoutNotes(photo: Uint8Array): Uint8Array<ArrayBuffer> | undefined {
  const form = formOf(textAt(photo, 0, 12))
  if (!form) return undefined
  const kept = new Uint8Array(photo.length)
  let size = 0
  for (const part of form.parts(photo)) {
    kept.set(part, size)
    size += part.length
  }
  form.mendHead?.(kept.subarray(0, size))
  return kept.subarray(0, size)
}
