import { ref } from 'vue'
import { indicate } from '@/platform/feedback'
import { dropFile, readFile } from '@/platform/files'
import { frameOf } from '@/platform/film'
import { chooseFile, chooseImage, chooseVideo, fileSize } from '@/platform/media'
import { closingOf, topPage } from '@/platform/pages'
import type { ApiReply, Id, RequestOptions } from '@/types/common'
import type { UploadedFile } from '@/types/upload'
import { requestPermissions } from './permission'
import projectApi from './projectApi'
import { $prompt } from './prompt'
import { httpWrapper, isSignedOut } from './request'

export type FileKind = 'image' | 'video' | 'audio' | 'other'
type Picked = { tempFilePaths: string[] } | { tempFilePath: string }

const dotted = (endings: string) => endings.split(' ').map(ending => `.${ending}`)

const extensions: Record<FileKind, string[]> = {
  image: dotted('bmp jpeg jpg gif png ico'),
  video: dotted('mp4 flv swf mpeg1 mpeg4 avi 3gp mov'),
  audio: dotted('mp3 wav'),
  other: dotted('rar pdf docx xlsx pptx zip txt doc xls ppt p12 pem apk wgt'),
}

/** How the server calls the kinds. */
const codes: Record<FileKind, number> = { image: 0, video: 1, audio: 2, other: 3 }
const IMAGE = 600
const activityCodes = { image: 701, video: 702, audio: 703 }

function openPicker(kind: FileKind, count: number): Promise<Picked | null> {
  const filter = { extensions: extensions[kind] }
  if (kind === 'image') return chooseImage({ ...filter, count })
  if (kind === 'video') return chooseVideo(filter)
  return chooseFile({ ...filter, count })
}

/** Gives nothing when the user picks nothing, which some phones report as a failure. */
const pick = (kind: FileKind, count: number) => openPicker(kind, count).catch(() => null)

const pathsOf = (picked: Picked) => ('tempFilePath' in picked ? [picked.tempFilePath] : picked.tempFilePaths)

const mayRead = async () => (await requestPermissions('READ_EXTERNAL_STORAGE')) === 1

/** Sends files for the page that is shown now. It tells how far each is, and once it is closed nothing is sent any more. */
function forPage(text = '上传中') {
  const page = topPage()
  const signal = closingOf(page)
  /** Sends a file after some others of so many. */
  async function send<T>(one: (options: RequestOptions) => Promise<T>, after = 0, count = 1): Promise<T> {
    /** Of all files, since nobody wants to see the number fall. */
    const share = ref(after / count)
    const stop = indicate({
      get title() {
        // What is small arrives at once, and in the end the server has its turn.
        return share.value % 1 ? `上传中 ${Math.floor(share.value * 100)}%` : text
      },
      mask: true,
      page,
    })
    const onProgress = (sent: number) => (share.value = (after + sent) / count)
    try {
      return await one({ signal, onProgress, loading: false })
    } finally {
      stop()
    }
  }
  return { signal, send }
}

type Refusable = { msg?: number; msbox?: string }
/** Some uploads answer with the file's record alone. */
const isRefused = ({ msg }: Refusable) => msg !== undefined && msg !== 1

/** A reply that may be used; a refusal is told to the user. */
function accepted<T extends Refusable>(reply: T): T | undefined {
  if (!isRefused(reply)) return reply
  $prompt.toast(reply.msbox)
  return undefined
}

/**
 * Sends the files that the user picked, one after another. Those that arrive are kept when others fail, and the user
 * is told which did. Rejects when the connection let none through.
 */
async function sendEach<T extends Refusable>(
  picked: Picked,
  kind: FileKind,
  page: ReturnType<typeof forPage>,
  send: (path: string, options: RequestOptions) => Promise<T>,
): Promise<T[]> {
  const paths = pathsOf(picked)
  const stored: T[] = []
  const failed: number[] = []
  let reason: string | undefined
  let fault: unknown
  let broken = 0
  for (const [i, path] of paths.entries()) {
    // After two broken calls in a row there is no connection to wait for, and nobody takes files from a guest.
    const mayArrive = broken < 2 && !isSignedOut(fault)
    const reply = mayArrive
      ? await page.send(options => send(path, options), i, paths.length).catch(error => void (fault = error))
      : undefined
    broken = reply ? 0 : broken + 1
    dropFile(path)
    if (reply && !isRefused(reply)) {
      stored.push(reply)
    } else {
      failed.push(i + 1)
      reason = reply?.msbox || reason
    }
  }
  if (fault && (!stored.length || page.signal.aborted)) throw fault
  // A user who was signed out has been told so.
  if (failed.length && !isSignedOut(fault)) {
    const which = `第${failed.join('、')}${kind === 'image' ? '张图片' : '个文件'}上传失败`
    const title = paths.length > 1 ? `${which}：${reason ?? '网络异常'}` : (reason ?? '上传失败')
    $prompt.toast({ title, duration: 3000 })
  }
  return stored
}

