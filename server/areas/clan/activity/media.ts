import type { Replies } from '@/api/activity'
import { MediaKind } from '@/types/activity'
import { filmCover } from '../../../base/films'
import {
  forUsers,
  limitedText,
  ok,
  paged,
  refuse,
  sentRecords,
  type Call,
  type Operations,
} from '../../../base/operations'
import { saveFile } from '../../../base/uploads'
import { durationOf } from './duration'
import {
  activities,
  openActivity,
  dropMedia,
  enter,
  fileOf,
  media,
  mediaIn,
  openMedia,
  needManager,
  openOwnMedia,
  showMedia,
  toggleLike,
} from './records'

const MB = 1024 ** 2
/** The room for a family's files, in bytes. */
const SPACE = 2048 * MB

interface Kind {
  type: MediaKind
  endings: RegExp
  /** In MB. */
  most: number
  cover?: string
}

/** By the code that the app sends along. */
const kinds: Record<number, Kind> = {
  701: { type: MediaKind.photo, endings: /\.(jpe?g|png|gif|bmp|webp)$/i, most: 20 },
  702: { type: MediaKind.video, endings: /\.(mp4|mov|webm)$/i, most: 300 },
  703: { type: MediaKind.recording, endings: /\.(mp3|wav)$/i, most: 50, cover: '/images/app2/audio_bg.png' },
}

const words = (bytes: number) =>
  bytes < 1024 * MB ? `${Math.round(bytes / MB)}MB` : `${Number((bytes / MB / 1024).toFixed(1))}GB`

function used(call: Call, projectId: number) {
  const ids = new Set(
    call
      .db(activities)
      .where(row => row.projectId === projectId)
      .map(({ id }) => id),
  )
  return call
    .db(media)
    .where(row => ids.has(row.activityId))
    .reduce((sum, { size }) => sum + size, 0)
}

/** One entry of the list that the upload page saves. */
type Sent = Record<'id' | 'userFileId' | 'introduce', unknown>

/** Tells one file from the others. It has an id once it is in the album. */
const fileKey = ({ id, userFileId }: Partial<Sent>) => Number(id) || `new ${Number(userFileId)}`

export default {
  'GET /filespace/stat': call => {
    const taken = Math.min(used(call, enter(call).projectId), SPACE)
    return ok({
      total: words(SPACE),
      used: words(taken),
      surplus: words(SPACE - taken),
      percent: Math.round((taken / SPACE) * 100),
    })
  },
  'POST /project/activity/upload': forUsers(async call => {
    const { projectId } = needManager(call)
    const activity = openActivity(call, call.int('activityId'))
    const [file] = call.files
    const kind = kinds[call.int('subType')]
    if (!file?.size || !kind?.endings.test(file.name)) refuse('不支持该文件格式')
    if (file.size > kind.most * MB) refuse(`文件不能超过${kind.most}MB`)
    if (used(call, projectId) + file.size > SPACE) refuse('家族空间不足')
    const path = await saveFile(call, file)
    const row = call.db(media).add({
      activityId: activity.id,
      userId: call.user.id,
      type: kind.type,
      path,
      cover: kind.cover ?? (kind.type === MediaKind.video ? await filmCover(call) : path),
      duration: kind.type === MediaKind.photo ? 0 : await durationOf((await call.uploads.blob(file.place))!),
      size: file.size,
      sentAt: Date.now(),
      isSaved: false,
      introduce: '',
      isCover: false,
      likes: [],
      shareCount: 0,
    })
    return ok({ userFileId: row.id, media: fileOf(row, call) })
  }),
  'GET /project/activity/details/:id': call => {
    const row = openOwnMedia(call)
    const { id, activityId, type, introduce } = row
    return ok([{ id, activityId, type, introduce, userFileId: id, media: fileOf(row, call) }])
  },
  'POST /project/activity/details': forUsers(call => {
    const sent = [...new Map(sentRecords<Sent>(call.body).map(file => [fileKey(file), file])).values()]
    if (!sent.length) refuse('没有可保存的内容')
    const rows = sent.map(({ id, userFileId }) => {
      if (Number(id)) return openOwnMedia(call, Number(id))
      const row = call.db(media).get(userFileId)
      if (row?.userId !== call.user.id) refuse('文件不存在或已过期，请重新上传')
      openActivity(call, row.activityId)
      return row
    })
    for (const [i, row] of rows.entries())
      Object.assign(row, { isSaved: true, introduce: limitedText(sent[i]!.introduce, 200) })
    return ok()
  }),
  'POST /project/activity/details/introduce': forUsers(call => {
    openOwnMedia(call).introduce = call.limited('introduce', 200)
    return ok(null, '保存成功')
  }),
  'POST /project/activity/details/cover/:id': forUsers(call => {
    needManager(call)
    const row = openMedia(call)
    if (row.type !== MediaKind.photo) refuse('只有照片可以设为封面')
    row.isCover = !row.isCover
    return ok()
  }),
  'POST /project/activity/details/delete/:id': forUsers(call => {
    const { id } = openOwnMedia(call)
    dropMedia(call, row => row.id === id)
    return ok()
  }),
  'POST /project/activity/details/like/:id': forUsers(call => {
    toggleLike(openMedia(call), call.user.id)
    return ok()
  }),
  'POST /project/activity/details/share/:id': forUsers(call => {
    openMedia(call).shareCount++
    return ok()
  }),
  'GET /project/activity/slide/:id': call => {
    const row = openMedia(call)
    return ok(showMedia(call, row, openActivity(call, row.activityId).title))
  },
  'GET /project/activity/slide': call => {
    const { id, title } = openActivity(call, call.int('activityId'))
    const all = mediaIn(call, id)
    const top = all.findIndex(row => row.id === call.int('topId'))
    // The album goes on where it was opened, and begins anew after its end.
    const rest = [...all.slice(top + 1), ...all.slice(0, Math.max(top, 0))]
    return paged(
      call,
      rest.map(row => showMedia(call, row, title)),
    )
  },
} satisfies Operations<Replies, 'POST /project/activity/upload'>
