import { randomBytes } from 'node:crypto'
import { imageSize } from 'image-size'
import type { UploadedPicture } from '@/types/user'
import { refuse, sentRecords, type Call } from './operations'

/** What users may store, and how it is given back. Anything else is given as a download, never shown as a page. */
const types: Record<string, string> = {
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  png: 'image/png',
  gif: 'image/gif',
  webp: 'image/webp',
  bmp: 'image/bmp',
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
  call.uploads.write(name, new Uint8Array(await file.arrayBuffer()))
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
  return !path || /^\/(uploads|images)\/(?!.*\.\.)[\w./-]+$/.test(path) || known.includes(path)
    ? path
    : refuse('图片地址无效，请重新上传')
}

/** The pictures that came with a form, without anything that came with them. */
export const sentPictures = (call: Call, list: unknown): UploadedPicture[] =>
  sentRecords<UploadedPicture>(list)
    .map(({ path }) => ({ path: sentFile(call, path) }))
    .filter(({ path }) => path)

/** How large a picture is when it is shown; phones store upright photos lying, with a mark to turn them. */
export async function pictureSize(file: File): Promise<{ width: number; height: number }> {
  try {
    const { width, height, orientation = 1 } = imageSize(new Uint8Array(await file.arrayBuffer()))
    return orientation > 4 ? { width: height, height: width } : { width, height }
  } catch {
    return refuse('这个文件不是可以显示的图片，请更换')
  }
}

/** Answers with a file, or with the part of it that is asked for. */
export function giveContent({ range }: Call, content: Uint8Array, ending: string) {
  const headers = {
    'Content-Type': types[ending] ?? 'application/octet-stream',
    'Cache-Control': 'max-age=31536000, immutable',
    'X-Content-Type-Options': 'nosniff',
    'Accept-Ranges': 'bytes',
  }
  const [, first, last] = /^bytes=(\d+)-(\d*)$/.exec(range) ?? []
  const start = Number(first)
  if (!first || start >= content.length) return new Response(content as Uint8Array<ArrayBuffer>, { headers })
  const part = content.slice(start, last ? Number(last) + 1 : undefined)
  const place = `bytes ${start}-${start + part.length - 1}/${content.length}`
  return new Response(part, { status: 206, headers: { ...headers, 'Content-Range': place } })
}

export function giveFile(call: Call) {
  const name = call.text('name')
  const content = /^[0-9a-f]{24}\.\w+$/.test(name) ? call.uploads.read(name) : undefined
  return content
    ? giveContent(call, content, name.split('.')[1]!)
    : new Response('not found', { status: 404 })
}
