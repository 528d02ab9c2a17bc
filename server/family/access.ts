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

const VISITOR = 0
const ADMINISTRATOR = 1
const CO_MANAGER = 3
const COLLABORATOR = 4
const EXAMPLE = 6

const roleNames: Record<number, string> = {
  [ADMINISTRATOR]: '管理员',
  [CO_MANAGER]: '协管员',
  [COLLABORATOR]: '协作员',
  [EXAMPLE]: '范例',
  7: '采丁员',
  8: '成员',
}

export const roleRecord = (value: number): FamilyRole => ({ value, label: roleNames[value] ?? '访客' })

/** Looks after the family's affairs. */
export const manages = (role: number) => role === ADMINISTRATOR || role === CO_MANAGER

const managing: PermissionFlags = {
  projectEdit: true,
  projectEditMember: true,
  projectEditCollect: true,
  projectEditArticle: true,
  projectEditBook: true,
  projectEditClan: true,
  projectEditHall: true,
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
  [ADMINISTRATOR]: {
    ...managing,
    projectTranAdmin: true,
    projectTranPrivacy: true,
    clanPermission: true,
    clanHall: true,
    clanContribution: true,
  },
  [CO_MANAGER]: managing,
  [COLLABORATOR]: { projectEdit: true, projectEditMember: true },
}

const holderOf = ({ signedIn, user, token }: Call) => (signedIn ? String(user.id) : token)

/** Lets the caller read a family for some days. */
export function giveTicket(call: Call, projectId: number, days: number) {
  const holder = holderOf(call) || refuse('请先登录', 401)
  const until = Date.now() + Math.min(Math.max(days, 1), 30) * 24 * 60 * 60 * 1000
  call.db(tickets).remove(row => row.until < Date.now())
  call.db(tickets).add({ projectId, holder, until })
}

/** What the calling user is in a family and may do there. */
export function standing(call: Call, family: Family) {
  const { db, user } = call
  const place = db(places).find(row => row.projectId === family.id && row.userId === user.id)
  const role = place?.role ?? (family.isExample ? EXAMPLE : VISITOR)
  const permission: PermissionFlags = { ...rights[role], isCreator: family.userId === user.id }
  const hasTicket = () =>
    !!db(tickets).find(
      row => row.projectId === family.id && row.holder === holderOf(call) && row.until > Date.now(),
    )
  return {
    role,
    permission,
    headId: place?.headId ?? 0,
    canView: !!place || !!family.isExample || family.appConfig.privacyType === 1 || hasTicket(),
  }
}

export const familyOf = ({ db }: Call, id: number) => db(families).get(id) ?? refuse('家族不存在或已删除')

/** The family that the call names, if the user may see what is in it. */
export function openFamily(call: Call, id = call.projectId) {
  const family = familyOf(call, id)
  const own = standing(call, family)
  return own.canView ? { ...own, family } : refuse('您无权限查看该族谱')
}

export const lineagesOf = ({ db }: Call, projectId: number) =>
  db(lineages).where(row => row.projectId === projectId)

/** Everything that reading or changing a lineage needs to know. */
export interface LineageAccess extends ReturnType<typeof openFamily> {
  lineage: Lineage
  tree: Tree
  isTeamEditor: boolean
  /** The member that the user's account is bound to here; 0 for none. */
  bindId: number
  /** The account is bound to somebody of the family. */
  isBind: boolean
  inTeam: (member: Member) => boolean
  isBlood: (member: Member) => boolean
}

/** Opens a lineage to the calling user, or refuses. Without an id it is the family's first. */
export function openLineage(call: Call, clanId = call.clanId): LineageAccess {
  const { db, user } = call
  const lineage =
    (clanId ? db(lineages).get(clanId) : lineagesOf(call, call.projectId)[0]) ?? refuse('谱系不存在或已删除')
  const opened = openFamily(call, lineage.projectId)
  const tree = new Tree(db(members).where(row => row.clanId === lineage.id))
  const bound = db(bindings).find(row => row.userId === user.id && row.projectId === opened.family.id)
  const bindId = bound?.clanId === lineage.id ? bound.memberId : 0
  const isTeamEditor = opened.role === COLLABORATOR
  let team: Set<number> | undefined
  let line: Set<number> | undefined
  return {
    ...opened,
    lineage,
    tree,
    isTeamEditor,
    bindId,
    isBind: !!bound,
    inTeam: member =>
      isTeamEditor && (!opened.headId || (team ??= tree.branch(opened.headId)).has(tree.holder(member).id)),
    isBlood: member => !!bindId && (line ??= tree.bloodline(bindId)).has(member.id),
  }
}

/** Opens the lineage of a member. */
export function openMember(call: Call, id = call.int('id')) {
  const member = call.db(members).get(id) ?? refuse('族员不存在或已删除')
  return { ...openLineage(call, member.clanId), member }
}

/** Whether the user may change a member: by right, or because the family lets its own people do so. */
export function mayEdit(access: LineageAccess, member: Member): boolean {
  const { memberEditType } = access.family.appConfig
  return (
    (access.isTeamEditor ? access.inTeam(member) : !!access.permission.projectEditMember) ||
    (memberEditType > 0 && member.id === access.bindId) ||
    (memberEditType === 2 && access.isBlood(member))
  )
}

export function needEdit(access: LineageAccess, member: Member) {
  if (!mayEdit(access, member)) refuse('您没有编辑权限', 405)
}

/** Whether a date may leave the server for this user. */
export function maySee(access: LineageAccess, member: Member, audience: DateAudience) {
  if (member.id === access.bindId || mayEdit(access, member) || audience === 1) return true
  if (audience === 2) return access.role !== VISITOR && access.role !== EXAMPLE
  return audience === 3 && access.isBlood(member)
}
