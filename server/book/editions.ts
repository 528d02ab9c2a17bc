import { randomBytes } from 'node:crypto'
import { ChapterType, EditionStatus, PdfType, type BookPlan } from '@/types/book'
import type { Whole } from '@/types/common'
import { isInside } from '@/types/project'
import { notSaved, refuse, unlessRefused, type Call } from '../base/operations'
import { archive, idsOf, mendOnce, noteOn, table, type Database, type Row } from '../base/records'
import { isPause, stamp } from '../base/time'
import { inTurns } from '../base/turns'
import { needRight, openFamily } from '../family/access'
import { members, type Member } from '../family/records'
import { FAR, sampleEditions, samplePlan } from '../sample/books'
import {
  contentsOf,
  followAncestor,
  withoutDeleted,
  type Chapter,
  type PrintedTexts,
  type Written,
} from './contents'
import { layOut, paperOf, type Book, type Sight } from './pages'
import { toPdf } from './pdf'

export interface StoredPlan extends Whole<BookPlan> {
  id: number
}

/** One edition of a family's book. */
export interface Edition extends Row {
  planId: number
  /** The id by which the app deletes it. */
  deleteId: number
  plan: Whole<BookPlan>
  memberCount: number
  createTime: string
  /** Moments in ms: when it is made, and when it is published for everybody. */
  readyAt: number
  publishAt?: number | null
  /** Why it could not be made. */
  failure?: string
  /** The number of its pages, noted when it was laid out. */
  pages?: { press: number; count: number }
  /** When each of its files was bought. */
  bought: Partial<Record<PdfType, number>>
  files: Partial<Record<PdfType, { name: string; size: number; press?: number }>>
  /** The keys in the addresses of its pages, in place of a token, for each kind of reader. */
  keys: Record<Sight, string>
}

/**
 * The contents from which an edition was made: the family goes on, the book stays. A sample edition has them once somebody opens
 * it.
 */
interface Contents extends Row {
  editionId: number
  chapters: Chapter[]
  /** Missing in older editions, which print the plan's texts as they stand. */
  texts?: PrintedTexts
}

/** Seconds that a real server would be busy for. Tests need not wait so long. */
const seconds = Number(process.env.QARVEL_BOOK_SECONDS ?? 15)
const pace = { make: seconds * 1000, publish: seconds * 400, file: seconds * 200 }

const randomHex = () => randomBytes(12).toString('hex')

/** The fields that are the same in every new edition. */
const blank = (): Pick<Edition, 'memberCount' | 'readyAt' | 'bought' | 'files' | 'keys'> => ({
  memberCount: 0,
  readyAt: 0,
  bought: {},
  files: {},
  keys: { all: randomHex(), family: randomHex(), open: randomHex() },
})
const deleteIdOf = (id: number) => id + 500_000

export const plans = table<StoredPlan>('bookPlans', db => [{ ...samplePlan(db), id: 1 }])
export const editions = table<Edition>('bookEditions', db =>
  sampleEditions(db).map((sample, i) => ({
    id: i + 1,
    planId: 1,
    deleteId: deleteIdOf(i + 1),
    ...blank(),
    ...sample,
  })),
)
const contents = archive<Contents>('bookContents')

/** Older records have an edition's contents among its fields. */
mendOnce(
  'book contents',
  db => db(editions).all as (Edition & Partial<Contents>)[],
  (edition, db) => {
    const { id: editionId, chapters, texts } = edition
    if (chapters) db(contents).add({ editionId, chapters, texts })
    delete edition.chapters
    delete edition.texts
  },
)

/** A book has its family's name until somebody gives it another title. */
export function renamePlans(db: Database, projectId: number, before: string, name: string) {
  const follow = <T extends object>(texts: T, fields: (keyof T)[]) => {
    for (const field of fields) if (texts[field] === before) Object.assign(texts, { [field]: name })
  }
  for (const plan of db(plans).where(row => row.projectId === projectId)) {
    follow(plan, ['planName', 'header'])
    follow(plan.cover, ['title', 'innerTitle'])
  }
}

/** Plans go on with a lineage that has another first ancestor: a father of the former one, or his only child. */
export function moveAncestor(db: Database, from: Member, to: Member, by: 1 | -1) {
  for (const { details } of db(plans).all)
    for (const chapter of details)
      if (chapter.type !== ChapterType.essay && db(members).get(chapter.firstMemberId)?.clanId === to.clanId)
        followAncestor(chapter, from, to, by)
}

/** Older versions left plans behind. The newest edition of each tells with which generations its sections began by then. */
mendOnce(
  'first ancestors of plans',
  db => db(plans).all,
  ({ id, details }, db) => {
    const edition = db(editions)
      .where(({ planId }) => planId === id)
      .at(-1)
    const { chapters = [] } = (edition && storedContents(db, edition)) ?? {}
    for (const [i, printed] of chapters.entries()) {
      const chapter = details[i]
      const isSame = chapter?.firstMemberId === edition?.plan.details[i]?.firstMemberId
      if (!chapter || !isSame || printed.kind !== 'lineage') continue
      const line: Member[] = []
      for (let up = db(members).get(chapter.firstMemberId); up && !line.includes(up);) {
        line.push(up)
        up = db(members).get(up.fatherId)
      }
      for (let n = printed.first; n < line.length; n++) followAncestor(chapter, line[n - 1]!, line[n]!, 1)
    }
  },
)

