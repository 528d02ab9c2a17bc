import type { Replies } from '@/api/clanMember'
import { unknownRanking } from '@/family/member-words'
import { ReviewStatus, type ApiReply } from '@/types/common'
import type { MemberGroup, MemberShortcut } from '@/types/member'
import { forUsers, ok, refuse, type Call, type Operation, type Operations } from '../../base/operations'
import { holdsWords } from '../../base/search'
import { stamp } from '../../base/time'
import { saveFile } from '../../base/uploads'
import { moveAncestor } from '../../book/editions'
import {
  forgetMember,
  lineagesOf,
  mayEdit,
  needEdit,
  openLineage,
  openMember,
  type LineageAccess,
} from '../../family/access'
import {
  accept,
  correctionIn,
  dropCorrections,
  requestOf,
  seenBefore,
  tellCorrection,
} from '../../family/corrections'
import {
  correctSpouses,
  isAgeCounted,
  labelsOf,
  needOwnPhotos,
  otherSex,
  proposal,
  rebasedMember,
  seenFields,
  sentMember,
  sentRank,
  sentText,
  spouseWord,
  writeForm,
} from '../../family/forms'
import { writtenName } from '../../family/life'
import { renameFounder } from '../../family/founding'
import { logOperation } from '../../family/log'
import { corrections, memberFavourites, members, type Member } from '../../family/records'
import {
  fitsOrder,
  rankChild,
  rankedTogether,
  rankWithout,
  standardRanking,
  takePlace,
  writeRank,
} from '../../family/ranks'
import { houseName, isChild, putAt, windowRoot } from '../../family/tree'
import {
  editRecord,
  fullName,
  marks,
  searchResult,
  shortcut,
  textEntry,
  treeContext,
  windowMember,
} from '../../family/views'
import { shiftHouseholds } from './collect/ranks'
import { openToRelatives } from './collect/records'
import { needNoMourners } from '../sacrifice/removal'
import { villagesOf } from '../village/homes'

const WINDOW = 10
const MOST_FOUND = 100

type MemberAccess = LineageAccess & { member: Member }

/** An operation that changes a lineage. The family notes the day, and in its log what was done to whom. */
const change = (title: string, operation: (call: Call) => MemberAccess): Operation<ApiReply> =>
  forUsers(call => {
    const { family, member } = operation(call)
    family.editDate = stamp().slice(0, 10)
    logOperation(call, family.id, title, fullName(member))
    return ok()
  })

/** Saves a member who is there already, or adds a new one. */
const save = (add: (call: Call) => MemberAccess): Operation<ApiReply> => {
  const changed = change('编辑族员', edit)
  const added = change('新增族员', add)
  return call => (call.int('id') ? changed : added)(call)
}

/** The same operation for calls that name the lineage among their values. */
const named =
  <Reply>(operation: Operation<Reply>): Operation<Reply> =>
  call =>
    operation({ ...call, clanId: call.int('clanId') })

function add(
  call: Call,
  { lineage }: LineageAccess,
  fields: Omit<Member, 'id' | 'clanId' | 'isWife'>,
  isWife: 0 | 1,
) {
  needOwnPhotos(call)
  return call.db(members).add({ ...fields, isWife, clanId: lineage.id })
}

/** Whether the caller may also change those that a member is ranked with: the father's family, or the husband's. */
function mayRank(access: LineageAccess, member: Member) {
  const head = member.isWife ? access.tree.holder(member) : access.tree.father(member)
  return !head || mayEdit(access, head)
}

function needRank(access: LineageAccess, member: Member) {
  needEdit(access, member)
  if (!mayRank(access, member))
    refuse(member.isWife ? '您没有编辑其配偶的权限' : '您没有编辑其父母的权限', 405)
}

/** Changes what is known of a member. Where a child stands among the siblings changes with its rank alone. */
function edit(call: Call) {
  const access = openMember(call)
  const { member, tree, lineage } = access
  needEdit(access, member)
  const before = { ...member }
  const correction = correctionIn(call, access)
  const warning = correction && '在提出纠正后又有修改，再次通过将以纠正的内容为准'
  const edited = rebasedMember(call, before, warning)
  needOwnPhotos(edited, before)
  const form = sentMember(edited, before)
  const siblings = tree.children(member.fatherId)
  const isRanker = mayRank(access, member)
  const isOtherRank = form.sex === member.sex && form.rankingText !== member.rankingText
  if (!isRanker && isOtherRank && !fitsOrder(member, form, siblings))
    refuse('排行与兄弟姐妹的不符，请联系家族管理员调整')
  writeForm(member, { ...form, motherId: tree.motherId(member.fatherId, form.motherId) })
  const correct = isRanker ? rankChild : writeRank
  correct(member, form, siblings, lineage.settings.rankingType)
  if (member.sex !== before.sex) correctSpouses(tree.spouses(member.id), member, lineage.settings)
  renameFounder(call.db, access, before, member)
  if (correction) accept(call, correction, access)
  return access
}

