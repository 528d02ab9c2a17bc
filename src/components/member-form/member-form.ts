import {
  defaultRelation,
  lifeTimeBetween,
  marriedList,
  memberTexts,
  rankingForSex,
  rankingLabel,
  rankingList,
  unknownRanking,
} from '@/family/member-words'
import type { ClanSettings } from '@/types/clan'
import { type Choice, type Id, ReviewStatus, type SentList } from '@/types/common'
import {
  LifeStatus,
  type CorrectionRequest,
  type MemberAnchor,
  type MemberForm,
  type MemberRecord,
  type MemberRelation,
  type MotherChoice,
} from '@/types/member'
import type { PermissionFlags } from '@/types/project'
import type { Sex } from '@/types/user'
import { queryId } from '@/utils/query'

/** The editor's query. */
export interface EditorQuery {
  /** The member to edit; for a new one the member that it is added to: a child's father, anybody else's relative. */
  id: Id
  type: MemberRelation
  projectId: Id
  clanId: Id
  action?: 'edit'
  fatherId?: Id
  /** The mother of a new child, where she is known. */
  motherId?: Id
  sex?: Sex
  firstName?: string
  /** The new member's place, and the one that it would have with the other sex, where that differs. */
  ranking?: Id
  otherRanking?: Id
}

const relationTypes: readonly string[] = ['child', 'wife', 'ancestor', 'mother'] satisfies MemberRelation[]

/** Reads the editor's query; null when something is missing. */
export function readEditorQuery(query: Partial<Record<string, string>>): EditorQuery | null {
  const { type = '', firstName } = query
  const id = queryId(query.id)
  const projectId = queryId(query.projectId)
  const clanId = queryId(query.clanId)
  if (!id || !relationTypes.includes(type) || !projectId || !clanId) return null
  return {
    id,
    type: type as MemberRelation,
    projectId,
    clanId,
    action: query.action === 'edit' ? 'edit' : undefined,
    fatherId: queryId(query.fatherId),
    motherId: queryId(query.motherId) || undefined,
    sex: query.sex === '女' ? '女' : '男',
    // Older links carry the text of a missing surname.
    firstName: firstName === 'null' ? '' : firstName,
    ranking: queryId(query.ranking) || 1,
    otherRanking: queryId(query.otherRanking) || undefined,
  }
}

const queryKeys: readonly string[] = [
  ...(['id', 'type', 'projectId', 'clanId', 'action'] as const),
  ...(['fatherId', 'motherId', 'sex', 'firstName', 'ranking', 'otherRanking'] as const),
] satisfies (keyof EditorQuery)[]

/** The address of the editor. A surname may hold any character, so the values are encoded. */
export function editorPath(query: EditorQuery) {
  // Callers hand on more than the editor reads.
  const values = Object.entries(query).filter(
    ([key, value]) => queryKeys.includes(key) && value != null && value !== '',
  )
  return `/clan/member/edit?${new URLSearchParams(values.map(([key, value]) => [key, String(value)]))}`
}

const emptyMember = (): MemberRecord => ({
  id: 0,
  generation: 0,
  ranking: 1,
  lifeTime: 0,
  status: LifeStatus.living,
  married: 0,
  sacrificeStyle: 0,
  isPublicBirth: 1,
  fatherId: 0,
  motherId: 0,
  husbandId: 0,
  villageId: 0,
  sex: '男',
  relation: '生',
  firstName: '',
  name: '',
  realName: '',
  otherName: '',
  photo: '',
  printPhoto: '',
  rankingText: '',
  birthDate: '',
  birthTime: '',
  deathDate: '',
  deathTime: '',
  introduction: '',
  remark: '',
  titles: '',
  grave: '',
  graveGps: '',
  fatherName: '',
  motherName: '',
  husbandName: '',
  school: '',
  education: '',
  major: '',
  job: '',
  nation: '',
  politicalAffiliation: '',
  phone: '',
  idCard: '',
  habitationArea: '',
  habitationDetail: '',
  graveCity: [],
  habitationAreaCity: [],
  birthData: null,
  rawBirthDay: null,
  deathData: null,
  rawDeathDay: null,
  blood: false,
  myTeam: false,
})

