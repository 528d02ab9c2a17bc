import { Role } from '@/types/project'

const names: Record<number, string> = {
  [Role.administrator]: '管理员',
  [Role.coManager]: '协管员',
  [Role.collaborator]: '协作员',
  [Role.collector]: '采丁员',
  [Role.member]: '成员',
}

/** The name of somebody's role in a family. */
export const roleName = (value: number) => names[value] ?? '访客'