function addChild(call: Call) {
  const access = openMember(call, call.int('fatherId'))
  const { tree, lineage } = access
  const father = tree.holder(access.member)
  needEdit(access, father)
  const { rankingType } = lineage.settings
  const siblings = tree.children(father.id)
  const sent = sentMember(call, { relation: '生' })
  const child = add(
    call,
    access,
    {
      ...sent,
      ranking: 0,
      fatherId: father.id,
      husbandId: 0,
      motherId: access.tree.motherId(father.id, sent.motherId || access.member.id),
    },
    0,
  )
  const rankingText = sentRank(call, rankedTogether(siblings, child, rankingType))
  rankChild(child, { ...sent, rankingText }, siblings, rankingType)
  return { ...access, member: child }
}

function addSpouse(call: Call, access: LineageAccess, husband: Member) {
  const sex = otherSex(husband.sex)
  const relation = spouseWord(access.lineage.settings, sex)
  const sent = sentMember(call, { relation, rankingText: unknownRanking(sex) })
  if (sent.sex === husband.sex)
    refuse(`${fullName(husband)}是${husband.sex === '男' ? '男' : '女'}性，配偶不能是同一性别`)
  const married = sent.married || 1
  const fields = { ...sent, married, fatherId: 0, motherId: 0, husbandId: husband.id, ranking: 0 }
  const spouse = add(call, access, fields, 1)
  const others = access.tree.spouses(husband.id)
  putAt(others.length + 1, spouse, others)
  husband.married ||= 1
  return spouse
}

function addToSpouses(call: Call) {
  const access = openMember(call, call.int('husbandId'))
  needEdit(access, access.member)
  if (access.member.isWife) refuse('配偶不能再添加配偶')
  return { ...access, member: addSpouse(call, access, access.member) }
}

/** A new first ancestor goes above the one so far, and everybody below gains a generation. */
function addAncestor(call: Call) {
  const access = openLineage(call)
  const first = access.tree.ancestor ?? refuse('谱系中还没有族员')
  needEdit(access, first)
  // Somebody else may have added the father meanwhile.
  if (call.int('childId') && call.int('childId') !== first.id) refuse('始祖刚有变动，请返回树谱查看')
  const sent = sentMember(call, { relation: '生' })
  const isTitled = first.rankingText === '始祖'
  const isTyped = sent.rankingText !== standardRanking(1, sent.sex)
  const fields = { ...sent, fatherId: 0, motherId: 0, husbandId: 0, ranking: 1 }
  const title = isTitled && !isTyped && { rankingText: first.rankingText }
  const father = add(call, access, { ...fields, ...title }, 0)
  Object.assign(first, {
    fatherId: father.id,
    // Nobody was there before to whom the first ancestor could have a relation.
    ...(!isChild(first) && { relation: '生' }),
    ...(isTitled && { rankingText: first.sex === '女' ? '长女' : '长子' }),
  })
  shiftHouseholds(call.db, access.lineage, 1)
  moveAncestor(call.db, first, father, 1)
  return { ...access, member: father }
}

/** The mother of the member that the body's `id` names: the last of its father's spouses. */
function addMother(call: Call) {
  const access = openMember(call)
  const child = access.member
  const father = access.tree.father(child) ?? refuse('请先添加父亲')
  needRank(access, child)
  const mother = addSpouse(call, access, father)
  child.motherId = mother.id
  return { ...access, member: mother }
}

function remove(call: Call) {
  const access = openMember(call)
  const { member, tree, lineage } = access
  const { id } = member
  needEdit(access, member)
  if (!member.isWife && !member.fatherId) return removeAncestor(call, access)
  if (tree.members.some(child => child.fatherId === id || child.motherId === id))
    refuse('该族员还有子女，不能删除')
  if (tree.spouses(id).length) refuse('该族员还有配偶，不能删除')
  needNoMourners(call, member)
  const { db } = call
  if (mayRank(access, member) && !member.isWife)
    rankWithout(member, tree.children(member.fatherId), lineage.settings.rankingType)
  forgetMember(db, member)
  db(members).remove(row => row === member)
  return access
}

