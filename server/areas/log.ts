/*
 * Pages through the operation log of one family, for users who have the right `projectTranLog` in
 * it.
 */
import type { Replies } from '@/api/log'
import { faceOf } from '../base/accounts'
import { forUsers, paged, type Operations } from '../base/operations'
import { needRight, openFamily } from '../family/access'
import { operationLog } from '../family/log'

export default {
  'POST /log/v2/list': forUsers(call => {
    const { db } = call
    const { family } = needRight(openFamily(call), 'projectTranLog')
    const rows = db(operationLog).where(({ projectId }) => projectId === family.id)
    // Reversed, so the last row stored comes first. Nicknames are looked up on reading, not taken
    // from the log.
    return paged(call, rows.reverse(), ({ userId, createTime, title, content }) => ({
      nickName: faceOf(db, userId).nickName,
      createTime,
      title,
      content,
    }))
  }),
} satisfies Operations<Replies>
