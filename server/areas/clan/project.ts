import type { Replies } from '@/api/project/project'
import type { ClanRecord } from '@/types/clan'
import {
  isInside,
  manages,
  Role,
  type BoundFamily,
  type FamilyCircle,
  type FamilyDetails,
  type FamilyEntry,
  type FamilyGroup,
  type ProjectAccess,
} from '@/types/project'
import { wholeRegion } from '@/utils/region'
import { accounts } from '../../base/accounts'
import { forUsers, ok, paged, refuse, unlessRefused, type Call, type Operations } from '../../base/operations'
import { holdsWords } from '../../base/search'
import { stamp } from '../../base/time'
import {
  familyOf,
  giveTicket,
  invitationOf,
  lineagesFor,
  lineagesOf,
  openFamily,
  rolesIn,
  standing,
} from '../../family/access'
import {
  bindings,
  families,
  familyFavourites,
  familyOrders,
  lineages,
  members,
  visits,
  type Family,
  type Lineage,
} from '../../family/records'
import { roleRecord } from '../../family/rights'
import { fullName, memberCount } from '../../family/views'

function entry(call: Call, family: Family): FamilyEntry {
  const { id, name, firstName, ancestor, hall, province, city, district, circleBanner, createTime } = family
  const { role, canView } = standing(call, family)
  return {
    id,
    name,
    firstName,
    ancestor,
    hall,
    province,
    city,
    district,
    circleBanner,
    createTime,
    identity: roleRecord(role),
    isCanView: canView,
  }
}

/** The families in the order that the user has given them; those that came later follow. */
function inOrder(list: FamilyEntry[], key: 'id' | 'familyId', ids: number[] = []) {
  const place = ({ [key]: id = 0 }: FamilyEntry) => (ids.includes(id) ? ids.indexOf(id) : ids.length)
  return list.toSorted((a, b) => place(a) - place(b))
}

function groups(call: Call): FamilyGroup[] {
  const all = call.db(families).all.map(family => entry(call, family))
  const mine = all.filter(({ identity }) => isInside(identity.value))
  const examples = all.filter(({ identity }) => identity.value === Role.example)
  const invited = all
    .filter(({ identity }) => identity.value === Role.invited)
    .map(family => ({ ...family, ...invitationOf(call, family.id) }))
  const order = call.db(familyOrders).find(row => row.userId === call.user.id)
  const registering = inOrder(invited, 'familyId', order?.familyIds)
  return [
    { id: 0, isExample: 0, name: '我的家族', projects: inOrder(mine, 'id', order?.ids) },
    ...(invited.length ? [{ id: 1, isExample: 0, name: '受邀登记', projects: registering }] : []),
    { id: 2, isExample: 1, name: '范例家族', projects: examples },
  ]
}

/** The families that pass a list's filters, in the order that it asks for. */
function filtered(call: Call, list: Family[]) {
  const { text } = call
  const [surname, city, by] = ['firstName', 'city', 'orderBy'].map(text)
  const found = list.filter(
    family =>
      (!surname || family.firstName === surname) &&
      (!city || family.city === city) &&
      holdsWords(text('query'), [family.name, family.ancestor, family.hall, family.province, family.city]),
  )
  if (by) {
    const value = ({ id, createTime }: Family) =>
      by === 'MemberCount' ? memberCount(call, id) : Date.parse(createTime)
    const sorted = found.map(family => ({ family, key: value(family) })).sort((a, b) => a.key - b.key)
    if (text('order') === 'descending') sorted.reverse()
    return sorted.map(({ family }) => family)
  }
  return found
}

const isFavorite = ({ db, user }: Call, projectId: number) =>
  !!db(familyFavourites).find(row => row.userId === user.id && row.projectId === projectId)

/**
 * The family and the lineage that a page may open; either id is enough, and no lineage stands for all of them. Each operation
 * guards the contents of a closed family itself.
 */
function access(call: Call): ProjectAccess {
  const { db, int } = call
  const lineage = int('clanId') ? db(lineages).get(int('clanId')) : undefined
  const family = familyOf(call, int('projectId') || (lineage?.projectId ?? 0))
  if (int('clanId') && lineage?.projectId !== family.id) refuse('谱系不存在或已删除')
  return { projectId: family.id, clanId: lineage?.id ?? 0 }
}

function clanRecord({ db }: Call, { id, name, firstName, hall, ...region }: Lineage): ClanRecord {
  const first = db(members).find(row => row.clanId === id && !row.isWife && !row.fatherId)
  return {
    id,
    name,
    firstName,
    hall,
    ancestor: first ? fullName(first) : '',
    address: wholeRegion(region),
  }
}

/** The fields that the family's home and its details share. */
function summary(call: Call, { id, name, firstName, circleLogo }: Family) {
  return {
    id,
    name,
    firstName,
    circleLogo: circleLogo ?? '',
    memberCount: memberCount(call, id),
    isFavorite: isFavorite(call, id),
  }
}

function circle(call: Call): FamilyCircle {
  const { family, role, permission, inLineage } = openFamily(call)
  return {
    ...summary(call, family),
    circleBanner: family.circleBanner ?? '',
    identity: roleRecord(role),
    permissions: permission,
    clans: lineagesOf(call, family.id).map(lineage => ({
      ...clanRecord(call, lineage),
      isFixed: !inLineage(lineage.id).permission.projectEditClan,
    })),
  }
}

