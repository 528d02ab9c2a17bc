import type { ClanSettings, MemberTextKey } from '@/types/clan'
import type { Choice } from '@/types/common'
import type { DatePickerValue } from '@/types/date'
import type { MemberTexts } from '@/types/member'
import type { Sex } from '@/types/user'

/** How a child stands to the father. */
const childRelations = ['生', '出嗣', '承嗣', '出祧', '兼祧', '抚', '养', '赘', '奉祀', '无']

/** How a spouse stands to the member. */
const spouseRelations = [
  '娶',
  '继娶',
  '再娶',
  '又娶',
  '妣',
  '继妣',
  '再妣',
  '又妣',
  '妻',
  '适',
  '嫁',
  '正室',
  '配',
  '原配',
  '前妻',
  '继配',
  '宠',
  '妾',
  '续',
  '又',
  '离异',
  '入赘',
  '招婿',
  '孀赘',
  '三娶',
  '四娶',
  '五娶',
  '六娶',
  '三妣',
  '四妣',
  '五妣',
  '六妣',
]

export const relationWords = (isWife: boolean) => (isWife ? spouseRelations : childRelations)

/** The word for a newly added spouse of that sex. */
export const defaultRelation = (
  sex: Sex,
  config: Pick<ClanSettings, 'defaultHusbandRelation' | 'defaultWifeRelation'> | null,
) => (sex === '男' ? config?.defaultHusbandRelation || '适' : config?.defaultWifeRelation || '配')

/** The places among siblings that have a word. */
export const ordinals = [
  '长',
  '次',
  '三',
  '四',
  '五',
  '六',
  '七',
  '八',
  '九',
  '十',
  '十一',
  '十二',
  '十三',
  '十四',
  '十五',
  '十六',
  '十七',
  '十八',
  '十九',
  '二十',
]

/** The word that a ranking label ends with. */
export const childrenType = (sex?: Sex) => (!sex || sex === '男' ? '子' : '女')

const rankingsOf = (word: string): Choice[] => [
  ...ordinals.map((ordinal, i) => ({ value: i + 1, label: ordinal + word })),
  { value: 99, label: `之${word}` },
]

const rankings = { 子: rankingsOf('子'), 女: rankingsOf('女') }

/** 长子 to 二十子, then 之子 for a rank that nobody knows; or the same for daughters. */
export const rankingList = (sex?: Sex) => rankings[childrenType(sex)]

/** The label of a place among siblings; empty when there is no word for it. */
export const rankingLabel = (ranking: number, sex?: Sex) =>
  rankingList(sex).find(entry => entry.value === ranking)?.label ?? ''

/** 之子 or 之女. A new spouse begins with it: the rank tells of a family that nobody here has counted. */
export const unknownRanking = (sex?: Sex) => `之${childrenType(sex)}`

/** The place of a new child behind its siblings, some of whom may be unknown: after 长子 and 三子 comes 四子. */
export const placeBehind = (siblings: readonly { rankingText: string; sex: Sex }[]) =>
  Math.max(
    siblings.length,
    ...siblings.map(
      ({ rankingText, sex }) =>
        ordinals.findIndex(ordinal => rankingText === ordinal + childrenType(sex)) + 1,
    ),
  ) + 1

/** 次女 becomes 次子 for a man. A typed label without either word stays. */
export const rankingForSex = (label: string, sex: Sex) =>
  sex === '男' ? label.replace('女', '子') : label.replace('子', '女')

const marriages: Choice[] = [
  { value: 0, label: '未婚' },
  { value: 1, label: '已婚' },
  { value: 2, label: '招赘' },
  { value: 3, label: '离婚' },
  { value: -1, label: '未知' },
]
const marriagesOfMen = marriages.filter(({ label }) => label !== '招赘')

/** Only a woman's husband can marry into her family, so the last choices stand at other places for men. */
export const marriedList = (sex?: Sex) => (sex === '女' ? marriages : marriagesOfMen)

export const deathKeyList = ['卒于', '殁于', '故于', '逝于']

/** The ages at death to pick from; older ones are typed. */
export const lifeTimeList = Array.from({ length: 150 }, (_, age) => age)

/** The answers for `isPublicBirth`, by its value. */
export const birthTypeList = ['隐私', '公开']

/** The names of the memorial styles, by `sacrificeStyle`. */
export const styleList = ['现代版一', '抽象版', '现代版二']

/** By `status`: the answers to whether somebody is alive. */
export const statusTexts = ['是', '否'] as const

/** A date with a year to reckon with. The text of a free date may name any year, and the record holds none. */
const yearOf = (date?: DatePickerValue | null) => (date && date.type && date.value ? Number(date.year) : 0)

/** The age at death, counting the year of birth as the first; null when the dates don't tell it. */
export function lifeTimeBetween(
  birth: DatePickerValue | null | undefined,
  death: DatePickerValue | null | undefined,
): number | null {
  const from = yearOf(birth)
  const to = yearOf(death)
  const years = to - from
  return from && to && years > 0 && years < 200 ? years + 1 : null
}

/** An optional text of the member forms. */
export interface MemberTextField {
  /** Its name among the lineage's settings. */
  setting: MemberTextKey
  label: string
  key: keyof MemberTexts
  placeholder: string
}

const field = (setting: MemberTextKey, label: string, hint = '请输入') => ({
  setting,
  label,
  placeholder: `（选填）${hint}`,
})

/** In the order of the form. */
const textFields: Record<keyof MemberTexts, Omit<MemberTextField, 'key'>> = {
  school: field('education', '学校', '如:清华大学'),
  education: field('education', '学历', '如:本科'),
  major: field('education', '单位', '如:Qarvel文化研究中心'),
  job: field('education', '职位', '如:高级修谱工程师'),
  hometown: field('hometown', '祖居地', '先祖居住地/前迁徙地'),
  birthPlace: field('birthPlace', '出生地', '出生的地方/家乡'),
  habitationDetail: field('habitationDetail', '现居地', '长期定居的地方'),
  sideRemark: field('sideRemark', '纲注'),
  preface: field('preface', '前注'),
  titles: field('titles', '头衔'),
  identity: field('identity', '身份'),
  remark: field('remark', '后注'),
  remark2: field('remark2', '后传'),
  song: field('song', '赞词'),
  nameRemark: field('nameRemark', '名注'),
  bei: field('bei', '字辈'),
}
const allTexts = (Object.keys(textFields) as (keyof MemberTexts)[]).map((key): MemberTextField => ({
  key,
  ...textFields[key],
}))

/** Every optional text. Spouses come from other families, so the lineage's ancestral home is not theirs. */
export const memberTexts = (isWife: boolean) =>
  isWife ? allTexts.filter(({ setting }) => setting !== 'hometown') : allTexts

/** Those that the lineage wants on the form. */
export function optionalFields(
  config: Pick<ClanSettings, 'showFields' | 'showWifeFields'> | null,
  isWife: boolean,
): MemberTextField[] {
  const shown = (isWife ? config?.showWifeFields : config?.showFields) ?? []
  return memberTexts(isWife).filter(({ setting }) => shown.includes(setting))
}
