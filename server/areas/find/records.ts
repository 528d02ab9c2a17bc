/*
 * Defines the works of the discover page and their comments, and fills both tables from the short
 * lists in the samples. Lessons get ids from 1 and recommendations from 1001, so the two kinds
 * share one table without clashing. Each work keeps made-up starting counts beside the ids of the
 * accounts that like or keep it, and the number shown is the sum of both. A single work is reached
 * through `openWork`, which refuses an unknown id.
 */
import type { DiscoverWork, WorkComment } from '@/types/find'
import { forgetCommentsWithAccount, forgetIdsWithAccount } from '../../base/closing'
import { refuse, type Call } from '../../base/operations'
import { table, type Row } from '../../base/records'
import { sampleEbooks } from '../../sample/ebooks'
import { goods } from '../../sample/goods'
import { people } from '../../sample/people'
import { addYears, yearsSince } from '../../sample/years'
import { finds, lessons, spoken, type Lesson } from './samples'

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

export const goodNamed = (id?: number) => goods.find(good => good.id === id)
export const bookNamed = (id?: number) => sampleEbooks.find(book => book.id === id)

const picture = (name: string) => `/images/sample/${name}.png`

/** A made-up count: the same for one work at every start, and different for its neighbours. */
const crowd = (id: number, most: number) => ((id * 7919) % 97) * Math.ceil(most / 97)

/**
 * The offsets give each count of a work its own factor. Work 1 has 600 + 62 × 186 = 12132 views
 * and 54 × 10 = 540 earlier likes.
 */
const crowds = (id: number) => ({
  views: 600 + crowd(id, 18_000),
  likedBefore: crowd(id + 3, 900),
  keptBefore: crowd(id + 5, 300),
  share: crowd(id + 8, 120),
  likes: [],
  keeps: [],
})

/**
 * A product wins over the sign-up: adType is 2 with a product, 1 with the sign-up alone, else 0.
 * The cover comes from the scene or else the first picture, so a lesson needs one of them.
 */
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

/**
 * The good's own image goes last, so it becomes the cover only when there are no other pictures.
 * Its paths are used as they stand, unlike a book's, which `picture` completes.
 */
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

export interface Comment extends Row, Pick<WorkComment, 'userId' | 'parentId' | 'content' | 'createTime'> {
  workId: number
  /** The users who like it, and those who do not. */
  likes: number[]
  dislikes: number[]
}

export const comments = table<Comment>('workComments', () => {
  // The date is just after the latest sample comment, and every time is moved by the same number
  // of years.
  const passed = yearsSince('2026-04-03 13:11')
  // Ids follow the order of the list, so a parentId of 3 means the third entry. The likes are
  // fixed by arithmetic: on the first comment, user id 7 passes (35 % 7 = 0) and 8 does not (40 %
  // 7 = 5).
  return spoken.map(([workId, who, content, createTime, parentId = null], i) => ({
    id: i + 1,
    workId,
    parentId,
    content,
    createTime: addYears(createTime, passed),
    userId: people[who].id,
    likes: Object.values(people)
      .map(({ id }) => id)
      .filter(id => id > 4 && (id * 5 + i) % 7 < 2),
    dislikes: [],
  }))
})

// These fields hold account ids; a new list of that kind has to be named here too.
forgetIdsWithAccount(works, 'likes', 'keeps')
forgetIdsWithAccount(comments, 'likes', 'dislikes')
forgetCommentsWithAccount(comments, 'parentId', 'content')

/**
 * Routes that carry the work's id under another name pass it themselves.
 */
export const openWork = ({ db, int }: Call, id = int('id')) =>
  db(works).get(id) ?? refuse('该内容不存在或已下架')
