import { lifeTimeBetween, memberTexts, placeBehind } from '@/family/member-words'
import type { ClanSettings } from '@/types/clan'
import { LifeStatus, type MemberForm, type MemberRecord, type MemberTexts } from '@/types/member'
import { isDate, soundDate } from '../base/calendar'
import { isFilled, openedWith, rebased, same, type Labels } from '../base/edits'
import { refuse, sentFields, valuesOf, type Call, type Values } from '../base/operations'
import { givenName, typedSurname } from '../base/surnames'
import { sentFile } from '../base/uploads'
import type { Correction, Member } from './records'
import { rankOfSex, standardRanking } from './ranks'

/** The optional texts, by the labels that they have on the form: what can be typed there is stored. */
const optionalLabels = Object.fromEntries(memberTexts(false).map(({ key, label }) => [key, label])) as Record<
  keyof MemberTexts,
  string
>
/** Labels of the texts in forms about a member. These are all texts that a member has beside the name. */
const textLabels = {
  realName: '常用名',
  otherName: '别名',
  fatherName: '父亲',
  deathKey: '去世用词',
  grave: '葬于',
  photo: '头像',
  printPhoto: '长形头像',
  introduction: '简介',
  ...optionalLabels,
}
const otherLabels = {
  firstName: '姓',
  name: '名',
  sex: '性别',
  motherId: '父母',
  relation: '关系',
  rankingText: '排行',
  married: '婚姻',
  birthData: '出生日期',
  deathData: '去世日期',
  lifeTime: '享年',
}
/** Labels of the fields that a correction may propose. A form's field without one would not be stored. */
const formLabels = { ...otherLabels, ...textLabels } satisfies Record<
  Exclude<keyof MemberForm, 'isWife' | 'ranking'>,
  string
>
/** Every field that a member's own record has. */
export const memberLabels = {
  ...formLabels,
  status: '是否健在',
  isPublicBirth: '生日是否公开',
  sacrificeStyle: '祭祀样式',
  remarkText: '备注',
} satisfies Labels<Member & { remarkText: string }>

type Names = Pick<Member, 'firstName' | 'name'>

export const sentSex = ({ text }: Pick<Values, 'text'>) => (text('sex') === '女' ? '女' : '男')

/** A text of a form. A longer one is refused by its label, and never cut. */
export function sentText({ text, limited }: Values, key: string, label: string, longest = 10_000) {
  const sent = text(key)
  if (limited(key, longest) !== sent.trim()) refuse(`${label}最多${longest}个字`)
  return sent
}

/**
 * A name as people search for it. Tables and chats bring gaps, as in "陈　立" and "阿卜杜拉 · 买买提", and signs that nobody
 * sees.
 */
export const plainName = (text: string) =>
  text
    .replace(/\p{Cf}|(?!\s)\p{Cc}/gu, '')
    .replace(/(?<=[\p{Script=Han}·•])\s+(?=[\p{Script=Han}·•])/gu, '')
    .trim()

/** Surname and given name, for which many write 张氏 and the whole name. What the record has already stays as it is. */
function sentNames({ firstName, name }: Names, sex: Member['sex'], known: Partial<Names>): Names {
  if (firstName === known.firstName && name === known.name) return { firstName, name }
  const plain = typedSurname(firstName)
  // Women are called 周氏兰, and somebody's unknown husband 周氏.
  const surname = name && (sex === '男' || name.startsWith(plain)) ? plain : firstName
  const given = givenName(name, surname)
  // 田田 may be a given name. So may 林生: who puts 林 before the 生 that was made of it means it.
  const isMeant = [...given].length === 1 && [surname, known.name].includes(given)
  return { firstName: surname, name: isMeant ? name : given }
}

/**
 * The fields that every form about a member sends. An empty text is kept, and a date with an empty `value`: a correction
 * may propose to clear something. It says nothing about what it does not name.
 */
