import type { Replies } from '@/api/surname'
import type { Whole } from '@/types/common'
import type { ContentComment, SurnameContent, SurnameContentGroup, SurnameContentRow } from '@/types/surname'
import { accounts, faceOf } from '../../base/accounts'
import { forgetCommentsWithAccount, forgetRowsWithAccount } from '../../base/closing'
import { forUsers, needVoice, ok, paged, refuse, type Call, type Operations } from '../../base/operations'
import { table, type Row } from '../../base/records'
import { shortRegion } from '../../base/regions'
import { surnames } from '../../base/surnames'
import { friendlyTime, stamp } from '../../base/time'
import { isPerson, items, markupOf, type Item } from '../../sample/surnames'
import { kind } from '../../sample/surnames/book'
import { people } from '../../sample/people'
import { addYears, yearsSince } from '../../sample/years'

interface Comment extends Row {
  contentId: number
  userId: number
  /** The comment that a reply stands under; 0 for one on the article. */
  topId: number
  details: string
  createTime: string
}

const likes = table<Row & { userId: number; contentId: number }>('surnameLikes')
const shares = table<Row & { contentId: number; count: number }>('surnameShares')
/** Where somebody stopped reading: one place for each surname and kind. */
const marks = table<Row & { userId: number; surnameId: number; kind: number; contentId: number }>(
  'surnameMarks',
)
const opinions = table<Row & { userId: number; commentId: number; likes: boolean }>('surnameOpinions')

const remarks = [
  ['小时候听爷爷讲过这一段，今天才看到完整的来龙去脉。', '我们家谱的序言里也是这么写的。'],
  ['写得清楚，也没有把传说说成定论，难得。', ''],
  ['清明回乡，正好读给孩子们听。', '我也转给家里的群了。'],
] as const

/** Under the first article of every surname somebody has spoken already. */
const comments = table<Comment>('surnameComments', () => {
  const writers = [people.chenJianguo, people.huangMeiling, people.linGuohua, people.liSiyuan]
  const rows: Comment[] = []
  const passed = yearsSince('2026-08-19 00:00')
  const say = (contentId: number, topId: number, details: string, day: number) => {
    const id = rows.length + 1
    const createTime = addYears(`2026-0${1 + (day % 8)}-1${day % 9} 19:3${day % 10}:00`, passed)
    rows.push({ id, contentId, topId, details, createTime, userId: writers[id % writers.length]!.id })
    return id
  }
  const firsts = items.filter(({ id }) => id % 1000 === 0)
  firsts.forEach(({ id }, i) =>
    remarks.forEach(([text, reply], j) => {
      const top = say(id, 0, text, i + j)
      if (reply) say(id, top, reply, i + j + 1)
    }),
  )
  return rows
})

forgetRowsWithAccount(likes, marks, opinions)
forgetCommentsWithAccount(comments, 'topId', 'details', (db, ids) =>
  db(opinions).remove(({ commentId }) => ids.has(commentId)),
)

const find = ({ int }: Call) => items.find(({ id }) => id === int('id')) ?? refuse('内容不存在或已删除')

const sameList = ({ surname, kind }: Item) =>
  items.filter(item => item.surname.id === surname.id && item.kind === kind)

const beginning = ({ sections }: Item) => sections[0]?.paragraphs.find(text => !text.startsWith('/')) ?? ''

const row = (item: Item): SurnameContentRow => ({
  id: item.id,
  title: item.title,
  // Lists show only this text of an article about a person.
  description: isPerson(item) ? `${item.title}：${item.tag}` : beginning(item),
  cover: item.cover,
})

function content(call: Call, item: Item): SurnameContent {
  const { db, user, signedIn } = call
  const { id, title, cover, sections } = item
  const list = sameList(item)
  const liked = db(likes).where(row => row.contentId === id)
  return {
    id,
    title,
    cover,
    children: sections.map((section, i) => ({
      id: i + 1,
      title: section.title,
      text: markupOf(section),
    })),
    nextId: list[list.indexOf(item) + 1]?.id ?? null,
    commentCount: db(comments).where(row => row.contentId === id).length,
    likeCount: liked.length,
    shareCount: db(shares).find(row => row.contentId === id)?.count ?? 0,
    isLike: signedIn && liked.some(row => row.userId === user.id),
  }
}

function list(call: Call) {
  const { db, user, signedIn, int, text } = call
  const surnameId = int('surnameId')
  const type = int('type')
  const query = text('query').trim()
  const mark =
    signedIn &&
    db(marks).find(row => row.userId === user.id && row.surnameId === surnameId && row.kind === type)
  const groups: Whole<SurnameContentGroup>[] = []
  for (const item of items.filter(item => item.surname.id === surnameId && item.kind === type)) {
    const shown = row(item)
    if (!`${shown.title} ${shown.description}`.includes(query)) continue
    const isRead = mark && mark.contentId === item.id
    let group = groups.find(({ name }) => name === item.group)
    if (!group) groups.push((group = { name: item.group, children: [] }))
    group.children.push({ ...shown, ...(isRead && { isRead }) })
  }
  return paged(call, groups)
}

const introductions: Record<number, [title: string, kind: number]> = {
  2: ['帝王宰相', kind.rulers],
  3: ['名将名士', kind.generals],
  4: ['文武状元', kind.laureates],
}

