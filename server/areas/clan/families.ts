import type { Replies } from '@/api/project/project'
import { MessageType } from '@/types/message'
import { manages, Role, type AppConfig, type FamilyPrivacy, type ProjectRecord } from '@/types/project'
import { accounts } from '../../base/accounts'
import { forgetWithAccount, keepsAccountOpen } from '../../base/closing'
import { rebased, refuseOnce, withOriginal, type Labels } from '../../base/edits'
import { taken } from '../../base/formKeys'
import { notify } from '../../base/notify'
import { forUsers, needVoice, ok, refuse, type Call, type Operations } from '../../base/operations'
import { idsOf, type Database } from '../../base/records'
import { typedSurname } from '../../base/surnames'
import { stamp } from '../../base/time'
import { sentFile } from '../../base/uploads'
import { editionsOf, renamePlans } from '../../book/editions'
import { endTickets, holds, needRight, openFamily } from '../../family/access'
import { plainName } from '../../family/forms'
import { foundLineage, newFamilyAccess } from '../../family/founding'
import { logOperation, operationLog } from '../../family/log'
import {
  applications,
  bindings,
  corrections,
  councilRoles,
  families,
  familyFavourites,
  invitations,
  lineages,
  memberFavourites,
  members,
  places,
  tickets,
  visits,
  type Family,
  type Place,
  type Ticket,
} from '../../family/records'
import { forgetEverywhere, lossesWith } from '../../family/removal'
import { needSent, unsentOrders } from './book/printOrders'

/** Founding families, their records, and who may enter them. */

const SHORTEST_PASSWORD = 6

function recordOf({ password: _, appConfig: __, userId: ___, ...record }: Family): ProjectRecord {
  return record
}

const labels: Labels<ProjectRecord> = {
  name: '家族名称',
  firstName: '姓氏',
  ancestor: '始迁祖名',
  hall: '堂号',
  province: '所属地区',
  city: '所属地区',
  district: '所属地区',
  description: '家族简介',
  circleLogo: '家族图腾',
  circleBanner: '顶部背景图',
}

/** The family's record as the form sends it. A picture that is missing has given way to the default one. */
function sentRecord(call: Call, known?: Family) {
  const { text, limited } = call
  const name = limited('name', 50) || refuse('请填写家族名称')
  const description = limited('description', 1000)
  // The list of families shows these to everybody, also of a closed one.
  if (name !== known?.name || description !== known.description) needVoice(call)
  return {
    name,
    firstName: typedSurname(plainName(limited('firstName', 25))) || refuse('请填写姓氏'),
    ancestor: plainName(limited('ancestor', 25)) || refuse('请填写始迁祖名(始祖)'),
    hall: limited('hall', 50),
    province: limited('province', 50) || refuse('请选择所属地区'),
    city: limited('city', 50),
    district: limited('district', 50),
    description,
    circleLogo: sentFile(call, text('circleLogo'), [known?.circleLogo]) || null,
    circleBanner: sentFile(call, text('circleBanner'), [known?.circleBanner]) || null,
  }
}

function create(call: Call) {
  const { db, user } = call
  if (!user.phone) refuse('请填写手机账号')
  const record = sentRecord(call)
  const today = stamp().slice(0, 10)
  const family = db(families).add({
    ...record,
    userId: user.id,
    createTime: today,
    editDate: today,
    isExample: 0,
    appConfig: { ...newFamilyAccess },
    password: '',
  })
  db(places).add({ projectId: family.id, userId: user.id, role: Role.administrator, createTime: stamp() })
  const { name, firstName, ancestor, hall, province, city, district } = record
  foundLineage(db, family.id, { name, firstName, ancestor, hall, province, city, district })
  logOperation(call, family.id, '创建家族', name)
  return family.id
}

