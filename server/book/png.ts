import { promisify } from 'node:util'
import { deflate, inflate } from 'node:zlib'

const unpack = promisify(inflate)
const pack = promisify(deflate)

/** Samples in a pixel, by the kind of colours. */
const SAMPLES: Record<number, number> = { 0: 1, 2: 3, 3: 1, 4: 2, 6: 4 }
const PALETTE = 3
const ALPHA = 4
/** In bytes. No photo has as many, and one that says so may be made to fill the memory. */
const MOST = 2 ** 27

/** A picture as printers' files hold it. They know how JPEGs and the rows of a PNG are packed. */
export interface PictureData {
  /** The entries of the picture's dictionary. */
  look: string
  data: Uint8Array
  /** How much of the paper each pixel covers, where some let it through. */
  cover?: PictureData
}

function partsOf(file: Buffer) {
  const parts: Record<string, Buffer[]> = {}
  for (let at = 8; at + 12 <= file.length;) {
    const length = file.readUInt32BE(at)
    const name = file.toString('latin1', at + 4, at + 8)
    ;(parts[name] ??= []).push(file.subarray(at + 8, at + 8 + length))
    at += 12 + length
  }
  return parts
}

/** The picture of a PNG; nothing where it is broken, or interlaced, as neither phones nor scanners make them. */
export async function pngData(bytes: Uint8Array): Promise<PictureData | undefined> {
  const { IHDR, PLTE, tRNS, IDAT } = partsOf(Buffer.from(bytes.buffer, bytes.byteOffset, bytes.length))
  const head = IHDR?.[0]
  if (head?.length !== 13 || !IDAT || head[12]) return undefined
  const [width, height, bits, kind] = [head.readUInt32BE(0), head.readUInt32BE(4), head[8]!, head[9]!]
  const samples = SAMPLES[kind]
  if (!samples) return undefined
  const lookOf = (count: number, space: string) =>
    `/ColorSpace ${space} /BitsPerComponent ${bits} /Filter /FlateDecode ` +
    `/DecodeParms <</Predictor 15 /Colors ${count} /BitsPerComponent ${bits} /Columns ${width}>>`
  const data = Buffer.concat(IDAT)

  if (kind === PALETTE) {
    const colours = PLTE?.[0]
    if (!colours) return undefined
    const clear = tRNS?.[0]?.indexOf(0) ?? -1
    const mask = clear < 0 ? '' : ` /Mask [${clear} ${clear}]`
    const space = `[/Indexed /DeviceRGB ${colours.length / 3 - 1} <${colours.toString('hex')}>]`
    return { look: lookOf(1, space) + mask, data }
  }
  const inks = samples - (kind & ALPHA ? 1 : 0)
  const look = lookOf(inks, inks === 1 ? '/DeviceGray' : '/DeviceRGB')
  if (inks === samples) return { look, data }

  // Rows note how a sample differs from the same one of a neighbour, so colours and cover can be parted as they are.
  const [ink, pixel] = [inks, samples].map(count => (count * bits) / 8) as [number, number]
  const row = 1 + width * pixel
  if (row * height > MOST) return undefined
  const all = await unpack(data, { maxOutputLength: row * height }).catch(() => undefined)
  if (all?.length !== row * height) return undefined
  const colours = Buffer.alloc((1 + width * ink) * height)
  const cover = Buffer.alloc((1 + width * (pixel - ink)) * height)
  for (let at = 0, c = 0, a = 0; at < all.length;) {
    const end = at + row
    colours[c++] = cover[a++] = all[at++]!
    while (at < end) {
      for (let i = 0; i < ink; i++) colours[c++] = all[at++]!
      for (let i = ink; i < pixel; i++) cover[a++] = all[at++]!
    }
  }
  return {
    look,
    data: await pack(colours),
    cover: { look: lookOf(1, '/DeviceGray'), data: await pack(cover) },
  }
}
