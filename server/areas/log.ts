import type { Replies } from '@/api/log'
import { faceOf } from '../base/accounts'
import { forUsers, ok, paged, type Operations } from '../base/operations'
import { needRight, openFamily } from '../family/access'
import { operationLog } from '../family/log'

export default {
  'POST /log/v2/list': forUsers(call => {
    const { db } = call
    const { family } = needRight(openFamily(call), 'projectTranLog')
    const page = paged(
      call,
      db(operationLog)
        .where(({ projectId }) => projectId === family.id)
        .reverse(),
    )
    if (page.msg !== 1) return page
    const list = page.data.list.map(({ userId, createTime, title, content }) => {
      return { nickName: faceOf(db, userId).nickName, createTime, title, content }
    })
    return ok({ ...page.data, list })
  }),
} satisfies Operations<Replies>
