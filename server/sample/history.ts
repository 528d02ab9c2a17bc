/*
 * Gives the sample a past, in two seeds that each run once. One turns replies and likes on one
 * account's posts into notices, and the other writes log entries for members of the first lineage.
 * Both read records that the tables already hold.
 */
import { contents, likes, replies } from '../areas/content'
import { notify } from '../base/notify'
import { seedOnce } from '../base/records'
import { stamp } from '../base/time'
import { operationLog } from '../family/log'
import { families, members } from '../family/records'
import { Tree } from '../family/tree'
import { fullName } from '../family/views'
import { people } from './people'

const COMMENT = 6
const LIKE = 9
const DAY = 24 * 60 * 60 * 1000

seedOnce('notices: answers to posts', db => {
  const author = people.chenXiaolan.id
  // Serves twice: it dates the likes, and its keys tell which posts are the author's.
  const times = new Map(
    db(contents)
      .where(({ userId }) => userId === author)
      .map(({ id, createTime }) => [id, createTime]),
  )
  const comments = db(replies).all.map(({ userId, contentId, content, createTime }) => ({
    type: COMMENT,
    operateId: userId,
    bill: contentId,
    content,
    createTime,
  }))
  const ofPosts = db(likes).where(({ replyId }) => !replyId)
  // A like takes the time of its post.
  const praise = ofPosts.map(({ userId, contentId }) => ({
    type: LIKE,
    operateId: userId,
    bill: contentId,
    createTime: times.get(contentId) ?? '',
  }))
  const told = [...comments, ...praise].filter(({ bill }) => times.has(bill))
  // Oldest first, so that the last five, left unread below, are the newest.
  told.sort((a, b) => a.createTime.localeCompare(b.createTime))
  const all = told.map(one => notify(db, author, one))
  // The latest are still new.
  for (const notice of all.slice(0, -5)) if (notice) notice.isRead = true
  // Sent after the marking, so it stays unread as well.
  notify(db, author, {
    type: 1,
    title: '欢迎使用Qarvel',
    content: '您的家族“颍川陈氏族谱”已经开修。长按族员可以添加配偶和子女。',
  })
})

/** The living were written down lately, each by whoever looks after the branch. */
seedOnce('log: the sample family is compiled', db => {
  const family = db(families).get(1)
  if (!family) return
  const tree = new Tree(db(members).where(({ clanId }) => clanId === 1))
  const editors = [people.chenXiaolan, people.chenWenyuan, people.chenZhiming]
  const branches = tree.houses.map(({ id }) => tree.branch(id))
  const living = tree.members.filter(({ status, isWife }) => !status && !isWife).slice(-60)
  living.forEach((member, i) => {
    // Houses and editors are matched by position. Somebody in no house gives -1, which finds no
    // editor and falls back to the first.
    const branch = branches.findIndex(ids => ids.has(member.id))
    const editor = editors[branch] ?? people.chenXiaolan
    // With 60 people the first entry lies 49.8 days back and the last 0.83.
    const createTime = stamp(new Date(Date.now() - (living.length - i) * 0.83 * DAY))
    db(operationLog).add({
      projectId: family.id,
      userId: editor.id,
      title: i % 4 ? '编辑族员' : '新增族员',
      content: fullName(member),
      isTeam: editor === people.chenZhiming,
      createTime,
    })
    // Times rise through the loop, so the latest day remains.
    family.editDate = createTime.slice(0, 10)
  })
})
