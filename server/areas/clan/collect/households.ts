import { randomUUID } from 'node:crypto'
import type { Replies } from '@/api/clanCollect'
import { HouseholdStatus, type Collector, type Household, type HouseholdRow } from '@/types/collect'
import { LifeStatus } from '@/types/member'
import { plainPhone } from '@/utils/check'
import { wholeRegion } from '@/utils/region'
import { accounts } from '../../../base/accounts'
import { rebased, withOriginal, type Labels } from '../../../base/edits'
import { guess } from '../../../base/guesses'
import { readList } from '../../../base/lists'
import {
  editable,
  forUsers,
  ok,
  paged,
  refuse,
  unlessRefused,
  type Call,
  type Operations,
  type Values,
} from '../../../base/operations'
import { noteOn } from '../../../base/records'
import { holdsWords } from '../../../base/search'
import { surnameNamed, surnameOf } from '../../../base/surnames'
import { stamp } from '../../../base/time'
import { familyOf, lineagesOf, roleIn } from '../../../family/access'
import { correctSpouses, plainName } from '../../../family/forms'
import { correctSex } from '../../../family/ranks'
import { tell, tellDeciders } from '../../../family/requests'
import { Tree } from '../../../family/tree'
import { fullName } from '../../../family/views'
import { lineageOf, rankHousehold, settingsOf } from './ranks'
import {
  admit,
  campaigns,
  changeHousehold,
  collecting,
  collectors,
  covers,
  households,
  isExpired,
  needGeneration,
  needUnlinked,
  openHousehold,
  ownHouseholds,
  persons,
  personsByHousehold,
  personsOf,
  treeOf,
  type HouseholdRecord,
  type Person,
} from './records'

function row({ db, user }: Call, household: HouseholdRecord): HouseholdRow {
  const { assistIds, formerStatus: _, readerIds: __, inviteKey: ___, ...shown } = household
  const people = personsByHousehold(db).get(household.id) ?? []
  const tree = new Tree(people)
  const head = people.find(({ isMain }) => isMain)
  const father = head && tree.calledFather(head)
  const { province, city, county, town, village, adminId } = household
  const collector = adminId ? db(collectors).get(Number(adminId)) : undefined
  return {
    ...shown,
    address: wholeRegion({ province, city, district: county }) + town + village,
    collectedCount: tree.members.length,
    manCount: tree.members.filter(({ sex }) => sex === '男').length,
    fatherName: father ? fullName(father) : '',
    adminName: collector?.name,
    adminPhone: collector?.phone,
    isAssist: assistIds.includes(user.id),
  }
}

const sorters = {
  Village: (a: HouseholdRow, b: HouseholdRow) => a.village.localeCompare(b.village, 'zh'),
  CollectedCount: (a: HouseholdRow, b: HouseholdRow) => a.collectedCount - b.collectedCount,
  Status: (a: HouseholdRow, b: HouseholdRow) => a.status - b.status,
}

/** Relatives see their own households; who looks after the collection sees all, unless they ask for their own. */
function list(call: Call) {
  const { db, user, projectId, clanId, input, text, int } = call
  const mayCollect = collecting(call, projectId)
  const isOwn = !!int('userId')
  if (!isOwn && !mayCollect(null)) refuse('您没有访问权限', 405)
  const rows = isOwn
    ? ownHouseholds(db, user.id, projectId)
    : db(households).where(
        one => one.projectId === projectId && (!clanId || one.clanId === clanId) && mayCollect(one.clanId),
      )
  const villages = text('village')
  const found = readList(() => rows.map(one => row(call, one)))
    .filter(
      one =>
        holdsWords(text('query'), [one.name, one.phone, one.address]) &&
        (!int('adminId') || isOwn || one.adminId === int('adminId')) &&
        (input.status === undefined || one.status === int('status')) &&
        (!villages || villages.split(',').includes(one.village)),
    )
    .toSorted((a, b) => b.id - a.id)
  const sorter = Object.entries(sorters).find(([name]) => name === text('orderBy'))?.[1]
  if (sorter) found.sort(sorter)
  if (sorter && text('order') === 'descending') found.reverse()
  return found
}

