import type { MemberGroup, MemberShortcut, TreeContext } from '@/types/member'
import { forUsers, ok, refuse, type Call, type Operations } from '../base/operations'
import { saveFile } from '../base/uploads'
import { memberOf, needEdit, openLineage, openMember, type LineageAccess } from '../family/access'
import { bindings, corrections, memberFavourites, members, type Member } from '../family/records'
import { rankedWith, renumber, Tree, windowRoot } from '../family/tree'
import { editRecord, fullName, marks, searchResult, textEntry, windowMember } from '../family/views'

const WINDOW = 10

/** What the server decides itself, whatever a form sends. */
const OWN_FIELDS = new Set<string>([
  ...['id', 'clanId', 'generation', 'fullName', 'fatherName', 'motherName', 'husbandName'],
  ...['lifeTimeText', 'statusText', 'myTeam', 'blood', 'motherList', 'projectId'],
])

/** The member's fields as sent; a cleared field is simply missing. */
function sentMember({ input, int, text }: Call) {
  if (!text('firstName').trim()) refuse('请输入姓氏')
  const sent = Object.fromEntries(Object.entries(input).filter(([key]) => !OWN_FIELDS.has(key)))
  return {
    ...sent,
    firstName: text('firstName').trim(),
    name: text('name').trim(),
    sex: text('sex') === '女' ? '女' : '男',
    status: int('status') ? 1 : 0,
    fatherId: int('fatherId'),
    motherId: int('motherId'),
    husbandId: int('husbandId'),
    ranking: int('ranking') || 1,
    rankingText: text('rankingText'),
    relation: text('relation') || '生',
  } as const
}

/** Replaces what is known of a member; where it stands stays. */
function replace(member: Member, sent: ReturnType<typeof sentMember>) {
  const { id, clanId, isWife, fatherId, husbandId, ranking } = member
  const kept = { id, clanId, isWife, fatherId, husbandId, ranking }
  for (const key of Object.keys(member)) delete member[key as keyof Member]
  Object.assign(member, sent, kept)
}

/** Adds a record and puts it at its place among those it is ranked with. */
function insert(
  call: Call,
  access: LineageAccess,
  fields: Partial<Member>,
  siblings: (tree: Tree, member: Member) => Member[],
) {
  const added = call
    .db(members)
    .add({ ...sentMember(call), ...fields, clanId: access.lineage.id } as Omit<Member, 'id'>)
  const place = added.ranking
  const tree = new Tree(call.db(members).where(row => row.clanId === access.lineage.id))
  renumber(siblings(tree, added), added, Math.min(place, siblings(tree, added).length))
  return added
}

function saveChild(call: Call) {
  if (call.int('id')) return edit(call)
  const access = openMember(call, call.int('fatherId'))
  const father = access.tree.holder(access.member)
  needEdit(access, father)
  const { rankingType } = access.lineage.settings
  insert(call, access, { isWife: 0, fatherId: father.id, husbandId: 0 }, (tree, child) =>
    rankedWith(tree, child, rankingType),
  )
  return ok()
}

function edit(call: Call) {
  const access = openMember(call)
  needEdit(access, access.member)
  replace(access.member, sentMember(call))
  return ok()
}

function saveSpouse(call: Call) {
  if (call.int('id')) return edit(call)
  const access = openMember(call, call.int('husbandId'))
  needEdit(access, access.member)
  insert(call, access, { isWife: 1, fatherId: 0, motherId: 0, husbandId: access.member.id }, (tree, spouse) =>
    tree.spouses(spouse.husbandId),
  )
  return ok()
}

/** A new first ancestor goes above the one so far, and everybody below gains a generation. */
function addAncestor(call: Call) {
  const access = openLineage(call)
  const first = access.tree.ancestor
  if (!first) refuse('谱系中还没有族员')
  needEdit(access, first)
  const added = call.db(members).add({
    ...sentMember(call),
    isWife: 0,
    fatherId: 0,
    motherId: 0,
    husbandId: 0,
    ranking: 1,
    clanId: access.lineage.id,
  } as Omit<Member, 'id'>)
  first.fatherId = added.id
  first.motherId = 0
  if (first.rankingText === '始祖') first.rankingText = '长子'
  return ok()
}

