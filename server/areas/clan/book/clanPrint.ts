import type { Replies } from '@/api/clanPrint'
import {
  ChapterType,
  EditionStatus,
  FileStatus,
  PdfType,
  type BookChapter,
  type BookCover,
  type BookPlan,
  type BookRecord,
  type BookRow,
  type FavoriteBook,
} from '@/types/book'
import type { Whole } from '@/types/common'
import { PayType } from '@/types/wallet'
import { forgetRowsWithAccount } from '../../../base/closing'
import { rebased, refuseOnce, withOriginal } from '../../../base/edits'
import {
  forUsers,
  needShortTexts,
  ok,
  refuse,
  sentRecords,
  stillOpen,
  valuesOf,
  type Call,
  type Operations,
} from '../../../base/operations'
import { closePaymentsFor, createOrder, confirmOrder, forPayers, onSettled } from '../../../base/payment'
import { table, type Row } from '../../../base/records'
import { giveContent } from '../../../base/uploads'
import {
  bookOf,
  editions,
  editionsOf,
  fileOf,
  finished,
  isUnlocked,
  makeEdition,
  makeFiles,
  makeFilesSoon,
  openEdition,
  openForSale,
  openOwnEdition,
  pageCount,
  plans,
  publish,
  removeEditions,
  sightOf,
  statusOf,
  writeBook,
  type Edition,
  type StoredPlan,
} from '../../../book/editions'
import { titled } from '../../../book/contents'
import { toSvg } from '../../../book/drawing'
import { formatNames, paperOf, type Sight } from '../../../book/pages'
import { lineagesOf, needRight, openFamily } from '../../../family/access'
import { members, type Family } from '../../../family/records'
import { forgetWithFamily, lostWithFamily } from '../../../family/removal'
import { samplePlan } from '../../../sample/books'
import { Tree } from '../../../family/tree'
import { fullName } from '../../../family/views'
import { people } from '../../../sample/people'
import { musicFile } from '../../sacrifice/music'
import { allEssays } from '../essay'
import { needSent } from './printOrders'

interface Favourite extends Row {
  userId: number
  editionId: number
}
const favourites = table<Favourite>('bookFavourites', () => [
  { id: 1, userId: people.chenXiaolan.id, editionId: 1 },
])
forgetRowsWithAccount(favourites)

/** Deletes editions with their files. */
function dropEditions({ db, uploads }: Pick<Call, 'db' | 'uploads'>, gone: Edition[]) {
  closePaymentsFor(db, ...gone.map(({ id }) => `edition-${id}` as const))
  db(favourites).remove(({ editionId }) => gone.some(({ id }) => id === editionId))
  removeEditions(db, gone)
  for (const { files } of gone) for (const { name } of Object.values(files)) uploads.remove(name)
}
forgetWithFamily((call, { id }) => {
  dropEditions(call, editionsOf(call.db, id))
  call.db(plans).remove(({ projectId }) => projectId === id)
})
lostWithFamily((db, { id }) => [
  editionsOf(db, id).flatMap(({ bought }) => Object.keys(bought)).length,
  '份付费谱书文件',
])

const fileNames: Record<PdfType, string> = { [PdfType.watermarked]: '标清', [PdfType.highDefinition]: '高清' }
/** The price of a page in each file, in cents. */
const pagePrice: Record<PdfType, number> = { [PdfType.watermarked]: 2, [PdfType.highDefinition]: 10 }

/** A book as a new family can make it at once: all its essays, and everybody from the first ancestors on. */
function firstPlan(call: Call, family: Family): Whole<BookPlan> {
  const clans = lineagesOf(call, family.id)
  const texts = {
    planName: family.name,
    header: family.name,
    volume: '卷一',
    // The only lineage may have it alone, since a new family is not asked for one.
    hall: family.hall || (clans.length === 1 ? clans[0]!.hall : ''),
    editor: '',
    editDate: '',
  }
  const chapters: Omit<BookChapter, 'groupId' | 'uniqueId'>[] = [
    ...allEssays(call).map(({ id, title }) => ({
      type: ChapterType.essay,
      takeGeneration: '0',
      title,
      articleId: id,
      extData: { layout: null },
    })),
    ...clans.flatMap(({ id }) => {
      const { ancestor } = new Tree(call.db(members).where(({ clanId }) => clanId === id))
      if (!ancestor) return []
      const title = `${fullName(ancestor)}派下`
      return { type: ChapterType.descendants, takeGeneration: '0', firstMemberId: ancestor.id, title }
    }),
  ]
  return samplePlan(call.db, {
    projectId: family.id,
    clanId: clans[0]?.id ?? 0,
    ...texts,
    details: chapters.map((chapter, i) => ({ ...chapter, groupId: 1, uniqueId: -1 - i })),
  })
}

