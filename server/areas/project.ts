import type { FamilyEntry, FamilyGroup, ProjectAccess } from '@/types/project'
import { forUsers, ok, paged, refuse, type Call, type Operations } from '../base/operations'
import { stamp } from '../base/time'
import { familyOf, lineagesOf, openLineage, roleRecord, standing } from '../family/access'
import {
  families,
  familyFavourites,
  familyOrders,
  lineages,
  members,
  tickets,
  visits,
  type Family,
} from '../family/records'

const EXAMPLE = 6
const DAY = 24 * 60 * 60 * 1000

function entry(call: Call, family: Family): FamilyEntry {
  const { id, name, firstName, ancestor, hall, city, createTime } = family
  const { role, canView } = standing(call, family)
  return {
    id,
    name,
    firstName,
    ancestor,
    hall,
    city,
    createTime,
    identity: roleRecord(role),
    isCanView: canView,
  }
}

/** The families in the order that the user has given them. */
function inOrder({ db, user }: Call, list: FamilyEntry[]) {
  const ids = db(familyOrders).find(row => row.userId === user.id)?.ids ?? []
  const place = ({ id }: FamilyEntry) => (ids.includes(id) ? ids.indexOf(id) : ids.length)
  return list.sort((a, b) => place(a) - place(b))
}

function groups(call: Call): FamilyGroup[] {
  const all = call.db(families).all.map(family => entry(call, family))
  const mine = all.filter(({ identity }) => identity.value && identity.value !== EXAMPLE)
  return [
    { id: 0, isExample: 0, name: '我的家族', projects: inOrder(call, mine) },
    {
      id: 2,
      isExample: 1,
      name: '范例家族',
      projects: all.filter(({ identity }) => identity.value === EXAMPLE),
    },
  ]
}

/** The families that a list's filters leave. */
function filtered(call: Call, list: Family[]) {
  const { db, text } = call
  const [surname, city, keyword] = ['firstName', 'city', 'query'].map(text)
  const found = list.filter(
    family =>
      (!surname || family.firstName === surname) &&
      (!city || family.city === city) &&
      (!keyword || family.name.includes(keyword) || family.ancestor.includes(keyword)),
  )
  const by = text('orderBy')
  if (by) {
    const clans = new Map(db(lineages).all.map(({ id, projectId }) => [id, projectId]))
    const counts = new Map<number, number>()
    for (const { clanId } of db(members).all) {
      const id = clans.get(clanId) ?? 0
      counts.set(id, (counts.get(id) ?? 0) + 1)
    }
    const value = (family: Family) =>
      by === 'MemberCount' ? (counts.get(family.id) ?? 0) : Date.parse(family.createTime)
    found.sort((a, b) => (value(a) - value(b)) * (text('order') === 'descending' ? -1 : 1))
  }
  return paged(
    call,
    found.map(family => ({
      ...entry(call, family),
      editDate: family.createTime,
      description: family.description,
    })),
  )
}

/** The family and the lineage that a page may open; either id is enough. */
function access(call: Call): ProjectAccess {
  const { db, int } = call
  const lineage = db(lineages).get(int('clanId'))
  const family = familyOf(call, lineage?.projectId ?? int('projectId'))
  // Whoever comes with a shared link gets a ticket next, so only the family's own rule stands here.
  if (!standing(call, family).canView && !family.appConfig.isScan) refuse('您无权限查看该族谱')
  const clanId = lineage?.id ?? lineagesOf(call, family.id)[0]?.id ?? 0
  return { projectId: family.id, clanId }
}

export default {
  'GET /project/groups': call => ok(groups(call)),
  'POST /project/sort': forUsers(({ db, user, input }) => {
    const ids = Array.isArray(input.projectIds) ? input.projectIds.map(Number) : []
    db(familyOrders).remove(row => row.userId === user.id)
    db(familyOrders).add({ userId: user.id, ids })
    return ok(null, '保存成功')
  }),
  'GET /project/get/:id': call => {
    const family = familyOf(call, call.int('id'))
    if (!standing(call, family).canView) refuse('您无权限查看该族谱')
    const { password: _, appConfig: __, userId: ___, ...record } = family
    return ok(record)
  },
  'POST /project/auth': call => ok(access(call)),
  'GET /project/admin/check': call => {
    const { permission, role } = standing(call, familyOf(call, call.int('projectId')))
    const wanted = call.text('permission') as keyof typeof permission | ''
    const allowed = wanted ? permission[wanted] : [1, 3].includes(role) || (call.flag('team') && role === 4)
    return allowed ? ok() : refuse('您没有访问权限')
  },

  'GET /project/list/v2/all': call =>
    filtered(
      call,
      call.db(families).where(({ isExample }) => !isExample),
    ),
  'GET /project/list/v2/favotite': forUsers(call => {
    const ids = call.db(familyFavourites).where(row => row.userId === call.user.id)
    return filtered(
      call,
      call.db(families).where(({ id }) => ids.some(row => row.projectId === id)),
    )
  }),
  'GET /project/list/v2/clan': call => {
    if (!standing(call, familyOf(call, call.projectId)).canView) refuse('您无权限查看该族谱')
    return ok(
      lineagesOf(call, call.projectId).map(({ id, name, firstName, hall, province, city, district }) => {
        const first = call.db(members).find(row => row.clanId === id && !row.isWife && !row.fatherId)
        const ancestor = first ? first.firstName + first.name : ''
        return { id, name, firstName, hall, ancestor, address: province + city + district }
      }),
    )
  },

  // A shared link lets a guest read for some days, where the family's privacy allows it.
  'GET /project/v2/ticket/guest': call => {
    const { db, user, projectId, int } = call
    const family = familyOf(call, projectId)
    if (!standing(call, family).canView && !family.appConfig.isScan) refuse('您无权限查看该族谱')
    db(tickets).add({ projectId, userId: user.id, until: Date.now() + Math.min(int('days') || 1, 30) * DAY })
    return ok()
  },
  'POST /project/add-history': call => {
    const { db, user, projectId } = call
    openLineage(call)
    if (!call.signedIn) return ok()
    db(visits).remove(row => row.projectId === projectId && row.userId === user.id)
    db(visits).add({ projectId, userId: user.id, lastTime: stamp() })
    return ok()
  },
  'GET /make-font/font-file/:id': () => new Response(null, { status: 204 }),
} satisfies Operations
