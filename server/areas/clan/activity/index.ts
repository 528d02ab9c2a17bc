import type { Replies } from '@/api/activity'
import type { ActivityRow } from '@/types/activity'
import { rebased, withOriginal } from '../../../base/edits'
import { firstSigns, forUsers, ok, paged, refuse, type Call, type Operations } from '../../../base/operations'
import {
  activities,
  openActivity,
  dropMedia,
  enter,
  mediaIn,
  needManager,
  toggleLike,
  showMedia,
  type Activity,
} from './records'

/** The photos that were chosen for it, or else what there is. */
function coversOf(call: Call, id: number) {
  const all = mediaIn(call, id)
  const chosen = all.filter(({ isCover }) => isCover)
  return (chosen.length ? chosen : all).map(({ cover }) => cover).filter(Boolean)
}

function card(call: Call, { id, title, date, likes, userId }: Activity): ActivityRow {
  const isLike = likes.includes(call.user.id)
  return { id, title, date, userId, coverList: coversOf(call, id), isLike, likeCount: likes.length }
}

const form = ({ id, title, date, introduce }: Activity) => ({ id, title, date, introduce })

/** A day that exists. */
const isDay = (text: string) => /^\d{4}-\d\d-\d\d$/.test(text) && !Number.isNaN(Date.parse(text))

export default {
  'GET /project/v2/ticket/check': call => {
    enter(call)
    return ok()
  },
  'GET /project/activity': call => {
    const { projectId } = enter(call)
    const found = call.db(activities).where(row => row.projectId === projectId)
    const newest = found.sort((a, b) => b.date.localeCompare(a.date) || b.id - a.id)
    return paged(
      call,
      newest.map(row => card(call, row)),
    )
  },
  'GET /project/activity/:id': call => ok(withOriginal(form(openActivity(call)))),
  'GET /project/activity/get/:id': call => {
    const activity = openActivity(call)
    const details = mediaIn(call, activity.id).map(row => showMedia(call, row, activity.title))
    const count = (kind: number) => details.filter(({ type }) => type.value === kind).length
    const isLike = activity.likes.includes(call.user.id)
    return ok({ ...form(activity), isLike, imgCount: count(1), videoCount: count(2), details })
  },
  'POST /project/activity': forUsers(call => {
    const { projectId } = needManager(call)
    const known = call.int('id') ? openActivity(call) : undefined
    const { text, limited } = rebased(call, known && form(known), {
      title: '标题',
      date: '日期',
      introduce: '介绍',
    })
    const fields = {
      title: limited('title', 50),
      date: text('date'),
      // Its first paragraph may begin with a gap, like the others.
      introduce: firstSigns(text('introduce'), 200),
    }
    if (!fields.title) refuse('请输入活动标题')
    if (!isDay(fields.date)) refuse('请选择活动日期')
    if (known) Object.assign(known, fields)
    else call.db(activities).add({ ...fields, projectId, userId: call.user.id, likes: [] })
    return ok()
  }),
  'POST /project/activity/like/:id': forUsers(call => {
    toggleLike(openActivity(call), call.user.id)
    return ok()
  }),
  'POST /project/activity/:id': forUsers(call => {
    needManager(call)
    const { id } = openActivity(call)
    dropMedia(call, row => row.activityId === id)
    call.db(activities).remove(row => row.id === id)
    return ok()
  }),
} satisfies Operations<Replies>
