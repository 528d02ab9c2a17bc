import type { Replies } from '@/api/seekRoot'
import type { Whole } from '@/types/common'
import type { SeekRootForm, SeekRootPost, SeekRootReply, SeekRootRow } from '@/types/seekRoot'
import { faceOf } from '../../base/accounts'
import { forgetCommentsWithAccount, forgetRowsWithAccount, forgetWithAccount } from '../../base/closing'
import { forUsers, needVoice, ok, paged, refuse, type Call, type Operations } from '../../base/operations'
import { idsOf, table, type Database, type Row } from '../../base/records'
import { shortRegion } from '../../base/regions'
import { holdsWords } from '../../base/search'
import { typedSurname } from '../../base/surnames'
import { day, friendlyTime, stamp } from '../../base/time'
import { sentPictures } from '../../base/uploads'
import { people } from '../../sample/people'
import { rootAnswers, soughtRoots } from '../../sample/roots'
import { follows } from '../content/records'

/** The root-seeking square: posts, and what others answer on them. */

interface Post extends Omit<Whole<SeekRootForm>, 'type'>, Row {
  userId: number
  createTime: string
  shareCount: number
  /** The highest floor that it has had; numbers of deleted ones stay theirs. */
  floors: number
}

interface Reply extends Row {
  postId: number
  userId: number
  /** 1 for the note that somebody has spread the post. */
  type: 0 | 1
  /** The number of a reply to the post itself. */
  floor: number
  /** For a reply below a floor: that floor, and the reply and the user that it answers. */
  floorId: number
  parentId: number
  toUserId: number
  content: string
  createTime: string
}

/** A like of a post, or of one of its replies. */
interface Like extends Row {
  userId: number
  postId: number
  replyId: number
}

const posts = table<Post>('rootPosts', () =>
  soughtRoots.map(({ who, ago, surname, place, text, pictures = [], ...more }, i) => ({
    id: i + 1,
    userId: people[who].id,
    firstName: surname,
    name: people[who].name,
    bei: '',
    ancestor: '',
    hall: '',
    ...more,
    phone: people[who].phone,
    content: text,
    images: pictures.map(name => ({ path: `/images/${name}.png` })),
    videos: [],
    province1: '',
    city1: '',
    district1: '',
    province2: place[0],
    city2: place[1],
    district2: place[2],
    createTime: `${day(-ago)} ${10 + (i % 10)}:${20 + i}:00`,
    shareCount: i ? (i * 7) % 23 : rootAnswers.filter(([, text]) => !text).length,
    floors: i ? 0 : rootAnswers.length,
  })),
)

const replies = table<Reply>('rootReplies', () => {
  const rows: Reply[] = []
  const about = (who: keyof typeof people, content: string) => ({
    ...({ id: rows.length + 1, postId: 1, userId: people[who].id, content, type: content ? 0 : 1 } as const),
    createTime: `${day(-1)} ${stamp(new Date(2000, 0, 1, 12, rows.length * 15)).slice(11)}`,
  })
  for (const [i, [who, text, below = []]] of rootAnswers.entries()) {
    const floor: Reply = { ...about(who, text), floor: i + 1, floorId: 0, parentId: 0, toUserId: 0 }
    rows.push(floor)
    let answered = floor
    for (const [who, text] of below) {
      const { id: parentId, userId: toUserId } = answered
      rows.push((answered = { ...about(who, text), floor: 0, floorId: floor.id, parentId, toUserId }))
    }
  }
  return rows
})

const likes = table<Like>('rootLikes', () =>
  soughtRoots.flatMap((_, i) =>
    Object.values(people)
      .filter(({ id }) => id !== people.chenXiaolan.id && (id * (i + 3)) % 5 < 2)
      .map(({ id: userId }) => ({ id: i * 100 + userId, userId, postId: i + 1, replyId: 0 })),
  ),
)

/** Posts that somebody does not want to see: one, or all of one author; the other id is 0. */
const hidden = table<Row & { userId: number; postId: number; authorId: number }>('rootBlocks')

function dropPosts(db: Database, test: (post: Post) => boolean) {
  const gone = idsOf(db(posts).where(test))
  db(posts).remove(({ id }) => gone.has(id))
  const ofPost = ({ postId }: { postId: number }) => gone.has(postId)
  db(replies).remove(ofPost)
  db(likes).remove(ofPost)
  db(hidden).remove(ofPost)
}
forgetRowsWithAccount(likes, hidden)
forgetCommentsWithAccount(replies, 'floorId', 'content', (db, ids) =>
  db(likes).remove(({ replyId }) => ids.has(replyId)),
)
forgetWithAccount(({ db, user }) => {
  dropPosts(db, ({ userId }) => userId === user.id)
  db(hidden).remove(({ authorId }) => authorId === user.id)
})

