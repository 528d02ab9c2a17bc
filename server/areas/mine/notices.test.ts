import { EventEmitter } from 'node:events'
import { beforeEach, expect, test, vi } from 'vitest'
import type { WebSocket } from 'ws'
import clanMember from '@/api/clanMember'
import content from '@/api/content'
import contribution from '@/api/contribution'
import mall from '@/api/mall'
import user from '@/api/user'
import type { ContentItem, DonationPledge } from '@/types/content'
import { MessageType } from '@/types/message'
import { accepted } from '@/utils/reply'
import { session } from '@/utils/session'
import { signInSample, useLocalServer } from '../../../tests/local'
import { accounts, signIn } from '../../base/accounts'
import { notify } from '../../base/notify'
import { join } from '../../family/access'
import { corrections, members } from '../../family/records'
import { people } from '../../sample/people'
import { contents, pledges } from '../content/records'

const server = useLocalServer()
const { chenWenyuan, chenXiaolan, linGuohua, liSiyuan, zhangWei } = people
const as = ({ id }: { id: number }) => session.hold(signIn(server.db, server.db(accounts).get(id)!))

beforeEach(() => void signInSample(server))

const post = (text: string) =>
  content.add({
    id: 0,
    contentType: 0,
    publishType: 2,
    lastName: '陈',
    villageId: 0,
    content: text,
    media: [],
    contentViewType: 0,
    contentSyncType: 0,
    status: 3,
  })
const list = async (type: number) => (await user.message(type, null, null, 1, 100)).data!.list
const unread = async () => {
  const { data } = await user.messageCount()
  return Object.fromEntries(data!.filter(entry => entry.unread).map(entry => [entry.type, entry.unread]))
}

test('unread messages are counted in the order of their kinds', async () => {
  const { data } = await user.messageCount()
  expect(data!.map(({ type }) => type)).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 9, 10])
})

test('the sample user has news', async () => {
  // The latest answers to her posts are comments in some seasons, and likes in others.
  const kinds = Object.keys(await unread()).map(Number)
  expect(kinds).toContain(MessageType.system)
  expect(kinds.some(kind => kind === MessageType.comment || kind === MessageType.like)).toBe(true)
  expect((await list(0))!.length).toBeGreaterThan(15)
})

test('what others do with a post reaches its author once, and is new until it was read', async () => {
  as(liSiyuan)
  const id = await post('寻找槟城的亲人')
  if (!accepted(id)) throw new Error(id.msbox)
  const comment = { contentId: id, toUserId: 0, parentId: 0, pParentId: 0 }
  await content.like(id)
  await content.reply({ ...comment, content: '自己说的' })

  as(chenWenyuan)
  for (let i = 0; i < 3; i++) await content.like(id)
  await content.follow(liSiyuan.id)
  await content.reply({ ...comment, content: '我认识一位' })
  as(liSiyuan)
  expect(await unread()).toEqual({ 6: 1, 8: 1, 9: 1 })
  expect(await list(0)).toMatchObject([
    { type: 6, content: '我认识一位', bill: id, operate: { nickName: '陈文渊' } },
    { type: 8 },
    { type: 9, contents: { title: '寻找槟城的亲人', type: 0 } },
  ])
  // Likes have a list of their own.
  expect(await unread()).toEqual({ 9: 1 })
  await content.del(id)
  expect(await list(9)).toMatchObject([{ contents: null }])
  expect(await unread()).toEqual({})
})

test('what somebody takes back, or takes offline, can be read in no message', async () => {
  const id = await post('寻找槟城的亲人')
  if (!accepted(id)) throw new Error(id.msbox)
  const say = async (text: string, parentId = 0) => {
    const reply = await content.reply({ contentId: id, toUserId: 0, parentId, pParentId: 0, content: text })
    if (!accepted(reply)) throw new Error(reply.msbox)
    return reply.id
  }
  const said = async () => (await list(6))!.filter(({ bill }) => bill === id)
  as(chenWenyuan)
  const first = await say('我认识一位')
  await content.like(id)
  as(liSiyuan)
  await say('请联系我', first)
  as(chenWenyuan)
  expect(await said()).toMatchObject([{ content: '请联系我', contents: { title: '寻找槟城的亲人' } }])
  await content.like(id)
  as(chenXiaolan)
  expect((await list(9))!.filter(({ bill }) => bill === id)).toEqual([])
  const edited = (await content.getEdit(id)) as ContentItem
  await content.add({ ...edited, content: '稿子', status: 0 })
  as(chenWenyuan)
  expect(await said()).toMatchObject([{ contents: null }])

  as(chenXiaolan)
  await content.add({ ...edited, status: 3 })
  expect(await said()).toHaveLength(2)
  await content.delReply(first)
  expect(await said()).toEqual([])
  as(chenWenyuan)
  expect(await said()).toEqual([])
})

