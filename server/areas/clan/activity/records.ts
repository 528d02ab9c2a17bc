import { MediaKind, type ActivityMedia } from '@/types/activity'
import { DAY } from '@/utils/time'
import { addChore } from '../../../base/chores'
import { forgetCommentsWithAccount, forgetIdsWithAccount, forgetWithAccount } from '../../../base/closing'
import type { Call } from '../../../base/operations'
import { refuse } from '../../../base/operations'
import { idsOf, table, type Row } from '../../../base/records'
import { openFamily } from '../../../family/access'
import { forgetWithFamily } from '../../../family/removal'
import { people } from '../../../sample/people'
import { addYears } from '../../../sample/years'
import { filmOf, isFilm } from '../../film'
import { albums, passed, spoken } from './samples'

export interface Activity extends Row {
  projectId: number
  userId: number
  title: string
  date: string
  introduce: string
  /** The users who like it. */
  likes: number[]
}

/** A stored file. It belongs to the album once it was saved with its text; until then only who sent it knows it. */
export interface Media extends Row {
  activityId: number
  userId: number
  type: MediaKind
  path: string
  cover: string
  /** In seconds. */
  duration: number
  /** In bytes. */
  size: number
  sentAt: number
  isSaved: boolean
  introduce: string
  isCover: boolean
  likes: number[]
  shareCount: number
}

export interface Reply extends Row {
  mediaId: number
  /** For an answer: the reply that it stands under. */
  parentId: number | null
  userId: number
  content: string
  createTime: string
  likes: number[]
}

const relatives = [
  people.chenXiaolan,
  people.chenWenyuan,
  people.chenJianguo,
  people.linXiuying,
  people.wuLihua,
  people.chenZhiming,
  people.chenXiaofeng,
].map(({ id }) => id)

/** About half of the relatives, always the same ones for one number. */
const fans = (seed: number) => relatives.filter((_, i) => (seed * 7 + i * 5) % 11 < 6)

export const activities = table<Activity>('activities', () =>
  albums.map(({ pictures: _, ...album }, i) => ({
    id: i + 1,
    projectId: 1,
    userId: people.chenXiaolan.id,
    likes: fans(i),
    ...album,
    date: addYears(album.date, passed),
  })),
)

export const media = table<Media>('activityMedia', () =>
  albums.flatMap(({ pictures }, album) =>
    pictures.map(([picture, introduce, kind = 1], i): Media => {
      const path = `/images/sample/photo-${picture}.png`
      return {
        id: (album + 1) * 100 + i,
        activityId: album + 1,
        userId: relatives[(album + i) % relatives.length]!,
        type: kind,
        cover: path,
        ...(kind === MediaKind.video ? filmOf('', picture.split('-')[0]!) : { path, duration: 0 }),
        size: kind === MediaKind.video ? 48e6 : 3.6e6,
        sentAt: 0,
        isSaved: true,
        introduce,
        isCover: false,
        likes: fans(album + i * 3),
        shareCount: (album + i * 5) % 9,
      }
    }),
  ),
)

export const replies = table<Reply>('activityReplies', () =>
  spoken.map(([mediaId, who, content, createTime, parentId = null], i) => ({
    id: i + 1,
    mediaId,
    parentId,
    userId: people[who].id,
    content,
    createTime: addYears(createTime, passed),
    likes: fans(i).slice(0, 3),
  })),
)

/** The calling user in the family that the call names. Managers look after all of its albums. */
export function enter(call: Call) {
  const { family, permission } = openFamily(call)
  return { projectId: family.id, isManager: !!(permission.isCreator || permission.projectTran) }
}

export function needManager(call: Call) {
  const entered = enter(call)
  return entered.isManager ? entered : refuse('没有操作权限', 405)
}

/** An activity of the family that the call names. */
export function openActivity(call: Call, id = call.int('id')): Activity {
  const { projectId } = enter(call)
  const activity = call.db(activities).get(id)
  return activity?.projectId === projectId ? activity : refuse('活动不存在或已删除')
}

export const mediaIn = ({ db }: Call, activityId: number) =>
  db(media).where(row => row.activityId === activityId && row.isSaved)

export function openMedia(call: Call, id = call.int('id')): Media {
  const found = call.db(media).get(id)
  if (!found?.isSaved) refuse('该纪念不存在或已删除')
  openActivity(call, found.activityId)
  return found
}

/** Managers change everything, and who uploaded something changes that. */
export function openOwnMedia(call: Call, id?: number): Media {
  const found = openMedia(call, id)
  return found.userId === call.user.id || enter(call).isManager ? found : refuse('没有操作权限', 405)
}

/** Adds the user to those who like it, or takes her away. */
export function toggleLike(row: { likes: number[] }, userId: number) {
  row.likes = row.likes.includes(userId) ? row.likes.filter(id => id !== userId) : [...row.likes, userId]
}

const words: Record<MediaKind, string> = {
  [MediaKind.photo]: '照片',
  [MediaKind.video]: '视频',
  [MediaKind.recording]: '音频',
}

export const fileOf = ({ path, cover, duration }: Media, { origin }: Call) => ({
  path: isFilm(path) ? origin + path : path,
  cover,
  duration,
})

export function showMedia(call: Call, row: Media, title: string): ActivityMedia {
  const { id, activityId, userId, introduce, isCover, likes, shareCount, type } = row
  return {
    id,
    activityId,
    userId,
    title,
    introduce,
    isCover,
    shareCount,
    type: { value: type, label: words[type] },
    userFileId: id,
    media: fileOf(row, call),
    isLike: likes.includes(call.user.id),
    likeCount: likes.length,
    replyCount: call.db(replies).where(reply => reply.mediaId === id).length,
  }
}

/** Deletes files with what was said about them. */
export function dropMedia({ db }: Pick<Call, 'db'>, test: (row: Media) => boolean) {
  const gone = db(media).where(test)
  const ids = idsOf(gone)
  db(media).remove(({ id }) => ids.has(id))
  db(replies).remove(({ mediaId }) => ids.has(mediaId))
}

// Files that were sent but never saved make room again after a day.
addChore(db => dropMedia({ db }, row => !row.isSaved && row.sentAt < Date.now() - DAY))

forgetWithFamily((call, { id: projectId }) => {
  const gone = call.db(activities).where(row => row.projectId === projectId)
  dropMedia(call, ({ activityId }) => gone.some(({ id }) => id === activityId))
  call.db(activities).remove(row => gone.includes(row))
})

// Albums are the family's. Files that were sent and never saved are the user's.
forgetIdsWithAccount(activities, 'likes')
forgetIdsWithAccount(media, 'likes')
forgetIdsWithAccount(replies, 'likes')
forgetCommentsWithAccount(replies, 'parentId', 'content')
forgetWithAccount(call => dropMedia(call, ({ userId, isSaved }) => userId === call.user.id && !isSaved))