/** Invited helpers fill in the members; the registration itself is its creator's. */
function changeRegistration(call: Call, id: number) {
  const { household, isManager } = changeHousehold(call, id)
  return isManager || household.createUserId === call.user.id
    ? household
    : refuse('只有创建者可以修改户主信息', 405)
}

/** The lineage that a new household joins: the one that was named, or the only one there is to choose. */
function joinedLineage(call: Call, collector?: Collector): number | null {
  const lineages = lineagesOf(call, call.projectId)
  const wanted = call.int('clanId') || call.clanId
  if (lineages.some(({ id }) => id === wanted)) return wanted
  const open = lineages.filter(({ id }) => !collector || covers(collector, id))
  return open.length > 1 ? refuse('请选择分支') : (open[0]?.id ?? null)
}

/**
 * Relatives may have joined the wrong lineage. Collectors who look after both can move the household. Where its lineage is gone,
 * its own people name another.
 */
function moveTo(call: Call, household: HouseholdRecord, clanId: number | null) {
  const { db } = call
  const { projectId } = household
  const looksAfter = collecting(call, projectId)
  const isFree = !household.clanId
  if (!clanId || clanId === household.clanId || !(isFree || looksAfter(household.clanId))) return
  if (!lineagesOf(call, projectId).some(({ id }) => id === clanId)) refuse('谱系不存在或已删除')
  if (!isFree && !looksAfter(clanId)) refuse('您没有访问权限', 405)
  const { rankingType } = settingsOf(db, household)
  household.clanId = clanId
  rankHousehold(db, household, rankingType)
  const collector = db(collectors).get(Number(household.adminId))
  if (collector && !covers(collector, clanId)) household.adminId = null
}

/** The form's answers about a household's head and place. */
function sentHead({ text, int, limited }: Values) {
  const typed = (key: string) => limited(key, 30) || refuse('请填写完整的户主信息')
  return {
    clanId: int('clanId'),
    name: plainName(typed('name')) || refuse('请填写完整的户主信息'),
    phone: typed('phone'),
    sex: text('sex') === '女' ? '女' : '男',
    generation: Math.max(int('generation'), 0) || refuse('请填写完整的户主信息'),
    province: typed('province'),
    city: typed('city'),
    county: typed('county'),
    countyId: int('countyId') || '',
    town: typed('town'),
    townId: int('townId') || '',
    village: typed('village'),
  } satisfies Partial<Household>
}

const labels: Labels<HouseholdRecord> = {
  clanId: '分支',
  name: '户主姓名',
  phone: '联系电话',
  sex: '户主性别',
  generation: '户主世数',
  province: '籍贯',
  city: '籍贯',
  county: '籍贯',
  countyId: '籍贯',
  town: '籍贯',
  townId: '籍贯',
  village: '籍贯',
}

/** Refuses to rename a head whom somebody has chosen since the form was opened. */
function needSameHead(call: Call, household: HouseholdRecord, head?: Person) {
  if (!head || !call.int('headId') || call.int('headId') === head.id) return
  const { name, sex, generation } = sentHead(rebased(call, household))
  if (name !== household.name || sex !== household.sex || generation !== household.generation)
    refuse(`户主已改为${household.name}，请重新打开后再修改户主信息`)
}

/** A head's whole name. 守信 is a given name, since 守 is no surname, so the expected one belongs before it. */
function withSurname(typed: string, expected = '') {
  const isGiven = /^\p{Script=Han}{1,2}$/u.test(typed) && !surnameNamed(surnameOf(typed))
  return isGiven && !typed.startsWith(expected) ? expected + typed : typed
}

/** Surname and given name of a head, who mostly has the expected surname. A Lim is not of the family Li. */
function namesOf(whole: string, expected: string) {
  const isExpected = whole.startsWith(expected) && !/^\p{Ll}/u.test(whole.slice(expected.length))
  const firstName = isExpected ? expected : surnameOf(whole)
  return { firstName, name: whole.slice(firstName.length).trim() }
}