/** Lets the user pick files and hands them over as they are. */
async function choose(kind: FileKind = 'image', count = 1): Promise<Picked | undefined> {
  const picked = await pick(kind, count)
  if (!picked) $prompt.toast('选择文件出错，请重试')
  return picked ?? undefined
}

/** What a film looks like; nothing for other files. */
const coverOf = async (path: string, kind: FileKind) =>
  kind === 'video' ? frameOf(await readFile(path)) : undefined

type FileReply = UploadedFile & Refusable

async function send(filePath: string, kind: FileKind, options: RequestOptions): Promise<FileReply> {
  if (kind !== 'image') {
    const cover = await coverOf(filePath, kind)
    return httpWrapper.upload('/upload', { filePath, formData: { fileType: codes[kind] }, cover }, options)
  }
  const reply = await httpWrapper.upload<ApiReply<{ file: UploadedFile }>>(
    'file2/upload',
    { filePath },
    { ...options, fileType: IMAGE },
  )
  return reply.msg === 1 ? reply.data.file : { ...reply, path: '' }
}

/** Sends one file, and lets it go. Resolves with its record, or with nothing when it was refused. */
async function base(filePath: string, kind: FileKind = 'image'): Promise<UploadedFile | undefined> {
  if (codes[kind] !== undefined) {
    const sent = forPage().send(options => send(filePath, kind, options))
    return accepted(await sent.finally(() => dropFile(filePath)))
  }
  $prompt.toast('上传类型错误')
  return undefined
}

/** Picks files and sends them, or sends the one at `path`. A count above 1 gives a list. */
function file(kind?: FileKind, count?: 1, path?: string): Promise<UploadedFile | undefined>
function file(kind: 'video', count?: number, path?: string): Promise<UploadedFile | undefined>
function file(
  kind: FileKind,
  count: number,
  path?: string,
): Promise<UploadedFile | UploadedFile[] | undefined>
async function file(kind: FileKind = 'image', count = 1, path = '') {
  const page = forPage()
  if (!(await mayRead())) return undefined
  if (path) return accepted(await page.send(options => send(path, kind, options)))
  const picked = await pick(kind, count)
  if (!picked) return undefined
  const sent = await sendEach(picked, kind, page, (path, options) => send(path, kind, options))
  return count > 1 && kind !== 'video' ? sent : sent[0]
}

/** Sends a member's photo. `totalSize` is in KB. */
async function photo(filePath: string, subType: number, projectId: Id, type: number, totalSize: number) {
  return accepted(
    await forPage().send(options =>
      projectApi(projectId).upload<ApiReply<string>>(
        '/clan-member/v2/changePhoto',
        { filePath, formData: { subType, type, totalSize } },
        options,
      ),
    ),
  )
}

/** Picks photos, videos or recordings and adds them to a family's activity. Resolves with what the server stored. */
async function activity<T>(projectId: Id, activityId: Id, kind: keyof typeof activityCodes, count: number) {
  const page = forPage('上传中...')
  if (!(await mayRead())) return undefined
  const picked = await pick(kind, count)
  if (!picked) return undefined
  const sizes = await Promise.all(pathsOf(picked).map(fileSize))
  const formData = {
    activityId,
    subType: activityCodes[kind],
    totalSize: Math.trunc(sizes.reduce((sum, size) => sum + size, 0) / 1024),
  }
  const replies = await sendEach(picked, kind, page, async (filePath, options) => {
    const cover = await coverOf(filePath, kind)
    const file = { filePath, formData, cover }
    return projectApi(projectId).upload<ApiReply<T>>('/project/activity/upload', file, options)
  })
  return replies.map(reply => reply.data as T)
}

/** Lets the user pick files on the phone and sends them to the server. */
export const $upload = { choose, file, base, photo, activity }