function single({ int }: Call) {
  const surname = surnames.find(({ id }) => id === int('surnameId')) ?? refuse('没有找到当前姓氏信息')
  const [title, type] = introductions[int('type')] ?? []
  if (!title)
    return ok({
      totem: `/images/sample/totem-${surname.id}.png`,
      text: `世系是一族人代代相承的次序。这里选录${surname.name}姓在正史与通行谱书中有载、后人常常提到的几支，年代久远处只记可考的人物，缺载的代数不作补拟。`,
    })
  const names = items
    .filter(item => item.surname.id === surname.id && item.kind === type)
    .map(item => item.title)
  const text = names.length
    ? `${surname.name}姓历代${title}，这里收录${names.slice(0, 4).join('、')}${names.length > 4 ? '等' : ''}${names.length}人。点开一人，可读其生平大略。`
    : `${surname.name}姓的${title}还在整理之中。`
  return ok({ title, text })
}

function toggle(call: Call, wants: boolean) {
  const { db, user } = call
  const comment = db(comments).get(call.int('id')) ?? refuse('该评论已删除')
  const mine = (row: { userId: number; commentId: number }) =>
    row.userId === user.id && row.commentId === comment.id
  const before = db(opinions).find(mine)
  db(opinions).remove(mine)
  if (before?.likes !== wants) db(opinions).add({ userId: user.id, commentId: comment.id, likes: wants })
  return ok(reactions(call, comment.id))
}

function reactions({ db, user, signedIn }: Call, id: number) {
  const all = db(opinions).where(row => row.commentId === id)
  const own = signedIn ? all.find(row => row.userId === user.id) : undefined
  const likeCount = all.filter(row => row.likes).length
  return {
    isLike: own?.likes === true,
    isDislike: own?.likes === false,
    likeCount,
    dislikeCount: all.length - likeCount,
  }
}

function comment(call: Call, { id, userId, details, createTime, topId }: Comment): ContentComment {
  const { db } = call
  const account = db(accounts).get(userId)
  const replies = topId ? [] : db(comments).where(row => row.topId === id)
  return {
    id,
    userId,
    details,
    createTime: friendlyTime(createTime),
    ...faceOf(db, userId),
    address: shortRegion(account?.profile.province) || null,
    children: replies.length ? replies.map(reply => comment(call, reply)) : null,
    ...reactions(call, id),
  }
}

export default {
  'GET /surname/v3/content/list': list,
  'GET /surname/v3/content/single/get': single,
  'GET /surname/v3/content/hot-list/:surnameId': ({ int }) => {
    const own = items.filter(item => item.surname.id === int('surnameId'))
    const hot = [kind.origins, kind.halls, kind.writers, kind.rules, kind.branches].flatMap(wanted =>
      own.filter(item => item.kind === wanted).slice(0, 2),
    )
    return ok(hot.map(item => ({ ...row(item), description: beginning(item) })))
  },
  'GET /surname/v3/content/get-init/:id': call => ok([content(call, find(call))]),
  'GET /surname/v3/content/get/:id': call => ok(content(call, find(call))),
  'POST /surname/v3/content/like/:id': forUsers(call => {
    const { id: contentId } = find(call)
    const { db, user } = call
    const mine = (row: { userId: number; contentId: number }) =>
      row.userId === user.id && row.contentId === contentId
    if (db(likes).find(mine)) db(likes).remove(mine)
    else db(likes).add({ userId: user.id, contentId })
    return ok()
  }),
  'POST /surname/v3/content/share/:id': call => {
    const { id: contentId } = find(call)
    const known = call.db(shares).find(row => row.contentId === contentId)
    if (known) known.count++
    else call.db(shares).add({ contentId, count: 1 })
    return ok()
  },
  'POST /surname/v3/content/history/:id': call => {
    const { id: contentId, surname, kind } = find(call)
    const { db, user, signedIn } = call
    if (!signedIn) return ok()
    const place = { userId: user.id, surnameId: surname.id, kind }
    db(marks).remove(
      row => row.userId === place.userId && row.surnameId === place.surnameId && row.kind === kind,
    )
    db(marks).add({ ...place, contentId })
    return ok()
  },

  'GET /surname/v3/content/comment/list': call => {
    const all = call.db(comments).where(row => row.contentId === call.int('contentId'))
    const tops = all
      .filter(row => !row.topId)
      .sort((a, b) => b.createTime.localeCompare(a.createTime) || b.id - a.id)
    const { list, hasNext } = paged(call, tops, row => comment(call, row)).data
    return ok({ list, hasNext, stats: { total: all.length } })
  },
  'POST /surname/v3/content/comment/add': forUsers(call => {
    const { db, user, int, limited } = call
    needVoice(call)
    const article = items.find(({ id }) => id === int('contentId')) ?? refuse('内容不存在或已删除')
    const details = limited('details', 1000) || refuse('请输入评论内容')
    const answered = int('parentId') ? db(comments).get(int('parentId')) : undefined
    if (int('parentId') && answered?.contentId !== article.id) refuse('该评论已删除')
    db(comments).add({
      contentId: article.id,
      userId: user.id,
      topId: answered ? answered.topId || answered.id : 0,
      details,
      createTime: stamp(),
    })
    return ok()
  }),
  'POST /surname/v3/content/comment/like/:id': forUsers(call => toggle(call, true)),
  'POST /surname/v3/content/comment/dislike/:id': forUsers(call => toggle(call, false)),
} satisfies Operations<Replies>
