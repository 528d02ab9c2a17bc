import type { Replies } from '@/api/find'
import type { DiscoverWork } from '@/types/find'
import { forUsers, ok, paged, refuse, type Call, type Operations } from '../../base/operations'
import { table, type Row } from '../../base/records'
import { sampleEbooks } from '../../sample/ebooks'
import { goods } from '../../sample/goods'
import { filmOf } from '../film'
import { comments } from './comments'
import { finds, lessons, type Lesson } from './samples'

/** A work as it is kept. Its place in the lists is its id. */
export interface Work
  extends
    Row,
    Pick<
      DiscoverWork,
      'title' | 'cover' | 'photos' | 'text' | 'introduction' | 'views' | 'share' | 'adType'
    > {
  /** Recommends a product or book on the discover page; the others are lessons. */
  isFind: boolean
  film?: string
  productId?: number
  bookId?: number
  /** How many people outside the sample accounts like it or keep it. */
  likedBefore: number
  keptBefore: number
  likes: number[]
  keeps: number[]
}

const goodNamed = (id?: number) => goods.find(good => good.id === id)
const bookNamed = (id?: number) => sampleEbooks.find(book => book.id === id)

const picture = (name: string) => `/images/sample/${name}.png`

/** The same for one work at every start, and different for its neighbours. */
const crowd = (id: number, most: number) => ((id * 7919) % 97) * Math.ceil(most / 97)

const crowds = (id: number) => ({
  views: 600 + crowd(id, 18_000),
  likedBefore: crowd(id + 3, 900),
  keptBefore: crowd(id + 5, 300),
  share: crowd(id + 8, 120),
  likes: [],
  keeps: [],
})

function lesson({ scene, pictures = [], productId, isSignUp, ...texts }: Lesson, i: number): Work {
  const id = i + 1
  return {
    id,
    text: '',
    isFind: false,
    film: scene,
    productId,
    ...texts,
    ...crowds(id),
    cover: picture(scene ? `photo-${scene}-tall` : pictures[0]!),
    photos: pictures.map(name => ({ path: picture(name) })),
    adType: productId ? 2 : isSignUp ? 1 : 0,
  }
}

function aboutGood(productId: number) {
  const { name: title, text, film, pictures = [], img } = goodNamed(productId)!
  return { title, text, film, productId, pictures: [...pictures, img] }
}
function aboutBook(bookId: number, pictures: string[]) {
  const { name: title, introduction: text } = bookNamed(bookId)!
  return { title, text, bookId, pictures: pictures.map(picture) }
}

function find(what: (typeof finds)[number], i: number): Work {
  const id = 1001 + i
  const { pictures, ...about } =
    typeof what === 'number' ? aboutGood(what) : aboutBook(what.book, what.pictures)
  return {
    id,
    isFind: true,
    adType: 0,
    introduction: about.text,
    ...about,
    ...crowds(id),
    cover: pictures[0]!,
    photos: pictures.map(path => ({ path })),
  }
}

export const works = table<Work>('discoverWorks', () => [...lessons.map(lesson), ...finds.map(find)])

export const workOf = ({ db, int }: Call, id = int('id')) =>
  db(works).get(id) ?? refuse('该内容不存在或已下架')

function show({ db, user, origin }: Call, work: Work): DiscoverWork {
  const { id, title, cover, photos, text, introduction, views, share, adType, film } = work
  const good = goodNamed(work.productId)
  const book = bookNamed(work.bookId)
  return {
    id,
    title,
    cover,
    photos,
    text,
    introduction,
    views,
    share,
    adType,
    isVideo: !work.isFind && !!film,
    video: film ? [filmOf(origin, film)] : [],
    videoCover: film ? cover : '',
    ...(good && { productId: good.id, productName: good.name, productImg: good.img }),
    ...(book && {
      bookId: book.id,
      bookName: `《${book.name}》`,
      bookImg: `/images/sample/ebook-${book.id}.png`,
    }),
    like: work.likedBefore + work.likes.length,
    isLike: work.likes.includes(user.id),
    collect: work.keptBefore + work.keeps.length,
    isCollect: work.keeps.includes(user.id),
    comment: db(comments).where(({ workId }) => workId === id).length,
  }
}

/** The wanted kind of lessons, from the one after `topId` on and around to the one before it. */
function lessonsFor(call: Call, test: (work: Work) => boolean = () => true) {
  const type = call.text('type')
  const all = call
    .db(works)
    .where(work => !work.isFind && test(work) && (!type || !!work.film === (type === 'video')))
  const top = call.int('topId')
  const following = [...all.filter(({ id }) => id > top), ...all.filter(({ id }) => id < top)]
  return paged(
    call,
    following.map(work => show(call, work)),
  )
}

const toggled = (users: number[], id: number) =>
  users.includes(id) ? users.filter(user => user !== id) : [...users, id]

export default {
  'GET /find/list': call => lessonsFor(call),
  'GET /find/collectList': forUsers(call => lessonsFor(call, ({ keeps }) => keeps.includes(call.user.id))),
  'GET /find/v2/list': call =>
    paged(
      call,
      call
        .db(works)
        .where(({ isFind }) => isFind)
        .map(work => show(call, work)),
    ),
  'GET /find/get/:id': call => ok(show(call, workOf(call))),
  'POST /find/like/:id': forUsers(call => {
    const work = workOf(call)
    work.likes = toggled(work.likes, call.user.id)
    return ok(show(call, work))
  }),
  'POST /find/collect/:id': forUsers(call => {
    const work = workOf(call)
    work.keeps = toggled(work.keeps, call.user.id)
    return ok(show(call, work))
  }),
  'POST /find/share/:id': call => {
    const work = workOf(call)
    work.share++
    return ok(show(call, work))
  },
} satisfies Operations<Replies>
