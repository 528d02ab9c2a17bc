import type {
  LineageTextEntry,
  MemberProfile,
  MemberRecord,
  MemberSearchResult,
  MemberShortcut,
  TreeContext,
  WindowMember,
  WindowSpouse,
} from '@/types/member'
import { isInside, manages, PrivacyType, type AppConfig } from '@/types/project'
import { withOriginal } from '../base/edits'
import type { Call } from '../base/operations'
import { lineagesOf, mayEdit, maySee, type LineageAccess } from './access'
import { writtenDate } from './dates'
import {
  childrenOf,
  inPlainText,
  lifeOf,
  textRelation,
  wholeLife,
  wholeName,
  wordForWife,
  writtenName,
  type LifeContext,
} from './life'
import { bindings, memberFavourites, members, type Member } from './records'
import { otherRanking } from './ranks'
import { scriptOf } from './script'
import { houseName, ROWS } from './tree'

/** A name as it was entered. */
export const fullName = (member: Member) => wholeName(member.firstName, member.name || wordForWife(member))

/** The dates that the user may read. The age at death would tell one from the other. */
export function datesFor(access: LineageAccess, member: Member) {
  const { birthViewType, deathViewType } = access.family.appConfig
  const isOwn = member.id === access.bindId || mayEdit(access, member)
  const showBirthDate = (member.isPublicBirth !== 0 || isOwn) && maySee(access, member, birthViewType)
  const showDeathDate = maySee(access, member, deathViewType)
  return {
    showBirthDate,
    showDeathDate,
    birthData: (showBirthDate && member.birthData) || null,
    deathData: (showDeathDate && member.deathData) || null,
    lifeTime: (showBirthDate && showDeathDate && member.lifeTime) || 0,
  }
}

/** How many members a family has, spouses included. */
export function memberCount(call: Call, projectId: number) {
  const ids = new Set(lineagesOf(call, projectId).map(({ id }) => id))
  return call.db(members).where(({ clanId }) => ids.has(clanId)).length
}

export function treeContext(call: Call, access: LineageAccess): TreeContext {
  const { family, lineage, tree, permission, isTeamEditor, bindId, isBind, headIds } = access
  const { memberEditType } = family.appConfig
  const ancestorId = tree.ancestor?.id ?? 0
  return {
    project: {
      id: family.id,
      name: family.name,
      memberCount: memberCount(call, family.id),
      isExample: family.isExample,
      appConfig: { memberEditType },
      // Collaborators edit what is marked as their team's, and nothing by the right alone.
      editType: isTeamEditor ? 2 : 0,
      bloodType: memberEditType === 2 ? 0 : 1,
    },
    clan: { id: lineage.id, name: lineage.name, firstName: lineage.firstName, ancestorId },
    permission,
    isTeamEditor,
    bindId,
    isBind,
    firstTeamMemberId: headIds.find(id => tree.get(id)) ?? 0,
    mainMemberId: bindId || ancestorId,
    rankingType: lineage.settings.rankingType,
  }
}

/** The user's favourites and the accounts bound to members, looked up once for a whole reply. */
export function marks({ db, user }: Call) {
  const favourites = new Set(
    db(memberFavourites)
      .where(row => row.userId === user.id)
      .map(row => row.memberId),
  )
  const bound = new Map(db(bindings).all.map(row => [row.memberId, row.userId]))
  return { favourites, bound }
}

type Marks = ReturnType<typeof marks>

function person(access: LineageAccess, { favourites, bound }: Marks, member: Member) {
  const { id, sex, status, photo = '', realName } = member
  return {
    id,
    sex,
    status,
    photo,
    fullName: writtenName(access.lineage, member),
    realName,
    dna: access.tree.dna(member),
    isBind: bound.has(id),
    bindUser: bound.get(id),
    isFavorite: favourites.has(id),
  }
}