/** Takes back a father who was put above the first ancestor: the only child is the first ancestor again. */
function removeAncestor(call: Call, access: MemberAccess) {
  const { member, tree } = access
  const [heir, ...others] = tree.children(member.id)
  if (!heir || others.length || tree.spouses(member.id).length) refuse('始祖只有一个子女且没有配偶时才能删除')
  needNoMourners(call, member)
  const title = member.rankingText === '始祖' && { rankingText: member.rankingText }
  Object.assign(heir, { fatherId: 0, motherId: 0, ...title })
  shiftHouseholds(call.db, access.lineage, -1)
  moveAncestor(call.db, member, heir, -1)
  forgetMember(call.db, member)
  call.db(members).remove(row => row === member)
  return access
}

function moveChild(call: Call) {
  const access = openMember(call, call.int('memberId'))
  const { member, tree, lineage } = access
  needRank(access, member)
  const { rankingType } = lineage.settings
  const siblings = tree.children(member.fatherId)
  // An open page may still count the places by the lineage's former rule.
  const peers = rankedTogether(siblings, member, call.int('rankingType') || rankingType)
  const other = peers[Math.max(call.int('ranking'), 1) - 1] ?? peers.at(-1)
  if (other) takePlace(member, other, siblings, rankingType)
  return access
}

function moveSpouse(call: Call) {
  const access = openMember(call, call.int('memberId'))
  const { member, tree } = access
  needRank(access, member)
  putAt(call.int('ranking'), member, tree.spouses(member.husbandId))
  return access
}

/** Shortcuts to members, lineage by lineage. */
function groups(call: Call, listOf: (access: LineageAccess) => MemberShortcut[]) {
  const { family } = openLineage(call)
  const all = lineagesOf(call, family.id).map(({ id, name }): MemberGroup => {
    return { name, clanId: id, list: listOf(openLineage(call, id)) }
  })
  return ok(all.filter(({ list }) => list?.length))
}

/** The user's own member, the first ancestor, and the heads of branches and villages. Entries of one member stand together. */
function landmarks(call: Call, access: LineageAccess) {
  const { tree, bindId } = access
  const self = tree.get(bindId)
  const first = tree.ancestor
  const list = [
    ...(self ? [shortcut(access, self, '我')] : []),
    ...(first ? [shortcut(access, first)] : []),
    ...tree.houses.map((head, i) => shortcut(access, head, '房', houseName(i + 1))),
    ...villagesOf(call, access).map(({ head, village }) => shortcut(access, head, '庄', village.name)),
  ]
  const place = ({ memberId }: MemberShortcut) => list.findIndex(entry => entry.memberId === memberId)
  return list.toSorted((a, b) => place(a) - place(b))
}

function search(call: Call) {
  const access = openLineage(call)
  const { tree, lineage } = access
  const name = call.text('name').trim() || refuse('请输入名字')
  const found = tree.members.filter(
    member =>
      (call.flag('showWomen') || member.sex === '男') &&
      // The tree may write names in another script than they were entered in.
      holdsWords(name, [fullName(member), writtenName(lineage, member), member.realName, member.otherName]),
  )
  found.sort((a, b) => tree.generation(a) - tree.generation(b))
  return ok({
    list: found.slice(0, MOST_FOUND).map(member => searchResult(access, member)),
    total: found.length,
  })
}

/** The part of the lineage's text that begins at a position, or with a member. */
function textWindow(call: Call) {
  const access = openLineage(call)
  const { tree, family } = access
  const all = tree.order(call.int('type') === 1)
  const wanted = tree.get(call.int('memberId'))
  const at = wanted ? all.indexOf(tree.holder(wanted)) : call.int('index')
  const startIndex = Math.max(Math.min(at, all.length - 1), 0)
  const known = marks(call)
  const list = all.slice(startIndex, startIndex + WINDOW).map(member => textEntry(access, known, member))
  return {
    list,
    startIndex,
    endIndex: startIndex + list.length - 1,
    total: all.length,
    lastTime: family.editDate,
  }
}

const pendingOf = ({ db, user }: Call, memberId: number) =>
  db(corrections).find(
    row => row.userId === user.id && row.memberId === memberId && row.status === ReviewStatus.pending,
  )