/** Corrects a registration. The head's own record follows, and with it everybody's generation. */
function correct(call: Call, id: number) {
  const household = changeRegistration(call, id)
  const people = personsOf(call.db, id)
  const head = people.find(({ isMain }) => isMain)
  needSameHead(call, household, head)
  const { clanId, ...form } = sentHead(rebased(call, household, labels))
  const isSame = (['name', 'sex', 'generation'] as const).every(key => form[key] === household[key])
  if (!isSame || (clanId && clanId !== household.clanId)) needUnlinked(household)
  needGeneration(call, household, form.generation)
  const shift = head ? form.generation - head.generation : 0
  if (people.some(person => person.generation + shift < 1)) refuse('户主之上还有长辈，请核对户主世数')
  moveTo(call, household, clanId)
  if (head) {
    // Where a surname ends can't be told from every name.
    if (form.name !== household.name) {
      // Who takes nothing but the surname away means it: 逄涛 was no 陈.
      if (household.name !== head.firstName + form.name) form.name = withSurname(form.name, head.firstName)
      Object.assign(head, namesOf(form.name, head.firstName))
    }
    if (form.sex !== head.sex) {
      const tree = treeOf(call.db, id)
      const settings = settingsOf(call.db, household)
      correctSex(head, form.sex, tree.children(head.fatherId), settings.rankingType)
      correctSpouses(tree.spouses(head.id), head, settings)
    }
  }
  for (const person of people) person.generation += shift
  Object.assign(household, form)
}

function register(call: Call): number {
  const { db, user, projectId, int } = call
  const sent = sentHead(call)
  const campaign = db(campaigns).find(one => one.projectId === projectId) ?? refuse('该家族还没有发起采丁')
  if (isExpired(campaign)) refuse('此次采丁已结束')
  needGeneration(call, { collectId: campaign.id }, sent.generation)
  const collector = db(collectors).find(one => one.id === int('adminId') && one.collectId === campaign.id)
  const clanId = joinedLineage(call, collector)
  const adminId = collector && covers(collector, clanId) ? collector.id : null
  // A family may have lineages of other surnames.
  const { firstName } = lineageOf(db, { projectId, clanId }) ?? familyOf(call, projectId)
  const name = withSurname(sent.name, firstName)
  const household = db(households).add({
    ...sent,
    name,
    projectId,
    clanId,
    collectId: campaign.id,
    adminId,
    status: HouseholdStatus.open,
    formerStatus: HouseholdStatus.open,
    createUserId: user.id,
    assistIds: [],
    createTime: stamp(),
  })
  const { sex, generation } = sent
  db(persons).add({
    familyId: household.id,
    clanId: 0,
    ...namesOf(name, firstName),
    sex,
    generation,
    isMain: 1,
    isWife: 0,
    fatherId: 0,
    motherId: 0,
    husbandId: 0,
    status: LifeStatus.living,
    married: 0,
    ranking: 1,
    rankingText: sex === '女' ? '长女' : '长子',
    relation: '生',
    introduction: '',
    remarkText: '',
  })
  return household.id
}

/** Only users who look after the household's lineage can void it and bring it back. */
function openManagedHousehold(call: Call) {
  const { household, isManager } = openHousehold(call, call.int('id'))
  return isManager ? household : refuse('您没有访问权限', 405)
}

export const tellCreator = (
  call: Call,
  { id, name, projectId, createUserId }: HouseholdRecord,
  outcome: string,
) =>
  tell(call, projectId, createUserId, {
    title: '采丁登记',
    content: `您登记的户主为「${name}」的家庭${outcome}。`,
    page: `/clan/collect/member-map?familyId=${id}`,
  })

/** A phone number without its middle: whoever knows it recognises it, and nobody else learns it. */
const masked = (phone: string) => `${phone.slice(0, 3)}****${phone.slice(Math.max(7, phone.length - 4))}`