function sentForm(values: Values, known: Partial<Names>) {
  const { input, int } = values
  const word = (key: keyof typeof otherLabels) => sentText(values, key, otherLabels[key], 25).trim()
  const texts = Object.entries(textLabels)
    .filter(([key]) => typeof input[key] === 'string')
    .map(([key, label]) => [key, sentText(values, key, label, key === 'introduction' ? 1000 : undefined)])
  const { birthData, deathData } = input
  const sex = sentSex(values)
  const names = { firstName: plainName(word('firstName')), name: plainName(word('name')) }
  return {
    ...(Object.fromEntries(texts) as Partial<Record<keyof typeof textLabels, string>>),
    ...sentNames(names, sex, known),
    sex,
    motherId: int('motherId'),
    relation: word('relation'),
    rankingText: word('rankingText'),
    married: int('married'),
    ...(input.lifeTime != null && { lifeTime: int('lifeTime') }),
    ...(isDate(birthData) && { birthData: soundDate(birthData) }),
    ...(isDate(deathData) && { deathData: soundDate(deathData) }),
  } as const
}

/**
 * The rank of a new child among its siblings. A rank that the form proposed, and its writer left, is counted anew: somebody else
 * may have added or deleted siblings, or changed the rule.
 */
export function sentRank({ text, int }: Values, siblings: Member[]) {
  const sex = sentSex({ text })
  const typed = text('rankingText').trim()
  const isProposed = int('ranking') > 0 && typed === standardRanking(int('ranking'), sex)
  return typed && !isProposed ? typed : standardRanking(placeBehind(siblings), sex)
}

/**
 * A whole member record as it is stored; a cleared field is simply missing. The words of the place are never empty: `usual` has
 * them, or is the record so far.
 */
export function sentMember(values: Values, usual: Pick<Member, 'relation'> & Partial<Member>) {
  const { input, int } = values
  const form = sentForm(values, usual)
  if (!form.firstName) refuse('请输入姓氏')
  const filled = Object.entries(form).filter(([, value]) => isFilled(value))
  return {
    ...(Object.fromEntries(filled) as Partial<typeof form>),
    firstName: form.firstName,
    name: form.name,
    sex: form.sex,
    motherId: form.motherId,
    relation: form.relation || usual.relation,
    rankingText:
      form.rankingText || usual.rankingText || standardRanking(Math.max(int('ranking'), 1), form.sex),
    status: int('status') === LifeStatus.deceased ? LifeStatus.deceased : LifeStatus.living,
    isPublicBirth: input.isPublicBirth === undefined || int('isPublicBirth') ? 1 : 0,
    sacrificeStyle: ([1, 2] as const).find(style => style === int('sacrificeStyle')) ?? 0,
  } satisfies Partial<Member>
}

type Life = { [K in 'birthData' | 'deathData' | 'lifeTime']?: unknown }

/** The age at death that somebody's dates tell; 0 for none. */
export const ageFrom = ({ birthData, deathData }: Life) =>
  (isDate(birthData) && isDate(deathData) && lifeTimeBetween(birthData, deathData)) || 0

/** Whether the age at death is the one that the dates tell. Another was typed, as it stands on a grave. */
export const isAgeCounted = (life: Life) => (Number(life.lifeTime) || 0) === ageFrom(life)

/**
 * The call as the form of a member would send it had it been opened just now. While somebody corrects the year of birth, another may
 * correct that of death: an age that both have only counted is counted anew.
 */
export function rebasedMember(call: Call, now: Member, warning?: string): Call {
  const isCounted = isAgeCounted(call.input) && isAgeCounted(now)
  const labels = isCounted ? { ...memberLabels, lifeTime: undefined } : memberLabels
  const edited = rebased(call, now, labels, warning)
  if (!isCounted) return edited
  return { ...edited, ...valuesOf({ ...edited.input, lifeTime: ageFrom(edited.input) }, { ...now }) }
}

/** Writes down what a form says of somebody, but for sex and rank: others are ranked by them. */
export function writeForm(member: Member, form: Partial<Member>) {
  const { sex, rankingText } = member
  for (const key of Object.keys(memberLabels)) delete member[key as keyof Member]
  Object.assign(member, form, { sex, rankingText })
}

export const otherSex = (sex: Member['sex']) => (sex === '女' ? '男' : '女')

