import { randomBytes } from 'node:crypto'
import { disableTypes, imageSize, types as knownImages } from 'image-size'
import type { UploadedPicture } from '@/types/user'
import { notSaved, refuse, sentRecords, type Call } from './operations'
import { contentOf, type Content } from './storage'

/** Files are given back as these types. Any other is downloaded, never shown as a page. */
const types: Record<string, string> = {
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  png: 'image/png',
  gif: 'image/gif',
  webp: 'image/webp',
  bmp: 'image/bmp',
  ico: 'image/x-icon',
  mp4: 'video/mp4',
  webm: 'video/webm',
  mov: 'video/quicktime',
  mp3: 'audio/mpeg',
  wav: 'audio/wav',
  pdf: 'application/pdf',
}

/** Stores an uploaded file under a name of the server's own and gives its address. */
export async function saveFile(call: Call, file = call.files[0]): Promise<string> {
  if (!file?.size) refuse('没有收到文件')
  const ending = /\.(\w{1,5})$/.exec(file.name)?.[1]?.toLowerCase()
  const known = ending && types[ending] ? ending : Object.keys(types).find(key => types[key] === file.type)
  const name = `${randomBytes(12).toString('hex')}.${known ?? 'bin'}`
  const content = new Uint8Array(await file.arrayBuffer())
  try {
    call.uploads.write(name, content)
  } catch (error) {
    call.log(`an upload is not stored: ${error}`)
    notSaved()
  }
  return `/uploads/${name}`
}

/**
 * The address of a picture or film as it was sent: an upload, one of the app's pictures, or what the record has already. One
 * that lies elsewhere would tell its owner who looks at it, and when.
 */
export function sentFile({ origin }: Pick<Call, 'origin'>, address: unknown, known: unknown[] = []): string {
  const text = String(address ?? '')
  const path = text.startsWith(`${origin}/`) ? text.slice(origin.length) : text
  // Browsers walk up at two dots.
  return !path || /^\/(uploads|images)\/(?!.*\.\.)[\w./-]{1,200}$/.test(path) || known.includes(path)
    ? path
    : refuse('图片地址无效，请重新上传')
}

/** How many pictures a form takes. */
export const MOST_PICTURES = 9

/** The pictures that came with a form, without anything that came with them. */
export const sentPictures = (call: Call, list: unknown): UploadedPicture[] =>
  sentRecords<UploadedPicture>(list)
    .slice(0, MOST_PICTURES)
    .map(({ path }) => ({ path: sentFile(call, path) }))
    .filter(({ path }) => path)

// Browsers can't show the others, and some of them take minutes to measure.
disableTypes(knownImages.filter(type => !types[type]))
/** A picture's size stands among its first bytes. */
const HEAD = 4 * 2 ** 20

/** How large a picture is when it is shown; phones store upright photos lying, with a mark to turn them. */
export async function pictureSize(file: File): Promise<{ width: number; height: number }> {
  try {
    const head = new Uint8Array(await file.slice(0, HEAD).arrayBuffer())
    const { width, height, orientation = 1 } = imageSize(head)
    return orientation > 4 ? { width: height, height: width } : { width, height }
  } catch {
    return refuse('这个文件不是可以显示的图片，请更换')
  }
}

/** Which bytes of a file a call asks for, from the first to before the last; nothing when it wants all. */
function rangeOf({ range }: Call, size: number): [start: number, end: number] | undefined {
  const [, first, last] = /^bytes=(\d*)-(\d*)$/.exec(range) ?? []
  if (first) return [Number(first), last ? Math.min(Number(last) + 1, size) : size]
  // Without a first byte it is about the last ones, as in `bytes=-500`.
  return last ? [Math.max(size - Number(last), 0), size] : undefined
}

/** Answers with a file, or with the part of it that is asked for. */
function give(call: Call, { size, part }: Content, ending: string) {
  const range = rangeOf(call, size)
  const [start, end] = range ?? [0, size]
  if (range && start >= end)
    return new Response(null, { status: 416, headers: { 'Content-Range': `bytes */${size}` } })
  return new Response(part(start, end), {
    status: range ? 206 : 200,
    headers: {
      'Content-Type': types[ending] ?? 'application/octet-stream',
      'Content-Length': String(end - start),
      // The files of a book are drawn anew at the same address.
      'Cache-Control': ending === 'pdf' ? 'no-cache' : 'max-age=31536000, immutable',
      'X-Content-Type-Options': 'nosniff',
      'Accept-Ranges': 'bytes',
      ...(range && { 'Content-Range': `bytes ${start}-${end - 1}/${size}` }),
    },
  })
}

export const giveContent = (call: Call, bytes: Uint8Array, ending: string) =>
  give(call, contentOf(bytes), ending)

export function giveFile(call: Call) {
  const name = call.text('name')
  const content = /^[0-9a-f]{24}\.\w+$/.test(name) ? call.uploads.open(name) : undefined
  return content ? give(call, content, name.split('.')[1]!) : new Response('not found', { status: 404 })
}