/** Everybody may read about a family, also about a closed one. */
function details(call: Call): FamilyDetails {
  const { db } = call
  const family = familyOf(call, call.projectId)
  const { permission, canView } = standing(call, family)
  const { userId, ancestor, hall, province, city, district, createTime, description, appConfig } = family
  const administrator = db(accounts).get(userId)
  const ids = lineagesOf(call, family.id).map(({ id }) => id)
  const people = db(members).where(({ clanId }) => ids.includes(clanId))
  return {
    ...summary(call, family),
    permissions: permission,
    userId,
    avatar: administrator?.photo ?? '',
    nickName: administrator?.nickName ?? '',
    manCount: people.filter(({ sex }) => sex === '男').length,
    womanCount: people.filter(({ sex }) => sex === '女').length,
    hongDingCount: people.filter(({ status }) => !status).length,
    ancestor,
    hall,
    province,
    city,
    district,
    createTime,
    description,
    isCanView: canView,
    appConfig,
  }
}

/** The families in which the user is bound to a member, and those of some other roles when they are asked for. */
function boundFamilies(call: Call): BoundFamily[] {
  const { db, user, flag } = call
  return db(families).all.flatMap(family => {
    const bound = db(bindings).find(row => row.userId === user.id && row.projectId === family.id)
    const member = bound && db(members).get(bound.memberId)
    const roles = rolesIn(db, user.id, family.id)
    const isWanted = roles.some(
      role =>
        role === Role.member ||
        (manages(role) && flag('isShowManage')) ||
        (role === Role.collaborator && flag('isShowTeam')) ||
        (role === Role.collector && flag('isShowCollect')),
    )
    if (!roles.length || (!member && !(isWanted && flag('isShowNoMember')))) return []
    const { id, name, circleLogo } = family
    return [
      { id, name, photo: member?.photo || circleLogo || '', memberName: member ? fullName(member) : '' },
    ]
  })
}

export default {
  'GET /project/groups': call => ok(groups(call)),
  'POST /project/sort': forUsers(({ db, user, input }) => {
    const sent = (ids: unknown) => (Array.isArray(ids) ? [...new Set(ids.map(Number))] : [])
    db(familyOrders).remove(row => row.userId === user.id)
    db(familyOrders).add({ userId: user.id, ids: sent(input.projectIds), familyIds: sent(input.familyIds) })
    return ok(null, '保存成功')
  }),
  'POST /project/auth': call => ok(access(call)),
  'GET /project/admin/check': call => {
    const { permission, role } = standing(call, familyOf(call, call.int('projectId')))
    const wanted = call.text('permission')
    const isAllowed = wanted
      ? Object.entries(permission).some(([name, value]) => name === wanted && value)
      : manages(role) || (call.flag('team') && role === Role.collaborator)
    return isAllowed ? ok() : refuse('您没有访问权限', 405)
  },

  'GET /project/list/v2/all': call => {
    const open = filtered(
      call,
      call.db(families).where(({ isExample }) => !isExample),
    )
    return paged(
      call,
      open.map(family => entry(call, family)),
    )
  },
  'GET /project/list/v2/favotite': forUsers(call => {
    const kept = filtered(
      call,
      call.db(families).where(({ id }) => isFavorite(call, id)),
    )
    return paged(
      call,
      kept.map(family => {
        const { editDate, description } = family
        return { ...entry(call, family), editDate, description }
      }),
    )
  }),
  // Users who prove to be somebody of a closed family have to name the lineage first.
  'GET /project/list/v2/clan': call => {
    const family = call.signedIn ? familyOf(call, call.projectId) : openFamily(call).family
    return ok(lineagesFor(call, family.id).map(lineage => clanRecord(call, lineage)))
  },

  'GET /project/circle': call => ok(circle(call)),
  'GET /project/details': call => ok(details(call)),
  'POST /project/favotite': forUsers(call => {
    const { db, user, projectId } = call
    familyOf(call, projectId)
    const isKept = isFavorite(call, projectId)
    if (isKept) db(familyFavourites).remove(row => row.userId === user.id && row.projectId === projectId)
    else db(familyFavourites).add({ userId: user.id, projectId })
    return ok()
  }),

  // A shared link lets its readers in for some days, where the family's privacy allows it.
  'GET /project/v2/ticket/guest': call => {
    const { projectId, int } = call
    const family = familyOf(call, projectId)
    if (standing(call, family).canView) return ok()
    if (!family.appConfig.isScan) refuse('您无权限查看该族谱')
    giveTicket(call, projectId, int('days'), 'scan')
    return ok()
  },
  'POST /project/add-history': call => {
    const { db, user, signedIn } = call
    const { family } = openFamily(call)
    if (!signedIn) return ok()
    unlessRefused(() => {
      db(visits).remove(row => row.projectId === family.id && row.userId === user.id)
      db(visits).add({ projectId: family.id, userId: user.id, lastTime: stamp() })
    })
    return ok()
  },
  'GET /project/history-list': forUsers(call => {
    const { db } = call
    const { family } = openFamily(call, call.int('projectId'))
    const rows = db(visits)
      .where(row => row.projectId === family.id)
      .sort((a, b) => b.lastTime.localeCompare(a.lastTime))
    return paged(
      call,
      rows.flatMap(({ userId, lastTime }) => {
        const account = db(accounts).get(userId)
        return account ? [{ avatar: account.photo, nickName: account.nickName, lastTime }] : []
      }),
    )
  }),
  'GET /project/list/bind': forUsers(call => ok(boundFamilies(call))),
  // No family of this server has characters of its own.
  'GET /make-font/font-file/:id': () => new Response(null, { status: 204 }),
} satisfies Operations<Replies, 'GET /make-font/font-file/:id'>
