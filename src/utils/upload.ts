import { chooseFile, chooseImage, chooseVideo, fileSize } from '@/platform/media'
import type { ApiReply, Id } from '@/types/common'
import type { UploadedFile } from '@/types/upload'
import { requestPermissions } from './permission'
import projectApi from './projectApi'
import { $prompt } from './prompt'
import { httpWrapper } from './request'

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

/** Shows that something is being sent, whatever becomes of it. */
async function whileLoading<T>(text: string, send: () => Promise<T>): Promise<T> {
  $prompt.loading(text)
  try {
    return await send()
  } finally {
    $prompt.hideLoading()
  }
}

/** A reply that may be used; a refusal is told to the user. Some uploads answer with the file's record alone. */
function accepted<T extends { msg?: number; msbox?: string }>(reply: T): T | undefined {
  if (reply.msg === undefined || reply.msg === 1) return reply
  $prompt.toast(reply.msbox ?? '')
  return undefined
}

/** Lets the user pick files and hands them over as they are. */
async function choose(kind: FileKind = 'image', count = 1): Promise<Picked | undefined> {
  const picked = await pick(kind, count)
  if (!picked) $prompt.toast('选择文件出错，请重试')
  return picked ?? undefined
}

/** Sends one file. Resolves with its record, or with nothing when it was refused. */
async function base(filePath: string, kind: FileKind = 'image'): Promise<UploadedFile | undefined> {
  const fileType = codes[kind]
  if (fileType === undefined) {
    $prompt.toast('上传类型错误')
    return undefined
  }
  if (kind === 'image') {
    const reply = await whileLoading('上传中', () =>
      httpWrapper.upload<ApiReply<{ file: UploadedFile }>>('file2/upload', { filePath }, { fileType: IMAGE }),
    )
    return accepted(reply)?.data?.file
  }
  return accepted(
    await whileLoading('上传中', () =>
      httpWrapper.upload<UploadedFile & { msg?: number; msbox?: string }>('/upload', {
        filePath,
        formData: { fileType },
      }),
    ),
  )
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
  if (!(await mayRead())) return undefined
  if (path) return base(path, kind)
  const picked = await pick(kind, count)
  if (!picked) return undefined
  const sent: UploadedFile[] = []
  for (const filePath of pathsOf(picked)) {
    const result = await base(filePath, kind)
    if (result) sent.push(result)
  }
  return count > 1 && kind !== 'video' ? sent : sent[0]
}

/** Sends a member's photo. `totalSize` is in KB. */
async function photo(filePath: string, subType: number, projectId: Id, type: number, totalSize: number) {
  return accepted(
    await whileLoading('上传中', () =>
      projectApi(projectId).upload<ApiReply<string>>('/clan-member/v2/changePhoto', {
        filePath,
        formData: { subType, type, totalSize },
      }),
    ),
  )
}

/** Picks photos, videos or recordings and adds them to a family's activity. Resolves with what the server stored. */
async function activity<T>(projectId: Id, activityId: Id, kind: keyof typeof activityCodes, count: number) {
  if (!(await mayRead())) return undefined
  const picked = await pick(kind, count)
  if (!picked) return undefined
  const paths = pathsOf(picked)
  return whileLoading('上传中...', async () => {
    const sizes = await Promise.all(paths.map(fileSize))
    const formData = {
      activityId,
      subType: activityCodes[kind],
      totalSize: Math.trunc(sizes.reduce((sum, size) => sum + size, 0) / 1024),
    }
    const stored: T[] = []
    for (const filePath of paths) {
      const reply = await projectApi(projectId).upload<ApiReply<T>>('/project/activity/upload', {
        filePath,
        formData,
      })
      if (reply.msg === 1) stored.push(reply.data)
    }
    return stored
  })
}

/** Lets the user pick files on the phone and sends them to the server. */
export const $upload = { choose, file, base, photo, activity }
