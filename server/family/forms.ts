import type { DatePickerValue } from '@/types/date'
import type { MemberForm } from '@/types/member'
import { refuse, type Call } from '../base/operations'
import type { Member } from './records'
import { standardRanking } from './tree'

/** What the forms about a member call their fields. Of the texts these are all that a member has beside the name. */
const textLabels = {
  realName: '常用名',
  otherName: '别名',
  fatherName: '父亲',
  deathKey: '去世用词',
  grave: '葬于',
  photo: '头像',
  printPhoto: '长形头像',
  introduction: '简介',
  school: '学校',
  education: '学历',
  major: '单位',
  job: '职位',
  hometown: '祖居地',
  birthPlace: '出生地',
  habitationDetail: '现居地',
  sideRemark: '纲注',
  preface: '前注',
  titles: '头衔',
  identity: '身份',
  remark: '后注',
  remark2: '后传',
  song: '赞词',
  nameRemark: '名注',
  bei: '字辈',
} satisfies Partial<Record<keyof MemberForm, string>>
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
} satisfies Partial<Record<keyof MemberForm, string>>

const isDate = (value: unknown): value is DatePickerValue =>
  !!value && typeof value === 'object' && 'value' in value && typeof value.value === 'string'

/**
 * The fields that every form about a member sends. An empty text is kept, and a date with an empty `value`: a correction
 * may propose to clear something. It says nothing about what it does not name.
 */
export function sentForm({ input, text, int }: Call) {
  const texts = Object.keys(textLabels)
    .filter(key => typeof input[key] === 'string')
    .map(key => [key, text(key).slice(0, 1000)])
  const { birthData, deathData } = input
  return {
    ...(Object.fromEntries(texts) as Partial<Record<keyof typeof textLabels, string>>),
    firstName: text('firstName').trim().slice(0, 25),
    name: text('name').trim().slice(0, 25),
    sex: text('sex') === '女' ? '女' : '男',
    motherId: int('motherId'),
    relation: text('relation').trim().slice(0, 25),
    rankingText: text('rankingText').trim().slice(0, 25),
    married: int('married'),
    ...(input.lifeTime != null && { lifeTime: int('lifeTime') }),
    ...(isDate(birthData) && { birthData }),
    ...(isDate(deathData) && { deathData }),
  } as const
}

const shown = (value: unknown) => (isDate(value) ? value.value : value) || ''

/** A whole member record as it is stored; a cleared field is simply missing. The words of the place are never empty. */
export function sentMember(call: Call, usual: { relation: string; rankingText?: string }) {
  const { int } = call
  const form = sentForm(call)
  if (!form.firstName) refuse('请输入姓氏')
  const ranking = Math.max(int('ranking'), 1)
  const filled = Object.entries(form).filter(([, value]) => shown(value))
  return {
    ...(Object.fromEntries(filled) as Partial<typeof form>),
    firstName: form.firstName,
    name: form.name,
    sex: form.sex,
    motherId: form.motherId,
    relation: form.relation || usual.relation,
    ranking,
    rankingText: form.rankingText || usual.rankingText || standardRanking(ranking, form.sex),
    status: int('status') === 1 ? 1 : 0,
    isPublicBirth: call.input.isPublicBirth === undefined || int('isPublicBirth') ? 1 : 0,
    sacrificeStyle: ([1, 2] as const).find(style => style === int('sacrificeStyle')) ?? 0,
  } satisfies Partial<Member>
}

/** The labels of what a correction would change in a member, as its writer sees the member. */
export function changedLabels(call: Call, current: MemberForm & { status: 0 | 1 }): string[] {
  const form = sentForm(call)
  const labels = Object.entries({ ...otherLabels, ...textLabels })
  const changed = labels.filter(([key]) => {
    if (!(key in form)) return false
    const proposed = shown(form[key as keyof typeof form])
    // Portraits that are not sent stay.
    if (/photo/i.test(key) && !proposed) return false
    return proposed !== shown(current[key as keyof MemberForm])
  })
  return [
    ...changed.map(([, label]) => label),
    ...(call.int('memberStatus') === current.status ? [] : ['是否健在']),
    ...(call.text('content').trim() ? ['其他纠正'] : []),
  ]
}
