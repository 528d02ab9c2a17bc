import type { CollectCampaign, CollectedMember, Collector, Household, HouseholdStatus } from '@/types/collect'
import { refuse, type Call } from '../../base/operations'
import { table, type Database, type Row } from '../../base/records'
import { day, stamp } from '../../base/time'
import { countAsInvited, familyOf, openFamily, standing } from '../../family/access'
import type { Member } from '../../family/records'
import { Tree } from '../../family/tree'
import { people } from '../../sample/people'

export interface Campaign
  extends Row, Pick<CollectCampaign, 'title' | 'description' | 'shareImage' | 'config' | 'createTime'> {
  projectId: number
  endTime: string
  startGeneration: number
}

export interface HouseholdRecord extends Household, Row {
  projectId: number
  status: HouseholdStatus
  /** What a void household was before. */
  formerStatus: HouseholdStatus
  createUserId: number
  /** Who was invited to fill it in. */
  assistIds: number[]
  /** Who may only look at it. */
  readerIds?: number[]
  /** What the link that invites others carries, since ids can be guessed. */
  inviteKey?: string
  createTime: string
}

/** Somebody of a household. The household is its own small lineage, whose top member tells the generation. */
export interface Person extends Member, Pick<CollectedMember, 'familyId' | 'remarkText'> {
  generation: number
  isMain: 0 | 1
}

export const campaigns = table<Campaign>('collectCampaigns', () => [
  {
    id: 1,
    projectId: 1,
    title: '颍川陈氏族谱编委会',
    description:
      '《颍川陈氏族谱》工作现已正式启动，请各族员以家庭为单位，根据提示认真填写家庭成员信息，谢谢合作！',
    endTime: day(90),
    startGeneration: 0,
    shareImage: '',
    config: { fields: null },
    createTime: stamp(),
  },
])

const home = {
  ...{ projectId: 1, clanId: 1, collectId: 1, adminId: null, createTime: stamp(), assistIds: [] },
  ...{
    province: '福建省',
    city: '泉州市',
    county: '安溪县',
    countyId: 350524,
    town: '石桥镇',
    townId: 350524005,
  },
}

export const households = table<HouseholdRecord>('collectHouseholds', () => [
  {
    ...{ ...home, id: 1, name: '陈国强', phone: '13900002001', sex: '男', generation: 11, village: '上林村' },
    ...{ status: 0, formerStatus: 0, createUserId: people.chenJianguo.id },
  },
  {
    ...{ ...home, id: 2, name: '陈水生', phone: '13900002002', sex: '男', generation: 10, village: '古塘村' },
    ...{ status: 1, formerStatus: 1, createUserId: people.linXiuying.id },
  },
])

const born = {
  clanId: 0,
  status: 0,
  motherId: 0,
  husbandId: 0,
  married: 1,
  introduction: '',
  remarkText: '',
} as const

const sample = (id: number, familyId: number, fullName: string, fields: Partial<Person>): Person => ({
  ...{
    ...born,
    id,
    familyId,
    firstName: fullName.slice(0, 1),
    name: fullName.slice(1),
    sex: '男',
    isWife: 0,
  },
  ...{ fatherId: 0, ranking: 1, rankingText: '长子', relation: '生', generation: 11, isMain: 0 },
  ...fields,
})
const wife = { isWife: 1, sex: '女', rankingText: '长女', relation: '配' } as const

export const persons = table<Person>('collectPersons', () => [
  sample(1, 1, '陈国强', { isMain: 1 }),
  sample(2, 1, '洪丽卿', { ...wife, husbandId: 1 }),
  sample(3, 1, '陈晓芳', {
    fatherId: 1,
    motherId: 2,
    sex: '女',
    rankingText: '长女',
    married: 0,
    generation: 12,
  }),
  sample(4, 1, '陈晓东', { fatherId: 1, motherId: 2, ranking: 2, generation: 12 }),
  sample(5, 1, '周婷', { ...wife, husbandId: 4, generation: 12 }),
  sample(6, 2, '陈水生', { isMain: 1, generation: 10 }),
  sample(7, 2, '苏秀兰', { ...wife, husbandId: 6, generation: 10 }),
  sample(8, 2, '陈志勇', { fatherId: 6, motherId: 7 }),
])