/** A member with up to four rows of descendants. */
export function windowMember(
  access: LineageAccess,
  known: Marks,
  member: Member,
  women: boolean,
  row = 1,
): WindowMember {
  const { tree } = access
  const { relation } = member
  const children = tree.children(member.id).filter(({ sex }) => women || sex === '男')
  const sameSex = tree.children(member.fatherId).filter(({ sex }) => sex === member.sex)
  return {
    ...person(access, known, member),
    isWife: 0,
    uniqueId: member.id,
    fatherId: member.fatherId,
    isAncestor: member.fatherId ? 0 : 1,
    hasChild: children.length > 0,
    ...(row < ROWS && {
      children: children.map(child => windowMember(access, known, child, women, row + 1)),
    }),
    wife: tree
      .spouses(member.id)
      .map((wife): WindowSpouse => ({ ...person(access, known, wife), isWife: 1 })),
    generation: tree.generation(member),
    firstName: member.firstName,
    relation: textRelation(member),
    rankingText: member.rankingText,
    rankingOfSex: Math.max(sameSex.indexOf(member), 0),
    chengSi: relation === '承嗣',
    chengTiao: relation === '兼祧',
    chuSi: relation === '出嗣',
    chuTiao: relation === '出祧',
    myTeam: access.inTeam(member),
    blood: access.isBlood(member),
  }
}

/**
 * The record as the editor takes it, with the copy that tells later what was changed. Empty fields are missing, and so are those
 * that the user may not read.
 */
export function editRecord(access: LineageAccess, member: Member): MemberRecord {
  const { tree } = access
  const father = tree.father(member)
  const husband = member.isWife ? tree.get(member.husbandId) : undefined
  const mothers = father ? tree.spouses(father.id) : []
  const { clanId: _, elite: __, ...record } = member
  const { birthData, deathData, lifeTime } = datesFor(access, member)
  return withOriginal({
    introduction: '',
    married: 0,
    isPublicBirth: 1,
    ...record,
    birthData,
    deathData,
    lifeTime,
    generation: tree.generation(member),
    fatherName: father ? fullName(father) : (member.fatherName ?? ''),
    motherName: mothers.filter(({ id }) => id === member.motherId).map(fullName)[0] ?? '',
    husbandName: husband ? fullName(husband) : '',
    fullName: fullName(member),
    otherRanking: otherRanking(member, tree.children(member.fatherId), access.lineage.settings.rankingType),
    lifeTimeText: lifeText(access, member),
    statusText: member.status ? '否' : '是',
    myTeam: access.inTeam(member),
    blood: access.isBlood(member),
    motherList: father
      ? [
          { key: 0, value: fullName(father) },
          ...mothers.map(mother => ({ key: mother.id, value: `${fullName(father)}&${fullName(mother)}` })),
        ]
      : [],
  } as MemberRecord)
}

/** The context of texts that tell only the dates that the user may read. */
const contextFor = (access: LineageAccess): LifeContext => ({
  tree: access.tree,
  lineage: access.lineage,
  open: member => ({ ...member, ...datesFor(access, member) }),
})

/** The text about a member's life, as the user may read it. */
export const lifeText = (access: LineageAccess, member: Member) =>
  inPlainText(lifeOf(contextFor(access), member))

/** A paragraph of the lineage's text. */
export function textEntry(access: LineageAccess, { favourites }: Marks, member: Member): LineageTextEntry {
  const { tree, lineage } = access
  const father = tree.father(member)
  const nameOf = (other: Member) => writtenName(lineage, other)
  const { text } = scriptOf(lineage.settings)
  const { id, clanId, sex, rankingText } = member
  return {
    id,
    clanId,
    sex,
    relation: textRelation(member),
    rankingText: text(rankingText),
    isWife: 0,
    generation: tree.generation(member),
    name: nameOf(member),
    fatherId: father?.id ?? null,
    fatherName: father ? nameOf(father) : '',
    isFavorite: favourites.has(id),
    myTeam: access.inTeam(member),
    blood: access.isBlood(member),
    lifeTimeText: lifeText(access, member),
    ...childrenOf(access, member, nameOf),
    wife: tree.spouses(id).map(wife => ({
      id: wife.id,
      clanId,
      relation: text(wife.relation),
      fullName: nameOf(wife),
      isWife: 1 as const,
      lifeTimeText: lifeText(access, wife),
      ...childrenOf(access, wife, nameOf),
    })),
  }
}