/** Posts that the square counts besides those of this server. */
const EARLIER = 12_834

const openPost = ({ db, int }: Call, id = int('id')) => db(posts).get(id) ?? refuse('帖子不存在或已删除')
const openReply = ({ db, int }: Call, id = int('id')) => db(replies).get(id) ?? refuse('该回复已删除')

const likesOf = ({ db, user, signedIn }: Call, postId: number, replyId = 0) => {
  const rows = db(likes).where(row => row.postId === postId && row.replyId === replyId)
  return { likeCount: rows.length, isLike: signedIn && rows.some(row => row.userId === user.id) }
}

/** Likes or unlikes as the call says, however often it does. */
function setLike({ db, user, flag }: Call, postId: number, replyId = 0) {
  const own = (row: Like) => row.userId === user.id && row.postId === postId && row.replyId === replyId
  db(likes).remove(own)
  if (flag('value')) db(likes).add({ userId: user.id, postId, replyId })
  return ok()
}

/** Notes about who has spread the post are no answers. */
const answerCount = ({ db }: Call, postId: number) =>
  db(replies).where(row => row.postId === postId && row.type === 0).length

/** Counties that belong to no city lie below such a word in its place. */
const NO_CITY = /^(县|省直辖县|自治区直辖县)/
function placeOf({ province2, city2, district2 }: Post) {
  const city = shortRegion(NO_CITY.test(city2 ?? '') ? province2 : city2)
  const district = shortRegion(district2)
  // 长沙长沙县
  return city + (district === city ? district2 : district)
}

const titleOf = (post: Post) => `${placeOf(post)} ${post.firstName}氏寻根`.trim()

/** All that somebody may look for in a post, with places as people write them: 福建漳州, 福建省漳州市, 龙海区. */
const searched = (post: Post) => {
  const { firstName, province2, city2, district2, content, hall, bei, ancestor } = post
  const places = [province2, city2, district2]
  return [
    `${firstName}姓`,
    `${placeOf(post)}${firstName}氏寻根`,
    `${shortRegion(city2)}${firstName}氏`,
    places.join(''),
    places.map(shortRegion).join(''),
    content,
    hall,
    bei,
    ancestor,
  ]
}

function showRow(call: Call, post: Post): SeekRootRow {
  const { id, firstName, content, images, shareCount, userId } = post
  return {
    id,
    firstName,
    content,
    images,
    shareCount,
    title: titleOf(post),
    replyCount: answerCount(call, id),
    user: faceOf(call.db, userId),
    isCurrentUser: call.signedIn && userId === call.user.id,
  }
}

function show(call: Call, post: Post): SeekRootPost {
  const { floors: _, ...facts } = post
  return {
    ...facts,
    type: post.images.length ? 1 : 0,
    images: post.images.map(image => ({ ...image, url: image.url ?? image.path })),
    createTime: friendlyTime(post.createTime),
    ...faceOf(call.db, post.userId),
    ...likesOf(call, post.id),
    isFriend:
      call.signedIn &&
      !!call.db(follows).find(row => row.userId === call.user.id && row.otherId === post.userId),
    replyCount: answerCount(call, post.id),
  }
}

function showReply(call: Call, reply: Reply): SeekRootReply {
  const { id, type, floor, content, userId, parentId, toUserId } = reply
  const time = friendlyTime(reply.createTime)
  return {
    id,
    type,
    floor,
    content,
    userId,
    parentId: parentId || null,
    date: time,
    createTime: time,
    ...faceOf(call.db, userId),
    ...likesOf(call, reply.postId, id),
    ...(toUserId && { parentNickName: faceOf(call.db, toUserId).nickName }),
    childrenTotal: call.db(replies).where(row => row.floorId === id).length,
  }
}

/** The posts that the reader has not hidden, the newest first. */
function visible({ db, user, signedIn }: Call) {
  const own = signedIn ? db(hidden).where(row => row.userId === user.id) : []
  return db(posts)
    .where(post => !own.some(row => row.postId === post.id || row.authorId === post.userId))
    .sort((a, b) => b.createTime.localeCompare(a.createTime) || b.id - a.id)
}

function list(call: Call) {
  const { text } = call
  const kw = text('kw')
  const surname = typedSurname(text('firstName'))
  const rows = visible(call).filter(
    post =>
      (!surname || typedSurname(post.firstName) === surname) &&
      (!text('province') || post.province2 === text('province')) &&
      holdsWords(kw, searched(post)),
  )
  return paged(call, rows, post => showRow(call, post))
}

