import { initialSettings } from '@/family/lineage-settings'
import { ChapterType, EssayType, type BookChapter, type BookCover, type BookPlan } from '@/types/book'
import type { Whole } from '@/types/common'
import { refuse } from '../base/operations'
import type { Database } from '../base/records'
import type { Work } from '../base/turns'
import { essays, plainText, type StoredEssay } from '../areas/clan/essay'
import {
  bookName,
  heirName,
  inPlainText,
  wholeLife,
  wholeName,
  type LifeContext,
  type Words,
} from '../family/life'
import { families, lineages, members, type Lineage, type Member } from '../family/records'
import { scriptOf } from '../family/script'
import { houseName, isChild, Tree } from '../family/tree'

/** Somebody with a place of their own in a chart. */
export interface Person {
  /** As charts write it: without the lineage's surname. */
  name: string
  sex: '男' | '女'
  /** The branch that somebody heads, such as 长房; missing in older editions. */
  house?: string
  /** The word for a child who did not come by birth, such as 嗣子. */
  came?: string
  /** No child of whom they stand below. */
  isApart?: boolean
  lifeTime: number
  life: Words[]
  children: Person[]
}

export interface Portrait {
  /** An uploaded file. */
  picture: string
  name: string
  generation: number
}

export interface LineageChapter {
  kind: 'lineage'
  title: string
  /** The generation of the first person, and the last one that is told of. */
  first: number
  last: number
  root: Person
  /** The eldest first. */
  portraits?: Portrait[]
  /** Missing in older editions, whose lineages are all taken for written as the book is. */
  isTraditional?: boolean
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

/** A part of an edition. It stays as it was on the day on which the edition was made. */
export type Chapter = LineageChapter | EssayChapter

/** The book's own texts, in the script of its lineage. */
export interface PrintedTexts extends Pick<BookPlan, 'header' | 'volume' | 'hall' | 'cover'> {
  isTraditional?: boolean
}

/** What an edition holds. */
export interface Written {
  chapters: Chapter[]
  memberCount: number
  texts: PrintedTexts
}

/** Private dates of birth stay out of the book, for all its readers; so does an age that would tell the year. */
const withoutPrivate = (member: Member): Member =>
  member.isPublicBirth === 0 ? { ...member, birthData: null, lifeTime: 0 } : member

/** "5" and "10" are numbers of generations. All others name the last one itself, also "05" and "010". */
const isCount = (take: string) => take === '5' || take === '10'

/** Up to which generation a section goes. */
function lastGeneration(first: number, take: string) {
  if (take === '0') return Infinity
  if (isCount(take)) return first + Number(take) - 1
  const last = /^\d+$/.test(take) ? Number(take) : 0
  return last >= first ? last : refuse(`结束世数不能早于起始人物的第${first}世`)
}

/**
 * Follows a lineage whose first ancestor is now another one, so that all generations are counted `by` one more or less. A section
 * from the first ancestor on begins with the new one, and each ends with the generation that it ended with.
 */
export function followAncestor(chapter: BookChapter, from: Member, to: Member, by: 1 | -1) {
  const isWhole = chapter.firstMemberId === from.id
  if (isWhole) chapter.firstMemberId = to.id
  const take = chapter.takeGeneration ?? ''
  // From the first ancestor on, a number of generations is also that of the last one.
  if (!Number(take) || (isCount(take) && !isWhole)) return
  const last = String(Math.max(Number(take) + by, 1))
  chapter.takeGeneration = isCount(last) && !isWhole ? `0${last}` : last
}

/** The uploaded file of a picture, if it can lie in the printers' file as it is. */
const printable = (address = '') => /\/uploads\/([0-9a-f]{24}\.jpe?g)$/.exec(address)?.[1]

function essayChapter(essay: StoredEssay, { settings, firstName }: Lineage, upright: boolean): EssayChapter {
  const { text } = scriptOf(settings, firstName)
  return {
    kind: 'essay',
    title: text(essay.title),
    text: text(plainText(essay)),
    picture: essay.type === EssayType.picture ? printable(essay.src) : undefined,
    upright,
  }
}

const asTyped = scriptOf({ languageConvert: 0, languageConvertTarget: 1 })

/** The title of a section. One that says whose descendants follow has the name that the tree has now. */
function titleOf(
  { title }: BookChapter,
  { firstName, name }: Member,
  { text, surname, given }: ReturnType<typeof scriptOf> = asTyped,
) {
  const [, head] = /^(.+)派下$/.exec(title) ?? []
  if (!head || !name) return text(title)
  return `${wholeName(head.startsWith(firstName) ? surname(firstName) : '', given(name))}派下`
}

/** One of the plan's own lineages. Books tell of no other family, whatever their plans say. */
function ownLineage(db: Database, projectId: number, clanId: unknown) {
  const lineage = db(lineages, 'read').get(clanId)
  return lineage?.projectId === projectId ? lineage : undefined
}

/** The member with whom a section begins. */
function headOf(db: Database, projectId: number, { firstMemberId }: BookChapter) {
  const head = db(members, 'read').get(firstMemberId)
  const lineage = head && ownLineage(db, projectId, head.clanId)
  return lineage && { head, lineage }
}

function essayOf(db: Database, projectId: number, { articleId }: BookChapter) {
  const essay = db(essays, 'read').get(articleId)
  const lineage = essay && ownLineage(db, projectId, essay.clanId)
  return lineage && { essay, lineage }
}

/** What a chapter tells of, and its lineage. */
const sourceOf = (db: Database, projectId: number, chapter: BookChapter) =>
  (chapter.type === ChapterType.essay ? essayOf : headOf)(db, projectId, chapter)

/** The lineage in whose script a book has its covers: the plan's own or, once that was deleted, the first that it tells of. */
const leadingLineage = (db: Database, { projectId, clanId, details }: Whole<BookPlan>) =>
  ownLineage(db, projectId, clanId) ??
  details.map(chapter => sourceOf(db, projectId, chapter)?.lineage).find(lineage => lineage)

/** A plan's chapters, with the titles that an edition would give them today. */
export const titled = (db: Database, { projectId, details }: Whole<BookPlan>): BookChapter[] =>
  details.map(chapter => {
    if (chapter.type === ChapterType.essay)
      return { ...chapter, title: essayOf(db, projectId, chapter)?.essay.title ?? chapter.title }
    const found = headOf(db, projectId, chapter)
    return found ? { ...chapter, title: titleOf(chapter, found.head) } : chapter
  })

/** The largest book. More would keep the server from everybody else while it is laid out. */
const most = { chapters: 2000, people: 60_000, letters: 5_000_000 }

/** Counts what a book holds, each time it appears: a short plan may name one ancestor a thousand times. */
function counter() {
  const sums = { chapters: 0, people: 0, letters: 0 }
  return (what: keyof typeof most, count: number) => {
    sums[what] += count
    if (sums[what] > most[what]) refuse('谱书内容过多，请分册制作')
  }
}

/** Somebody's descendants with their lives. The ids of all who are in it are added to `printed`. */
function* lineageChapter(
  context: LifeContext,
  head: Member,
  title: string,
  last: number,
  printed: Set<number>,
  count: ReturnType<typeof counter>,
): Work<LineageChapter> {
  const { tree, lineage, open } = context
  const first = tree.generation(head)
  const portraits: Portrait[] = []
  const { houses } = tree
  const { text } = scriptOf(lineage.settings)
  let deepest = first
  function* personOf(member: Member, generation: number): Work<Person> {
    yield
    deepest = Math.max(deepest, generation)
    for (const one of [member, ...tree.spouses(member.id)]) {
      count('people', 1)
      printed.add(one.id)
      const picture = printable(one.printPhoto)
      if (picture) portraits.push({ picture, generation, name: bookName(lineage, one) })
    }
    const life = wholeLife(context, member)
    count('letters', inPlainText(life).length)
    const { status, lifeTime } = open(member)
    const person: Person = {
      name: bookName(lineage, member),
      sex: member.sex,
      house: houses.includes(member) ? houseName(houses.indexOf(member) + 1) : '',
      came: text(heirName(member)),
      isApart: !isChild(member),
      lifeTime: (status && lifeTime) || 0,
      life,
      children: [],
    }
    if (generation < last)
      for (const child of tree.children(member.id))
        person.children.push(yield* personOf(child, generation + 1))
    return person
  }
  const root = yield* personOf(head, first)
  portraits.sort((a, b) => a.generation - b.generation)
  const isTraditional = isOld(text)
  return { kind: 'lineage', title, first, last: deepest, root, portraits, isTraditional }
}

/** Whether texts are written in traditional script. */
const isOld = (write: (text: string) => string) => write('长') !== '长'

/** The plan's own texts, as the pages and the covers bear them. */
function printedTexts(
  { header, volume, hall, cover }: BookPlan,
  { settings = initialSettings(), firstName }: Partial<Lineage> = {},
): PrintedTexts {
  const { text } = scriptOf(settings, firstName)
  const written = Object.entries(cover).map(([key, value]) => [
    key,
    typeof value === 'string' ? text(value) : value,
  ])
  return {
    header: text(header),
    volume: text(volume),
    hall: text(hall),
    cover: Object.fromEntries(written) as BookCover,
    isTraditional: isOld(text),
  }
}

/** Why no book can be made, and what to do about it. */
const GONE = '不存在或已删除，请在「谱书内容」中删除该项'

/** Gives all that a plan names, as it is at this moment. Everything must belong to the plan's family. */
export function contentsOf(db: Database, plan: Whole<BookPlan>): Work<Written> {
  const { projectId, details, config } = plan
  const family = db(families, 'read').get(projectId) ?? refuse('家族不存在或已删除')
  const { birthViewType, deathViewType } = family.appConfig
  const printed = new Set<number>()
  const count = counter()
  count('chapters', details.length)
  // Other calls may change the records while the book is written, and so it is written from copies.
  const copyOf = (lineage: Lineage) => ({ ...lineage, settings: { ...lineage.settings } })
  const contexts = new Map<number, () => LifeContext>()
  const contextOf = (lineage: Lineage) => {
    const known = contexts.get(lineage.id)
    if (known) return known
    const people = db(members, 'read').where(({ clanId }) => clanId === lineage.id)
    const copies = people.map(member => ({ ...member }))
    const copy = copyOf(lineage)
    let context: LifeContext | undefined
    const open = () =>
      (context ??= {
        tree: new Tree(copies),
        lineage: copy,
        open: withoutPrivate,
        audiences: [birthViewType, deathViewType],
      })
    contexts.set(lineage.id, open)
    return open
  }

  const chapters = details.map((entry): (() => Work<Chapter>) => {
    if (entry.type === ChapterType.essay) {
      const found = essayOf(db, projectId, entry) ?? refuse(`谱文「${entry.title}」${GONE}`)
      const essay = { ...found.essay }
      const lineage = copyOf(found.lineage)
      const isUpright = (entry.extData?.layout ?? config.format.direction) === 1
      return function* () {
        yield
        const chapter = essayChapter(essay, lineage, isUpright)
        count('letters', chapter.text.length)
        return chapter
      }
    }
    if (!entry.takeGeneration) refuse(`请输入「${entry.title}」的结束世数`)
    const { head: root, lineage } =
      headOf(db, projectId, entry) ?? refuse(`「${entry.title}」的起始人物${GONE}`)
    const open = contextOf(lineage)
    const title = titleOf(entry, root, scriptOf(lineage.settings, lineage.firstName))
    return function* () {
      yield
      const context = open()
      yield
      const { tree } = context
      const head = tree.holder(tree.get(root.id)!)
      const last = lastGeneration(tree.generation(head), String(entry.takeGeneration))
      return yield* lineageChapter(context, head, title, last, printed, count)
    }
  })
  const texts = printedTexts(plan, leadingLineage(db, plan))

  function* write(): Work<Written> {
    const written: Chapter[] = []
    for (const chapter of chapters) written.push(yield* chapter())
    return { chapters: written, memberCount: printed.size, texts }
  }
  return write()
}

/** A plan without what was deleted since. */
export const withoutDeleted = (db: Database, plan: Whole<BookPlan>): Whole<BookPlan> => ({
  ...plan,
  details: plan.details.filter(chapter => sourceOf(db, plan.projectId, chapter)),
})