export function searchResult({ tree, lineage }: LineageAccess, member: Member): MemberSearchResult {
  const father = tree.calledFather(member)
  const nameOf = (one: Member) => writtenName(lineage, one)
  return {
    id: member.id,
    clanId: member.clanId,
    name: member.name,
    fullName: nameOf(member),
    generation: tree.generation(member),
    wifeName: (member.isWife ? [tree.holder(member)] : tree.spouses(member.id)).map(nameOf).join('、'),
    fatherName: father ? nameOf(father) : '',
    status: member.status,
  }
}

export const shortcut = (
  { tree }: LineageAccess,
  member: Member,
  type?: string,
  branchName?: string,
): MemberShortcut => ({
  memberId: member.id,
  memberName: fullName(member),
  generation: tree.generation(member),
  isAncestor: !member.isWife && !member.fatherId,
  type,
  branchName,
})

/** Whether somebody who belongs to the family may ask to be bound to the member they are. */
export const takesBindRequests = ({ privacyType, isBindRequest, isBindRequestByMember }: AppConfig) =>
  (privacyType === PrivacyType.open ? isBindRequestByMember : isBindRequest) === 1

/** Whether the user may ask for an account to be bound to the member. */
export function mayBind({ family, role }: LineageAccess, member: Member) {
  if (member.status) return false
  if (manages(role)) return true
  // An open family takes such requests from its own people only.
  const isAsked = family.appConfig.privacyType !== PrivacyType.open || isInside(role)
  return isAsked && takesBindRequests(family.appConfig)
}

/** The member as the popup shows it. */
export function profile(access: LineageAccess, call: Call, member: Member): MemberProfile {
  const { tree, lineage } = access
  const { favourites, bound } = marks(call)
  const relative = (other: Member) => ({
    id: other.id,
    fullName: writtenName(lineage, other),
    sex: other.sex,
    relation: other.relation,
  })
  const some = (other: Member | undefined) => (other ? [relative(other)] : [])
  const married = (other: Member) => ({ ...relative(other), relation: other.sex === '男' ? '夫' : '妻' })
  const bindUser = bound.get(member.id) ?? null
  const { showBirthDate, showDeathDate, birthData, deathData } = datesFor(access, member)
  const line = [tree.holder(member), ...tree.ancestors(member)]
  const house = tree.houses.findIndex(head => line.includes(head))
  const { elite = [] } = member
  return {
    id: member.id,
    clanId: member.clanId,
    photo: member.photo ?? '',
    fullName: writtenName(lineage, member),
    realName: member.realName,
    otherName: member.otherName,
    generation: tree.generation(member),
    sex: member.sex,
    isWife: member.isWife,
    rankingText: member.rankingText,
    status: member.status,
    birthDate: writtenDate(birthData, lineage.settings),
    deathDate: writtenDate(deathData, lineage.settings),
    showBirthDate,
    showDeathDate,
    // Beside the father stands how the member came to him.
    father: member.isWife
      ? []
      : some(tree.father(member)).map(father => ({ ...father, relation: member.relation })),
    mother: some(tree.get(member.motherId)),
    wife: member.isWife ? [married(tree.holder(member))] : tree.spouses(member.id).map(relative),
    children: tree.ownChildren(member).map(relative),
    lifeTimeText: inPlainText(wholeLife(contextFor(access), member)),
    isAncestor: !member.isWife && !member.fatherId,
    ...(house >= 0 && { houseId: tree.houses[house]!.id, houseName: houseName(house + 1) }),
    isElite: elite.length > 0,
    elite1: elite.includes(1),
    elite2: elite.includes(2),
    elite3: elite.includes(3),
    elite4: elite.includes(4),
    isFavorite: favourites.has(member.id),
    bindUser,
    showBind: !bindUser && !access.isBind && mayBind(access, member),
    showUnbind: !!bindUser && (manages(access.role) || bindUser === call.user.id),
    isEdit: mayEdit(access, member),
  }
}
