import { Role } from '@/types/project'
import type { Call } from '../base/operations'
import { table, type Row } from '../base/records'
import { stamp } from '../base/time'
import { roleIn } from './access'

/** An entry of a family's log. */
export interface LogEntry extends Row {
  projectId: number
  userId: number
  /** The kind of operation, as in "编辑族员". */
  title: string
  /** The name of the member, or whatever else it was done to. */
  content: string
  /** Done by a collaborator or to one: it also stands in the collaborators' own log. */
  isTeam: boolean
  createTime: string
}

export const operationLog = table<LogEntry>('operationLog')

/** Notes in a family's log what the caller has done there. */
export function logOperation(
  { db, user }: Pick<Call, 'db' | 'user'>,
  projectId: number,
  title: string,
  content: string,
  isTeam = roleIn(db, user.id, projectId) === Role.collaborator,
) {
  db(operationLog).add({ projectId, userId: user.id, title, content, isTeam, createTime: stamp() })
}
