import type {
  LineageTextEntry,
  MemberProfile,
  MemberRecord,
  MemberSearchResult,
  WindowMember,
  WindowSpouse,
} from '@/types/member'
import type { Call } from '../base/operations'
import { mayEdit, maySee, type LineageAccess } from './access'
import { bindings, memberFavourites, type Member } from './records'
import { ROWS } from './tree'

export const fullName = ({ firstName, name }: Member) => `${firstName}${name}`

const birthShown = (access: LineageAccess, member: Member) =>
  (member.isPublicBirth !== 0 || mayEdit(access, member)) &&
  maySee(access, member, access.family.appConfig.birthViewType)
const deathShown = (access: LineageAccess, member: Member) =>
  maySee(access, member, access.family.appConfig.deathViewType)

/** What the user has marked and who is bound, looked up once for a whole reply. */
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
    fullName: fullName(member),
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
    relation: member.relation,
    rankingText: member.rankingText,
    rankingOfSex: Math.max(sameSex.indexOf(member), 0),
    chengSi: member.relation === '承嗣',
    chengTiao: member.relation === '兼祧',
    chuSi: member.relation === '出嗣',
    chuTiao: member.relation === '出祧',
    myTeam: access.inTeam(member),
    blood: access.isBlood(member),
  }
}

/** The record as the editor takes it, without what the user may not read. */
export function editRecord(access: LineageAccess, member: Member): MemberRecord {
  const { tree } = access
  const father = tree.father(member)
  const husband = member.isWife ? tree.get(member.husbandId) : undefined
  const mothers = father ? tree.spouses(father.id) : []
  const { clanId: _, ...record } = member
  return {
    introduction: '',
    married: 0,
    ...record,
    ...(!birthShown(access, member) && { birthData: null }),
    ...(!deathShown(access, member) && { deathData: null }),
    generation: tree.generation(member),
    fatherName: father ? fullName(father) : '',
    motherName: mothers.filter(({ id }) => id === member.motherId).map(fullName)[0] ?? '',
    husbandName: husband ? fullName(husband) : '',
    fullName: fullName(member),
    statusText: member.status ? '是' : '否',
    myTeam: access.inTeam(member),
    blood: access.isBlood(member),
    motherList: father
      ? [
          { key: 0, value: fullName(father) },
          ...mothers.map(mother => ({ key: mother.id, value: `${fullName(father)}&${fullName(mother)}` })),
        ]
      : [],
  } as MemberRecord
}

/** The sentence about a life, with the dates that the user may read. */
export function lifeText(access: LineageAccess, member: Member): string {
  const { birthData, deathData, deathKey, lifeTime, grave, otherName, introduction, remark } = member
  const { deathWord } = access.lineage.settings
  const parts = [
    otherName,
    birthShown(access, member) && birthData?.value && `生于${birthData.value}`,
    member.status &&
      deathShown(access, member) &&
      deathData?.value &&
      `${deathKey || deathWord || '卒于'}${deathData.value}`,
    !!member.status && !!lifeTime && `享年${lifeTime}岁`,
    grave,
    remark,
  ].filter(Boolean)
  return (parts.length ? `${parts.join('，')}。` : '') + (introduction ?? '')
}

const mention = (child: Member) => ({ id: child.id, name: fullName(child), value: child.relation })

/** A paragraph of the lineage's text. Children stand with their mother, or with the member when she is not known. */
export function textEntry(access: LineageAccess, { favourites }: Marks, member: Member): LineageTextEntry {
  const { tree } = access
  const father = tree.father(member)
  const wives = tree.spouses(member.id)
  const childrenOf = (motherId: number) => {
    const list = tree
      .children(member.id)
      .filter(child => (wives.some(({ id }) => id === child.motherId) ? child.motherId : 0) === motherId)
    return {
      boy: list.filter(({ sex }) => sex === '男').map(mention),
      girl: list.filter(({ sex }) => sex === '女').map(mention),
    }
  }
  const { id, clanId, relation, rankingText } = member
  return {
    id,
    clanId,
    relation,
    rankingText,
    isWife: 0,
    generation: tree.generation(member),
    name: fullName(member),
    fatherId: father?.id ?? null,
    fatherName: father ? fullName(father) : '',
    isFavorite: favourites.has(id),
    myTeam: access.inTeam(member),
    blood: access.isBlood(member),
    lifeTimeText: lifeText(access, member),
    ...childrenOf(0),
    wife: wives.map(wife => ({
      id: wife.id,
      clanId,
      relation: wife.relation,
      fullName: fullName(wife),
      isWife: 1 as const,
      lifeTimeText: lifeText(access, wife),
      ...childrenOf(wife.id),
    })),
  }
}

export function searchResult({ tree }: LineageAccess, member: Member): MemberSearchResult {
  const father = tree.father(tree.holder(member))
  return {
    id: member.id,
    clanId: member.clanId,
    name: member.name,
    fullName: fullName(member),
    generation: tree.generation(member),
    wifeName: member.isWife
      ? fullName(tree.holder(member))
      : tree.spouses(member.id).map(fullName).join('、'),
    fatherName: father ? fullName(father) : '',
    status: member.status,
  }
}

/** The member as the popup shows it. */
export function profile(access: LineageAccess, call: Call, member: Member): MemberProfile {
  const { tree } = access
  const { favourites, bound } = marks(call)
  const relative = (other: Member) => ({
    id: other.id,
    fullName: fullName(other),
    sex: other.sex,
    relation: other.relation,
  })
  const some = (other: Member | undefined) => (other ? [relative(other)] : [])
  const bindUser = bound.get(member.id) ?? null
  const manages = access.role === 1 || access.role === 3
  const { appConfig } = access.family
  const mayAsk = access.role === 8 ? appConfig.isBindRequestByMember : appConfig.isBindRequest
  const showBirthDate = birthShown(access, member)
  const showDeathDate = deathShown(access, member)
  return {
    id: member.id,
    clanId: member.clanId,
    photo: member.photo ?? '',
    fullName: fullName(member),
    realName: member.realName,
    otherName: member.otherName,
    generation: tree.generation(member),
    sex: member.sex,
    isWife: member.isWife,
    rankingText: member.rankingText,
    status: member.status,
    birthDate: showBirthDate ? member.birthData?.value : undefined,
    deathDate: showDeathDate ? member.deathData?.value : undefined,
    showBirthDate,
    showDeathDate,
    father: member.isWife ? [] : some(tree.father(member)),
    mother: some(tree.get(member.motherId)),
    wife: member.isWife ? some(tree.get(member.husbandId)) : tree.spouses(member.id).map(relative),
    children: tree
      .children(tree.holder(member).id)
      .filter(child => !member.isWife || child.motherId === member.id)
      .map(relative),
    lifeTimeText: lifeText(access, member),
    isAncestor: !member.isWife && !member.fatherId,
    isElite: false,
    elite1: false,
    elite2: false,
    elite3: false,
    elite4: false,
    isFavorite: favourites.has(member.id),
    bindUser,
    showBind: !bindUser && !access.bindId && !member.status && (manages || !!mayAsk),
    showUnbind: !!bindUser && (manages || bindUser === call.user.id),
    isEdit: mayEdit(access, member),
  }
}
