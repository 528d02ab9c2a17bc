import type { Replies } from '@/api/clanCollect'
import { HouseholdStatus, type CollectConfig } from '@/types/collect'
import { Audience, ContentStatus, ContentType, PublishType, SyncType } from '@/types/content'
import { Exactly, rebased, withOriginal } from '../../../base/edits'
import { forUsers, needVoice, ok, refuse, type Call, type Operations } from '../../../base/operations'
import { regionsBelow } from '../../../base/regions'
import { stamp } from '../../../base/time'
import { sentFile } from '../../../base/uploads'
import { familyOf, lineagesOf } from '../../../family/access'
import { logOperation } from '../../../family/log'
import { members as relatives, type Member } from '../../../family/records'
import { Tree } from '../../../family/tree'
import { contents } from '../../content/records'
import {
  campaigns,
  collecting,
  collectors,
  covers,
  households,
  isExpired,
  openToRelatives,
  ownCollector,
  personsByHousehold,
  runsCampaign,
  type Campaign,
} from './records'

/** The last generation that a campaign can begin with, so that no list of them grows without end. */
const LAST_GENERATION = 200

function campaign(call: Call) {
  const { db, projectId, clanId } = call
  const found = db(campaigns).find(row => row.projectId === projectId)
  const family = familyOf(call, projectId)
  const mayCollect = collecting(call, projectId)
  const isHelper = !runsCampaign(call, projectId)
  // Whoever collects is led on to begin one, which helpers may not.
  if (!found) return isHelper && mayCollect(null) ? refuse('该家族还没有发起采丁，请联系管理员') : null
  const own = ownCollector(call, found)?.id
  const named = db(collectors).find(
    ({ id, collectId }) => id === call.int('adminId') && collectId === found.id,
  )
  // Collectors begin with their own households.
  const adminId = named?.id || (call.flag('isInit') && own) || null
  const counted = db(households).where(
    row =>
      row.collectId === found.id &&
      row.status !== HouseholdStatus.void &&
      (!clanId || row.clanId === clanId) &&
      (!adminId || row.adminId === adminId) &&
      mayCollect(row.clanId),
  )
  // Nobody is sent to a lineage that the collector or the caller does not look after.
  const isOffered = (id: number) => (!named || covers(named, id)) && (!mayCollect(null) || mayCollect(id))
  const done = counted.filter(({ status }) => status > HouseholdStatus.open)
  const people = personsByHousehold(db)
  const members = counted.flatMap(({ id }) => people.get(id) ?? [])
  const living = members.filter(({ isWife, status }) => !isWife && !status)
  const spouses = new Set(members.map(({ husbandId }) => husbandId))
  return {
    ...withOriginal(found),
    projectName: family.name,
    photo: family.circleBanner ?? '',
    isExpired: isExpired(found),
    adminId: own ?? adminId,
    isHelper,
    clanList: lineagesOf(call, projectId).flatMap(({ id, name }) => (isOffered(id) ? [{ id, name }] : [])),
    adminList: mayCollect(null)
      ? db(collectors)
          .where(({ collectId }) => collectId === found.id)
          .map(({ id, name }) => ({ id, name }))
      : [],
    villageCount: new Set(counted.map(({ town, village }) => town + village)).size,
    familyCount: counted.length,
    collectedFamilyCount: done.length,
    unCollectedFamilyCount: counted.length - done.length,
    collectedMemberCount: members.length,
    livingCount: living.length,
    livingManCount: living.filter(({ sex }) => sex === '男').length,
    unMarriedWomenCount: living.filter(({ id, sex, married }) => sex === '女' && !married && !spouses.has(id))
      .length,
  }
}

/** The characters that the names of a generation share: as its members' records say, or else as most names show. */
function sharedCharacters(generation: Member[]): string[] {
  const recorded = generation.flatMap(({ bei }) => bei || [])
  if (recorded.length) return [...new Set(recorded)]
  // A son who was given to another house stands in both.
  const names = [...new Set(generation.map(({ name }) => name))]
    .map(name => [...name])
    .filter(({ length }) => length === 2)
  return [0, 1].flatMap(place => {
    const characters = names.map(name => name[place]!).toSorted()
    const middle = characters[characters.length >> 1]!
    const count = characters.filter(character => character === middle).length
    return count > 1 && count > characters.length / 2 ? [middle] : []
  })
}

