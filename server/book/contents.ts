import type { BookPlan } from '@/types/book'
import type { DateAudience } from '@/types/project'
import { refuse } from '../base/operations'
import type { Database } from '../base/records'
import { essays } from '../areas/essay'
import { families, lineages, members, type Lineage, type Member } from '../family/records'
import { Tree } from '../family/tree'

/** A piece of a life's text; dates say who may read them. */
export type Words = string | { date: string; audience: DateAudience }

/** Somebody with a place of their own in a chart. */
export interface Person {
  /** The given name, as charts write it. */
  name: string
  sex: '男' | '女'
  lifeTime: number
  life: Words[]
  children: Person[]
}

export interface LineageChapter {
  kind: 'lineage'
  title: string
  /** The generation of the first person, and the last one that is told of. */
  first: number
  last: number
  root: Person
}

export interface EssayChapter {
  kind: 'essay'
  title: string
  text: string
  /** The uploaded file of the picture that goes with it. */
  picture?: string
  /** Columns from right to left; else lines. */
  upright: boolean
}

/** What an edition holds. It stays as it was on the day on which the edition was made. */
export type Chapter = LineageChapter | EssayChapter

const many = '一二三四五六七八九十'
const counted = (list: Member[], word: string) =>
  list.length
    ? `${word}${many[list.length - 1] ?? list.length}：${list.map(({ name }) => name).join('、')}。`
    : ''

/** The sentences about a life, as genealogies write them. */
function lifeOf(
  tree: Tree,
  { settings }: Lineage,
  views: [birth: DateAudience, death: DateAudience],
  member: Member,
): Words[] {
  const { otherName, birthData, deathData, lifeTime, status, grave, remark, introduction, isPublicBirth } =
    member
  const audience = isPublicBirth === 0 ? 0 : views[0]
  const dead = status === 1
  const words: (Words | undefined | false | '' | 0)[] = [
    otherName && `${otherName}，`,
    ...(birthData?.value ? ['生于', { date: birthData.value, audience }, '，'] : []),
    ...(dead && deathData?.value
      ? [member.deathKey || settings.deathWord || '卒于', { date: deathData.value, audience: views[1] }, '，']
      : []),
    // The age would tell one date from the other.
    ...(dead && lifeTime ? ['寿', { date: String(lifeTime), audience: audience && views[1] }, '，'] : []),
    dead && grave && `${grave.startsWith('葬') ? '' : '葬'}${grave}。`,
    remark && `${remark}。`,
    introduction && `${introduction.replace(/[。\s]+$/, '')}。`,
  ]
  const own = words.filter(word => !!word) as Words[]
  if (member.isWife) return own
  const children = tree.children(member.id)
  return [
    ...own,
    ...tree
      .spouses(member.id)
      .flatMap((wife): Words[] => [
        `${wife.relation || '配'}${wife.firstName}${wife.name}，`,
        ...lifeOf(tree, { settings } as Lineage, views, wife),
      ]),
    counted(
      children.filter(({ sex }) => sex === '男'),
      '子',
    ),
    counted(
      children.filter(({ sex }) => sex === '女'),
      '女',
    ),
  ].filter(word => !!word)
}

/** Up to which generation a section goes: a number of generations, or the one that was typed. */
function lastGeneration(first: number, take: string) {
  if (take === '0') return Infinity
  if (take === '5' || take === '10') return first + Number(take) - 1
  const last = /^\d{1,3}$/.test(take) ? Number(take) : 0
  return last >= first ? last : refuse(`结束世数不能早于起始人物的第${first}世`)
}

const plainText = (text: string) =>
  text
    .replace(/<\/(p|div|h\d|li)>|<br\s*\/?>/gi, '\n')
    .replace(/<[^>]*>/g, '')
    .replace(/&nbsp;/g, ' ')

/** Reads what the plan names. Everything must belong to the plan's family. */
export function contentsOf(db: Database, plan: BookPlan): { chapters: Chapter[]; memberCount: number } {
  const { projectId, details } = plan
  const family = db(families).get(projectId) ?? refuse('家族不存在或已删除')
  const { birthViewType, deathViewType } = family.appConfig
  const own = (clanId: unknown) => {
    const lineage = db(lineages).get(clanId)
    return lineage?.projectId === projectId ? lineage : undefined
  }
  const told = new Set<number>()

  const chapters = details.map((chapter): Chapter => {
    if (chapter.type === 1) {
      const essay = db(essays).get(chapter.articleId)
      if (!essay || !own(essay.clanId)) refuse(`谱文「${chapter.title}」不存在或已删除`)
      const layout = chapter.extData?.layout
      const upright = layout == null ? plan.config.format.direction === 1 : layout === 1
      // Only these can lie in the printers' file as they are.
      const [, picture] = /\/uploads\/([0-9a-f]{24}\.jpe?g)$/.exec(essay.type === 2 ? essay.src : '') ?? []
      return { kind: 'essay', title: essay.title, text: plainText(essay.content), picture, upright }
    }
    if (!chapter.takeGeneration) refuse(`请输入「${chapter.title}」的结束世数`)
    const root = db(members).get(chapter.firstMemberId)
    const lineage = root && own(root.clanId)
    if (!root || !lineage) refuse(`「${chapter.title}」的起始人物不存在或已删除`)
    const tree = new Tree(db(members).where(({ clanId }) => clanId === lineage.id))
    const head = tree.holder(root)
    const first = tree.generation(head)
    const last = lastGeneration(first, String(chapter.takeGeneration))
    let deepest = first
    const person = (member: Member, generation: number): Person => {
      deepest = Math.max(deepest, generation)
      for (const { id } of [member, ...tree.spouses(member.id)]) told.add(id)
      const { name, sex, lifeTime = 0 } = member
      const children = generation < last ? tree.children(member.id) : []
      return {
        name,
        sex,
        lifeTime: member.status ? (lifeTime ?? 0) : 0,
        life: lifeOf(tree, lineage, [birthViewType, deathViewType], member),
        children: children.map(child => person(child, generation + 1)),
      }
    }
    return { kind: 'lineage', title: chapter.title, first, root: person(head, first), last: deepest }
  })
  return { chapters, memberCount: told.size }
}
