import { HouseholdStatus, type Collector, type Household } from '@/types/collect'
import { accounts } from '../../../base/accounts'
import { forgetIdsWithAccount, forgetWithAccount } from '../../../base/closing'
import { groupBy } from '../../../base/groups'
import { onceInList } from '../../../base/lists'
import { refuse, type Call } from '../../../base/operations'
import { idsOf, table, type Database } from '../../../base/records'
import { day, daysAgo } from '../../../base/time'
import { countAsInvited, familyOf, openFamily, standing } from '../../../family/access'
import { families } from '../../../family/records'
import { forgetWithFamily, forgetWithLeaver } from '../../../family/removal'
import { Tree } from '../../../family/tree'
import { people } from '../../../sample/people'
import { sampleHouseholds } from './samples'
import type { Campaign, CollectorRecord, HouseholdRecord, Person } from './types'

export type * from './types'

export const campaigns = table<Campaign>('collectCampaigns', () => [
  {
    id: 1,
    projectId: 1,
    title: '颍川陈氏族谱编委会',
    description:
      '《颍川陈氏族谱》工作现已正式启动，请各族员以家庭为单位，根据提示认真填写家庭成员信息，谢谢合作！',
    // Long enough to be tried also with records that were begun months ago.
    endTime: day(365),
    startGeneration: 0,
    shareImage: '',
    config: { fields: null },
    createTime: daysAgo(30),
  },
])

export const households = table<HouseholdRecord>('collectHouseholds', () => sampleHouseholds().households)
export const persons = table<Person>('collectPersons', () => sampleHouseholds().persons)

const { chenXiaolan, chenXiaofeng, chenZixuan } = people

export const collectors = table<CollectorRecord>('collectors', () => [
  {
    id: 1,
    collectId: 1,
    projectId: 1,
    name: chenXiaofeng.name,
    phone: chenXiaofeng.phone,
    remarks: '熟悉石桥镇各村',
    clanIds: null,
    userId: chenXiaofeng.id,
    createUserId: chenXiaolan.id,
  },
  {
    // He has not accepted yet.
    id: 2,
    collectId: 1,
    projectId: 1,
    name: chenZixuan.name,
    phone: chenZixuan.phone,
    remarks: null,
    clanIds: [2],
    userId: 0,
    createUserId: chenXiaolan.id,
  },
])

/** Whether a collector looks after a lineage. */
export const covers = ({ clanIds }: Collector, clanId: number | null) =>
  !clanIds || (!!clanId && clanIds.includes(clanId))

/** Gives relatives the family for their registration. Once it has a campaign they need no access, even to a private one. */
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

/** Opens a household to its people and its collectors, and to users who were invited with its key. */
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
  const campaign = call.db(campaigns).get(household.collectId)
  if (!isManager && (!campaign || isExpired(campaign))) refuse('此次采丁已结束')
  if (household.status === HouseholdStatus.void) refuse('已作废的家庭无法修改')
  if (household.status > HouseholdStatus.open && !isManager) refuse('已提交的家庭无法修改')
  return opened
}

/** Refuses to change people who stand in the tree: there it would not be seen. */
export function needUnlinked({ status, memberId }: HouseholdRecord) {
  if (status === HouseholdStatus.linked && memberId) refuse('该家庭已关联到族谱，请在树谱中修改')
}

/** A campaign can ask for its later generations only. */
export function needGeneration(
  { db }: Call,
  { collectId }: Pick<Household, 'collectId'>,
  generation: number,
) {
  const first = Math.max(db(campaigns).get(collectId)?.startGeneration ?? 0, 1)
  if (generation < first) refuse(`只能采集${first}世之后的族员`)
}

export const personsOf = (db: Database, familyId: number) =>
  db(persons).where(row => row.familyId === familyId)
/** The people of many households. */
export const personsByHousehold = (db: Database) =>
  onceInList('collectPersons', () => new Map(groupBy(db(persons).all, ({ familyId }) => familyId)))
export const treeOf = (db: Database, familyId: number) => new Tree(personsOf(db, familyId))

export const isExpired = ({ endTime }: Campaign) => endTime.slice(0, 10) < day()

forgetWithFamily(({ db }, { id: projectId }) => {
  const ofFamily = (row: { projectId: number }) => row.projectId === projectId
  const gone = idsOf(db(households).where(ofFamily))
  db(persons).remove(({ familyId }) => gone.has(familyId))
  db(households).remove(ofFamily)
  db(collectors).remove(ofFamily)
  db(campaigns).remove(ofFamily)
})

/** Gives the households that somebody has registered for others to the family's creator, and ends their links. */
export function handOver(db: Database, userId: number, isMeant: (household: HouseholdRecord) => boolean) {
  const own = db(accounts).get(userId)?.phone
  for (const household of db(households).where(row => row.createUserId === userId && isMeant(row))) {
    if (household.phone && household.phone === own) continue
    household.createUserId = db(families).get(household.projectId)!.userId
    delete household.inviteKey
  }
}

/** Closes a family's households to somebody who was only let in to look at them. */
export function dismissReader(db: Database, userId: number, projectId: number) {
  for (const household of db(households).where(row => row.projectId === projectId))
    if (household.readerIds) household.readerIds = household.readerIds.filter(id => id !== userId)
}

forgetWithLeaver((db, userId, projectId, since = '') => {
  const ofFamily = (row: { projectId: number }) => row.projectId === projectId
  handOver(db, userId, row => ofFamily(row) && row.createTime >= since)
  dismissReader(db, userId, projectId)
  // A household's people asked their helpers themselves, so these stay when only a role ends.
  if (since) return
  for (const household of db(households).where(row => ofFamily(row) && row.assistIds.includes(userId))) {
    household.assistIds = household.assistIds.filter(id => id !== userId)
    // Helpers have the link as well.
    delete household.inviteKey
  }
  db(collectors).remove(row => ofFamily(row) && row.userId === userId)
})

// Registrations are for the family's tree, whoever made them.
forgetIdsWithAccount(households, 'assistIds', 'readerIds')
forgetWithAccount(({ db, user }) => {
  for (const household of db(households).where(({ phone }) => phone === user.phone)) household.phone = ''
  db(collectors).remove(({ userId, phone }) => userId === user.id || phone === user.phone)
})
