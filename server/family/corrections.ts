import type { CorrectionRequest, MemberRecord } from '@/types/member'
import { notify } from '../base/notify'
import type { Database } from '../base/records'
import { formFields, rankForSex } from './forms'
import { families, lineages, members, type Correction } from './records'
import { placeIn } from './tree'
import { fullName } from './views'

/** Tells the family's creator what somebody proposes to change in a member. */
export function tellCorrection(db: Database, { id, memberId, userId, createTime }: Correction) {
  const member = db(members).get(memberId)
  const lineage = db(lineages).get(member?.clanId)
  const family = db(families).get(lineage?.projectId)
  if (!member || !lineage || !family) return
  notify(db, family.userId, {
    type: 10,
    operateId: userId,
    bill: id,
    content: `对《${lineage.name}》中${fullName(member)}的资料提出纠正`,
    projectId: family.id,
    clanId: lineage.id,
    createTime,
  })
}

/** A correction as a form takes it: the member as it is now, with what the correction changes. */
export function requestOf(correction: Correction, current: MemberRecord): CorrectionRequest {
  const { id, memberId, memberStatus = current.status, status, content, feedback } = correction
  const changes = formFields(correction)
  // The mother may have been deleted since.
  if (!current.motherList?.some(({ key }) => key === changes.motherId)) delete changes.motherId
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