/** The family's own plan; until one was stored, a whole one with the id 0. */
function planOf(call: Call): StoredPlan {
  const { family } = needRight(openFamily(call), 'projectEditBook')
  const stored = call.db(plans).find(({ projectId }) => projectId === family.id)
  const plan = stored ?? { ...firstPlan(call, family), id: 0 }
  return { ...plan, details: titled(call.db, plan) }
}

const ownTexts = ['volume', 'hall', 'editor', 'editDate'] as const
const innerTexts = ['innerTitle', 'innerVolume', 'innerHall', 'mainEditor', 'innerEditDate'] as const

function sentCover(cover: BookCover): BookCover {
  const { int, text, input } = valuesOf({ ...cover })
  const texts = ['title', ...ownTexts, ...innerTexts].filter(key => input[key] != null)
  return {
    type: int('type'),
    innerType: int('innerType'),
    showCover: int('showCover') ? 1 : 0,
    showInnerPage: int('showInnerPage') ? 1 : 0,
    ...Object.fromEntries(texts.map(key => [key, text(key)])),
  }
}

function sentChapter(chapter: Partial<BookChapter>): BookChapter {
  const { int, text } = valuesOf({ ...chapter })
  const common = {
    groupId: int('groupId'),
    uniqueId: int('uniqueId'),
    title: text('title'),
    takeGeneration: text('takeGeneration'),
  }
  if (int('type') !== ChapterType.essay)
    return { ...common, type: ChapterType.descendants, firstMemberId: int('firstMemberId') }
  const layout = chapter.extData?.layout
  const extData = { layout: layout === 0 || layout === 1 ? layout : null }
  return { ...common, type: ChapterType.essay, articleId: int('articleId'), extData }
}

/** The plan as it was sent, for the family that the call is bound to. */
function sentPlan(call: Call): Whole<BookPlan> {
  const known = planOf(call)
  const { body, text, int } = rebased(call, known, {
    planName: '谱书名称',
    header: '页眉',
    volume: '卷号',
    hall: '堂号',
    editor: '编者',
    editDate: '编修',
    // Its texts are copies of those above.
    cover: { type: '封面', innerType: '扉页', showCover: '封面', showInnerPage: '扉页' },
    // Until a plan is stored nobody has chosen its contents: they follow the family's essays and lineages.
    details: known.id ? '谱书内容' : undefined,
    formatId: '版式',
    config: '版式',
  })
  const { cover, details, config } = body as Partial<BookPlan>
  if (!text('planName').trim()) refuse('请输入谱书名称')
  if (!text('header').trim()) refuse('请输入页眉名称')
  const chapters = sentRecords<BookChapter>(details).map(sentChapter)
  if (!chapters.length) refuse('请先添加谱书内容')
  if (!cover || typeof cover !== 'object') refuse('请选择封面')
  const { format } = config ?? {}
  if (!format || !formatNames[format.formatId] || ![1, 2].includes(format.binding)) refuse('请选择版式')
  const { formatId, binding, direction, pageSize } = format
  const plan = {
    id: known.id,
    clanId: known.clanId,
    projectId: call.projectId,
    planName: text('planName'),
    header: text('header'),
    volume: text('volume'),
    hall: text('hall'),
    editor: text('editor'),
    editDate: text('editDate'),
    formatId: int('formatId'),
    config: {
      format: {
        formatId: Number(formatId),
        binding,
        direction: direction ? 1 : 0,
        pageSize: pageSize === 1 || pageSize === 2 ? pageSize : 0,
      },
    },
    cover: sentCover(cover),
    details: chapters,
  } satisfies Whole<BookPlan>
  needShortTexts(plan)
  return plan
}

const titleOf = ({ plan: { planName, volume } }: Edition) => [planName, volume].filter(Boolean).join(' ')

/** Refuses to delete an edition that somebody has paid for: once for its files, and as long as copies are still to be sent. */
function needUnsold(call: Call, edition: Edition) {
  needSent(call, `《${titleOf(edition)}》`, [edition])
  const sold = Object.entries(fileNames).filter(([type]) => edition.bought[Number(type) as PdfType])
  const files = sold.map(([, name]) => `${name}文件`).join('和')
  if (files)
    refuseOnce(
      call,
      `delete edition ${edition.id}`,
      `《${titleOf(edition)}》的${files}已付费购买，再次删除将一并删除`,
    )
}

