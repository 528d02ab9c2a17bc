import type { Replies } from '@/api/log'
import { forUsers, paged, type Operations } from '../../base/operations'
import { seedOnce } from '../../base/records'
import { daysAgo } from '../../base/time'
import { needRight, openFamily } from '../../family/access'
import { nameIn } from '../../family/identity'
import { operationLog } from '../../family/log'
import { families, members } from '../../family/records'
import { Tree } from '../../family/tree'
import { fullName } from '../../family/views'
import { people } from '../../sample/people'

/** The living were written down lately, each by whoever looks after the branch. */
seedOnce('log: the sample family is compiled', db => {
  const family = db(families).get(1)
  if (!family) return
  const tree = new Tree(db(members).where(({ clanId }) => clanId === 1))
  const editors = [people.chenXiaolan, people.chenWenyuan, people.chenZhiming]
  const branches = tree.houses.map(({ id }) => tree.branch(id))
  const living = tree.members.filter(({ status, isWife }) => !status && !isWife).slice(-60)
  living.forEach((member, i) => {
    const branch = branches.findIndex(ids => ids.has(member.id))
    const editor = editors[branch] ?? people.chenXiaolan
    const createTime = daysAgo((living.length - i) * 0.83)
    db(operationLog).add({
      projectId: family.id,
      userId: editor.id,
      title: i % 4 ? '编辑族员' : '新增族员',
      content: fullName(member),
      isTeam: editor === people.chenZhiming,
      createTime,
    })
    family.editDate = createTime.slice(0, 10)
  })
})

export default {
  'POST /log/v2/list': forUsers(call => {
    const { db } = call
    const { family } = needRight(openFamily(call), 'projectTranLog')
    const rows = db(operationLog).where(({ projectId }) => projectId === family.id)
    return paged(call, rows.reverse(), ({ userId, createTime, title, content }) => ({
      nickName: nameIn(db, userId, family.id),
      createTime,
      title,
      content,
    }))
  }),
} satisfies Operations<Replies>
