import type { Turn } from '@/components/pull-pager/pull'
import type { LineageTextEntry, LineageTextPerson, LineageTextWindow } from '@/types/member'
import type { PermissionFlags } from '@/types/project'

/** The rights to edit from the lineage text, by the family's settings. */
export interface TextRights {
  permission: PermissionFlags
  /** 0 holders of `projectEditMember`, 1 everybody. */
  editType: number
  /** 0 also the user's blood relatives. */
  bloodType: number
  /** The user's own member, where the family lets the user edit that one. */
  ownId?: number
}

/** The user may edit this person of a paragraph, the member or a spouse. For all others a correction can be proposed. */
export const canEdit = (
  { myTeam, blood }: Pick<LineageTextEntry, 'myTeam' | 'blood'>,
  { id }: Pick<LineageTextPerson, 'id'>,
  { permission, editType, bloodType, ownId }: TextRights,
): boolean =>
  id === ownId ||
  myTeam ||
  (blood && bloodType === 0) ||
  editType === 1 ||
  (editType === 0 && permission.projectEditMember === true)

const STEP = 10

/** Where the next window in that direction begins; null at the text's end. */
export function turnTo({ list, startIndex, endIndex, total }: LineageTextWindow, turn: Turn): number | null {
  if (!list?.length) return null
  if (turn === 'prev') return startIndex ? Math.max(startIndex - STEP, 0) : null
  return endIndex + 1 < total ? endIndex + 1 : null
}
