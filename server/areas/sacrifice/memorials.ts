import type { DatePickerValue } from '@/types/date'
import type { MemorialStyle } from '@/types/member'
import type { CustomMemorial } from '@/types/sacrifice'
import { refuse, type Call } from '../../base/operations'
import { mendOnce, table, type Database, type Row } from '../../base/records'
import { mayEdit, openMember, type LineageAccess } from '../../family/access'
import { members } from '../../family/records'
import { datesFor, fullName, lifeText } from '../../family/views'
import { people } from '../../sample/people'
import { sampleMember } from '../../sample/members'

export type Person = Pick<CustomMemorial, 'name' | 'photo' | 'sex' | 'birthData' | 'deathData' | 'lifeTime'>

/** A memorial, which is its tomb as well. Its number is none of a VR work's, since both stand for a place of life media. */
export interface Memorial extends Row {
  /** The user who made it; 0 when it came with a member of a family's tree. */
  userId: number
  memberId: number
  /** The person of a user's own memorial. For a member of a tree, only what its editors wrote otherwise than the tree. */
  person?: Partial<Person>
  musicId: number
  /** The style of a user's own memorial; a member's is kept in the tree. */
  style?: MemorialStyle
  /** Reminders of the anniversaries: for the maker of an own memorial, and for those editors of a member's who want them. */
  isRemind?: boolean
  remindIds?: number[]
  /** VR works: one that stands for the whole memorial, and one beside its tomb. */
  vrId?: number
  tombVrId?: number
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

const ancestors: ({ name: string } & Pick<Memorial, 'style' | 'vrId' | 'tombVrId'>)[] = [
  { name: '陈建业' },
  { name: '黄秀珍', style: 2 },
  { name: '陈志远', style: 1, tombVrId: 2 },
  { name: '陈文远', vrId: 2 },
]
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
  ...ancestors.map(({ name, ...more }, i): Memorial => ({
    id: 11 + i,
    userId: 0,
    memberId: sampleMember(db, name),
    musicId: 1 + i,
    ...more,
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

// Styles once belonged to the memorials, as those of the samples still do.
mendOnce(
  'memorials: their styles in the tree',
  db => db(memorials).all,
  ({ userId, memberId, style }, db) => {
    const member = userId ? undefined : db(members).get(memberId)
    if (member && style) member.sacrificeStyle = style
  },
)

const nobody: Person = { name: '', photo: '', sex: '', birthData: null, deathData: null, lifeTime: null }

/**
 * The person of a memorial, wherever it is shown. A member is told as the tree has them now, but for what was written for the
 * memorial. Only `access` gives their dates and life, as far as its user may read them.
 */
export function personOf(
  db: Database,
  { userId, memberId, person: written = {} }: Pick<Memorial, 'userId' | 'memberId' | 'person'>,
  access?: LineageAccess,
): Person {
  const member = userId ? undefined : (access?.tree.get(memberId) ?? db(members).get(memberId))
  if (!member) return { ...nobody, ...written }
  const { birthData = member.birthData, deathData = member.deathData } = written
  const dated = { ...member, birthData, deathData }
  const dates = access && datesFor(access, dated)
  return {
    name: written.name ?? fullName(member),
    photo: written.photo ?? member.photo ?? '',
    sex: written.sex ?? member.sex,
    birthData: dates?.birthData ?? null,
    deathData: dates?.deathData ?? null,
    lifeTime: access ? lifeText(access, dated) : null,
  }
}

export const styleOf = (db: Database, { userId, memberId, style }: Memorial): MemorialStyle =>
  (userId ? style : db(members).get(memberId)?.sacrificeStyle) ?? 0

/**
 * A memorial for the calling user. One that came with a family's tree is read by who may see that family, a user's own by all who
 * are signed in and have its link.
 */
export function openMemorial(call: Call, id: number) {
  const { db, signedIn, user } = call
  const memorial = db(memorials).get(id) ?? refuse('纪念馆不存在或已删除')
  const { userId, memberId } = memorial
  if (userId) {
    if (!signedIn) refuse('请先登录', 401)
    return { memorial, person: personOf(db, memorial), isEdit: signedIn && userId === user.id }
  }
  const access = openMember(call, memberId)
  return {
    memorial,
    access,
    person: personOf(db, memorial, access),
    isEdit: mayEdit(access, access.member),
  }
}

/** The memorial that stands for a deceased member; it is made when somebody first asks for it. */
export function memorialOf(call: Call, memberId: number): Memorial {
  const { member } = openMember(call, memberId)
  if (!member.status) refuse('该族员尚在世，没有纪念馆')
  return (
    call.db(memorials).find(row => row.memberId === memberId && !row.userId) ??
    call.db(memorials).add({ userId: 0, memberId, musicId: 1 })
  )
}