/** The fields that a new member takes from the one that it is added to. Parents take nothing: the server places them. */
function fromAnchor(
  { type, id, fatherId, motherId }: Pick<EditorQuery, 'type' | 'id' | 'fatherId' | 'motherId'>,
  anchor: MemberAnchor,
) {
  const { generation } = anchor
  switch (type) {
    case 'child':
      return {
        generation: generation + 1,
        fatherId: anchor.id,
        fatherName: anchor.name,
        motherId: Number(motherId) || 0,
      }
    case 'wife':
      return { isWife: 1, generation, husbandId: anchor.id, husbandName: anchor.name } as const
    case 'mother':
      // The server finds the child by the mother's own id.
      return { isWife: 1, id: Number(id), fatherId: Number(fatherId) || 0 } as const
    case 'ancestor':
      return { childId: anchor.id }
  }
}

/** The rank that a place proposes; 之子 or 之女 behind the last one that has a word. */
const proposedRanking = (ranking: number, sex: Sex) => rankingLabel(ranking, sex) || unknownRanking(sex)

/** The record that the editor begins with for a new member. */
export function newMember(
  query: EditorQuery,
  anchor: MemberAnchor,
  config: ClanSettings | null,
): MemberRecord {
  const { sex = '男', firstName = '' } = query
  const ranking = Number(query.ranking) || 1
  const member: MemberRecord = {
    ...emptyMember(),
    sex,
    firstName,
    ranking,
    rankingText: proposedRanking(ranking, sex),
    ...fromAnchor(query, anchor),
  }
  if (member.isWife) {
    member.relation = defaultRelation(sex, config)
    member.rankingText = unknownRanking(sex)
  }
  return member
}

/** The record that the editor begins with for an existing member. Fields without a control go back as they came. */
export const editedMember = (member: MemberRecord): MemberRecord => ({
  ...member,
  isPublicBirth: member.isPublicBirth ?? 1,
  sacrificeStyle: member.sacrificeStyle ?? 0,
  introduction: member.introduction ?? '',
})

/** The possible mothers of a child of that father; first comes the father alone. */
export const mothersOf = ({ name, wife }: MemberAnchor): Choice[] => [
  { value: 0, label: name },
  ...(wife ?? []).map(({ id, fullName }) => ({ value: id, label: `${name}&${fullName}` })),
]

export const motherChoices = (list: SentList<MotherChoice>): Choice[] =>
  (list ?? []).map(({ key, value }) => ({ value: key, label: value }))

/** The chosen parents, as the form shows them. */
export const parentText = ({ motherId }: Pick<MemberForm, 'motherId'>, mothers: Choice[] = []) =>
  mothers.find(({ value }) => value === motherId)?.label ?? '无'

/** A value that the member's sex does not have stays in the form. */
export const marriedText = ({ sex, married }: MemberForm) =>
  marriedList(sex).find(({ value }) => value === married)?.label ?? '未婚'

/** The places that a member's rank names by its sex. */
export type Places = Record<Sex, number>

/** An existing member has the place that the rank names; a new one is proposed a rank by its place. */
export function placesOf({
  sex = '男',
  rankingText,
  ranking,
  otherRanking,
}: Pick<EditorQuery, 'sex' | 'ranking' | 'otherRanking'> & Pick<MemberForm, 'rankingText'>): Places {
  const known = rankingList(sex).find(({ label }) => label === rankingText)
  const own = known?.value || Number(ranking) || 1
  const other = Number(otherRanking) || own
  return sex === '男' ? { 男: own, 女: other } : { 男: other, 女: own }
}

