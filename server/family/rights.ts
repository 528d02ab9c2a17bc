import { Role, type FamilyRole, type PermissionFlags } from '@/types/project'
import { roleName } from '@/utils/roles'

/** Roles of guests, who look at a family without belonging to it. */
const guestNames: Record<number, string> = { [Role.invited]: '受邀登记', [Role.example]: '范例' }

export const roleRecord = (value: number): FamilyRole => ({
  value,
  label: guestNames[value] ?? roleName(value),
})

export type Right = keyof typeof compiling | keyof typeof managing

/** Rights to compile the genealogy, with the names that people read. A collaborator is given some of them. */
export const compiling = {
  projectEditMember: '编辑族员',
  projectEditCollect: '采集族人资料',
  projectEditArticle: '编辑谱文',
  projectEditBook: '编排谱书',
  projectEditClan: '管理谱系',
  projectEditHall: '管理祠堂',
}

/** Rights to look after the family's affairs. */
export const managing = {
  projectTranEdit: '修改家族资料',
  projectTranTeam: '管理协作员',
  projectTranPost: '管理动态、公告和捐款',
  projectTranRequest: '审核成员申请',
  projectTranBind: '审核绑定申请',
  projectTranCorrection: '审核纠错',
  projectTranLog: '查看操作日志',
  projectTranAdmin: '管理协管员',
  projectTranPrivacy: '设置家族隐私',
  clanPermission: '管理理事会角色',
}

const isCompiling = (right: Right) => right in compiling
const all = [...Object.keys(compiling), ...Object.keys(managing)] as Right[]
const ofAdministratorAlone: Right[] = ['projectTranAdmin', 'projectTranPrivacy', 'clanPermission']

/** The rights that come with a role. Collaborators have those that they were given. */
export const rightsOfRole: Partial<Record<number, Right[]>> = {
  [Role.administrator]: all,
  [Role.coManager]: all.filter(right => !ofAdministratorAlone.includes(right)),
  [Role.collector]: ['projectEditCollect'],
}

/** Rights as the app reads them: some have a second name there, and some stand for a whole section. */
export function flagsOf(rights: Right[]): PermissionFlags {
  const flags: PermissionFlags = Object.fromEntries(rights.map(right => [right, true]))
  if (rights.some(isCompiling)) flags.projectEdit = true
  if (rights.some(right => !isCompiling(right))) flags.projectTran = true
  if (flags.projectEditHall) flags.clanHall = true
  if (flags.projectTranPost) flags.clanContribution = true
  return flags
}
