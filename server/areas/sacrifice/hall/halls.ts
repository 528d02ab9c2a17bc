import { HallSection, HallType, placesOn, type HallRecord, type Tablet } from '@/types/hall'
import { forUsers, refuse, type Call, type Operation } from '../../../base/operations'
import { table, type Database, type Row } from '../../../base/records'
import { needRight, openFamily } from '../../../family/access'
import { members } from '../../../family/records'
import { forgetWithMember } from '../../../family/removal'
import { fullName } from '../../../family/views'
import { chenCharacters, earlierNames } from '../../../sample/ancestors'
import { sampleMember } from '../../../sample/members'

export interface Hall extends Row, Omit<HallRecord, 'id' | 'musicName' | 'tablets'> {
  projectId: number
  viewCount: number
  /** The history of the hall. */
  story: string
  /** VR works: one in place of the scene, one beside it, and the tomb of its master. */
  vrId?: number
  extraVrId?: number
  tombVrId?: number
}

const hall = (id: number, name: string, type: HallType, picture: string, more: Partial<Hall> = {}): Hall => ({
  id,
  name,
  type,
  image: `/images/${picture}.png`,
  projectId: 1,
  firstName: '陈',
  musicId: 1,
  viewCount: 0,
  story: '',
  ...more,
})

export const halls = table<Hall>('halls', () => [
  hall(1, '颍川堂', 3, 'sample/hall-yingchuan', {
    viewCount: 5320,
    extraVrId: 1,
    story: '始建于清乾隆年间，奉祀漳州始祖文远公及历代先人。三进两廊，正厅悬“颍川世泽”匾，冬至合族行祭。',
  }),
  hall(2, '永思堂', 2, 'sample/hall-yongsi', {
    viewCount: 642,
    musicId: 4,
    story: '志远公与夫人的家庙，子孙分居各地，逢年节在此团聚。',
  }),
  hall(3, '追远堂', 3, 'sample/hall-zhuiyuan', { viewCount: 18, musicId: 0 }),
  hall(4, '陈氏宗祠', 1, 'sample/hall-chen', { viewCount: 2104, vrId: 1 }),
  hall(5, '西河堂', 1, 'sample/hall-xihe', { viewCount: 377, projectId: 2, firstName: '林' }),
])

export interface StoredTablet extends Omit<Tablet, 'id'>, Row {}

const THOUSAND = 1000

/** Everybody of the tree who has died, the eldest first, and those who came before the book began. */
function tabletsOfAll(db: Database): Omit<StoredTablet, 'id'>[] {
  const dead = db(members)
    .where(({ clanId, status }) => clanId === 1 && !!status)
    .map(member => ({ memberId: member.id, name: fullName(member) }))
  const founder = sampleMember(db, '陈文远')
  const master = dead.find(({ memberId }) => memberId === founder) ?? dead[0]
  // The sample family may be deleted by now.
  if (!master) return []
  const others = dead.filter(one => one !== master)
  const earlier = earlierNames(THOUSAND - dead.length, chenCharacters).map(name => ({ memberId: 0, name }))
  const places: Pick<StoredTablet, 'type' | 'pageNo' | 'sort'>[] = []
  for (const [type, pages] of [
    [0, 14],
    [1, 10],
    [2, 10],
  ] as [HallSection, number][])
    for (let pageNo = 1; pageNo <= pages; pageNo++) {
      const { first, last } = placesOn(type, pageNo)
      for (let sort = first; sort <= last; sort++) places.push({ type, pageNo, sort })
    }
  return [
    { ...master, hallId: 1, isMaster: 1, type: HallSection.centre, pageNo: 1, sort: 1 },
    ...[...others, ...earlier].map((one, i) => ({ ...one, ...places[i]!, hallId: 1, isMaster: 0 as const })),
  ]
}

export const tablets = table<StoredTablet>('tablets', db => {
  const person = (hallId: number, name: string, sort: number) => ({
    hallId,
    name,
    memberId: sampleMember(db, name),
    isMaster: sort === 1 ? (1 as const) : (0 as const),
    type: HallSection.centre,
    pageNo: 1,
    sort,
  })
  const few = [person(2, '陈建业', 1), person(2, '黄秀珍', 2), person(4, '陈文远', 1)]
  return [...tabletsOfAll(db), ...few].map((row, i) => ({ id: i + 1, ...row }))
})

/** A tablet as it reads: a member's has the name that the tree has now. */
export function inscribed<T extends StoredTablet | undefined>(db: Database, tablet: T): T {
  const member = tablet && db(members, 'read').get(tablet.memberId)
  return member ? { ...tablet, name: fullName(member) } : tablet
}

// Nothing can set a new master, or another person in a hall for two: those tablets stay and keep their names.
forgetWithMember((db, member) => {
  for (const tablet of db(tablets).where(({ memberId }) => memberId === member.id))
    if (tablet.isMaster || db(halls).get(tablet.hallId)?.type === HallType.two)
      Object.assign(tablet, { memberId: 0, name: fullName(member) })
  db(tablets).remove(({ memberId }) => memberId === member.id)
})

/** A hall for who may see its family. */
export function openHall(call: Call, id: number) {
  const found = call.db(halls).get(id) ?? refuse('宗祠不存在或已删除')
  return { ...openFamily(call, found.projectId), hall: found }
}

/** A hall for who may change it. */
export const editHall = (call: Call, id: number) => needRight(openHall(call, id), 'projectEditHall').hall

export const masterOf = (db: Database, hallId: number) =>
  db(tablets).find(row => row.hallId === hallId && row.isMaster === 1)

/** An operation for users who may change the hall that the call names. */
export const forKeepers = <Reply>(
  key: string,
  operation: (call: Call, hall: Hall) => ReturnType<Operation<Reply>>,
): Operation<Reply> => forUsers(call => operation(call, editHall(call, call.int(key))))
