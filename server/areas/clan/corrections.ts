import type { Replies } from '@/api/clanMember'
import { ReviewStatus } from '@/types/common'
import type { CorrectionMessage, CorrectionReview, CorrectionRow, MemberRecord } from '@/types/member'
import { withOriginal } from '../../base/edits'
import { forUsers, ok, paged, refuse, unlessRefused, type Call, type Operations } from '../../base/operations'
import { noteOn } from '../../base/records'
import { friendlyTime } from '../../base/time'
import { needEdit, needRight, openFamily, openMember } from '../../family/access'
import { isNews, isOpen, needAcceptable, requestOf, tellWriter } from '../../family/corrections'
import { formFields } from '../../family/forms'
import { nameIn } from '../../family/identity'
import { logOperation } from '../../family/log'
import { placeIn } from '../../family/ranks'
import { corrections, lineages, members, type Correction } from '../../family/records'
import { editRecord, fullName } from '../../family/views'

/** Users propose corrections of members, and the family's administrators decide on them. */

/** The correction that the call names, with its member, if the caller may decide about it. */
function openCorrection(call: Call) {
  const correction = call.db(corrections).get(call.int('id')) ?? refuse('纠正不存在或已删除')
  return { ...needRight(openMember(call, correction.memberId), 'projectTranCorrection'), correction }
}

function row(call: Call, correction: Correction): CorrectionRow {
  const { member, tree, lineage } = openMember(call, correction.memberId)
  const { id, status, feedback, userId, createTime } = correction
  const husband = tree.get(member.husbandId)
  return {
    id,
    status,
    feedback,
    createTime,
    clanId: lineage.id,
    clanName: lineage.name,
    memberName: fullName(member),
    photo: member.photo ?? '',
    generation: tree.generation(member),
    isWife: member.isWife,
    husbandName: husband && fullName(husband),
    userName: nameIn(call.db, userId, lineage.projectId),
  }
}

/** The request, and the member as accepting it will save it. */
function review(call: Call): CorrectionReview {
  const { correction: stored, member, ...access } = openCorrection(call)
  const { original: _, ...current } = editRecord(access, member)
  const correction = requestOf(stored, current)
  const input: MemberRecord = {
    ...current,
    ...formFields(correction),
    status: correction.memberStatus,
    // The save compares what the correction changes with what its writer saw.
    original: withOriginal({ ...current, ...stored.seen }).original,
    correctionId: stored.id,
  }
  if (input.sex !== current.sex) input.otherRanking = placeIn(current) || current.ranking
  for (const key of ['birthData', 'deathData'] as const) if (!input[key]?.value) input[key] = null
  return { correction, input, motherList: current.motherList ?? [] }
}

/** The caller's own corrections. A decision is new until it was listed. */
function ownMessages(call: Call) {
  const { db, user } = call
  const own = db(corrections).where(
    ({ userId, memberId }) => userId === user.id && !!db(members).get(memberId),
  )
  own.sort((a, b) => b.createTime.localeCompare(a.createTime) || b.id - a.id)
  return paged(call, own, (correction): CorrectionMessage => {
    const { id, memberId, status, feedback, createTime } = correction
    const hasRead = isNews(correction) ? 0 : 1
    const member = db(members).get(memberId)!
    const lineage = db(lineages).get(member.clanId)
    noteOn(correction, { seenStatus: status })
    return {
      id,
      bill: id,
      memberId,
      status,
      feedback,
      createTime: friendlyTime(createTime),
      user: { nickName: user.nickName, photo: user.photo },
      hasRead,
      projectId: lineage?.projectId ?? 0,
      clanId: member.clanId,
      clanName: lineage?.name ?? '',
      memberName: unlessRefused(() => fullName(openMember(call, memberId).member)) ?? '族员',
      isWife: member.isWife,
      husbandId: member.husbandId,
    }
  })
}

const sentFeedback = ({ limited }: Call) => limited('feedback', 500)

const verbs = {
  [ReviewStatus.delayed]: '延期纠正',
  [ReviewStatus.rejected]: '拒绝纠正',
}

function decide(call: Call, status: keyof typeof verbs) {
  const { correction, member, family } = openCorrection(call)
  if (!isOpen(correction)) refuse('该纠正已审核过了')
  correction.status = status
  correction.reviewerId = call.user.id
  delete correction.acceptance
  if (status !== ReviewStatus.delayed) correction.feedback = sentFeedback(call)
  tellWriter(call.db, correction)
  logOperation(call, family.id, verbs[status], fullName(member))
  return ok()
}

/** Notes who accepts, and the opinion. The same user saves the member next, which accepts the correction. */
function beginAcceptance(call: Call) {
  const { correction, member, ...access } = openCorrection(call)
  needAcceptable(call, correction)
  needEdit(access, member)
  correction.acceptance = { userId: call.user.id, feedback: sentFeedback(call) }
  return ok()
}

export default {
  'GET /clan-member/admin/correction/v2/list': forUsers(call => {
    const { db, text, int } = call
    const { family } = needRight(openFamily(call), 'projectTranCorrection')
    const wanted = (correction: Correction) =>
      !text('status') ||
      (int('status') === ReviewStatus.pending ? isOpen(correction) : correction.status === int('status'))
    const inFamily = ({ memberId }: Correction) =>
      db(lineages).get(db(members).get(memberId)?.clanId)?.projectId === family.id
    const found = db(corrections)
      .where(correction => wanted(correction) && inFamily(correction))
      .sort((a, b) => b.createTime.localeCompare(a.createTime) || b.id - a.id)
    return paged(call, found, correction => row(call, correction))
  }),
  'GET /clan-member/admin/correction/message': forUsers(ownMessages),
  'GET /clan-member/admin/correction/detail/:id': forUsers(call => ok(review(call))),
  'GET /clan-member/admin/correction/accept': forUsers(beginAcceptance),
  'GET /clan-member/admin/correction/reject': forUsers(call => decide(call, ReviewStatus.rejected)),
  'GET /clan-member/admin/correction/delay/:id': forUsers(call => decide(call, ReviewStatus.delayed)),
} satisfies Operations<Replies>
