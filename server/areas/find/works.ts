import type { Replies } from '@/api/find'
import type { DiscoverWork } from '@/types/find'
import { forUsers, ok, paged, refuse, type Call, type Operations } from '../../base/operations'
import { table, type Row } from '../../base/records'
import { filmPath } from '../film'
import { comments } from './comments'
import { finds, lessons } from './samples'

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
  film?: { name: string; duration: number }
  product?: { id: number; name: string; img: string }
  book?: { id: number; name: string; img: string }
  /** How many people outside the sample accounts like it or keep it. */
  likedBefore: number
  keptBefore: number
  likes: number[]
  keeps: number[]
}

const picture = (name: string | number) => `/images/sample/${name}.png`
const good = (name: string | number) => picture(`goods-${name}`)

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

export const works = table<Work>('works', () => [
  ...lessons.map((lesson, i): Work => {
    const { title, introduction, scene, duration = 0, pictures = [], product, isSignUp } = lesson
    const id = i + 1
    return {
      ...{ id, title, introduction, text: '', isFind: false, ...crowds(id) },
      cover: picture(scene ? `photo-${scene}-tall` : pictures[0]!),
      photos: pictures.map(name => ({ path: picture(name) })),
      film: scene ? { name: scene, duration } : undefined,
      product: product && { id: product[0], name: product[1], img: good(product[0]) },
      adType: product ? 2 : isSignUp ? 1 : 0,
    }
  }),
  ...finds.map(({ productId, bookId, name, pictures, film, text }, i): Work => {
    const id = 1001 + i
    const photos = pictures.map(good)
    const [cover = ''] = photos
    const about = { name, img: productId ? good(productId) : cover }
    return {
      ...{ id, title: name, introduction: text, text, isFind: true, adType: 0, ...crowds(id) },
      cover,
      photos: photos.map(path => ({ path })),
      film: film ? { name: film, duration: film === 'incense' ? 12 : 9 } : undefined,
      product: productId ? { ...about, id: productId } : undefined,
      book: bookId ? { ...about, id: bookId } : undefined,
    }
  }),
])

export const workOf = ({ db, int }: Call, id = int('id')) =>
  db(works).get(id) ?? refuse('该内容不存在或已下架')

function show({ db, user, origin }: Call, work: Work): DiscoverWork {
  const { id, title, cover, photos, text, introduction, views, share, adType, film, product, book } = work
  return {
    ...{ id, title, cover, photos, text, introduction, views, share, adType },
    isVideo: !work.isFind && !!film,
    video: film ? [{ path: origin + filmPath(film.name), duration: film.duration }] : [],
    videoCover: film ? cover : '',
    ...(product && { productId: product.id, productName: product.name, productImg: product.img }),
    ...(book && { bookId: book.id, bookName: book.name, bookImg: book.img }),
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
