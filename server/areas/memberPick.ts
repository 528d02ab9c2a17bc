import type { Replies as ClanReplies } from '@/api/clan'
import type { Replies as MemberReplies } from '@/api/clanMember'
import type { HallMember, HallMemberGroup, MemberPickGroup } from '@/types/member'
import { ok, paged, type Call, type Operations } from '../base/operations'
import { openLineage, type LineageAccess } from '../family/access'
import type { Member } from '../family/records'
import { datesFor, fullName, lifeText } from '../family/views'

/** Members of a lineage to pick from, in groups that may go on in the next page. */

const matches = (key: string) => (member: Member) => fullName(member).includes(key.trim())

/** Puts neighbours of one name together. */
function grouped<T>(rows: T[], nameOf: (row: T) => string): { name: string; list: T[] }[] {
  const groups: { name: string; list: T[] }[] = []
  for (const row of rows) {
    const name = nameOf(row)
    if (groups.at(-1)?.name === name) groups.at(-1)!.list.push(row)
    else groups.push({ name, list: [row] })
  }
  return groups
}

function hallMember(access: LineageAccess, member: Member): HallMember {
  const { birthData, deathData } = datesFor(access, member)
  return {
    id: member.id,
    fullName: fullName(member),
    generation: access.tree.generation(member),
    photo: member.photo ?? '',
    sex: member.sex,
    birthDate: birthData?.value ?? '',
    deathDate: deathData?.value ?? '',
    lifeTimeText: lifeText(access, member),
  }
}

const listBy =
  (
    nameOf: (access: LineageAccess, member: Member) => string,
    order: (access: LineageAccess, member: Member) => number | string,
  ) =>
  (call: Call) => {
    const access = openLineage(call)
    const found = access.tree.members
      .filter(({ status, isWife }) => (!call.int('status') || status === 1) && (call.flag('wife') || !isWife))
      .filter(matches(call.text('key')))
      .map(member => ({ member, place: order(access, member) }))
      .sort((a, b) => (a.place < b.place ? -1 : a.place > b.place ? 1 : 0))
    if (call.text('orderby') === 'DESC') found.reverse()
    const page = paged(call, found)
    const rows = page.msg === 1 ? page.data.list : []
    return ok(
      grouped(rows, ({ member }) => nameOf(access, member)).map(({ name, list }): HallMemberGroup => ({
        groupName: name,
        list: list.map(({ member }) => hallMember(access, member)),
      })),
    )
  }

const village = (_: LineageAccess, { hometown }: Member) => hometown || '未填写庄名'

export default {
  'GET /clan-member/list/v2/generation': listBy(
    ({ tree }, member) => `第${tree.generation(member)}世`,
    ({ tree }, member) => tree.generation(member),
  ),
  'GET /clan-member/list/v2/village': listBy(village, village),
  'GET /clanCircle/member-list': call => {
    const access = openLineage(call, call.int('clanId'))
    const { tree } = access
    const found = tree.members
      .filter(({ status }) => !call.text('status') || status === call.int('status'))
      .filter(matches(call.text('query')))
      .sort((a, b) => tree.generation(a) - tree.generation(b))
    if (call.text('order') === 'descending') found.reverse()
    const page = paged(call, found)
    if (page.msg !== 1) return page
    const groups = grouped(page.data.list, member => String(tree.generation(member)))
    return ok({
      ...page.data,
      list: groups.map(({ name, list }): MemberPickGroup => ({
        groupId: Number(name),
        groupName: `第${name}世`,
        list: list.map(member => ({
          id: member.id,
          name: fullName(member),
          avatar: member.photo ?? '',
          sex: member.sex,
          ...datesFor(access, member),
          lifeTime: lifeText(access, member),
        })),
      })),
    })
  },
} satisfies Operations<ClanReplies & MemberReplies>
