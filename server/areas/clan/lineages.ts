import type { Replies as ClanReplies } from '@/api/clan'
import type { Replies as ProjectReplies } from '@/api/project/project'
import { initialSettings } from '@/family/lineage-settings'
import { memberTexts } from '@/family/member-words'
import type { ClanForm, ClanSettings } from '@/types/clan'
import { HouseholdStatus } from '@/types/collect'
import { rebased, TICKS, withOriginal, type Labels } from '../../base/edits'
import { forUsers, needShortTexts, ok, refuse, type Call, type Operations } from '../../base/operations'
import { mendOnce } from '../../base/records'
import { givenName, typedSurname } from '../../base/surnames'
import { day } from '../../base/time'
import {
  forgetMember,
  holds,
  lineagesOf,
  needRight,
  openFamily,
  openLineage,
  type LineageAccess,
} from '../../family/access'
import { plainName } from '../../family/forms'
import { foundLineage, renameFounder } from '../../family/founding'
import { logOperation } from '../../family/log'
import { families, lineages, members, places, type Member } from '../../family/records'
import { rankAll } from '../../family/tree'
import { rankHouseholds } from './collect/ranks'
import { households } from './collect/records'
import { moveEssays } from './essay'
import { needNoMourners } from '../sacrifice/removal'

/** A family's lineages and how each writes its members. */

/**
 * Takes the surname off given names that were entered whole, as 张建军. Shorter ones, as 金花, may be given names, unless most there
 * begin so.
 */
function withoutSurname(own: Member[], surname: string, isSure: boolean) {
  const begins = own.filter(({ name }) => name.startsWith(surname))
  const bare = own.filter(({ name }) => name && !name.startsWith(surname))
  const isLong = ({ name }: Member) => name.length > 2
  const areWhole =
    (isSure || begins.some(isLong)) && begins.filter(({ fatherId }) => fatherId).length > bare.length
  for (const member of begins)
    if (areWhole || isLong(member) || (isSure && !member.fatherId))
      member.name = givenName(member.name, surname)
}

/** Lineages that were founded as 张氏 once had it for everybody's surname, and the whole name for their given one. */
mendOnce(
  'lineages: 张氏 has the surname 张',
  db => db(lineages).all.filter(({ firstName }) => typedSurname(firstName) !== firstName),
  (lineage, db) => {
    const { id, firstName: typed } = lineage
    const firstName = typedSurname(typed)
    const isOwn = (one: Member) => one.clanId === id && one.firstName === typed && !one.isWife
    const own = db(members).where(isOwn)
    withoutSurname(own, firstName, true)
    for (const member of own) member.firstName = firstName
    lineage.firstName = firstName
  },
)

/** An earlier version has corrected the surname alone, and called them 张张建军. */
mendOnce(
  'members: 张建军 is no given name',
  db => db(lineages).all,
  ({ id, firstName }, db) => {
    const isOwn = (one: Member) => one.clanId === id && one.firstName === firstName && !one.isWife
    withoutSurname(db(members).where(isOwn), firstName, false)
  },
)

mendOnce(
  'families: 张氏 has the surname 张',
  db => db(families).all,
  family => void (family.firstName = typedSurname(family.firstName)),
)

/** The lineage that the call is bound to, if the caller may manage it. */
const openManagedLineage = (call: Call, clanId = call.clanId) =>
  needRight(openLineage(call, clanId || refuse('请选择谱系')), 'projectEditClan')

const recordOf = ({ lineage, tree }: LineageAccess): ClanForm => {
  const { id, name, firstName, hall, province, city, district } = lineage
  return { id, name, firstName, hall, province, city, district, ancestor: tree.ancestor?.name ?? '' }
}

const labels: Labels<ClanForm> = {
  name: '谱系名称',
  firstName: '谱系姓氏',
  ancestor: '始祖',
  hall: '堂号',
  province: '所属地区',
  city: '所属地区',
  district: '所属地区',
}

function sentForm({ limited }: Call): Omit<ClanForm, 'id'> {
  return {
    name: limited('name', 50) || refuse('请填写谱系名称'),
    firstName: typedSurname(plainName(limited('firstName', 25))) || refuse('请填写谱系姓氏'),
    ancestor: plainName(limited('ancestor', 25)) || refuse('请填写始祖'),
    hall: limited('hall', 50),
    province: limited('province', 50) || refuse('请选择所属地区'),
    city: limited('city', 50),
    district: limited('district', 50),
  }
}

/** Founds a lineage for who manages one already. Helpers look after the new one, too: it would be closed to them else. */
function found(call: Call) {
  const { db, user } = call
  const { id: projectId } = needRight(openFamily(call), 'projectEditClan').family
  const { id: clanId, name } = foundLineage(db, projectId, sentForm(call))
  for (const { scopes, permissions } of db(places).where(
    row => row.projectId === projectId && holds(user, row),
  ))
    if (permissions?.includes('projectEditClan')) scopes?.push({ clanId, memberIds: [] })
  logOperation(call, projectId, '创建谱系', name)
}