/** Keeps what a user proposes to change in a member. There is one pending correction of a member by each user. */
function saveCorrection(call: Call) {
  const { db, user, int } = call
  const access = openMember(call, int('memberId'))
  const { member } = access
  const old = pendingOf(call, member.id)
  const current = editRecord(access, member)
  const changes = proposal(call, current)
  const correction = db(corrections).add({
    ...changes,
    seen: { ...seenFields(call, changes, current, member), ...(old && seenBefore(old, changes)) },
    isAgeCounted: isAgeCounted(call.input),
    memberId: member.id,
    content: sentText(call, 'content', '其他纠正', 1000),
    status: ReviewStatus.pending,
    userId: user.id,
    createTime: stamp(),
  })
  if (old) dropCorrections(db, row => row === old)
  tellCorrection(db, correction)
  return ok()
}

const saveChild = save(addChild)
const saveSpouse = save(addToSpouses)

export default {
  'POST /clan-member/save/v2/child': saveChild,
  'POST /clan-member/save/child/v2': saveChild,
  'POST /clan-member/save/v2/wife': saveSpouse,
  'POST /clan-member/save/wife': saveSpouse,
  'POST /clan-member/add/v2/ancestor': change('新增族员', addAncestor),
  'POST /clan-member/add/ancestor': named(change('新增族员', addAncestor)),
  'POST /clan-member/add/v2/mother': change('新增族员', addMother),
  'POST /clan-member/add/mother': change('新增族员', addMother),
  'GET /clan-member/delete': change('删除族员', remove),
  'GET /clan-member/child/ranking': change('调整排行', moveChild),
  'GET /clan-member/wife/ranking': change('调整排行', moveSpouse),
  'POST /clan-member/v2/changePhoto': forUsers(async call => {
    openToRelatives(call, call.projectId)
    return ok(await saveFile(call))
  }),

  'GET /clan-member/v3/home': call => ok(treeContext(call, openLineage(call))),
  'GET /clan-member/family/v3': call => {
    const access = openMember(call)
    const root = windowRoot(access.tree, access.member, call.text('location'))
    return ok([windowMember(access, marks(call), root, call.text('women') !== 'false')])
  },
  'GET /clan-member/edit-data': call => {
    const access = openMember(call)
    return ok(editRecord(access, access.member))
  },
  'GET /clan-member/detail/:id': call => {
    const { member, tree } = openMember(call)
    return ok({
      id: member.id,
      name: fullName(member),
      generation: tree.generation(member),
      wife: tree.spouses(member.id).map(wife => ({ id: wife.id, fullName: fullName(wife) })),
    })
  },

  'GET /clan-member/favorite': forUsers(call => {
    const memberId = openMember(call).member.id
    const { db, user } = call
    db(memberFavourites).remove(row => row.userId === user.id && row.memberId === memberId)
    if (call.text('value') !== 'false') db(memberFavourites).add({ userId: user.id, memberId })
    return ok()
  }),
  'GET /clan-member/v2/search': search,
  'GET /clan-member/search': named(search),
  'GET /clan-member/groups/branch': call => groups(call, access => landmarks(call, access)),
  'GET /clan-member/groups/favorite': call => {
    const { favourites } = marks(call)
    return groups(call, access =>
      access.tree.members.filter(({ id }) => favourites.has(id)).map(member => shortcut(access, member)),
    )
  },
  'POST /clan-member/v3/preview/list': call => ok(textWindow(call)),
  // The older form of the same answer counts up to the last position.
  'POST /clan-member/v2/preview/list': named(call => {
    const { lastTime: time, total, ...window } = textWindow(call)
    return ok({ ...window, total: total - 1, time })
  }),

  'GET /clan-member/correction/:id': forUsers(call => {
    const access = openMember(call)
    const pending = pendingOf(call, access.member.id)
    return ok(pending ? requestOf(pending, editRecord(access, access.member)) : null)
  }),
  // Says in a sentence what is going to be proposed; the user confirms it.
  'POST /clan-member/admin/correction/check/': forUsers(call => {
    const access = openMember(call)
    const labels = labelsOf(proposal(call, editRecord(access, access.member)))
    if (call.text('content').trim()) labels.push('其他纠正')
    if (!labels.length) refuse('您还没有修改任何内容')
    return `将提交对${fullName(access.member)}的${labels.length}处纠正：${labels.join('、')}。`
  }),
  'POST /clan-member/correction/save': forUsers(saveCorrection),
} satisfies Operations<Replies, 'POST /clan-member/v2/changePhoto'>