async function row(call: Call, edition: Edition): Promise<BookRecord> {
  const { id, deleteId, plan, createTime, failure } = edition
  const { planName, header, volume, hall, editor, editDate, config } = plan
  const [width, height] = paperOf(config.format)
  return {
    id,
    deleteId,
    planName,
    header,
    volume,
    hall,
    editor,
    editDate,
    createTime,
    title: titleOf(edition),
    formatId: config.format.formatId,
    format: formatNames[config.format.formatId],
    extData: { binding: config.format.binding, width, height },
    // Counting them gathers what a sample holds.
    pageCount: await pageCount(call.db, edition),
    memberCount: edition.memberCount,
    status: statusOf(edition),
    description: failure,
    pdfStatus: isUnlocked(edition, PdfType.highDefinition) ? FileStatus.unlocked : FileStatus.forSale,
    type: 'APP',
  }
}

async function newestFirst(call: Call, test: (edition: Edition) => boolean) {
  const rows: BookRecord[] = []
  // One after the other: together they would take longer turns.
  for (const edition of call.db(editions).where(test).reverse()) rows.push(await row(call, edition))
  return rows
}

function published(call: Call, projectId: number) {
  const { family } = openFamily(call, projectId)
  return newestFirst(
    call,
    edition => edition.plan.projectId === family.id && statusOf(edition) === EditionStatus.published,
  )
}

function publishEdition(call: Call) {
  const { edition, family } = openOwnEdition(call)
  publish(edition, family.type === 2)
  return ok()
}

const typeOf = (call: Call): PdfType =>
  call.int('pdfType') === PdfType.watermarked ? PdfType.watermarked : PdfType.highDefinition

interface Purchase {
  id: number
  type: PdfType
  publish: boolean
}

onSettled<Purchase>('book-file', (db, { data }) => {
  const edition = db(editions).get(data.id)
  if (!edition) return
  edition.bought[data.type] ??= Date.now()
  if (data.publish && statusOf(edition) === EditionStatus.made) publish(edition, false)
})

