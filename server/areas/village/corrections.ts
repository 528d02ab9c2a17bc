import type { Replies } from '@/api/village'
import { ReviewStatus, type Verdict } from '@/types/common'
import { MessageType } from '@/types/message'
import type { VillageCorrection } from '@/types/village'
import { faceOf } from '../../base/accounts'
import { notify } from '../../base/notify'
import { forUsers, limitedText, ok, paged, refuse, type Call, type Operations } from '../../base/operations'
import { regionsBelow } from '../../base/regions'
import { friendlyTime, stamp } from '../../base/time'
import {
  corrections,
  isScene,
  openManaged,
  sceneAddress,
  sentMedia,
  openVillage,
  type CorrectionRow,
} from './records'

const texts = ['name', 'otherName', 'province', 'areaSize', 'location', 'celebrity', 'description'] as const

const pendingOf = ({ db, user }: Call, villageId: number) =>
  db(corrections).find(
    row => row.villageId === villageId && row.userId === user.id && row.status === ReviewStatus.pending,
  )

function show(call: Call, { userId, createTime, ...row }: CorrectionRow): VillageCorrection {
  const userName = faceOf(call.db, userId).nickName
  return { ...row, vr: sceneAddress(call, row.vr), userName, createTime: friendlyTime(createTime) }
}

/** The correction that the call names, for the village's managers. */
function openCorrection(call: Call) {
  const correction = call.db(corrections).get(call.int('id')) ?? refuse('没有找到该纠正，提交人可能已修改')
  openManaged(call, correction.villageId)
  return correction
}

/** Decides about a correction, once. */
function decide(call: Call, status: Verdict) {
  const correction = openCorrection(call)
  if (correction.status !== ReviewStatus.pending) refuse('该纠正已处理')
  correction.status = status
  const { db, user } = call
  const { villageId, userId } = correction
  notify(db, userId, {
    type: MessageType.system,
    operateId: user.id,
    title: '村庄纠正',
    content: `您对「${openVillage(db, villageId).name}」的纠正${status === ReviewStatus.accepted ? '已通过' : '未通过'}。`,
    page: `/village/details?id=${villageId}`,
  })
  return correction
}

function propose(call: Call) {
  const { db, user, input } = call
  const village = openVillage(db, call.int('villageId'))
  const { villageId } = village
  const earlier = pendingOf(call, villageId)
  const written = Object.fromEntries(texts.map(field => [field, limitedText(input[field], 512)]))
  const { cover: _, ...media } = sentMedia(call, village, earlier ?? {})
  const remark = limitedText(input.remark, 512)
  const isEmpty = ![...Object.values(written), remark, media.vr, media.vrCover, media.video?.url].some(
    Boolean,
  )
  if (isEmpty && !media.images.length) refuse('请填写需要纠正的内容')
  // It gets a number of its own: a manager who is reading the earlier one must not accept what they have not seen.
  db(corrections).remove(row => row === earlier)
  const proposal = { ...written, ...media, remark, createTime: stamp() }
  db(corrections).add({ ...proposal, villageId, userId: user.id, status: ReviewStatus.pending })
  for (const manager of village.managers)
    notify(db, manager, {
      type: MessageType.system,
      operateId: user.id,
      title: '村庄纠正',
      content: `${user.nickName}提交了对「${village.name}」的纠正，请审核。`,
      page: `/village/admin/correct-list?villageId=${villageId}`,
    })
  return ok()
}

/** True if there is such a province, and the city lies in it. */
const hasCity = (province: string, city: string) => {
  const found = regionsBelow(0, 0).find(({ label }) => label === province)
  return !!found && regionsBelow(1, found.value).some(({ label }) => label === city)
}

/**
 * Fields that the correction leaves empty stay as they are, and so does the province where the village cannot lie in the new one.
 */
function apply({ db }: Call, { villageId, images, video, vr, vrCover, ...correction }: CorrectionRow) {
  const village = openVillage(db, villageId)
  for (const field of texts) {
    const text = correction[field]
    if (text && (field !== 'province' || hasCity(text, village.city))) village[field] = text
  }
  // Earlier ones may hold any text in place of an address.
  if (vr && isScene(vr)) village.vr = vr
  if (vrCover) village.vrCover = vrCover
  if (images.length) village.images = images
  if (video?.url) village.video = video
}

export default {
  'POST /village/correction/save': forUsers(propose),
  'GET /village/correction/my/:id': forUsers(call => {
    const { villageId } = openVillage(call.db, call.int('id'))
    const pending = pendingOf(call, villageId)
    return ok(pending ? show(call, pending) : { id: 0, villageId, images: [] })
  }),
  'GET /village/correction/list': forUsers(call => {
    const { villageId } = openManaged(call, call.int('villageId'))
    const status = call.text('status')
    const rows = call
      .db(corrections)
      .where(row => row.villageId === villageId && (!status || row.status === Number(status)))
      .sort((a, b) => b.createTime.localeCompare(a.createTime))
    return paged(
      call,
      rows.map(row => show(call, row)),
    )
  }),
  'GET /village/correction/detail/:id': forUsers(call => ok(show(call, openCorrection(call)))),
  'GET /village/correction/accept/:id': forUsers(call => {
    apply(call, decide(call, ReviewStatus.accepted))
    return ok()
  }),
  'GET /village/correction/reject/:id': forUsers(call => {
    decide(call, ReviewStatus.rejected)
    return ok()
  }),
} satisfies Operations<Replies>