/** Keeps a new edition of a plan. */
export function addEdition(db: Database, fields: Pick<Edition, 'planId' | 'plan'> & Partial<Edition>) {
  const edition = db(editions).add({ deleteId: 0, createTime: stamp(), ...blank(), ...fields })
  edition.deleteId = deleteIdOf(edition.id)
  return edition
}

export const editionsOf = (db: Database, projectId: number) =>
  db(editions).where(({ plan }) => plan.projectId === projectId)

/** Deletes editions with all that was kept for them here. */
export function removeEditions(db: Database, gone: Edition[]) {
  const ids = idsOf(gone)
  db(contents).remove(({ editionId }) => ids.has(editionId))
  db(editions).remove(({ id }) => ids.has(id))
}

export function statusOf({ failure, readyAt, publishAt }: Edition): EditionStatus {
  if (failure) return EditionStatus.failed
  if (isPause(readyAt, pace.make)) return EditionStatus.making
  if (!publishAt) return EditionStatus.made
  const isWaiting = publishAt === FAR || isPause(publishAt, pace.publish)
  return isWaiting ? EditionStatus.publishing : EditionStatus.published
}

export const storedContents = (db: Database, { id }: Edition) =>
  db(contents).find(({ editionId }) => editionId === id)

function keep(db: Database, edition: Edition, { memberCount, ...made }: Written) {
  noteOn(edition, { memberCount })
  return unlessRefused(() => db(contents).add({ editionId: edition.id, ...made })) ?? made
}

async function writeSample(db: Database, edition: Edition) {
  const made = await inTurns(contentsOf(db, withoutDeleted(db, edition.plan)))
  // Meanwhile others may have opened it, too, or deleted it.
  if (db(editions).get(edition.id) !== edition) return made
  return storedContents(db, edition) ?? keep(db, edition, made)
}

async function layOutFor(db: Database, edition: Edition, sight: Sight) {
  const { chapters, texts } = storedContents(db, edition) ?? (await writeSample(db, edition))
  const book = await inTurns(layOut({ ...edition.plan, ...texts }, chapters, sight))
  noteOn(edition, { pages: { press: PRESS, count: book.pageCount } })
  return book
}

const books = new WeakMap<Edition, Partial<Record<Sight, Promise<Book>>>>()

/** An edition laid out for a kind of reader. */
export function bookOf(db: Database, edition: Edition, sight: Sight): Promise<Book> {
  const known = books.get(edition) ?? {}
  books.set(edition, known)
  return (known[sight] ??= layOutFor(db, edition, sight).catch(error => {
    delete known[sight]
    throw error
  }))
}

/** The number of pages, which is the same for all readers. Lists ask for it, and lay out only what was not counted yet. */
export async function pageCount(db: Database, edition: Edition): Promise<number> {
  if (statusOf(edition) <= EditionStatus.making) return 0
  const { pages } = edition
  return pages?.press === PRESS ? pages.count : (await bookOf(db, edition, 'all')).pageCount
}

/** Writes what a plan names, or says what the plan lacks. */
export const writeBook = (db: Database, plan: Whole<BookPlan>) => inTurns(contentsOf(db, plan))

/** Keeps a new edition, which is ready after a while. */
export function makeEdition(db: Database, plan: Whole<BookPlan>, book: Written): Edition {
  const edition = addEdition(db, { planId: 0, plan, readyAt: Date.now() + pace.make })
  keep(db, edition, book)
  return edition
}

/** Opens an edition to those who may see its family. */
export function openEdition(call: Call, id = call.int('id')) {
  const edition = call.db(editions).get(id) ?? refuse('谱书不存在或已删除')
  return { ...openFamily(call, edition.plan.projectId), edition }
}

/** Opens an edition to those who make the family's books. */
export const openOwnEdition = (call: Call, id?: number) => needRight(openEdition(call, id), 'projectEditBook')

/** An edition that is there to be read, bought or printed. */
export function finished<T extends { edition: Edition }>(opened: T): T {
  const status = statusOf(opened.edition)
  if (status === EditionStatus.making) refuse('谱书正在生成，请稍后再试')
  if (status === EditionStatus.failed) refuse('谱书生成失败，请重新制作')
  return opened
}

/** An edition that the caller may buy or print, with the number of its pages. Somebody may delete it while they are counted. */
export async function openForSale(call: Call, id?: number) {
  const pages = await pageCount(call.db, finished(openOwnEdition(call, id)).edition)
  return { ...finished(openOwnEdition(call, id)), pages }
}

