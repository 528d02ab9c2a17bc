import type { Replies } from '@/api/surname'
import { RankingType } from '@/types/clan'
import { LifeStatus } from '@/types/member'
import { PrivacyType, Role } from '@/types/project'
import type { PedigreeIntro, PedigreeNode } from '@/types/surname'
import { ok, refuse, type Call, type Operations } from '../../base/operations'
import { seedOnce, table, type Database, type Row } from '../../base/records'
import { surnameOf, surnames, type Surname } from '../../base/surnames'
import { stamp } from '../../base/time'
import { addEdition } from '../../book/editions'
import { openLineage, openMember } from '../../family/access'
import { families, lineages, members, places, type Member } from '../../family/records'
import { windowRoot, type Tree } from '../../family/tree'
import { fullName } from '../../family/views'
import { samplePlan } from '../../sample/books'
import { people } from '../../sample/people'
import { allBooks, portraitOf } from '../../sample/surnames'
import type { SurnameBook } from '../../sample/surnames/book'

/** The lineage that holds a surname's typical pedigrees. It belongs to an ordinary family that everybody may read. */
interface PedigreeRow extends Row {
  surname: string
  projectId: number
  clanId: number
  sections: { title: string; description: string; heads: number[] }[]
  /** The members who float above the emblem, the eldest first. */
  noted: number[]
}

const pedigrees = table<PedigreeRow>('surnamePedigrees')

/** The explorer of a surname, if everybody can still read its family. */
export function pedigreeOf(db: Database, { name }: Pick<Surname, 'name'>) {
  const row = db(pedigrees).find(({ surname }) => surname === name)
  const family = row && db(families).get(row.projectId)
  const isOpen = !!family && (!!family.isExample || family.appConfig.privacyType === PrivacyType.open)
  return isOpen && db(lineages).get(row.clanId) ? { ...row, family } : undefined
}

function familyFor(db: Database, { name: surname, family, pedigrees = [] }: SurnameBook) {
  const { name, hall, region } = family!
  const [province, city, district] = region
  const known = db(families).find(row => row.name === name)
  if (known) return known
  const model = db(families).find(row => row.appConfig.privacyType === PrivacyType.open && !row.isExample)!
  const createTime = '2024-01-08'
  const made = db(families).add({
    name,
    hall,
    province,
    city,
    district,
    createTime,
    password: '',
    isExample: 0,
    firstName: surname,
    ancestor: pedigrees[0]!.tree.trim().split(/[ @]/)[0]!,
    description: `收录${surname}姓史书有载的典型世系，供宗亲对照查考。`,
    circleLogo: null,
    circleBanner: null,
    userId: people.chenWenyuan.id,
    editDate: createTime,
    appConfig: { ...model.appConfig, birthViewType: 1 },
  })
  db(places).add({
    projectId: made.id,
    userId: people.chenWenyuan.id,
    role: Role.administrator,
    createTime: stamp(),
  })
  return made
}

function writePedigrees(db: Database, book: SurnameBook) {
  const family = familyFor(db, book)
  const { id: projectId, hall, province, city, district } = family
  const settings = {
    ...db(lineages).find(row => row.projectId === 1)!.settings,
    rankingType: RankingType.together,
  }
  const clanId = db(lineages).add({
    projectId,
    hall,
    province,
    city,
    district,
    settings,
    name: '典型世系',
    firstName: book.name,
  }).id
  const noted: number[] = []

  function add(line: string, father: Member | undefined, husband: Member | undefined, ranking: number) {
    const [, mark, who = '', look, text = ''] = /^([*+]?)\s*([^\s@]+)(?:@(\w+))?\s*(.*)$/.exec(line)!
    const isWife = mark === '+' ? 1 : 0
    const firstName = surnameOf(who)
    const sex = (mark === '*') !== (!!isWife && husband?.sex === '男') ? '女' : '男'
    const member = db(members).add({
      clanId,
      isWife,
      firstName,
      sex,
      ranking,
      name: who.slice(firstName.length),
      status: LifeStatus.deceased,
      fatherId: father?.id ?? 0,
      motherId: 0,
      husbandId: husband?.id ?? 0,
      rankingText: isWife ? '' : sex === '男' ? '子' : '女',
      // The first person of a pedigree has no father in it.
      relation: isWife ? '配' : father ? '生' : '无',
      married: 0,
      introduction: text,
    })
    if (look) noted.push(member.id)
    return member
  }

  const sections = book.pedigrees!.map(({ title, description, tree }) => {
    const line: Member[] = []
    const counts = new Map<number, number>()
    const heads: number[] = []
    for (const text of tree.split('\n').filter(text => text.trim())) {
      const depth = text.search(/\S/) / 2
      const isWife = text.trim().startsWith('+')
      // A wife stands below her husband, as far in as he.
      const [father, husband] = isWife ? [undefined, line[depth]] : [line[depth - 1], undefined]
      const key = husband ? -husband.id : (father?.id ?? 0)
      const ranking = (counts.get(key) ?? 0) + 1
      counts.set(key, ranking)
      const member = add(text.trim(), father, husband, ranking)
      if (isWife) continue
      line.splice(depth, Infinity, member)
      if (!depth) heads.push(member.id)
    }
    return { title, description, heads }
  })
  db(pedigrees).add({ surname: book.name, projectId, clanId, sections, noted })

  const name = `${book.name}氏族谱`
  const texts = { planName: name, header: name, volume: '全卷', hall: '', editor: '', editDate: '' }
  const details = sections
    .flatMap(({ title, heads }) => heads.map(firstMemberId => ({ title, firstMemberId })))
    .map((chapter, i) => ({
      type: 2 as const,
      groupId: 1,
      uniqueId: -1 - i,
      takeGeneration: '0',
      ...chapter,
    }))
  addEdition(db, { planId: 0, plan: samplePlan(db, { projectId, clanId, ...texts, details }), publishAt: 1 })
}

