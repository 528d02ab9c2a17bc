import { initialSettings } from '@/family/lineage-settings'
import type { ClanForm } from '@/types/clan'
import { LifeStatus } from '@/types/member'
import { PrivacyType, type AppConfig } from '@/types/project'
import { idsOf, type Database } from '../base/records'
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
export function renameFounder(db: Database, { family }: LineageAccess, before: Member, member: Member) {
  const isNamed = (one: Member) => [fullName(one), one.name].includes(family.ancestor)
  if (!isNamed(before)) return
  // Of namesakes it is the one who was entered first, in the first lineage that has one.
  const own = idsOf(db(lineages).where(({ projectId }) => projectId === family.id))
  const isEarlier = ({ clanId, id }: Member) =>
    own.has(clanId) && (clanId < member.clanId || (clanId === member.clanId && id < member.id))
  if (db(members).find(one => isEarlier(one) && isNamed(one))) return
  family.ancestor = family.ancestor === before.name ? member.name : fullName(member)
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