function edit(call: Call) {
  const { family } = needRight(openFamily(call, call.int('id')), 'projectTranEdit')
  const { name } = family
  Object.assign(family, sentRecord(rebased(call, recordOf(family), labels), family))
  renamePlans(call.db, family.id, name, family.name)
  logOperation(call, family.id, '修改家族资料', family.name)
  return family.id
}

/** A family with the ids of what goes with it. */
function wholeOf(db: Database, id: number) {
  const clanIds = idsOf(db(lineages).where(({ projectId }) => projectId === id))
  const memberIds = idsOf(db(members).where(({ clanId }) => clanIds.has(clanId)))
  return { id, clanIds, memberIds }
}

/** Refuses to delete a family whose books are still being printed for somebody, and once with all else that was paid for. */
function needNothingPaid(call: Call, { id, name }: Family) {
  const { db } = call
  needSent(call, `「${name}」`, editionsOf(db, id))
  const lost = lossesWith(db, wholeOf(db, id))
  if (lost) refuseOnce(call, `delete family ${id}`, `「${name}」有${lost}，再次删除将一并删除`)
}

/** Deletes a family with everything that was published in it, since that was meant for its people. */
function removeFamily(call: Pick<Call, 'db' | 'uploads'>, id: number) {
  const { db } = call
  const whole = wholeOf(db, id)
  const { memberIds } = whole
  forgetEverywhere(call, whole)
  const ofMember = (row: { memberId: number }) => memberIds.has(row.memberId)
  db(memberFavourites).remove(ofMember)
  db(corrections).remove(ofMember)
  db(members).remove(member => memberIds.has(member.id))
  const ofFamily = (row: { projectId: number }) => row.projectId === id
  db(lineages).remove(ofFamily)
  db(places).remove(ofFamily)
  db(bindings).remove(ofFamily)
  db(invitations).remove(ofFamily)
  db(applications).remove(ofFamily)
  db(familyFavourites).remove(ofFamily)
  db(visits).remove(ofFamily)
  db(tickets).remove(ofFamily)
  db(councilRoles).remove(ofFamily)
  db(taken).remove(ofFamily)
  db(operationLog).remove(ofFamily)
  db(families).remove(family => family.id === id)
}

/**
 * The families that an account would leave without their administrator, each with the co-manager who takes over. Nobody
 * takes over what the account has to itself.
 */
function orphans({ db, user }: Pick<Call, 'db' | 'user'>) {
  const isOthers = (place: Place) =>
    !place.isBarred && !holds(user, place) && (!place.userId || !!db(accounts).get(place.userId))
  return db(families)
    .where(({ userId, isExample }) => userId === user.id && !isExample)
    .map(family => {
      const others = db(places).where(row => row.projectId === family.id && isOthers(row))
      return { family, isShared: others.length > 0, heir: others.find(({ role }) => manages(role)) }
    })
}

keepsAccountOpen(call => {
  for (const { family, isShared, heir } of orphans(call)) {
    if (heir) continue
    if (isShared) return `「${family.name}」还有其他成员，请先添加一位协管员来接管，或者删除该家族`
    // Somebody who has left the family since may have ordered them.
    const unsent = unsentOrders(call.db, editionsOf(call.db, family.id))
    if (unsent) return `「${family.name}」有${unsent}，请等待发货`
    // Guests may have given to it, too.
    const lost = lossesWith(call.db, wholeOf(call.db, family.id))
    if (lost)
      refuseOnce(
        call,
        `delete family ${family.id}`,
        `「${family.name}」有${lost}，注销后将一并删除。如仍要注销，请再点一次“注销”。`,
      )
  }
  return undefined
})

forgetWithAccount(call => {
  const { db, user } = call
  for (const { family, heir } of orphans(call)) {
    if (!heir) {
      removeFamily(call, family.id)
      continue
    }
    heir.role = Role.administrator
    family.userId = heir.userId
    logOperation(call, family.id, '移交家族', db(accounts).get(heir.userId)!.nickName)
    const content = `「${family.name}」的管理员已注销账号，家族现由您管理。`
    // A message goes with its sender's account, so this one has none.
    notify(db, heir.userId, {
      type: MessageType.system,
      projectId: family.id,
      title: '接管家族',
      content,
      page: `/clan/index?id=${family.id}`,
    })
  }
  db(places).remove(place => holds(user, place))
  db(tickets).remove(({ holder }) => holder === String(user.id))
})