/** The mother of the member that the body's `id` names: a spouse of its father. */
function addMother(call: Call) {
  const access = openMember(call)
  const child = access.member
  const father = access.tree.father(child)
  if (!father) refuse('请先添加父亲')
  needEdit(access, child)
  const mother = insert(
    call,
    access,
    { isWife: 1, fatherId: 0, motherId: 0, husbandId: father.id },
    (tree, spouse) => tree.spouses(spouse.husbandId),
  )
  child.motherId = mother.id
  return ok()
}

function remove(call: Call) {
  const access = openMember(call)
  const { member, tree } = access
  needEdit(access, member)
  if (!member.isWife && !member.fatherId) refuse('始祖不能删除')
  if (tree.members.some(child => [child.fatherId, child.motherId].includes(member.id)))
    refuse('该族员还有子女，不能删除')
  if (tree.spouses(member.id).length) refuse('该族员还有配偶，不能删除')
  const { db } = call
  const others = member.isWife
    ? tree.spouses(member.husbandId)
    : rankedWith(tree, member, access.lineage.settings.rankingType)
  renumber(others.filter(other => other !== member))
  db(members).remove(row => row.id === member.id)
  for (const marked of [bindings, memberFavourites, corrections])
    db(marked).remove(row => row.memberId === member.id)
  return ok()
}

/** Shortcuts of one lineage, for the tree's menu. */
const group = (access: LineageAccess, list: MemberShortcut[]): MemberGroup[] =>
  list.length ? [{ name: access.lineage.name, clanId: access.lineage.id, list }] : []

const shortcut = (
  { tree }: LineageAccess,
  member: Member,
  type?: string,
  branchName?: string,
): MemberShortcut => ({
  memberId: member.id,
  memberName: fullName(member),
  generation: tree.generation(member),
  isAncestor: !member.isWife && !member.fatherId,
  type,
  branchName,
})

const saves: Operations = {
  'POST /clan-member/save/v2/child': forUsers(saveChild),
  'POST /clan-member/save/v2/wife': forUsers(saveSpouse),
  'POST /clan-member/add/v2/ancestor': forUsers(addAncestor),
  'POST /clan-member/add/v2/mother': forUsers(addMother),
}

