import type { FamilyRole, PermissionFlags } from '@/types/project'

export const VISITOR = 0
export const ADMINISTRATOR = 1
export const CO_MANAGER = 3
export const COLLABORATOR = 4
/** Registers a household with the family. */
export const INVITED = 5
export const EXAMPLE = 6
export const COLLECTOR = 7
export const MEMBER = 8

const roleNames: Record<number, string> = {
  [ADMINISTRATOR]: '管理员',
  [CO_MANAGER]: '协管员',
  [COLLABORATOR]: '协作员',
  [INVITED]: '受邀登记',
  [EXAMPLE]: '范例',
  [COLLECTOR]: '采丁员',
  [MEMBER]: '成员',
}

export const roleRecord = (value: number): FamilyRole => ({ value, label: roleNames[value] ?? '访客' })

/** Looks after the family's affairs. */
export const manages = (role: number) => role === ADMINISTRATOR || role === CO_MANAGER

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

/** What comes with a role. Collaborators have what they were given. */
export const rightsOfRole: Partial<Record<number, Right[]>> = {
  [ADMINISTRATOR]: all,
  [CO_MANAGER]: all.filter(right => !ofAdministratorAlone.includes(right)),
  [COLLECTOR]: ['projectEditCollect'],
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
