import { Role } from '@/types/project'

const names: Record<number, string> = {
  [Role.administrator]: '管理员',
  [Role.coManager]: '协管员',
  [Role.collaborator]: '协作员',
  [Role.collector]: '采丁员',
  [Role.member]: '成员',
}

/** The name of somebody's role in a family. Who has none of these is a visitor, unless the list says something else. */
export const roleName = (value = 0, other = '访客') => names[value] ?? other
