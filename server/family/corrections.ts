import { ReviewStatus } from '@/types/common'
import type { CorrectionRequest, MemberRecord } from '@/types/member'
import { MessageType } from '@/types/message'
import { accounts, type Account } from '../base/accounts'
import { forgetWithAccount } from '../base/closing'
import { same } from '../base/edits'
import { notices, notify } from '../base/notify'
import { refuse, type Call } from '../base/operations'
import { mendOnce, type Database } from '../base/records'
import { stamp } from '../base/time'
import { needRight, type LineageAccess } from './access'
import { ageFrom, formFields, isAgeCounted, proposedFields, rankForSex } from './forms'
import { identityOf } from './identity'
import { logOperation } from './log'
import { corrections, families, lineages, members, type Correction, type Member } from './records'
import { forgetWithMember } from './removal'
import { placeIn } from './ranks'
import { fullName } from './views'

/** The text of a correction's notice, with the names of today. */
export function correctionNotice(db: Database, { memberId }: Pick<Correction, 'memberId'>) {
  const member = db(members).get(memberId)
  const lineage = db(lineages).get(member?.clanId)
  return member && lineage && `对《${lineage.name}》中${fullName(member)}的资料提出纠正`
}

/** Tells the family's creator what somebody proposes to change in a member. */
export function tellCorrection(db: Database, { id, memberId, userId, createTime }: Correction) {
  const lineage = db(lineages).get(db(members).get(memberId)?.clanId)
  const family = db(families).get(lineage?.projectId)
  if (!lineage || !family) return
  notify(db, family.userId, {
    type: MessageType.correction,
    operateId: userId,
    bill: id,
    projectId: family.id,
    clanId: lineage.id,
    createTime,
  })
}

/** Deletes corrections with the notices that lead to them. */
export function dropCorrections(db: Database, test: (correction: Correction) => boolean) {
  const gone = new Set(
    db(corrections)
      .where(test)
      .map(({ id }) => id),
  )
  db(corrections).remove(({ id }) => gone.has(id))
  db(notices).remove(({ type, bill }) => type === MessageType.correction && gone.has(bill ?? 0))
}
forgetWithMember((db, member) => dropCorrections(db, ({ memberId }) => memberId === member.id))
forgetWithAccount(({ db, user }) => dropCorrections(db, ({ userId }) => userId === user.id))

/**
 * The member's values as the writer of an earlier correction saw them, where a later one proposes the same: its form shows the
 * earlier proposal, not the member.
 */
export function seenBefore(old: Correction, changes: Parameters<typeof proposedFields>[0]) {
  const [before, now] = [proposedFields(old), proposedFields(changes)]
  return Object.fromEntries(
    Object.entries(old.seen ?? {}).filter(([key]) => {
      const field = key as keyof Member
      return field in now && same(before[field], now[field])
    }),
  )
}

export const isOpen = ({ status }: Correction) =>
  status === ReviewStatus.pending || status === ReviewStatus.delayed

/** Refuses a correction that was decided. Only the user who accepted it may do so again: the answer may have been lost. */
export function needAcceptable({ user }: Call, correction: Correction) {
  const isAgain = correction.status === ReviewStatus.accepted && correction.reviewerId === user.id
  if (!isOpen(correction) && !isAgain) refuse('该纠正已审核过了')
}

/**
 * The correction that saving a member accepts, if the form is that of its review. That form was opened with what the correction's
 * writer saw, so the save tells what others have written since.
 */
export function correctionIn(call: Call, { member, ...access }: LineageAccess & { member: Member }) {
  const id = call.int('correctionId')
  if (!id) return
  const correction = call.db(corrections).get(id)
  if (correction?.memberId !== member.id) return refuse('纠正不存在或已删除')
  needRight(access, 'projectTranCorrection')
  needAcceptable(call, correction)
  return correction
}

/** Marks a correction as accepted. Its changes are stored by now. */
export function accept(
  call: Call,
  correction: Correction,
  { family, member }: LineageAccess & { member: Member },
) {
  if (!isOpen(correction)) return
  const { acceptance } = correction
  const feedback = acceptance?.userId === call.user.id ? acceptance.feedback : ''
  const decision = { status: ReviewStatus.accepted, reviewerId: call.user.id, acceptTime: stamp(), feedback }
  Object.assign(correction, decision)
  tellWriter(call.db, correction)
  logOperation(call, family.id, '通过纠正', fullName(member))
}

/** A correction as a form takes it: the member as it is now, with what the correction changes. */
export function requestOf(correction: Correction, current: MemberRecord): CorrectionRequest {
  const { id, memberId, memberStatus = current.status, status, content, feedback } = correction
  const changes = formFields(correction)
  // The mother may have been deleted since.
  if (!current.motherList?.some(({ key }) => key === changes.motherId)) delete changes.motherId
  // The other date may have been corrected since.
  if (correction.isAgeCounted && isAgeCounted(current)) changes.lifeTime = ageFrom({ ...current, ...changes })
  const { sex = current.sex } = changes
  if (sex !== current.sex && placeIn(current)) changes.rankingText ??= rankForSex(current, sex)
  return {
    married: 0,
    introduction: '',
    ...formFields(current),
    ...changes,
    id,
    memberId,
    memberStatus,
    status,
    content,
    feedback,
    isWife: current.isWife,
    ranking: current.ranking,
  }
}

/** A correction is news to its author until what became of it was listed. */
export const isNews = ({ status, seenStatus = 0 }: Correction) => status !== seenStatus

/** Who goes by a family that they created finds on the tab of corrections those that came in, all others those that they sent. */
export const listsReceived = (db: Database, user: Account) =>
  db(families).get(identityOf(db, user).projectId)?.userId === user.id

/** Tells the writer of a correction what became of it, where the tab of corrections leaves that out. */
export function tellWriter(db: Database, correction: Correction) {
  const { userId, memberId, status, feedback, reviewerId } = correction
  const writer = db(accounts).get(userId)
  const member = db(members).get(memberId)
  if (isOpen(correction) || !member || !writer || !listsReceived(db, writer)) return
  notify(db, userId, {
    type: MessageType.system,
    operateId: reviewerId,
    projectId: db(lineages).get(member.clanId)?.projectId,
    title: status === ReviewStatus.accepted ? '纠正已通过' : '纠正已拒绝',
    content: `您${correctionNotice(db, correction)}，审核意见：${feedback || '无'}`,
    page: `/clan/tree/index?clanId=${member.clanId}&type=2&memberId=${member.isWife ? member.husbandId : member.id}`,
  })
}

// Earlier versions told nobody of them while that tab left them out.
mendOnce(
  'corrections: decisions that were kept back',
  db => db(corrections).where(isNews),
  (correction, db) => tellWriter(db, correction),
)

/** A user's own corrections whose decision is news to them. */
const newsOf = (db: Database, user: Account) =>
  db(corrections).where(row => row.userId === user.id && isNews(row) && !!db(members).get(row.memberId))

/** The number of a user's corrections that were decided unseen, where the tab of corrections shows them. */
export const decidedUnseen = (db: Database, user: Account) =>
  listsReceived(db, user) ? 0 : newsOf(db, user).length

/** Lets a user go by another family. The tab of corrections changes with it, but tells nothing twice and keeps nothing back. */
export function goBy(db: Database, user: Account, projectId: number) {
  const wasTold = listsReceived(db, user)
  user.projectId = projectId
  for (const correction of newsOf(db, user))
    if (wasTold) correction.seenStatus = correction.status
    else tellWriter(db, correction)
}