seedOnce('surnames: typical pedigrees', db => {
  for (const book of allBooks()) if (book.pedigrees) writePedigrees(db, book)
})
// Pictures that a family has uploaded itself stay.
seedOnce('surnames: nobody shares a face', db => {
  for (const { clanId } of db(pedigrees).all)
    for (const member of db(members).where(row => row.clanId === clanId))
      if (!member.photo || /\/sample\/noted-/.test(member.photo)) member.photo = portraitOf(fullName(member))
})

function pedigreeAsked({ db, int }: Call) {
  const surname = surnames.find(({ id }) => id === int('surnameId')) ?? refuse('姓氏不存在')
  return pedigreeOf(db, surname)
}

const lifeOf = (member: Member) => member.introduction || `${fullName(member)}，生平待考。`

/** The branches of a pedigree begin with its first member and with the children who have descendants. */
function branchesOf(tree: Tree, headId: number) {
  const head = tree.get(headId)
  const heirs = tree.children(headId).filter(({ id }) => tree.children(id).length)
  const heads = head ? [head, ...(heirs.length > 1 ? heirs : [])] : []
  return heads.map(member => ({ title: `${fullName(member)}一支`, memberId: member.id }))
}

const ROWS = 5

/** A member with the descendants within five rows. */
function nodeOf(tree: Tree, member: Member, row = 1): PedigreeNode {
  const children = tree.children(member.id)
  return {
    id: member.id,
    name: fullName(member),
    generation: tree.generation(member),
    fatherId: member.fatherId,
    hasChild: children.length > 0,
    isAncestor: member.fatherId ? 0 : 1,
    relation: member.relation,
    sex: member.sex,
    photo: member.photo,
    wife: tree.spouses(member.id).map(wife => ({ id: wife.id, fullName: fullName(wife), sex: wife.sex })),
    children: row < ROWS ? children.map(child => nodeOf(tree, child, row + 1)) : null,
  }
}

export default {
  'GET /surname/v3/member/special/:surnameId': call => {
    const pedigree = pedigreeAsked(call)
    if (!pedigree) return ok([])
    const { tree } = openLineage(call, pedigree.clanId)
    return ok(
      pedigree.sections.map(({ title, description, heads }) => ({
        title,
        description,
        showText: '',
        children: [],
        branch: heads.flatMap(id => branchesOf(tree, id)),
      })),
    )
  },
  'GET /surname/v3/member/info/:planDetailId': call => {
    const { member, tree } = openMember(call, call.int('planDetailId'))
    const row = call.db(pedigrees).find(({ clanId }) => clanId === member.clanId) ?? refuse('世系不存在')
    const top = tree.ancestors(member).at(-1) ?? member
    const section = row.sections.find(({ heads }) => heads.includes(top.id))
    const father = tree.father(member)
    const near = [member, ...(father ? [father] : []), ...tree.children(member.id)]
    return ok({
      title: `${fullName(member)} · ${section?.title ?? '典型世系'}`,
      description: section?.description ?? '',
      showText: lifeOf(member),
      members: near.map(one => ({
        id: one.id,
        photo: one.photo ?? '',
        fullName: fullName(one),
      })),
    })
  },
  'GET /surname/v3/member/tree/home/:surnameId': call => {
    const { sections, family, clanId } = pedigreeAsked(call) ?? refuse('该姓氏暂无典型世系')
    return ok({
      ancestorId: sections[0]!.heads[0]!,
      rankingType: RankingType.together,
      projectId: family.id,
      projectName: family.name,
      clanId,
    })
  },
  'GET /surname/v3/member/tree/list': call => {
    const { tree, member } = openMember(call, call.int('memberId'))
    return ok([nodeOf(tree, windowRoot(tree, member, call.text('location')))])
  },
  'GET /surname/v3/member/details/:id': call => {
    const { member, tree } = openMember(call)
    return ok({
      fullName: fullName(member),
      generation: tree.generation(member),
      showText: lifeOf(member),
      description: '',
      children: [],
    } satisfies PedigreeIntro)
  },
} satisfies Operations<Replies>

/** The people who float above a surname's emblem. */
export const notedOf = (db: Database, noted: number[]) =>
  noted.flatMap(id => {
    const member = db(members).get(id)
    return member ? [{ planDetailId: id, fullName: fullName(member), photo: member.photo ?? '' }] : []
  })
