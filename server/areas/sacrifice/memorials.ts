import { Lunar, LunarMonth } from 'lunar-typescript'
import type { DatePickerValue } from '@/types/date'
import type { MemorialStyle } from '@/types/member'
import type { CustomMemorial } from '@/types/sacrifice'
import { refuse, type Call } from '../../base/operations'
import { table, type Row } from '../../base/records'
import { mayEdit, openMember, type LineageAccess } from '../../family/access'
import type { Member } from '../../family/records'
import { forgetWithFamily } from '../../family/removal'
import { datesFor, fullName, lifeText } from '../../family/views'
import { people } from '../../sample/people'
import { sampleMember } from '../../sample/members'

export type Person = Pick<CustomMemorial, 'name' | 'photo' | 'sex' | 'birthData' | 'deathData' | 'lifeTime'>

/** A memorial, which is its tomb as well. Its number is none of a VR work's, since both stand for a place of life media. */
export interface Memorial extends Row {
  /** Who made it; 0 when it came with a member of a family's tree. */
  userId: number
  memberId: number
  /** What was written for the memorial. Without it the person is shown as the tree has them. */
  person?: Person
  musicId: number
  style: MemorialStyle
  isRemind: boolean
  /** VR works: one that stands for the whole memorial, and one beside its tomb. */
  vrId?: number
  tombVrId?: number
}

const PORTRAITS: Record<string, string> = {
  陈建业: 'grandfather',
  黄秀珍: 'grandmother',
  陈志远: 'elder-m-21',
  陈文远: 'elder-m-4',
}

/** The portrait of a member; who has none is drawn one. */
export function pictureOf(member: Member) {
  const { id, sex, photo } = member
  const drawn = PORTRAITS[fullName(member)] ?? `elder-${sex === '男' ? 'm' : 'f'}-${id % 40}`
  return photo || `/images/sample/${drawn}.png`
}

const date = (value: string, year: number, month: number, day: number, type: 1 | 2 = 1): DatePickerValue => ({
  type,
  value,
  year,
  month,
  day,
  time: '',
  dynasty: '',
  monarch: '',
  showEra: false,
  showYear: true,
  showCycle: false,
  showNumber: false,
})

const teachers: [
  name: string,
  photo: string,
  birth: DatePickerValue,
  death: DatePickerValue,
  life: string,
][] = [
  [
    '林友仁',
    'elder-m-11',
    date('1938年9月12日', 1938, 9, 12),
    date('2020年4月2日', 2020, 4, 2),
    '小学语文教师，执教三十九年。每届学生毕业，他都在黑板上写同一句话：“走得再远，记得写信。”',
  ],
  [
    '郑玉叶',
    'elder-f-6',
    date('1921年三月初九', 1921, 3, 9, 2),
    date('2009年冬月十六', 2009, 11, 16, 2),
    '外祖母。天不亮就起来磨米浆，做的碗糕邻里都说松软。',
  ],
  [
    '简秀凤',
    'elder-f-14',
    date('1926年5月20日', 1926, 5, 20),
    date('2013年8月8日', 2013, 8, 8),
    '土楼里最后一位会织苎麻布的人，把手艺教给了七个孙女。',
  ],
]

export const memorials = table<Memorial>('memorials', db => [
  ...['陈建业', '黄秀珍', '陈志远', '陈文远'].map((name, i): Memorial => ({
    id: 11 + i,
    userId: 0,
    memberId: sampleMember(db, name),
    musicId: 1 + i,
    style: ([0, 2, 1, 0] as const)[i]!,
    isRemind: true,
    ...(name === '陈文远' && { vrId: 2 }),
    ...(name === '陈志远' && { tombVrId: 2 }),
  })),
  ...teachers.map(([name, photo, birthData, deathData, lifeTime], i): Memorial => ({
    id: 21 + i,
    userId: people.chenXiaolan.id,
    memberId: 0,
    person: {
      name,
      photo: `/images/sample/${photo}.png`,
      sex: i ? '女' : '男',
      birthData,
      deathData,
      lifeTime,
    },
    musicId: 1 + i,
    style: ([0, 2, 1] as const)[i]!,
    isRemind: false,
  })),
])

/** What users have made for themselves stays theirs. */
forgetWithFamily(({ db }, { memberIds }) =>
  db(memorials).remove(({ userId, memberId }) => !userId && memberIds.has(memberId)),
)

/** The day on which a date comes round in a year. Those of reign eras are lunar; a leap month stands for the one before it. */
function dayIn(year: number, { type, month, day }: DatePickerValue): Date {
  if (type === 1) return new Date(year, month - 1, day)
  const lunar = Math.abs(month)
  const last = LunarMonth.fromYm(year, lunar)!.getDayCount()
  const solar = Lunar.fromYmd(year, lunar, Math.min(day, last)).getSolar()
  return new Date(solar.getYear(), solar.getMonth() - 1, solar.getDay())
}

const startOf = (day: Date) => new Date(day.getFullYear(), day.getMonth(), day.getDate())

/** When a date comes round next, today included; undefined when its month or day is not known. */
export function nextAnniversary(when: DatePickerValue | null | undefined, today = new Date()) {
  if (!when?.type || !when.month || !when.day) return undefined
  const year = today.getFullYear()
  return [year - 1, year, year + 1].map(turn => dayIn(turn, when)).find(day => day >= startOf(today))
}

const DAY = 24 * 60 * 60 * 1000

/** Days until a date comes round next; null without one. */
export function daysLeft(when?: DatePickerValue | null, today = new Date()): number | null {
  const next = nextAnniversary(when, today)
  return next ? Math.round((next.getTime() - startOf(today).getTime()) / DAY) : null
}

/** A member as their memorial tells of them, as far as the user may read it. */
export function fromTree(access: LineageAccess, member: Member): Person {
  const { birthData, deathData } = datesFor(access, member)
  return {
    name: fullName(member),
    photo: pictureOf(member),
    sex: member.sex,
    birthData,
    deathData,
    lifeTime: lifeText(access, member),
  }
}

/** A memorial for the calling user. One that came with a family's tree is read by who may see that family. */
export function openMemorial(call: Call, id: number) {
  const memorial = call.db(memorials).get(id) ?? refuse('纪念馆不存在或已删除')
  const isOwner = call.signedIn && memorial.userId === call.user.id
  if (memorial.userId) return { memorial, person: memorial.person!, isEdit: isOwner }
  const access = openMember(call, memorial.memberId)
  const person = fromTree(access, access.member)
  const { showBirthDate, showDeathDate } = datesFor(access, access.member)
  const written = memorial.person && {
    ...memorial.person,
    birthData: showBirthDate ? memorial.person.birthData : null,
    deathData: showDeathDate ? memorial.person.deathData : null,
  }
  return { memorial, access, person: written ?? person, isEdit: mayEdit(access, access.member) }
}

/** The memorial that stands for a deceased member; it is made when somebody first asks for it. */
export function memorialOf(call: Call, memberId: number): Memorial {
  const { member } = openMember(call, memberId)
  if (!member.status) refuse('该族员尚在世，没有纪念馆')
  return (
    call.db(memorials).find(row => row.memberId === memberId && !row.userId) ??
    call.db(memorials).add({
      userId: 0,
      memberId,
      musicId: 1,
      style: member.sacrificeStyle ?? 0,
      isRemind: true,
    })
  )
}