/** A spouse's sex is fixed. A new member takes its place among the others of that sex; a typed label stays. */
export function changeSex(form: MemberForm, sex: Sex, places?: Places) {
  if (form.isWife === 1) return
  const { sex: before = '男', rankingText = '' } = form
  const isProposed = places && rankingText === proposedRanking(places[before], before)
  form.sex = sex
  if (places) form.ranking = places[sex]
  form.rankingText = isProposed ? proposedRanking(places[sex], sex) : rankingForSex(rankingText, sex)
}

/** To be called when either date changes; a typed age stays when the dates don't tell it. */
export function calcLifeTime(form: MemberForm, deceased: boolean) {
  const lifeTime = deceased ? lifeTimeBetween(form.birthData, form.deathData) : null
  if (lifeTime != null) form.lifeTime = lifeTime
}

/** The first fault that keeps a member from being saved; empty when there is none. */
export function memberFault({ firstName, rankingText, relation }: MemberForm) {
  if (!firstName?.trim()) return '请输入姓氏'
  if (!rankingText?.trim()) return '请选择或输入排行'
  if (!relation?.trim()) return '请选择或输入关系'
  return ''
}

/** The member for "clan-member-change" after a save. Only a new one has no id, also a mother that was sent with her child's. */
export const savedMember = (form: MemberRecord, type: MemberRelation): MemberRecord =>
  type === 'mother' ? { ...form, id: 0 } : form

/** The top of a lineage stays, unless the only child can take its place. */
export const canDelete = (
  form: MemberRecord,
  type: MemberRelation,
  permission: PermissionFlags,
  hasHeir = false,
) =>
  form.id !== 0 &&
  !(type === 'child' && form.fatherId === 0 && !hasHeir) &&
  (permission.projectEditMember === true || form.myTeam || form.blood)

/** The fields that a correction begins with: the member as it is, but for the portraits. */
const corrected = [
  ...(['sex', 'motherId', 'married', 'firstName', 'name', 'realName', 'otherName'] as const),
  ...(['fatherName', 'relation', 'ranking', 'rankingText', 'birthData', 'deathKey', 'deathData'] as const),
  ...(['lifeTime', 'grave', 'introduction'] as const),
  ...memberTexts(false).map(({ key }) => key),
] satisfies (keyof MemberForm)[]

const given = (value: unknown) => value != null && value !== ''

/**
 * The correction that the form begins with: the user's pending one as it was proposed, or a new one.
 * `status` is the review's state; whether the member lives stands in `memberStatus`.
 */
export function correctionOf(member: MemberRecord, pending?: CorrectionRequest | null): CorrectionRequest {
  const current = corrected.map(key => [key, member[key]] as const).filter(([, value]) => given(value))
  const proposed = Object.entries(pending ?? {}).filter(([, value]) => value != null)
  return {
    id: 0,
    memberId: member.id,
    status: ReviewStatus.pending,
    memberStatus: member.status,
    married: member.married,
    introduction: '',
    content: '',
    ...Object.fromEntries(current),
    ...Object.fromEntries(proposed),
    isWife: member.isWife ?? 0,
  }
}

/**
 * A correction proposes a portrait only when there is one: the form does not begin with the member's own. A date that was
 * cleared goes with an empty `value`; nothing is said of one that its writer may not even see.
 */
export function sentCorrection(form: CorrectionRequest, member: MemberRecord): CorrectionRequest {
  const date = (key: 'birthData' | 'deathData') =>
    form[key]?.value ? form[key] : member[key]?.value ? { ...member[key], value: '' } : undefined
  return {
    ...form,
    birthData: date('birthData'),
    deathData: date('deathData'),
    lifeTime: form.lifeTime || (member.lifeTime ? 0 : undefined),
    photo: form.photo || undefined,
    printPhoto: form.printPhoto || undefined,
    original: member.original,
  }
}

/** The check knows a correction by its member; saving it takes the correction's own id. */
export const correctionToCheck = (form: CorrectionRequest, member: MemberRecord): CorrectionRequest => ({
  ...sentCorrection(form, member),
  id: form.memberId,
})