/** The characters of each generation in the lineage that the call is bound to. */
function generationCharacters(call: Call) {
  const { db, projectId, clanId } = call
  const isOwn = lineagesOf(call, projectId).some(({ id }) => id === clanId)
  const tree = new Tree(isOwn ? db(relatives).where(row => row.clanId === clanId) : [])
  const generations: Member[][] = []
  for (const member of tree.order(true)) (generations[tree.generation(member)] ??= []).push(member)
  return (generation: number) => sharedCharacters(generations[generation] ?? [])
}

/** The family's feed calls for registrations, with the newest picture. */
function announce({ db, user }: Call, { projectId, title, shareImage }: Campaign) {
  const media = shareImage ? [{ path: shareImage, cover: '', width: 750, height: 600 }] : []
  const invitation = { content: `${title}邀请您登记家庭成员资料`, media }
  const card = db(contents).find(
    row => row.contentType === ContentType.collection && row.projectId === projectId,
  )
  if (card) return Object.assign(card, invitation)
  return db(contents).add({
    ...invitation,
    projectId,
    userId: user.id,
    contentType: ContentType.collection,
    publishType: PublishType.family,
    lastName: '',
    villageId: 0,
    contentViewType: Audience.everyone,
    contentSyncType: SyncType.nowhere,
    status: ContentStatus.published,
    createTime: stamp(),
    isFeatured: false,
    isTop: false,
    shareCount: 0,
  })
}

export default {
  'GET /clan-collect/get': call => ok(campaign(call)),
  'POST /clan-collect/v3/save': forUsers(sent => {
    const { db, projectId } = sent
    if (!runsCampaign(sent, projectId)) refuse('您没有访问权限', 405)
    const found = db(campaigns).find(row => row.projectId === projectId)
    const call = rebased(sent, found, {
      title: '发起人',
      description: '采丁动员',
      endTime: '截止日期',
      startGeneration: '起始世数',
      config: { fields: new Exactly('族员表单'), spouses: new Exactly('配偶表单') },
    })
    const { text, int, input } = call
    const title = call.limited('title', 50)
    const description = text('description')
    const endTime = text('endTime')
    if (!title || !description.trim() || !endTime) refuse('请填写完整的采丁信息')
    // The family's feed shows them, on the poster as well.
    if (title !== found?.title || description !== found.description) needVoice(call)
    const startGeneration = Math.max(int('startGeneration'), 0)
    if (startGeneration > LAST_GENERATION) refuse(`起始世数不能超过${LAST_GENERATION}世`)
    const config = (input.config ?? { fields: null }) as CollectConfig
    const shareImage = sentFile(call, text('shareImage'), [found?.shareImage])
    const form = { title, description, endTime, config, shareImage }
    const saved = { ...form, startGeneration }
    announce(
      call,
      found ? Object.assign(found, saved) : db(campaigns).add({ ...saved, projectId, createTime: stamp() }),
    )
    logOperation(call, projectId, found ? '修改采丁' : '发起采丁', title)
    return ok(null, '保存成功')
  }),
  'GET /project/list/v2/generation': call => {
    const { int } = call
    openToRelatives(call, call.projectId)
    const first = Math.max(int('min'), 1)
    const last = Math.min(int('max') || LAST_GENERATION, LAST_GENERATION)
    const characters = generationCharacters(call)
    const all = Array.from({ length: Math.max(last - first + 1, 0) }, (_, i) => first + i)
    return ok(all.map(value => ({ value, name: `${value}世`, bei: characters(value) })))
  },
  'GET /project/v2/area': call => {
    const { province, city, district } = openToRelatives(call, call.projectId)
    const idIn = (level: number, parent: number, name: string) =>
      regionsBelow(level, parent).find(({ label }) => label === name)?.value ?? 0
    const district_id = idIn(2, idIn(1, idIn(0, 0, province), city), district)
    return ok({ province, city, district, district_id })
  },
} satisfies Operations<Replies>
