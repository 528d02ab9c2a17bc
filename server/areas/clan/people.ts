import { pinyin } from 'pinyin-pro'
import type { Replies as MemberReplies } from '@/api/clanMember'
import type { Replies as BindReplies } from '@/api/project/projectBind'
import { LifeStatus, type GenerationGroup, type GenerationMember } from '@/types/member'
import type { FamilyUser, FamilyUserGroup } from '@/types/project'
import { GUEST_ID } from '@/types/user'
import { accounts } from '../../base/accounts'
import { groupBy } from '../../base/groups'
import { ok, type Call, type Operations } from '../../base/operations'
import { holdsWords } from '../../base/search'
import { surnames } from '../../base/surnames'
import { lineagesOf, openFamily, openLineage, rolesOfAll, type LineageAccess } from '../../family/access'
import { bindings, councilRoles, type Member } from '../../family/records'
import { roleRecord } from '../../family/rights'
import { writtenDate } from '../../family/dates'
import { datesFor, fullName, lifeText } from '../../family/views'
import { homesIn } from '../village/homes'
import { mayHonour } from './elite'

/** Lists of a family's people: its users by their initials, and the members of a lineage by generation. */

const UNBOUND = 1
const BOUND = 2

/**
 * Names are filed under the letter of the surname that they begin with, the longest that fits, others under the first
 * letter of how they are said: 单丽 under S, 浩然 under H, Anna under A. Emoji and digits have none.
 */
function letterOf(name: string) {
  const [surname] = surnames
    .filter(surname => name.startsWith(surname.name))
    .sort((a, b) => b.name.length - a.name.length)
  const [reading = ''] = pinyin(name, { toneType: 'none', type: 'array' })
  return surname?.letter ?? /^[a-z]/i.exec(reading)?.[0].toUpperCase() ?? ''
}

function users(call: Call): FamilyUser[] {
  const { db } = call
  const { family } = openFamily(call)
  const trees = new Map(lineagesOf(call, family.id).map(({ id }) => [id, openLineage(call, id).tree]))
  const roleOf = rolesOfAll(db, family.id)
  const bindingOf = new Map(
    groupBy(
      db(bindings).where(row => row.projectId === family.id),
      row => row.userId,
    ),
  )
  return db(accounts).all.flatMap(account => {
    const { id, photo, nickName } = account
    const role = id === GUEST_ID ? 0 : roleOf(account)
    if (!role) return []
    const bound = bindingOf.get(id)?.[0]
    const tree = bound && trees.get(bound.clanId)
    const member = tree?.get(bound!.memberId)
    return {
      userId: id,
      photo,
      nickName,
      identity: roleRecord(role),
      ...(member && {
        memberId: member.id,
        generation: tree!.generation(member),
        memberName: fullName(member),
      }),
    }
  })
}

function groups(call: Call): FamilyUserGroup[] {
  const { int, text } = call
  const key = text('key')
  const letter = text('letter')
  const bind = int('bind')
  const found = users(call).filter(
    ({ nickName, memberName = '', memberId }) =>
      holdsWords(key, [nickName, memberName]) &&
      (bind === BOUND ? !!memberId : bind !== UNBOUND || !memberId),
  )
  return groupBy(found, ({ nickName }) => letterOf(nickName))
    .filter(([initial]) => !letter || initial === letter)
    .sort(([a], [b]) => (a || '~').localeCompare(b || '~'))
    .map(([initial, list]) => ({ letter: initial, title: initial ? '' : '其他', total: list.length, list }))
}

/** Gives each member of a lineage the name of their group, such as 第3世. */
type Grouping = (call: Call, access: LineageAccess) => (member: Member) => string
const byGeneration: Grouping =
  (_, { tree }) =>
  member =>
    `第${tree.generation(member)}世`
const byVillage: Grouping = (call, access) => {
  const homeOf = homesIn(call, access)
  return member => homeOf(member)?.name || member.hometown || '未填写庄名'
}

/** A page counts members, so that a group may go on in the next one. */
function memberGroups(call: Call, grouping: Grouping): GenerationGroup[] {
  const { db, int, text, flag } = call
  const access = openLineage(call)
  const { tree, family } = access
  const groupOf = grouping(call, access)
  const bound = new Set(db(bindings).all.map(({ memberId }) => memberId))
  const key = text('key')
  const withSpouses = flag('wife')
  const isBoundOnly = flag('bindOnly')
  const isDeadOnly = flag('status')
  const found = tree
    .order(true)
    .flatMap(member => (withSpouses ? [member, ...tree.spouses(member.id)] : member))
    .filter(
      member =>
        holdsWords(key, [fullName(member)]) &&
        (!isBoundOnly || bound.has(member.id)) &&
        (!isDeadOnly || member.status === LifeStatus.deceased),
    )
  const down = text('orderby') === 'DESC' ? -1 : 1
  // A phone may ask for fifty pages at once, so the few groups are sorted, and not their thousands of members.
  const sorted = groupBy(found, groupOf).sort(
    ([one, [a]], [other, [b]]) =>
      down *
      (grouping === byGeneration ? tree.generation(a!) - tree.generation(b!) : one.localeCompare(other)),
  )
  const size = int('pageSize') || 40
  const start = (Math.max(int('pageIndex'), 1) - 1) * size
  const council = db(councilRoles).where(({ projectId }) => projectId === family.id)
  const page = sorted.flatMap(([, list]) => list).slice(start, start + size)
  const row = (member: Member): GenerationMember => {
    const { id, sex, status, photo = '', elite = [] } = member
    const { birthData, deathData } = datesFor(access, member)
    return {
      id,
      name: fullName(member),
      fullName: fullName(member),
      generation: tree.generation(member),
      photo,
      sex,
      status,
      birthDate: writtenDate(birthData, access.lineage.settings),
      deathDate: writtenDate(deathData, access.lineage.settings),
      lifeTimeText: lifeText(access, member),
      roleName: council.find(({ memberIds }) => memberIds.includes(id))?.roleName,
      elite1: elite.includes(1),
      elite2: elite.includes(2),
      elite3: elite.includes(3),
      elite4: elite.includes(4),
      isFixed: !mayHonour(access, member),
    }
  }
  return groupBy(page, groupOf).map(([groupName, list]) => ({
    groupName,
    list: list.map(row),
  }))
}

export default {
  'GET /project/bind/groups': call => ok(groups(call)),
  'GET /clan-member/list/v2/generation': call => ok(memberGroups(call, byGeneration)),
  'GET /clan-member/list/v2/village': call => ok(memberGroups(call, byVillage)),
} satisfies Operations<BindReplies & MemberReplies>
