import type { Replies } from '@/api/book'
import type { Whole } from '@/types/common'
import type { EbookCatalogNode, EbookRecord, EbookRow } from '@/types/ebook'
import { forgetRowsWithAccount } from '../base/closing'
import { forUsers, ok, paged, refuse, type Call, type Operations } from '../base/operations'
import { confirmOrder, createOrder, forPayers, onSettled } from '../base/payment'
import { table, type Database, type Row } from '../base/records'
import { holdsWords } from '../base/search'
import { webPage } from '../base/webPage'
import reader from '../pages/reader.html?raw'
import { people } from '../sample/people'
import { sampleEbooks as books, type SampleEbook } from '../sample/ebooks'

/** A user's dealings with a book: bought, rated, read up to a place. */
interface Reading extends Row {
  userId: number
  bookId: number
  isBought?: boolean
  /** 1 to 10. Older records have a 0 where no star was chosen. */
  score?: number
  chapterId?: number
  position?: number
  /** When it was put on the shelf or read last; none while it is not there. */
  shelved?: number
}

const readings = table<Reading>('ebookReadings', () => {
  const userId = people.chenXiaolan.id
  return [
    { id: 1, userId, bookId: 3, shelved: 4, chapterId: 3002, position: 0 },
    { id: 2, userId, bookId: 1, shelved: 3, chapterId: 1004, position: 0, score: 10 },
    { id: 3, userId, bookId: 8, shelved: 2 },
    { id: 4, userId, bookId: 6, shelved: 1 },
  ]
})
forgetRowsWithAccount(readings)

const readingOf = (db: Database, userId: number, bookId: number) =>
  db(readings).find(row => row.userId === userId && row.bookId === bookId)

const ownReading = ({ db, user }: Pick<Call, 'db' | 'user'>, bookId: number) =>
  readingOf(db, user.id, bookId) ?? db(readings).add({ userId: user.id, bookId })

const bookNamed = (id: number) => books.find(book => book.id === id) ?? refuse('书籍不存在或已下架')

/** Ratings that a book counts besides those of this server's accounts. */
const earlier = ({ id }: SampleEbook) => ({ count: 18 + ((id * 37) % 90), total: 8.4 + ((id * 7) % 12) / 10 })

function rowOf(db: Database, book: SampleEbook): EbookRow {
  const { id, name, introduction, bookType } = book
  const scores = db(readings).where(row => row.bookId === id && !!row.score)
  const { count, total } = earlier(book)
  const scoreNumber = count + scores.length
  const sum = scores.reduce((sum, { score = 0 }) => sum + score, count * total)
  const score = Math.round((sum / scoreNumber) * 10) / 10
  return { id, name, introduction, bookType, score, scoreNumber, cover: `/images/sample/ebook-${id}.png` }
}

function recordOf({ db, user }: Call, book: SampleEbook): EbookRecord {
  const reading = readingOf(db, user.id, book.id)
  return {
    ...rowOf(db, book),
    author: book.author,
    price: book.price,
    chapterCount: book.chapters.length,
    isBuy: !!reading?.isBought,
    isShelf: !!reading?.shelved,
    isScore: !!reading?.score,
    myScore: reading?.score ?? 0,
    lastReadChapter: reading?.chapterId ?? null,
    lastReadPosition: reading?.position ?? 0,
  }
}

/** The chapters, those of a group under its name. */
function catalogOf({ id, chapters }: SampleEbook): EbookCatalogNode[] {
  const nodes: Whole<EbookCatalogNode>[] = []
  for (const { id: chapterId, name, isFree, group } of chapters) {
    const chapter = { id: chapterId, name, isFree, children: [] }
    if (!group) nodes.push(chapter)
    else if (nodes.at(-1)?.name === group) nodes.at(-1)!.children.push(chapter)
    else nodes.push({ id: id * 1000 + 900 + nodes.length, name: group, isFree: false, children: [chapter] })
  }
  return nodes
}

const KIND = 'ebook'
onSettled<number>(KIND, (db, { userId, data: bookId }) => {
  const reading = readingOf(db, userId, bookId) ?? db(readings).add({ userId, bookId })
  reading.isBought = true
  reading.shelved = Date.now()
})