export default {
  ...saves,

  'GET /clan-member/v3/home': call => {
    const access = openLineage(call)
    const { family, lineage, tree, permission, isTeamEditor, bindId, isBind, headId } = access
    const all = call.db(members).where(row => row.clanId === lineage.id)
    return ok<TreeContext>({
      project: {
        id: family.id,
        name: family.name,
        memberCount: all.length,
        isExample: family.isExample,
        appConfig: { memberEditType: family.appConfig.memberEditType },
        editType: 0,
        bloodType: family.appConfig.memberEditType === 2 ? 0 : 1,
      },
      clan: {
        id: lineage.id,
        name: lineage.name,
        firstName: lineage.firstName,
        ancestorId: tree.ancestor?.id ?? 0,
      },
      permission,
      isTeamEditor,
      bindId,
      isBind,
      firstTeamMemberId: isTeamEditor ? headId : 0,
      mainMemberId: bindId || (tree.ancestor?.id ?? 0),
      rankingType: lineage.settings.rankingType,
    })
  },

  'GET /clan-member/family/v3': call => {
    const access = openMember(call)
    const root = windowRoot(access.tree, access.member, call.text('location'))
    return ok([windowMember(access, marks(call), root, call.input.women === undefined || call.flag('women'))])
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
  'GET /clan-member/delete': forUsers(remove),

  'GET /clan-member/child/ranking': forUsers(call => {
    const access = openMember(call, call.int('memberId'))
    needEdit(access, access.member)
    const type = call.int('rankingType') || access.lineage.settings.rankingType
    renumber(rankedWith(access.tree, access.member, type), access.member, call.int('ranking'))
    return ok()
  }),
  'GET /clan-member/wife/ranking': forUsers(call => {
    const access = openMember(call, call.int('memberId'))
    needEdit(access, access.member)
    renumber(access.tree.spouses(access.member.husbandId), access.member, call.int('ranking'))
    return ok()
  }),
  'GET /clan-member/favorite': forUsers(call => {
    const memberId = openMember(call).member.id
    const { db, user } = call
    db(memberFavourites).remove(row => row.userId === user.id && row.memberId === memberId)
    if (call.flag('value')) db(memberFavourites).add({ userId: user.id, memberId })
    return ok()
  }),
  'POST /clan-member/v2/changePhoto': forUsers(async call => ok(await saveFile(call))),

  'GET /clan-member/v2/search': call => {
    const access = openLineage(call)
    const name = call.text('name').trim()
    const found = access.tree.members.filter(
      member =>
        !!name &&
        (call.flag('showWomen') || member.sex === '男') &&
        [fullName(member), member.realName, member.otherName].some(text => text?.includes(name)),
    )
    const list = found.slice(0, 100).map(member => searchResult(access, member))
    return ok({ list, total: found.length })
  },

  'GET /clan-member/groups/branch': call => {
    const access = openLineage(call)
    const { tree, bindId } = access
    const self = tree.get(bindId)
    const first = tree.ancestor
    // The sons of the first ancestor who has several are the heads of the branches.
    let fork = first
    while (fork && tree.children(fork.id).length === 1) fork = tree.children(fork.id)[0]
    const heads = fork ? tree.children(fork.id).filter(({ sex }) => sex === '男') : []
    return ok(
      group(access, [
        ...(self ? [shortcut(access, self, '我')] : []),
        ...(first ? [shortcut(access, first)] : []),
        ...heads.map(head => shortcut(access, head, '房', head.rankingText.replace(/子$/, '房'))),
      ]),
    )
  },
  'GET /clan-member/groups/favorite': call => {
    const access = openLineage(call)
    const { favourites } = marks(call)
    return ok(
      group(
        access,
        access.tree.members.filter(({ id }) => favourites.has(id)).map(member => shortcut(access, member)),
      ),
    )
  },

  'POST /clan-member/v3/preview/list': call => {
    const access = openLineage(call)
    const all = access.tree.order(call.int('type') === 1)
    const wanted = access.tree.get(call.int('memberId'))
    const at = wanted ? all.indexOf(access.tree.holder(wanted)) : call.int('index')
    const startIndex = Math.max(Math.min(at, all.length - 1), 0)
    const known = marks(call)
    const list = all.slice(startIndex, startIndex + WINDOW).map(member => textEntry(access, known, member))
    return ok({
      list,
      startIndex,
      endIndex: startIndex + list.length - 1,
      total: all.length,
      lastTime: new Date().toLocaleDateString('sv'),
    })
  },

  'GET /clan-member/correction/:id': forUsers(({ db, user, int }) =>
    ok(
      db(corrections).find(row => row.userId === user.id && row.memberId === int('id') && row.status === 0) ??
        null,
    ),
  ),
  // Says in plain text what stands against a correction; nothing when it may be sent.
  'POST /clan-member/admin/correction/check/': forUsers(call => {
    const member = memberOf(call, call.int('id'))
    const birth = (call.input.birthData as Member['birthData'])?.year
    const death = (call.input.deathData as Member['deathData'])?.year
    return new Response(birth && death && death < birth ? `${fullName(member)}的卒年早于生年` : '')
  }),
  'POST /clan-member/correction/save': forUsers(call => {
    const { db, user, input, int } = call
    openMember(call, int('memberId'))
    const { id: _, ...form } = input
    const pending = db(corrections).find(
      row => row.userId === user.id && row.memberId === int('memberId') && row.status === 0,
    )
    if (pending) {
      for (const key of Object.keys(pending)) if (key !== 'id') delete pending[key as keyof typeof pending]
    }
    const fields = { ...form, memberId: int('memberId'), userId: user.id, status: 0 as const }
    if (pending) Object.assign(pending, fields)
    else db(corrections).add(fields as never)
    return ok()
  }),
} satisfies Operations
