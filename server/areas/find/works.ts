/*
 * Lists the lessons and recommendations and records what readers do with them. Both lists and each
 * single reply pass through `show`, which joins the stored work with its product or book, its film
 * and the counts as the present user sees them. Likes and favourites need a user and switch on and
 * off; sharing is open to guests and only counts up. Changes are made on the stored record itself,
 * so the reply already shows them.
 */
import type { Replies } from '@/api/find'
import type { DiscoverWork } from '@/types/find'
import { forUsers, ok, paged, type Call, type Operations } from '../../base/operations'
import { filmOf } from '../film'
import { bookNamed, comments, goodNamed, openWork, works, type Work } from './records'

/**
 * isVideo is true for lessons only; a recommendation with a film still carries it in `video`.
 */
function show({ db, user, origin }: Call, work: Work): DiscoverWork {
  const { id, title, cover, photos, text, introduction, views, share, adType, film } = work
  // A work without a productId finds no good, and then the product fields are left out of the
  // reply; the same goes for the book.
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
  // Any type other than video asks for the lessons without a film; an empty one asks for both
  // kinds.
  const type = call.text('type')
  const all = call
    .db(works)
    .where(work => !work.isFind && test(work) && (!type || !!work.film === (type === 'video')))
  const top = call.int('topId')
  // The opened work itself is left out. With ids 1, 3, 4, 6 and topId 3 this gives 4, 6, 1; with 0
  // the list stays as it was.
  const following = [...all.filter(({ id }) => id > top), ...all.filter(({ id }) => id < top)]
  return paged(
    call,
    following.map(work => show(call, work)),
  )
}

/**
 * Makes a new list and leaves the old one alone, so the caller has to store the result: [4, 7]
 * with 7 gives [4], and with 7 again [4, 7].
 */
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
  'GET /find/get/:id': call => ok(show(call, openWork(call))),
  'POST /find/like/:id': forUsers(call => {
    const work = openWork(call)
    work.likes = toggled(work.likes, call.user.id)
    return ok(show(call, work))
  }),
  'POST /find/collect/:id': forUsers(call => {
    const work = openWork(call)
    work.keeps = toggled(work.keeps, call.user.id)
    return ok(show(call, work))
  }),
  'POST /find/share/:id': call => {
    const work = openWork(call)
    // Nobody is remembered here, so sharing twice counts twice.
    work.share++
    return ok(show(call, work))
  },
} satisfies Operations<Replies>