function save(call: Call) {
  const id = call.int('id')
  if (!id) return found(call)
  const access = openManagedLineage(call, id)
  const { lineage, tree } = access
  const { ancestor, ...fields } = sentForm(rebased(call, recordOf(access), labels))
  Object.assign(lineage, fields)
  if (tree.ancestor) {
    const before = { ...tree.ancestor }
    renameAncestor(tree.ancestor, ancestor, fields.firstName, tree.members.length === 1)
    renameFounder(call.db, access, before, tree.ancestor)
  }
  logOperation(call, lineage.projectId, '修改谱系', lineage.name)
}

/**
 * The first ancestor is a member of the tree, who has one name everywhere. A corrected surname is the ancestor's too where
 * it was typed before the name, and as long as nobody else is there: a clan may also have changed its surname later.
 */
function renameAncestor(ancestor: Member, typed: string, surname: string, isAlone: boolean) {
  const surnames = typed === ancestor.name ? [] : [surname, ancestor.firstName]
  const own = surnames.find(one => givenName(typed, one) !== typed)
  ancestor.name = own ? givenName(typed, own) : typed
  if (own || isAlone) ancestor.firstName = own ?? surname
}

function remove(call: Call) {
  const { db } = call
  const { lineage, tree } = openManagedLineage(call)
  if (lineagesOf(call, lineage.projectId).length === 1) refuse('家族至少要保留一个谱系')
  if (tree.members.length > 1) refuse('该谱系还有其他族员，不能删除')
  const registered = db(households).where(({ clanId }) => clanId === lineage.id)
  const { length } = registered.filter(({ status }) => status !== HouseholdStatus.void)
  if (length) refuse(`该谱系还有${length}户采丁登记，请先在采丁管理中改到其他分支`)
  for (const member of tree.members) needNoMourners(call, member)
  // Void ones can still be brought back, and then join another lineage.
  for (const household of registered) household.clanId = null
  for (const member of tree.members) forgetMember(db, member)
  db(members).remove(({ clanId }) => clanId === lineage.id)
  for (const place of db(places).where(({ scopes }) => !!scopes))
    place.scopes = place.scopes!.filter(({ clanId }) => clanId !== lineage.id)
  db(lineages).remove(({ id }) => id === lineage.id)
  moveEssays(call, lineage.id, lineagesOf(call, lineage.projectId)[0]!.id)
  logOperation(call, lineage.projectId, '删除谱系', lineage.name)
}

const settingLabels: Labels<ClanSettings> = {
  showFields: TICKS,
  showWifeFields: TICKS,
  dateFormat: '日期格式',
  deathWord: '默认过世关键字',
  defaultWifeRelation: '默认娶妻配偶关系',
  defaultHusbandRelation: '默认出嫁配偶关系',
  realNameKey: '常用名表示方式',
  rankingType: '默认子女排行方式',
  languageConvert: '简繁转换',
  languageConvertTarget: '简繁转换内容',
}

const textNames = new Set<unknown>(memberTexts(false).map(({ setting }) => setting))
/** Each of the optional texts once. */
const sentTexts = (names: unknown[]) => [...new Set(names)].filter(name => textNames.has(name))

/** The settings that were sent, as far as they are what they should be. */
function sentSettings({ input }: Call): Partial<ClanSettings> {
  const settings = Object.fromEntries(
    Object.entries(initialSettings())
      .map(([key, usual]) => [key, usual, input[key]] as const)
      .filter(
        ([, usual, value]) => typeof value === typeof usual && Array.isArray(value) === Array.isArray(usual),
      )
      .map(([key, , value]) => [key, Array.isArray(value) ? sentTexts(value) : value]),
  )
  needShortTexts(settings)
  return settings
}

export default {
  'GET /project/clan/v2/get': forUsers(call => ok(withOriginal(recordOf(openManagedLineage(call))))),
  'POST /project/clan/v2/add-or-edit': forUsers(call => {
    save(call)
    return ok()
  }),
  'POST /project/clan/v2/delete': forUsers(call => {
    remove(call)
    return ok()
  }),
  'POST /clan/v2/config/save': forUsers(call => {
    const { lineage, tree, family } = openManagedLineage(call)
    const { rankingType } = lineage.settings
    lineage.settings = {
      ...lineage.settings,
      ...sentSettings(rebased(call, lineage.settings, settingLabels)),
    }
    if (lineage.settings.rankingType !== rankingType) {
      rankAll(tree, lineage.settings.rankingType, rankingType)
      rankHouseholds(call.db, lineage, rankingType)
      family.editDate = day()
    }
    logOperation(call, lineage.projectId, '修改谱系设置', lineage.name)
    return ok()
  }),
} satisfies Operations<ClanReplies & ProjectReplies>
