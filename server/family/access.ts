import type { DateAudience, FamilyRole, PermissionFlags } from '@/types/project'
import { refuse, type Call } from '../base/operations'
import {
  bindings,
  families,
  lineages,
  members,
  places,
  tickets,
  type Family,
  type Lineage,
  type Member,
} from './records'
import { Tree } from './tree'

const roleNames: Record<number, string> = {
  1: '管理员',
  3: '协管员',
  4: '协作员',
  6: '范例',
  7: '采丁员',
  8: '成员',
}
const VISITOR = 0

export const roleRecord = (value: number): FamilyRole => ({ value, label: roleNames[value] ?? '访客' })

const editing: PermissionFlags = {
  projectEdit: true,
  projectEditMember: true,
  projectEditCollect: true,
  projectEditArticle: true,
  projectEditBook: true,
  projectEditClan: true,
  projectEditHall: true,
}

const managing: PermissionFlags = {
  projectTran: true,
  projectTranEdit: true,
  projectTranTeam: true,
  projectTranPost: true,
  projectTranRequest: true,
  projectTranBind: true,
  projectTranCorrection: true,
  projectTranLog: true,
}

const rights: Record<number, PermissionFlags> = {
  1: {
    ...editing,
    ...managing,
    isCreator: true,
    projectTranAdmin: true,
    projectTranPrivacy: true,
    clanPermission: true,
    clanHall: true,
    clanContribution: true,
  },
  3: { ...editing, ...managing },
  4: { projectEdit: true, projectEditMember: true },
}

/** What the calling user is in a family and may do there. */
export function standing({ db, user }: Call, family: Family) {
  const place = db(places).find(row => row.projectId === family.id && row.userId === user.id)
  const role = place?.role ?? (family.isExample ? 6 : VISITOR)
  const permission = { ...rights[role], isCreator: family.userId === user.id }
  const ticket = () =>
    db(tickets).find(row => row.projectId === family.id && row.userId === user.id && row.until > Date.now())
  return {
    role,
    permission,
    headId: place?.headId ?? 0,
    canView: !!place || !!family.isExample || family.appConfig.privacyType === 1 || !!ticket(),
  }
}

export const familyOf = ({ db }: Call, id: number) => db(families).get(id) ?? refuse('家族不存在或已删除')

export const lineagesOf = ({ db }: Call, projectId: number) =>
  db(lineages).where(row => row.projectId === projectId)

/** Everything that reading or changing a lineage needs to know. */
export interface LineageAccess extends ReturnType<typeof standing> {
  family: Family
  lineage: Lineage
  tree: Tree
  isTeamEditor: boolean
  /** The member that the user's account is bound to here; 0 for none. */
  bindId: number
  isBind: boolean
  inTeam: (member: Member) => boolean
  isBlood: (member: Member) => boolean
}

/** Opens a lineage to the calling user, or refuses. */
export function openLineage(call: Call, clanId = call.clanId): LineageAccess {
  const { db, user } = call
  const lineage =
    db(lineages).get(clanId) ?? lineagesOf(call, call.projectId)[0] ?? refuse('谱系不存在或已删除')
  const family = familyOf(call, lineage.projectId)
  const own = standing(call, family)
  if (!own.canView) refuse('您无权限查看该族谱')
  const tree = new Tree(db(members).where(row => row.clanId === lineage.id))
  const bound = db(bindings).where(row => row.userId === user.id && row.projectId === family.id)
  const bindId = bound.find(row => row.clanId === lineage.id)?.memberId ?? 0
  const isTeamEditor = own.role === 4
  let team: Set<number> | undefined
  let line: Set<number> | undefined
  return {
    ...own,
    family,
    lineage,
    tree,
    isTeamEditor,
    bindId,
    isBind: bound.length > 0,
    inTeam: member =>
      isTeamEditor && (!own.headId || (team ??= tree.branch(own.headId)).has(tree.holder(member).id)),
    isBlood: member => !!bindId && (line ??= tree.bloodline(bindId)).has(member.id),
  }
}

export const memberOf = ({ db }: Call, id: number) => db(members).get(id) ?? refuse('族员不存在或已删除')

/** Opens the lineage of a member. */
export function openMember(call: Call, id = call.int('id')) {
  const member = memberOf(call, id)
  return { ...openLineage(call, member.clanId), member }
}

/** Whether the user may change a member, by right or because the family lets its own people do so. */
export function mayEdit(access: LineageAccess, member: Member): boolean {
  const { memberEditType } = access.family.appConfig
  if (access.isTeamEditor) return access.inTeam(member)
  return (
    !!access.permission.projectEditMember ||
    (memberEditType === 1 && member.id === access.bindId) ||
    (memberEditType === 2 && access.isBlood(member))
  )
}

export function needEdit(access: LineageAccess, member: Member) {
  if (!mayEdit(access, member)) refuse('您没有编辑权限', 405)
}

/** Whether a date may leave the server for this user. */
export function maySee(access: LineageAccess, member: Member, audience: DateAudience) {
  if (mayEdit(access, member)) return true
  if (audience === 1) return true
  if (audience === 2) return access.role !== VISITOR && access.role !== 6
  return audience === 3 && access.isBlood(member)
}