export default {
  'POST /clan-collect/family/v3/list': forUsers(call => {
    const found = list(call)
    return ok({
      ...paged(call, found).data,
      totalPages: Math.max(Math.ceil(found.length / (call.int('pageSize') || 10)), 1),
    })
  }),
  'POST /clan-collect/family/v2/save': editable(call => {
    const id = call.int('id')
    if (id) correct(call, id)
    return ok(id || register(call), '保存成功')
  }),
  'GET /clan-collect/family/v3/get': forUsers(call => {
    const { db, int, text, flag } = call
    const { household, isManager, isOwn } = openHousehold(call, int('id'), flag('assist') ? text('key') : '')
    const campaign = db(campaigns).get(household.collectId) ?? refuse('此次采丁已结束')
    const { shareImage, startGeneration } = campaign
    const projectName = familyOf(call, household.projectId).name
    if (!household.inviteKey && (isOwn || isManager)) noteOn(household, { inviteKey: randomUUID() })
    return ok(
      withOriginal({
        ...row(call, household),
        headId: personsOf(db, household.id).find(({ isMain }) => isMain)?.id,
        projectId: household.projectId,
        projectName,
        isManager,
        shareImage,
        startGeneration,
        isExpired: isExpired(campaign),
        ...((isOwn || isManager) && { inviteKey: household.inviteKey ?? '' }),
      }),
    )
  }),
  'GET /clan-collect/family/check': forUsers(call => {
    const { db, user, int, text } = call
    const campaign = db(campaigns).get(int('collectId')) ?? refuse('此次采丁已结束')
    const name = plainName(text('name'))
    // Those who look after households go on correcting them.
    const looksAfter = collecting(call, campaign.projectId)
    if (isExpired(campaign) && !looksAfter(null)) refuse('此次采丁已结束')
    const same = db(households).where(
      one =>
        one.collectId === int('collectId') &&
        one.status !== HouseholdStatus.void &&
        one.generation === int('generation') &&
        one.name === withSurname(name, lineageOf(db, one)?.firstName),
    )
    return ok(
      same.map(household => {
        const { id, name, generation, phone, village } = household
        const number = plainPhone(phone)
        // Relatives have to see the household to know whether it is theirs. A head's name alone proves nobody to be one.
        const hasPhone = () =>
          guess(call, `phone of household ${id} by ${user.id}`, () => number === plainPhone(text('phone')))
        const isKnown = !!roleIn(db, user.id, campaign.projectId) || (!!number && !!unlessRefused(hasPhone))
        if (isKnown && !looksAfter(household.clanId)) admit(household, user.id)
        const { nickName = '', photo = '' } = db(accounts).get(household.createUserId) ?? {}
        return {
          id,
          name,
          generation,
          phone: isKnown ? phone : masked(phone),
          village,
          createUserName: nickName,
          createUserPhoto: photo,
        }
      }),
    )
  }),
  'GET /clan-collect/family/finish': forUsers(call => {
    const { household } = changeHousehold(call, call.int('id'))
    if (household.status) refuse('您已经提交过了')
    household.status = HouseholdStatus.submitted
    const { id, name, projectId, clanId } = household
    tellDeciders(call, projectId, manager => collecting(manager, projectId)(clanId), {
      title: '采丁登记',
      content: `户主为「${name}」的家庭已提交资料，请核对。`,
      page: `/clan/collect/member-map?familyId=${id}`,
    })
    return ok(null, '提交成功')
  }),
  'GET /clan-collect/family/disable': forUsers(call => {
    const household = openManagedHousehold(call)
    if (household.status !== HouseholdStatus.open && household.status !== HouseholdStatus.submitted)
      refuse('当前家庭无法作废')
    household.formerStatus = household.status
    household.status = HouseholdStatus.void
    tellCreator(call, household, '已作废')
    return ok()
  }),
  'GET /clan-collect/family/cancel-relation': forUsers(call => {
    const household = openManagedHousehold(call)
    if (household.status !== HouseholdStatus.void) refuse('当前家庭没有作废')
    household.status = household.formerStatus
    tellCreator(call, household, '已恢复')
    return ok()
  }),
  'GET /clan-collect/family/delete': forUsers(call => {
    const household = changeRegistration(call, call.int('id'))
    if (household.status === HouseholdStatus.linked) refuse('已关联的家庭不能删除')
    call.db(persons).remove(({ familyId }) => familyId === household.id)
    call.db(households).remove(({ id }) => id === household.id)
    return ok()
  }),
} satisfies Operations<Replies>