/** The word for a new spouse of that sex in the lineage's book. */
export const spouseWord = (
  { defaultWifeRelation, defaultHusbandRelation }: ClanSettings,
  sex: Member['sex'],
) => (sex === '女' ? defaultWifeRelation : defaultHusbandRelation)

/** Gives the spouses of somebody whose sex was corrected the other one, and the words for it. */
export function correctSpouses(spouses: Member[], of: Pick<Member, 'sex'>, settings: ClanSettings) {
  const sex = otherSex(of.sex)
  for (const spouse of spouses) {
    if (spouse.relation === spouseWord(settings, spouse.sex)) spouse.relation = spouseWord(settings, sex)
    spouse.rankingText = rankOfSex(spouse.rankingText, sex)
    spouse.sex = sex
  }
}

const isPhoto = (key: string) => key === 'photo' || key === 'printPhoto'

/** Refuses a portrait that lies elsewhere, unless it is the one so far. */
export function needOwnPhotos(call: Call, current: Partial<MemberForm> = {}) {
  for (const key of ['photo', 'printPhoto'] as const) sentFile(call, call.input[key], [current[key]])
}

/** The rank that the form proposes when a child has the other sex: behind all others of that sex. */
export const rankForSex = ({ ranking, otherRanking = ranking }: MemberRecord, sex: Member['sex']) =>
  standardRanking(otherRanking, sex)

type Proposal = Partial<ReturnType<typeof sentForm>> & { memberStatus?: 0 | 1 }

/** The member as the form of a correction was opened with it. */
const openedMember = ({ text }: Call, current: MemberRecord): MemberRecord =>
  text('original') ? { ...current, ...openedWith(text('original')) } : current

/** The changes that a correction's writer proposes. A field to clear is among them, empty. */
export function proposal(call: Call, current: MemberRecord): Proposal {
  // The `status` of a correction is that of its review.
  const body = { ...sentFields(call.body), status: call.int('memberStatus') }
  const edited = rebased({ ...call, body }, current)
  needOwnPhotos(edited, current)
  const sex = sentSex(edited)
  const proposedRanks = [current, openedMember(call, current)].map(record => rankForSex(record, sex))
  const changes = Object.entries(sentForm(edited, current)).filter(([key, proposed]) => {
    // Portraits that are not sent stay.
    if (isPhoto(key) && !proposed) return false
    // Brothers or sisters may come before the request is accepted, and are not to move for it.
    if (key === 'rankingText' && sex !== current.sex && proposedRanks.includes(String(proposed))) return false
    return !same(proposed, current[key as keyof MemberForm])
  })
  const memberStatus = edited.int('status') === LifeStatus.deceased ? LifeStatus.deceased : LifeStatus.living
  return { ...Object.fromEntries(changes), ...(memberStatus !== current.status && { memberStatus }) }
}

/** A correction's changes, by the names that a member's own record has for them. */
export const proposedFields = ({
  memberStatus,
  ...changes
}: Pick<Correction, keyof MemberForm | 'memberStatus'>): Partial<Member> => ({
  ...formFields(changes),
  ...(memberStatus != null && { status: memberStatus }),
})

/** The member's values as the correction's writer saw them. A date that she may not see counts as it is. */
export function seenFields(call: Call, changes: Proposal, current: MemberRecord, member: Member) {
  const opened = openedMember(call, current)
  const keys = Object.keys(proposedFields(changes)) as (keyof MemberRecord & keyof Member)[]
  return Object.fromEntries(
    keys.map(key => [key, (same(opened[key], current[key]) ? member[key] : opened[key]) ?? null]),
  ) as Partial<Member>
}

/** The labels of what a correction changes. */
export const labelsOf = (changes: Proposal) =>
  Object.entries({ ...formLabels, memberStatus: memberLabels.status })
    .filter(([key]) => key in changes)
    .map(([, label]) => label)

/** The fields of a record that a correction may propose. */
export const formFields = (record: Partial<MemberForm>): Partial<MemberForm> =>
  Object.fromEntries(
    Object.keys(formLabels)
      .map(key => [key, record[key as keyof MemberForm]])
      .filter(([, value]) => value != null),
  )