export interface CollectorRecord extends Collector, Row {
  collectId: number
  projectId: number
  /** 0 until somebody accepts. */
  userId: number
  createUserId: number
}

export const collectors = table<CollectorRecord>('collectors', () => [
  {
    ...{
      id: 1,
      collectId: 1,
      projectId: 1,
      name: people.chenXiaofeng.name,
      phone: people.chenXiaofeng.phone,
    },
    ...{ remarks: '熟悉石桥镇各村', clanIds: null, userId: people.chenXiaofeng.id },
    createUserId: people.chenXiaolan.id,
  },
])

/** What relatives need to register a household answers them also in a private family, once it asks for them. */
export const openToRelatives = (call: Call, projectId: number) =>
  call.db(campaigns).find(row => row.projectId === projectId)
    ? familyOf(call, projectId)
    : openFamily(call, projectId).family

/** Whether the caller runs a family's campaign: its settings and its collectors. */
export const runsCampaign = (call: Call, projectId: number) =>
  standing(call, familyOf(call, projectId)).runsCollection

/** The caller's record among a campaign's collectors, unless they run it themselves. */
export const ownCollector = (call: Call, campaign: Campaign) =>
  call.signedIn && !runsCampaign(call, campaign.projectId)
    ? call.db(collectors).find(row => row.collectId === campaign.id && row.userId === call.user.id)
    : undefined

const isOf = (userId: number) => (household: HouseholdRecord) =>
  household.createUserId === userId || household.assistIds.includes(userId)

/** The households that a user registered or helps to fill in. */
export const ownHouseholds = (db: Database, userId: number, projectId: number) =>
  db(households).where(row => row.projectId === projectId && isOf(userId)(row))

countAsInvited((db, userId, projectId) => {
  const [household] = ownHouseholds(db, userId, projectId)
  const campaign = household && db(campaigns).get(household.collectId)
  return campaign && { familyId: household.id, endTime: campaign.endTime, isExpire: isExpired(campaign) }
})

/** Tells whether the caller looks after a lineage's households, or after any of the family's without one. */
export function collecting(call: Call, projectId: number) {
  const own = standing(call, familyOf(call, projectId))
  const known = new Map<number | null, boolean>()
  return (clanId: number | null) => {
    if (!known.has(clanId))
      known.set(clanId, !!(clanId ? own.inLineage(clanId) : own).permission.projectEditCollect)
    return known.get(clanId)!
  }
}

/** Opens a household to whoever has to do with it, or was invited with its key. */
export function openHousehold(call: Call, id: number, key = '') {
  const { db, user } = call
  const household = db(households).get(id) ?? refuse('家庭不存在或已删除')
  const isManager = collecting(call, household.projectId)(household.clanId)
  const isInvited = !isManager && !isOf(user.id)(household) && !!key && key === household.inviteKey
  if (isInvited && household.status) admit(household, user.id)
  else if (isInvited) household.assistIds.push(user.id)
  const isOwn = isOf(user.id)(household)
  if (!isManager && !isOwn && !household.readerIds?.includes(user.id))
    refuse('您无权限查看该家庭，请联系创建者分享编辑链接', 405)
  return { household, isManager, isOwn }
}

/** Lets somebody look at a household. */
export function admit(household: HouseholdRecord, userId: number) {
  household.readerIds = [...new Set([...(household.readerIds ?? []), userId])]
}

/** Opens a household to a change, or says why it cannot be changed. */
export function changeHousehold(call: Call, id: number) {
  const opened = openHousehold(call, id)
  const { household, isManager, isOwn } = opened
  if (!isManager && !isOwn) refuse('您没有编辑权限', 405)
  if (household.status === -1) refuse('已作废的家庭无法修改')
  if (household.status > 0 && !isManager) refuse('已提交的家庭无法修改')
  return opened
}

export const personsOf = (db: Database, familyId: number) =>
  db(persons).where(row => row.familyId === familyId)
export const treeOf = (db: Database, familyId: number) => new Tree(personsOf(db, familyId))

export const isExpired = ({ endTime }: Campaign) => endTime.slice(0, 10) < day()