test('a system message is on its own page, beside nothing that others did', async () => {
  notify(server.db, chenXiaolan.id, { type: 1, title: '续期', content: '存储空间已续期' })
  const [first, ...others] = (await list(-1))!
  expect(first).toMatchObject({ title: '续期', operate: null })
  expect(others.every(({ type }) => type === 1)).toBe(true)
})

test('a family’s creator reads what relatives have corrected there also while she goes by another family', async () => {
  const found = {
    title: '陈建国提交了纠错',
    page: expect.stringContaining('/clan/admin/correction-details?id='),
  }
  expect(await unread()).toHaveProperty('10')
  await user.bindChange(2)
  expect(await unread()).not.toHaveProperty('10')
  expect(await list(0)).toContainEqual(expect.objectContaining({ type: MessageType.system, ...found }))
  expect(await unread()).not.toHaveProperty('1')
  await user.bindChange(1)
  expect(await list(MessageType.correction)).toContainEqual(expect.objectContaining({ status: 1, ...found }))
})

test('a family’s creator reads what became of his corrections in another family, which his tab leaves out', async () => {
  const member = server.db(members).find(({ clanId, status, isWife }) => clanId === 1 && !status && !isWife)!
  const correct = async (job: string) => {
    as(linGuohua)
    const record = (await clanMember.editData(member.id)).data!
    const sent = {
      ...record,
      id: 0,
      memberId: member.id,
      memberStatus: 0 as const,
      status: 0 as const,
      content: '',
    }
    expect(await clanMember.saveCorrection({ ...sent, job })).toMatchObject({ msg: 1 })
    as(chenXiaolan)
    return server.db(corrections).all.at(-1)!.id
  }
  await clanMember.correctionReject(await correct('教师'), '请附上依据')
  const accepted = await correct('医生')
  const { input } = (await clanMember.correctionDetail(accepted)).data!
  await clanMember.correctionAccept(accepted, '属实')
  expect(await clanMember.save(input, 'child')).toMatchObject({ msg: 1 })
  as(linGuohua)
  expect(await list(MessageType.correction)).toEqual([])
  expect((await list(0))!.slice(0, 2)).toMatchObject([
    { title: '纠正已通过', content: expect.stringContaining('属实') },
    { title: '纠正已拒绝', content: expect.stringContaining('请附上依据') },
  ])

  // Where he goes by the other family, his tab has them, and what he was told is no news. What is, he is told on his way back.
  join(server.db, linGuohua.id, 1)
  await user.bindChange(1)
  expect(await unread()).not.toHaveProperty('10')
  await clanMember.correctionReject(await correct('律师'), '已有记载')
  as(linGuohua)
  expect(await unread()).toMatchObject({ 10: 1 })
  await user.bindChange(2)
  expect(await unread()).toEqual({ 1: 1 })
  expect(await list(0)).toMatchObject({
    0: { title: '纠正已拒绝', content: expect.stringContaining('已有记载') },
  })
})

test('a muted user reads, and keeps drafts, but is heard by nobody', async () => {
  as(zhangWei)
  expect(await user.isPublishLock(zhangWei.id)).toMatchObject({ data: true })
  expect(await post('广告')).toMatchObject({ msg: 0, msbox: '您已被禁言' })
  const comment = { contentId: 1, toUserId: 0, parentId: 0, pParentId: 0, content: '广告' }
  expect(await content.reply(comment)).toMatchObject({ msg: 0 })
  const { id: newsId } = server.db(contents).find(({ contentType }) => contentType === 3)!
  const pledge = { newsId, name: '广告', phone: '13800000000', message: '', amount: 1 } as DonationPledge
  expect(await contribution.add([pledge])).toMatchObject({ msg: 0, msbox: '您已被禁言' })
  const { id } = server.db(pledges).add({ ...pledge, userId: zhangWei.id })
  expect(await contribution.append(id, 1, '广告')).toMatchObject({ msg: 0, msbox: '您已被禁言' })
  expect(await contribution.append(id, 1, '')).toMatchObject({ msg: 1 })
  const words = { orderItemId: 1, score: 5, content: '广告', imgs: [] }
  expect(await mall.comment.productCommentAdd(words)).toMatchObject({ msg: 0, msbox: '您已被禁言' })
  const socket = Object.assign(new EventEmitter(), { send: vi.fn(), close: vi.fn() })
  server.connect(socket as unknown as WebSocket, session.user!.token)
  const letter = {
    type: 1,
    target: 'send',
    arguments: [{ to: liSiyuan.id, body: '广告' }],
    invocationId: '1',
  }
  socket.emit('message', JSON.stringify(letter))
  expect(socket.send).toHaveBeenLastCalledWith(expect.stringContaining('"error":"muted"'))
  socket.emit('close')
  as(chenXiaolan)
  expect(await user.isPublishLock(chenXiaolan.id)).toMatchObject({ data: false })
})