/** The dates that the caller may read in an edition: all of them where they edit every lineage that it prints. */
export function sightOf({ db }: Call, { edition, inLineage, role }: ReturnType<typeof openEdition>): Sight {
  // Of a section whose first person was deleted nobody knows the lineage. Some edit whatever a family has.
  const printed = edition.plan.details
    .filter(({ type }) => type !== ChapterType.essay)
    .map(({ firstMemberId }) => db(members).get(firstMemberId)?.clanId ?? 0)
  const isEditor = (clanId: number) => {
    const { permission, headIds } = inLineage(clanId)
    return permission.projectEditMember && !headIds.length
  }
  if ([...new Set(printed)].every(isEditor)) return 'all'
  return isInside(role) ? 'family' : 'open'
}

export const isUnlocked = ({ bought }: Edition, type: PdfType) => !!bought[type]

/** Publication is free for some families; the others buy the file first. */
export function publish(edition: Edition, isFree: boolean) {
  if (statusOf(edition) !== EditionStatus.made) refuse('谱书已经发布或尚未生成')
  if (!isUnlocked(edition, PdfType.highDefinition) && !isFree) refuse('请先购买高清谱书')
  edition.publishAt = Date.now() + pace.publish
}

/** The files of an edition, and what is written across their pages: the standard one is a proof. */
const watermarks = [
  { type: PdfType.watermarked, text: '校对稿' },
  { type: PdfType.highDefinition, text: '' },
]

/**
 * Raise this with every change of what is printed. Files are then drawn anew, and pages counted anew: lists and prices go by their
 * number, which is noted.
 */
export const PRESS = 14

async function drawFiles({ db, uploads }: Pick<Call, 'db' | 'uploads'>, edition: Edition) {
  // While nothing can be saved, each try would leave files that no record names.
  if (Object.isFrozen(edition)) notSaved()
  const { planName, config } = edition.plan
  const { pageCount, page } = await bookOf(db, edition, 'all')
  function* pages() {
    for (let n = 0; n < pageCount; n++) yield page(n)
  }
  const [width] = paperOf(config.format)
  const texts = watermarks.map(({ text }) => text)
  const contents = await toPdf(pages(), width, planName, uploads.read, texts)
  for (const [i, { type }] of watermarks.entries()) {
    const name = edition.files[type]?.name ?? `${randomHex()}.pdf`
    await uploads.receive(name, [contents[i]!])
    edition.files[type] = { name, size: contents[i]!.length, press: PRESS }
  }
  // Its family may have deleted it meanwhile, with the files that were there by then.
  if (!db(editions).get(edition.id)) for (const { name } of Object.values(edition.files)) uploads.remove(name)
}

const making = new WeakMap<Edition, Promise<void>>()

/**
 * Sees to it that an edition's files are there. Another call waits for the same ones while they are drawn. Where they can't be drawn
 * anew, as on a full disk, those of an earlier version do.
 */
export async function makeFiles(call: Pick<Call, 'db' | 'uploads' | 'log'>, edition: Edition) {
  const files = watermarks.map(({ type }) => edition.files[type])
  // Earlier versions didn't wait until they were on the disk, so a power cut may have left an empty one.
  const areWhole = files.every(file => file && call.uploads.open(file.name)?.size === file.size)
  if (areWhole && files.every(file => file?.press === PRESS)) return
  const drawn = making.get(edition) ?? drawFiles(call, edition).finally(() => making.delete(edition))
  making.set(edition, drawn)
  await drawn.catch(error => {
    if (!areWhole) throw error
    call.log(`files of a book: ${error}`)
  })
}

/** The same for calls that get on without them: a failure is only logged. */
const tryFiles = (call: Call, edition: Edition) =>
  makeFiles(call, edition).catch(error => call.log(`files of a book: ${error}`))

/**
 * Draws a book's file anew that is opened at its address, where it isn't whole, or where an earlier version drew it: that may hold
 * notes of its photos. One that can't be, as on a full disk, is given as it is.
 */
export async function renewFile(call: Call) {
  const isAsked = ({ files }: Edition) => Object.values(files).some(({ name }) => name === call.text('name'))
  const edition = call.text('name').endsWith('.pdf') && call.db(editions).find(isAsked)
  if (edition) await tryFiles(call, edition)
}

/** Draws the files of a new edition as soon as it is ready, so that nobody has to wait for them later. */
export function makeFilesSoon(call: Call, edition: Edition) {
  setTimeout(() => tryFiles(call, edition), edition.readyAt - Date.now())
}

/** The size of an edition's file, and its address once it was bought. */
export function fileOf({ origin }: Call, { files, bought }: Edition, type: PdfType) {
  const { name, size } = files[type]!
  const boughtAt = bought[type]
  const isThere = !!boughtAt && !isPause(boughtAt + pace.file, pace.file)
  // People see it in MB.
  return {
    size: Math.max(Math.round(size / 1e4) / 100, 0.01),
    url: isThere ? `${origin}/uploads/${name}` : null,
  }
}
