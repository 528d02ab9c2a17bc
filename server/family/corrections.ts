import { notify } from '../base/notify'
import type { Database } from '../base/records'
import { families, lineages, members, type Correction } from './records'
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