/** The highest value of each option that is more than a switch. */
const highest: Partial<Record<keyof AppConfig, number>> = {
  birthViewType: 3,
  deathViewType: 3,
  memberEditType: 2,
}

/** The ways into a closed family, and the tickets that each has given. */
const ways = {
  isScan: 'scan',
  isPassword: 'password',
  isVerifyByRelative: 'relative',
  isVerifyByBirth: 'birthday',
} as const

const accessOf = ({ appConfig, password }: Family): FamilyPrivacy => ({ appConfig, password })

/** The form's names for its settings. A way in, and whether its users become members, are one answer. */
const accessLabels: Labels<FamilyPrivacy> = {
  appConfig: {
    isPassword: '使用密码访问家族',
    isAutoJoinForPassword: '使用密码访问家族',
    isVerifyByRelative: '使用姓名关系验证访问家族',
    isAutoJoinForRelative: '使用姓名关系验证访问家族',
    isVerifyByBirth: '使用姓名生日验证访问家族',
    isAutoJoinForBirth: '使用姓名生日验证访问家族',
    birthViewType: '谱员出生日期隐私设置',
    deathViewType: '谱员过世日期隐私设置',
    memberEditType: '已绑定成员编辑谱系信息',
  },
  password: '查看密码',
}

function editAccess(call: Call) {
  const { db } = call
  const { family } = needRight(openFamily(call), 'projectTranPrivacy')
  const { appConfig } = family
  const { input, text } = rebased(call, accessOf(family), accessLabels)
  const sent = (input.appConfig ?? {}) as Partial<Record<string, unknown>>
  const chosen = (Object.keys(newFamilyAccess) as (keyof AppConfig)[]).flatMap(key => {
    const value = Number(sent[key] ?? NaN)
    return Number.isInteger(value) && value >= 0 && value <= (highest[key] ?? 1) ? [[key, value]] : []
  })
  const wanted: AppConfig = { ...appConfig, ...Object.fromEntries(chosen) }
  const password = text('password')
  if (wanted.isPassword && !password) refuse('请输入查看密码')
  if (password && password.length < SHORTEST_PASSWORD) refuse(`密码至少${SHORTEST_PASSWORD}个字符`)
  if (password !== family.password) endTickets(db, family.id, 'password')
  for (const [way, source] of Object.entries(ways) as [keyof typeof ways, Ticket['source']][])
    if (!wanted[way]) endTickets(db, family.id, source)
  Object.assign(family, { appConfig: wanted, password })
  logOperation(call, family.id, '修改隐私设置', wanted.privacyType ? '公开' : '隐私')
}

export default {
  // The form of a collection names the family, so those who run one may read it, too.
  'GET /project/get': call => {
    const opened = openFamily(call)
    const { family } = opened.runsCollection ? opened : needRight(opened, 'projectTranEdit')
    return ok(withOriginal(recordOf(family)))
  },
  'GET /project/get/:id': call => ok(recordOf(openFamily(call, call.int('id')).family)),
  'POST /project/v2/add-or-edit': forUsers(call => ok(call.int('id') ? edit(call) : create(call))),
  'POST /project/delete': forUsers(call => {
    const { family } = needRight(openFamily(call), 'isCreator')
    needNothingPaid(call, family)
    removeFamily(call, family.id)
    return ok()
  }),
  'GET /project/privacy': forUsers(call =>
    ok(withOriginal(accessOf(needRight(openFamily(call), 'projectTranPrivacy').family))),
  ),
  'POST /project/v2/edit-privacy': forUsers(call => {
    editAccess(call)
    return ok()
  }),
} satisfies Operations<Replies>