export default {
  'GET /book/v2/list': call => {
    const name = call.text('name')
    return paged(
      call,
      books.filter(book => holdsWords(name, [book.name])).map(book => rowOf(call.db, book)),
    )
  },
  'GET /book/v2/get/:id': call => ok(recordOf(call, bookNamed(call.int('id')))),
  'POST /book/v2/share/:id': ({ int }) => {
    bookNamed(int('id'))
    return ok()
  },
  'GET /book/v2/chapter/list': ({ int }) => ok(catalogOf(bookNamed(int('bookId')))),
  'GET /book/v2/chapter/get': call => {
    const { id: bookId, chapters } = bookNamed(call.int('bookId'))
    const i = chapters.findIndex(({ id }) => id === call.int('id'))
    const { id, name, details, isFree } = chapters[i] ?? refuse('章节不存在')
    if (!isFree && !readingOf(call.db, call.user.id, bookId)?.isBought) refuse('请先购买当前书籍', -1)
    return ok({ id, name, details, prevId: chapters[i - 1]?.id ?? null, nextId: chapters[i + 1]?.id ?? null })
  },
  'POST /book/v2/history': forUsers(call => {
    const { chapters, id } = bookNamed(call.int('bookId'))
    const chapterId = call.int('chapterId')
    if (!chapters.some(chapter => chapter.id === chapterId)) refuse('章节不存在')
    const reading = ownReading(call, id)
    Object.assign(reading, { chapterId, position: Math.max(call.int('position'), 0) })
    if (reading.shelved) reading.shelved = Date.now()
    return ok()
  }),
  'POST /book/v2/score/add': forUsers(call => {
    const book = bookNamed(call.int('bookId'))
    const score = Math.min(call.int('fraction'), 10)
    if (score < 1) refuse('请选择评分')
    const reading = ownReading(call, book.id)
    if (reading.score) refuse('您已经评过分了')
    reading.score = score
    return ok(recordOf(call, book))
  }),

  'GET /book/v2/shelf/list': forPayers(({ db, user }) =>
    ok(
      db(readings)
        .where(({ userId, shelved }) => userId === user.id && !!shelved)
        .sort((a, b) => b.shelved! - a.shelved!)
        .map(({ bookId, chapterId }) => {
          const book = bookNamed(bookId)
          const { name, cover, bookType } = rowOf(db, book)
          const read = book.chapters.findIndex(({ id }) => id === chapterId) + 1
          const progress = Math.round((read / book.chapters.length) * 100)
          return { bookId, name, cover, bookType, author: book.author, progress, isNew: chapterId ? 0 : 1 }
        }),
    ),
  ),
  'POST /book/v2/shelf/add': forUsers(call => {
    ownReading(call, bookNamed(call.int('bookId')).id).shelved = Date.now()
    return ok()
  }),
  'POST /book/v2/shelf/delete': forUsers(call => {
    ownReading(call, bookNamed(call.int('bookId')).id).shelved = 0
    return ok()
  }),
  'POST /book/v2/shelf/batch-delete/:bookIds': forUsers(call => {
    const chosen = call
      .text('bookIds')
      .split(',')
      .map(id => bookNamed(Number(id)))
    for (const { id } of chosen) ownReading(call, id).shelved = 0
    return ok()
  }),

  'POST /book/v2/order/create': forUsers(call => {
    const { id, name, price } = bookNamed(call.int('bookId'))
    if (!price) refuse('这本书可以免费阅读')
    if (readingOf(call.db, call.user.id, id)?.isBought) refuse('您已购买这本书')
    const title = `电子书：${name}`
    const payType = call.int('payType')
    const amount = Math.round(price * 100)
    return ok(
      createOrder(call, { kind: KIND, amount, title, payType, data: id, once: `${call.user.id}-${id}` }),
    )
  }),
  'POST /book/v2/order/confirm': forUsers(call => {
    confirmOrder(call)
    return ok()
  }),

  /** Reads e-books that the web reader shows. */
  'GET /reader/': () => webPage('阅读', reader),
} satisfies Operations<Replies, 'GET /reader/'>
