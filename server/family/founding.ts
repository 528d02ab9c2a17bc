import { initialSettings } from '@/family/lineage-settings'
import type { ClanForm } from '@/types/clan'
import { LifeStatus } from '@/types/member'
import { PrivacyType, type AppConfig } from '@/types/project'
import type { Database } from '../base/records'
import { givenName } from '../base/surnames'
import type { LineageAccess } from './access'
import { lineages, members, type Lineage, type Member } from './records'
import { fullName } from './views'

/** The ways into a new family, until its administrator decides otherwise. */
export const newFamilyAccess: AppConfig = {
  privacyType: PrivacyType.closed,
  isScan: 1,
  isPassword: 0,
  isAutoJoinForPassword: 0,
  isVerifyByRelative: 0,
  isAutoJoinForRelative: 0,
  isVerifyByBirth: 0,
  isAutoJoinForBirth: 0,
  isJoinRequest: 1,
  isBindRequest: 1,
  isBindRequestByMember: 1,
  birthViewType: 2,
  deathViewType: 2,
  memberEditType: 0,
}

/** A family names the ancestor that it comes from. That name follows a correction in the tree. */
export function renameFounder({ family, tree }: LineageAccess, before: Member, member: Member) {
  // Of namesakes it is the one who was entered first.
  if (tree.members.some(other => other.id < member.id && fullName(other) === fullName(before))) return
  if (family.ancestor === fullName(before)) family.ancestor = fullName(member)
  else if (family.ancestor === before.name) family.ancestor = member.name
}

/** Begins a lineage with its first ancestor. */
export function foundLineage(
  db: Database,
  projectId: number,
  { ancestor, ...fields }: Omit<ClanForm, 'id'>,
): Lineage {
  const { firstName } = fields
  const lineage = db(lineages).add({ ...fields, projectId, settings: initialSettings() })
  db(members).add({
    clanId: lineage.id,
    firstName,
    name: givenName(ancestor, firstName),
    sex: '男',
    status: LifeStatus.deceased,
    isWife: 0,
    fatherId: 0,
    motherId: 0,
    husbandId: 0,
    ranking: 1,
    rankingText: '始祖',
    relation: '生',
  })
  return lineage
}