export default {
  'GET /clan-print/v6/plan/default': call => ok(withOriginal(planOf(call))),
  'GET /clan-print/v6/sample/list': async call => {
    const { id } = planOf(call)
    return ok(await newestFirst(call, ({ planId }) => !!id && planId === id))
  },
  'GET /clan-print/v6/sample/publish/list': async call => ok(await published(call, call.projectId)),
  'GET /clan-print/v5/sample/list': async call => ok(await published(call, call.int('projectId'))),
  'POST /clan-print/v6/sample/create': forUsers(async call => {
    const { id: _, ...printed } = sentPlan(call)
    // A plan from which no edition can be made is refused here, before it is stored.
    const book = await writeBook(call.db, printed)
    // Others may have changed the plan while the book was written.
    const { id, ...plan } = sentPlan(call)
    const stored = call.db(plans).get(id)
    const edition = makeEdition(call.db, printed, book)
    makeFilesSoon(call, edition)
    edition.planId = stored ? Object.assign(stored, plan).id : call.db(plans).add(plan as StoredPlan).id
    return ok(edition.planId)
  }),
  'GET /clan-print/v6/sample/delete/:id': forUsers(call => {
    const found = call.db(editions).find(({ deleteId }) => deleteId === call.int('id'))
    const { edition } = openOwnEdition(call, found?.id ?? 0)
    needUnsold(call, edition)
    dropEditions(call, [edition])
    return ok()
  }),
  'GET /clan-print/v6/sample/publish/:id': forUsers(publishEdition),
  'GET /clan-print/v4/sample/publish/:id': forUsers(publishEdition),
  'GET /clan-print/v6/sample/clear/:id': forUsers(call => {
    const { edition } = openOwnEdition(call)
    if (!edition.publishAt) refuse('谱书还没有发布')
    edition.publishAt = null
    return ok()
  }),

  'GET /clan-print/v4/sample/preview': async call => {
    const opened = openEdition(call)
    const { edition } = opened
    const { planName, header, volume, hall, editor, editDate, config } = edition.plan
    const status = statusOf(edition)
    const sight = sightOf(call, opened)
    const { page: _, ...book } = await bookOf(call.db, edition, sight)
    const address = `${call.origin}/app/api/clan-print/page/${edition.keys[sight]}/`
    return ok({
      planName,
      header,
      volume,
      hall,
      editor,
      editDate,
      status,
      binding: config.format.binding,
      direction: config.format.direction,
      type: 'APP',
      ...book,
      id: edition.id,
      isFavorite: !!call
        .db(favourites)
        .find(({ userId, editionId }) => userId === call.user.id && editionId === edition.id),
      pdfPath: isUnlocked(edition, PdfType.highDefinition) ? 'high' : null,
      images:
        status > EditionStatus.making
          ? Array.from({ length: book.pageCount }, (_, n) => `${address}${n + 1}.svg`)
          : [],
    })
  },
  /** Pictures carry no token; nobody can guess the key in their address. */
  'GET /clan-print/page/:key/:page': async ({ db, text, uploads }) => {
    const key = text('key')
    const edition = db(editions).find(({ keys }) => Object.values(keys).includes(key))
    const sight = edition && (Object.keys(edition.keys) as Sight[]).find(one => edition.keys[one] === key)
    const page = Number(/^(\d{1,5})\.svg$/.exec(text('page'))?.[1])
    const book = sight && (await bookOf(db, edition, sight))
    if (!book || !(page >= 1 && page <= book.pageCount)) return new Response('not found', { status: 404 })
    return new Response(toSvg(book.page(page - 1), uploads.read), {
      headers: { 'Content-Type': 'image/svg+xml', 'Cache-Control': 'private, max-age=86400' },
    })
  },

  'GET /clan-print/v4/sample/download': forPayers(async call => {
    const { edition } = finished(openOwnEdition(call))
    await makeFiles(call, edition)
    // Another manager may have deleted it meanwhile.
    openOwnEdition(call)
    const standard = fileOf(call, edition, PdfType.watermarked)
    const high = fileOf(call, edition, PdfType.highDefinition)
    return ok({
      id: edition.id,
      planName: edition.plan.planName,
      pageCount: await pageCount(call.db, edition),
      fileType: 'PDF',
      sampleStatus: isUnlocked(edition, PdfType.watermarked) ? FileStatus.unlocked : FileStatus.forSale,
      sampleUrl: standard.url,
      sampleSize: standard.size,
      pdfStatus: isUnlocked(edition, PdfType.highDefinition) ? FileStatus.unlocked : FileStatus.forSale,
      url: high.url,
      fileSize: high.size,
      balance: call.user.balance,
    })
  }),
  'GET /clan-print/v4/sample/confirm': forPayers(async call => {
    const { edition, pages } = await openForSale(call)
    const { header, volume, hall, config } = edition.plan
    const price = pagePrice[typeOf(call)]
    return ok({
      id: edition.id,
      header,
      volume,
      hall,
      format: formatNames[config.format.formatId] ?? '',
      binding: config.format.binding,
      direction: config.format.direction,
      pageCount: pages,
      price,
      totalAmount: price * pages,
      balance: call.user.balance,
    })
  }),
  'GET /clan-print/v4/sample/payment': forUsers(async call => {
    const { edition, pages } = await openForSale(call)
    const type = typeOf(call)
    if (isUnlocked(edition, type)) refuse('文件已经解锁，无需再次购买')
    const payType = call.int('payType')
    if (payType !== PayType.wechat && payType !== PayType.apple) refuse('支付方式错误')
    return ok(
      createOrder<Purchase>(call, {
        kind: 'book-file',
        amount: pagePrice[type] * pages,
        title: `${fileNames[type]}谱书：${edition.plan.planName}`,
        // Apple's way stands for coins here.
        payType: payType === PayType.apple ? PayType.coins : payType,
        data: { id: edition.id, type, publish: call.flag('publish') },
        once: `${edition.id}-${type}`,
        thing: `edition-${edition.id}`,
      }),
    )
  }),
  'POST /clan-print/v3/sample/payment/confirm': forUsers(call => {
    confirmOrder(call)
    return ok()
  }),

  'POST /clan-print/v2/sample/favorite/:id': forUsers(call => {
    const { edition } = openEdition(call)
    const mine = (one: Favourite) => one.userId === call.user.id && one.editionId === edition.id
    if (call.db(favourites).find(mine)) call.db(favourites).remove(mine)
    else call.db(favourites).add({ userId: call.user.id, editionId: edition.id })
    return ok()
  }),
  'GET /clan-print/v3/sample/favorite/list': forUsers(async call => {
    const marks = call.db(favourites).where(({ userId }) => userId === call.user.id)
    const kept = stillOpen(marks, ({ editionId }) => openEdition(call, editionId).edition)
    const books: FavoriteBook[] = []
    for (const edition of kept.filter(one => statusOf(one) >= EditionStatus.made)) {
      const { id, header, volume, hall, editor, pageCount: pages, format }: BookRow = await row(call, edition)
      const { projectId } = edition.plan
      books.push({ id, projectId, header, volume, hall, editor, pageCount: pages, format })
    }
    return ok(books)
  }),
  /** The music of the page that shows a book. */
  'GET /music/clan_book_bg.mp3': call => giveContent(call, musicFile(1), 'wav'),
} satisfies Operations<Replies, 'GET /clan-print/page/:key/:page' | 'GET /music/clan_book_bg.mp3'>