const lengths = {
  firstName: 20,
  bei: 50,
  name: 20,
  phone: 250,
  content: 1000,
  ancestor: 250,
  hall: 20,
  province2: 30,
  city2: 30,
  district2: 30,
}

function add(call: Call) {
  const { db, user, limited, input } = call
  needVoice(call)
  const written = Object.fromEntries(
    Object.entries(lengths).map(([name, most]) => [name, limited(name, most)]),
  ) as Record<keyof typeof lengths, string>
  written.firstName = typedSurname(written.firstName) || refuse('请输入姓氏')
  if (!written.phone) refuse('请输入手机号/微信/QQ')
  if (!written.province2) refuse('请选择祖籍地')
  const images = sentPictures(call, input.images)
  if (images.length === 2 || images.length > 3) refuse('图片只能上传1张或者3张')
  db(posts).add({
    ...written,
    images,
    videos: [],
    userId: user.id,
    createTime: stamp(),
    shareCount: 0,
    floors: 0,
    province1: '',
    city1: '',
    district1: '',
  })
  return ok()
}

/** Adds a reply to the post itself, which gets the next number there. */
function addFloor({ db, user }: Call, post: Post, type: 0 | 1, content: string) {
  const about = { postId: post.id, userId: user.id, createTime: stamp() }
  db(replies).add({ ...about, type, content, floor: ++post.floors, floorId: 0, parentId: 0, toUserId: 0 })
}

function answer(call: Call) {
  const { db, user, int, limited } = call
  needVoice(call)
  const post = openPost(call, int('seekRootId'))
  const content = limited('content', 100) || refuse('请输入回复内容')
  if (!int('parentId')) addFloor(call, post, 0, content)
  else {
    const answered = openReply(call, int('parentId'))
    if (answered.postId !== post.id) refuse('该回复已删除')
    db(replies).add({
      postId: post.id,
      userId: user.id,
      type: 0,
      floor: 0,
      content,
      createTime: stamp(),
      floorId: answered.floorId || answered.id,
      parentId: answered.id,
      toUserId: answered.userId,
    })
  }
  return ok()
}

function replyList(call: Call) {
  const { db, int } = call
  const post = openPost(call, int('seekRootId'))
  const rows = db(replies).where(
    row =>
      row.postId === post.id &&
      row.floorId === int('parentId') &&
      (!int('userId') || row.userId === int('userId')),
  )
  if (int('sort') === 1) rows.reverse()
  return paged(call, rows, reply => showReply(call, reply))
}

export default {
  'GET /seekRoot/info': call =>
    ok({
      count: EARLIER + call.db(posts).all.length,
      list: visible(call)
        .slice(0, 10)
        .map(({ id, firstName }) => ({ id, firstName })),
    }),
  'GET /seekRoot/list': list,
  'GET /seekRoot/my': forUsers(call =>
    ok(
      call
        .db(posts)
        .where(post => post.userId === call.user.id)
        .sort((a, b) => b.createTime.localeCompare(a.createTime) || b.id - a.id)
        .map(post => showRow(call, post)),
    ),
  ),
  'GET /seek-root/get/:id': call => ok(show(call, openPost(call))),
  'GET /seek-root/reply-list': replyList,

  'POST /seek-root/add': forUsers(add),
  'POST /seek-root/reply': forUsers(answer),
  'POST /seek-root/share/:id': forUsers(call => {
    const post = openPost(call)
    post.shareCount++
    addFloor(call, post, 1, '')
    return ok()
  }),
  'GET /seek-root/like': forUsers(call => setLike(call, openPost(call).id)),
  'GET /seek-root/reply-like': forUsers(call => {
    const { id, postId } = openReply(call)
    return setLike(call, postId, id)
  }),
  'POST /seek-root/delete/:id': forUsers(call => {
    const post = openPost(call)
    if (post.userId !== call.user.id) refuse('只能删除自己发布的帖子', 405)
    dropPosts(call.db, row => row === post)
    return ok()
  }),
  'POST /seek-root/reply-delete/:id': forUsers(call => {
    const { id, userId } = openReply(call)
    if (userId !== call.user.id) refuse('只能删除自己的回复', 405)
    call.db(replies).remove(row => row.id === id || row.floorId === id)
    return ok()
  }),
  'GET /seek-root/block': forUsers(call => {
    const { db, user, int } = call
    const authorId = int('shieldId')
    const postId = authorId ? 0 : openPost(call, int('seekRootId')).id
    if (authorId === user.id) refuse('不能屏蔽自己')
    if (!db(hidden).find(row => row.userId === user.id && row.postId === postId && row.authorId === authorId))
      db(hidden).add({ userId: user.id, postId, authorId })
    return ok()
  }),
} satisfies Operations<Replies>
