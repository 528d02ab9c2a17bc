import { randomBytes } from 'node:crypto'
import type { UploadedPicture } from '@/types/user'
import { keepUpload } from './keeping'
import { dropNotes } from './notes'
import { notSaved, refuse, Refusal, sentRecords, type Call, type SentFile } from './operations'
import { sizeOf } from './pictures'
import { contentOf, type Content } from './storage'
import { isUpload } from './uploadNames'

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

/** Lets `store` write an upload, and tells its sender where that fails, as on a full disk. */
async function stored(log: Call['log'], store: () => Promise<void>) {
  try {
    await store()
  } catch (error) {
    if (error instanceof Refusal) throw error
    log(`an upload is not stored: ${error}`)
    notSaved()
  }
}

/** Takes in a file as it comes, under a name of the server's own. */
export async function receiveFile(
  { uploads, log }: Pick<Call, 'uploads' | 'log'>,
  { name, type }: Pick<SentFile, 'name' | 'type'>,
  content: AsyncIterable<Uint8Array>,
): Promise<SentFile> {
  const ending = /\.(\w{1,5})$/.exec(name)?.[1]?.toLowerCase()
  const known = ending && types[ending] ? ending : Object.keys(types).find(key => types[key] === type)
  const place = `${randomBytes(12).toString('hex')}.${known ?? 'bin'}`
  await stored(log, () => uploads.receive(place, content))
  return { name, type, place, size: uploads.open(place)!.size, isKept: false }
}

/**
 * A phone needs four bytes for each px of a picture that it shows, however short the file is. An old genealogy's open pages, scanned
 * with 600 dots per inch, have 73 million.
 */
const MOST_PX = 75_000_000

/** Keeps a file that came with the call, and gives its address. */
export async function saveFile(call: Call, file = call.files[0]): Promise<string> {
  if (!file?.size) refuse('没有收到文件')
  const { db, uploads, log, signal, afterwards } = call
  await stored(log, () => dropNotes(uploads, file.place, signal))
  const size = await sizeOf((await uploads.blob(file.place))!)
  if (size && size.width * size.height > MOST_PX) refuse('图片的尺寸过大，许多手机无法显示，请缩小后重新上传')
  afterwards.push(() => {
    keepUpload(db, file.place)
    file.isKept = true
  })
  return `/uploads/${file.place}`
}

/**
 * The address of a picture or film as it was sent: an upload, one of the app's pictures, or what the record has already. One
 * that lies elsewhere would tell its owner who looks at it, and when.
 */
export function sentFile(
  { origin, uploads }: Pick<Call, 'origin' | 'uploads'>,
  address: unknown,
  known: unknown[] = [],
): string {
  const text = String(address ?? '')
  const path = text.startsWith(`${origin}/`) ? text.slice(origin.length) : text
  // Browsers walk up at two dots.
  const isOwn = /^\/(uploads|images)\/(?!.*\.\.)[\w./-]{1,200}$/.test(path)
  // A form may be sent long after its picture was.
  const name = path.slice('/uploads/'.length)
  const isGone = isUpload(name) && !uploads.has(name)
  if (!path || (isOwn && !isGone) || known.includes(path)) return path
  return refuse(isOwn ? '图片或视频已过期，请重新上传' : '图片地址无效，请重新上传')
}

/** How many pictures a form takes. */
export const MOST_PICTURES = 9

/** The pictures that came with a form, without anything that came with them. */
export const sentPictures = (call: Call, list: unknown): UploadedPicture[] =>
  sentRecords<UploadedPicture>(list)
    .slice(0, MOST_PICTURES)
    .map(({ path }) => ({ path: sentFile(call, path) }))
    .filter(({ path }) => path)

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
  const content = isUpload(name) ? call.uploads.open(name) : undefined
  return content ? give(call, content, name.split('.')[1]!) : new Response('not found', { status: 404 })
}
