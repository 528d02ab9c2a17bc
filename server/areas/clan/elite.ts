import type { Replies } from '@/api/elite'
import type { EliteRow, EliteType } from '@/types/member'
import { groupBy } from '../../base/groups'
import { forUsers, ok, paged, refuse, type Operations } from '../../base/operations'
import { holdsWords } from '../../base/search'
import { lineagesOf, mayEdit, openFamily, openLineage, type LineageAccess } from '../../family/access'
import { members, type Member } from '../../family/records'
import { fullName } from '../../family/views'

const names: Record<EliteType, string> = { 1: '编委员', 2: '功名录', 3: '科名录', 4: '精英录' }
const isRoll = (type: number): type is EliteType => type in names

/** The right to edit one's own member is not enough: nobody names themselves a notable one. */
export const mayHonour = (access: LineageAccess, member: Member) =>
  !!access.permission.projectEditMember && mayEdit(access, member)

export default {
  'GET /elite/v2/list': call => {
    const { db, int, text } = call
    const { family } = openFamily(call)
    const lineages = new Map(lineagesOf(call, family.id).map(({ id, name }) => [id, name]))
    const type = int('type')
    const key = text('key')
    const found = db(members).where(
      member =>
        lineages.has(member.clanId) &&
        !!member.elite?.some(one => !type || one === type) &&
        holdsWords(key, [fullName(member), member.introduction]),
    )
    return paged(
      call,
      found.map((member): EliteRow => {
        const { id, clanId, photo = '', introduction, elite = [] } = member
        return {
          memberId: id,
          name: fullName(member),
          photo,
          clanName: lineages.get(clanId)!,
          introduction,
          type: elite,
          typeName: elite.map(one => names[one]),
        }
      }),
    )
  },
  'POST /elite/batch-set': forUsers(call => {
    const { memberIds, types } = call.input
    const ids = new Set(Array.isArray(memberIds) ? memberIds.map(Number) : [])
    if (!ids.size) refuse('请选择族员')
    const chosen = [...ids].map(id => call.db(members).get(id) ?? refuse('族员不存在或已删除'))
    for (const [clanId, people] of groupBy(chosen, member => member.clanId)) {
      const access = openLineage(call, clanId)
      if (!people.every(member => mayHonour(access, member))) refuse('您没有编辑权限', 405)
    }
    const elite = Array.isArray(types) ? [...new Set(types.map(Number))].filter(isRoll).sort() : []
    for (const member of chosen) member.elite = elite
    return ok()
  }),
} satisfies Operations<Replies>
