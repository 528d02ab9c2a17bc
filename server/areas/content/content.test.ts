import { beforeEach, expect, test, vi } from 'vitest'
import { api } from '@/api'
import content from '@/api/content'
import contribution from '@/api/contribution'
import { BlockType, FeedType, type ContentItem, type DonationPledge, type FeedQuery } from '@/types/content'
import type { ProfileForm } from '@/types/user'
import { accepted } from '@/utils/reply'
import { session } from '@/utils/session'
import { signInSample, useLocalServer } from '../../../tests/local'
import { accounts, signIn } from '../../base/accounts'
import { endPlace } from '../../family/access'
import { families, places } from '../../family/records'
import { sampleMember } from '../../sample/members'
import { people } from '../../sample/people'
import { villages } from '../../sample/villages'
import { contents } from './records'

const server = useLocalServer()
const as = (id: number) => session.hold(signIn(server.db, server.db(accounts).get(id)!))
/** Has no place in any family. */
const STRANGER = people.liSiyuan.id

beforeEach(() => void signInSample(server))

const page = { pageIndex: 1, pageSize: 10 }
const feed = async (query: Omit<FeedQuery, 'pageIndex' | 'pageSize'>) =>
  (await content.list({ ...query, ...page })).data?.list ?? []

const post = (fields: Partial<ContentItem> = {}): ContentItem => ({
  contentType: 0,
  publishType: 1,
  projectId: 1,
  lastName: '',
  villageId: 0,
  content: '回家了',
  media: [],
  contentViewType: 0,
  contentSyncType: 0,
  status: 3,
  ...fields,
})

async function add(item: ContentItem) {
  const id = await content.add(item)
  if (!accepted(id)) throw new Error(id.msbox)
  return id
}

test.each([
  { type: 3, kinds: [1], query: { publishType: 1, projectId: 1 } },
  { type: 4, kinds: [0], query: { userId: 2 } },
  { type: 5, kinds: [2], query: { publishType: 1, projectId: 1 } },
  { type: 6, kinds: [3], query: { publishType: 1, projectId: 1 } },
  { type: 7, kinds: [0, 1], query: { publishType: 3, villageId: villages.gutang } },
  { type: 8, kinds: [0], query: { publishType: 2, firstName: '陈', isFeatured: true } },
  { type: 9, kinds: [1], query: { publishType: 2, firstName: '陈', isFeatured: true } },
])('a feed of type $type has something to show, and nothing else', async ({ type, kinds, query }) => {
  const found = await feed({ type, ...query })
  expect([...new Set(found.map(({ contentType }) => contentType))].sort()).toEqual(kinds)
})

test('a draft is its author’s alone, and earns no points, until it is published', async () => {
  const posted = async () => (await api.task.getList(0)).data!.find(({ name }) => /动态/.test(name))?.progress
  const draft = post({ contentType: 1, content: '家书', status: 0 })
  const id = await add(draft)
  expect(await content.draft(1)).toMatchObject({ id, content: '家书' })
  as(people.chenWenyuan.id)
  expect(accepted(await content.get(id))).toBe(false)
  expect(await content.add({ ...draft, id, status: 3 })).toMatchObject({ msg: 405 })

  signInSample(server)
  expect(await posted()).toBe(0)
  expect(await add({ ...draft, id, status: 3 })).toBe(id)
  expect(await posted()).toBe(1)
  expect(await content.draft(1)).toMatchObject({ id: 0 })
  expect((await feed({ type: 3, publishType: 1, projectId: 1 }))[0]).toMatchObject({ id, isMine: true })
})

test('a form publishes and takes offline as its button says, whatever another phone has done meanwhile', async () => {
  const id = await add(post({ contentType: 1, content: '家书' }))
  const edit = async () => (await content.getEdit(id)) as ContentItem
  const [one, other] = [await edit(), await edit()]
  await add({ ...one, status: 0 })
  await add({ ...other, content: '家书二封' })
  expect(await edit()).toMatchObject({ content: '家书二封', status: 3 })
})

test('only those who look after a family pin, delete and announce there', async () => {
  const id = await add(post())
  as(STRANGER)
  expect(await content.top(id)).toMatchObject({ msg: 405 })
  expect(await content.del(id)).toMatchObject({ msg: 405 })
  expect(await content.add(post({ contentType: 2 }))).toMatchObject({ msg: 405 })
  as(people.chenWenyuan.id)
  expect(await content.top(id)).toMatchObject({ msg: 1 })
  const [first] = (await feed({ type: 4, publishType: 1, projectId: 1 })).filter(({ isTop }) => isTop)
  expect(first).toMatchObject({ id, isManager: true, isMine: false })
  expect(await content.del(id)).toMatchObject({ msg: 1 })
  expect(accepted(await content.get(id))).toBe(false)
})

test('a closed family’s post names the family to who may not see it', async () => {
  const id = await add(post())
  const { appConfig } = server.db(families).get(1)!
  const { privacyType } = appConfig
  appConfig.privacyType = 0
  as(STRANGER)
  expect(await content.get(id)).toEqual({ msg: 0, msbox: '您无权限查看该族谱', projectId: 1 })
  appConfig.privacyType = privacyType
  expect(await content.get(id)).toMatchObject({ id })
})

test('who may see a post, and whom a reader does not want to see', async () => {
  const seen = async () => (await feed({ type: 4, userId: 2 })).map(({ content }) => content)
  await add(post({ content: '同族可见', contentViewType: 2 }))
  await add(post({ content: '只给自己', contentViewType: 3 }))
  expect(await seen()).toEqual(expect.arrayContaining(['同族可见', '只给自己']))
  as(people.chenWenyuan.id)
  expect(await seen()).toContain('同族可见')
  expect(await seen()).not.toContain('只给自己')
  as(STRANGER)
  expect(await seen()).not.toContain('同族可见')
  await content.addBlackList(2)
  expect(await seen()).toEqual([])
})

test('a family’s post may be shown in its surname’s circle too', async () => {
  const circle = async () => (await feed({ type: 8, publishType: 2, firstName: '陈' })).map(({ id }) => id)
  const shared = await add(post({ contentSyncType: 1 }))
  const own = await add(post())
  expect(await circle()).toContain(shared)
  expect(await circle()).not.toContain(own)
})

test('replies form threads, whatever the caller says about them', async () => {
  const contentId = await add(post())
  const say = async (text: string, parentId = 0, pParentId = 0) => {
    const reply = await content.reply({ contentId, toUserId: 77, content: text, parentId, pParentId })
    if (!accepted(reply)) throw new Error(reply.msbox)
    return reply
  }
  const first = await say('欢迎')
  as(people.chenWenyuan.id)
  const second = await say('同喜', first.id)
  expect(second).toMatchObject({ toUserId: 2, toNickname: '陈晓岚', pParentId: first.id, isMine: true })
  signInSample(server)
  expect(await say('谢谢', second.id)).toMatchObject({ toUserId: people.chenWenyuan.id, pParentId: first.id })
  expect(
    await content.reply({ contentId, toUserId: 0, content: ' ', parentId: 0, pParentId: 0 }),
  ).toMatchObject({
    msg: 0,
  })

  const query = { ...page, contentId, contentUserId: 2, orderBy: 1, type: 0 }
  await say('再坐坐')
  expect(await content.getReplyList({ ...query, parentId: 0 })).toMatchObject({
    list: [{ level: 2 }, { level: 1, replyCount: 2 }],
  })
  expect(await content.replyLike(second.id)).toBe(1)
  expect(await content.replyLike(second.id)).toBe(0)
  as(STRANGER)
  expect(await content.delReply(first.id)).toMatchObject({ msg: 405 })
})

test('a deleted floor takes its answers along, and its number is not given again', async () => {
  const contentId = await add(post())
  const say = async (parentId = 0) => {
    const reply = await content.reply({ contentId, toUserId: 0, content: '好', parentId, pParentId: 0 })
    if (!accepted(reply)) throw new Error(reply.msbox)
    return reply
  }
  await say()
  const second = await say()
  await say(second.id)
  expect(await content.delReply(second.id)).toMatchObject({ msg: 1 })
  expect(await content.get(contentId)).toMatchObject({ replyCount: 1 })
  expect(await say()).toMatchObject({ level: 3 })
})

test('a malformed article takes no feed down, be it sent or known already', async () => {
  const sent = {
    ...post({ contentType: 1, content: '坏文章' }),
    media: [null, { path: '/uploads/1.png', width: 'x', onload: 'alert(1)' }],
    body: [null, { type: 7 }, { type: 0, content: 5, media: {} }, { type: 1, media: 'x' }],
    donation: { leader: 5, onload: 'alert(1)' },
  }
  const id = await add(sent as unknown as ContentItem)
  const articles = () => feed({ type: 3, publishType: 1, projectId: 1 })
  expect((await articles()).find(item => item.id === id)).toMatchObject({ description: '5' })
  const saved = await content.getEdit(id)
  expect(saved).toMatchObject({
    media: [{ path: '/uploads/1.png', cover: '', width: 0, height: 0, duration: 0 }],
    body: [
      { type: 0, style: null, content: '5', media: null },
      { type: 1, style: null, content: null, media: [] },
    ],
  })
  expect(JSON.stringify(saved)).not.toContain('onload')
  expect(await content.add(post({ contentType: 4 }))).toMatchObject({ msg: 0 })

  const logged = vi.spyOn(console, 'error').mockReturnValue()
  server.db(contents).get(id)!.body = [null] as never
  const left = await articles()
  expect(left.length).toBeGreaterThan(0)
  expect(left.map(item => item.id)).not.toContain(id)
  expect(logged).toHaveBeenCalledWith(expect.stringContaining('a row is left out'))
  logged.mockRestore()
  // The tests below read the same feed.
  server.db(contents).remove(item => item.id === id)
})

test('pictures from elsewhere are taken nowhere, but stay where they are', async () => {
  const photo = 'https://elsewhere.test/1.png'
  const refused = { msg: 0, msbox: '图片地址无效，请重新上传' }
  const media = [{ path: photo, cover: '', width: 1, height: 1 }]
  const body = [{ type: 1 as const, style: null, content: null, media }]
  expect(await content.add(post({ media }))).toMatchObject(refused)
  expect(await content.add(post({ contentType: 1, body }))).toMatchObject(refused)
  const id = await add(post())
  server.db(contents).get(id)!.media = media
  expect(await content.add(post({ id, media, content: '改了字' }))).toBe(id)

  const { data: family } = await api.project.get(1)
  expect(await api.project.save({ ...family!, circleLogo: photo }, { projectId: 1 })).toMatchObject(refused)
  const { data: hall } = await api.hall.get(1)
  expect(await api.hall.saveIn({ projectId: 1 }, { ...hall!, image: photo })).toMatchObject(refused)
  const memberId = sampleMember(server.db, '陈晓辉')
  const member = { ...(await api.clanMember.editData(memberId)).data!, photo }
  const lineage = { projectId: 1, clanId: 1 }
  expect(await api.clanMember.saveIn(lineage, member, 'child')).toMatchObject(refused)
  expect(await api.clanMember.saveIn(lineage, { ...member, id: 0 }, 'child')).toMatchObject(refused)
  const profile = { nickName: '晓岚', photo } as ProfileForm
  expect(await api.user.detailSave(profile)).toMatchObject(refused)
  server.db(accounts).get(people.chenXiaolan.id)!.photo = photo
  expect(await api.user.detailSave(profile)).toMatchObject({ msg: 1 })
})

test('what was taken offline last is gone on with first', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-05-01T08:00:00') })
  try {
    const article = post({ contentType: 1, content: '旧文' })
    const id = await add(article)
    await add({ ...article, content: '新稿', status: 0 })
    vi.setSystemTime(new Date('2026-05-01T09:00:00'))
    await add({ ...article, id, status: 0 })
    expect(await content.draft(1)).toMatchObject({ id })
  } finally {
    vi.useRealTimers()
  }
})

test('within a family one goes on with a draft of its own alone, and elsewhere first with what was begun there', async () => {
  const other = server.db(families).find(({ id }) => id !== 1)!.id
  const draft = (fields: object = {}) => add(post({ contentType: 3, status: 0, ...fields }))
  const offered = () =>
    Promise.all([1, other, null].map(async id => ((await content.draft(3, id)) as ContentItem).id))
  as(STRANGER)
  const own = await draft()
  expect(await offered()).toEqual([own, 0, own])
  const open = await draft({ publishType: 2, projectId: null })
  server.db(contents).get(open)!.createTime = '2020-01-01 08:00:00'
  expect(await offered()).toEqual([own, 0, open])
})

test('a draft for a closed family that its writer has left no longer stands in place of another article', async () => {
  const { appConfig } = server.db(families).get(1)!
  as(STRANGER)
  const id = await add(post({ contentType: 1, status: 0 }))
  expect(await content.draft(1)).toMatchObject({ id })
  appConfig.privacyType = 0
  expect(await content.draft(1)).toMatchObject({ id: 0 })
  appConfig.privacyType = 1
})

test('a campaign adds up to the cent', async () => {
  const newsId = await add(post({ contentType: 3, content: '修缮祠堂' }))
  const pledge = (amount: string) => ({
    newsId,
    name: '陈建国',
    phone: '13900001001',
    remark: '',
    message: '',
    amount,
  })
  expect(await contribution.add([pledge('1.1'), pledge('1e999')])).toMatchObject({ msg: 0 })
  expect(await contribution.add([pledge('1.1'), pledge('2.2')])).toMatchObject({ msg: 1 })
  const mine = await contribution.my(newsId)
  for (const { id, amount } of mine.data ?? []) await contribution.confirm(id, String(amount))
  const campaign = (await feed({ type: 6, publishType: 1, projectId: 1 })).find(({ id }) => id === newsId)
  expect(campaign?.donation).toMatchObject({ totalPeople: 2, totalMoney: 3.3 })
  // Everybody sees who gave; the phones are for the campaign's managers.
  const donors = JSON.stringify(await content.donationList({ id: newsId, type: 0, ...page }))
  expect(donors).toContain('陈建国')
  expect(donors).not.toContain('13900001001')
})

test('nobody raises a donation to a campaign that was taken offline', async () => {
  const campaign = post({ contentType: 3, content: '重修祖坟' })
  const newsId = await add(campaign)
  as(people.linXiuying.id)
  const pledge = { newsId, name: '林秀英', phone: '13900001001', remark: '', message: '', amount: '100' }
  await contribution.add([pledge])
  const [{ id }] = (await contribution.my(newsId)).data as [DonationPledge]
  signInSample(server)
  await add({ ...campaign, id: newsId, status: 0 })
  as(people.linXiuying.id)
  expect(await contribution.append(id, '100')).toMatchObject({ msg: 0, msbox: '内容不存在或已删除' })
})

test('the merit list holds what arrived and is large enough', async () => {
  const [campaign] = await feed({ type: 6, publishType: 1, projectId: 1 })
  const merit = await content.donationList({ id: campaign!.id, type: 1, ...page })
  if (!accepted(merit)) throw new Error(merit.msbox)
  const amounts = merit.list!.map(({ confirmAmount }) => confirmAmount)
  expect(amounts).toEqual([...amounts].sort((a, b) => b - a))
  expect(Math.min(...amounts)).toBeGreaterThanOrEqual(1000)
  expect(await content.donationList({ id: campaign!.id, type: 0, ...page, pageSize: 3 })).toMatchObject({
    hasNextPage: true,
  })
})

/** Lets somebody look after the sample family for a while. */
function employ(userId: number) {
  const place = server.db(places).add({ projectId: 1, userId, role: 3 })
  return () => endPlace(server.db, place)
}

test('what speaks for a family is no longer its writer’s, once they have ceased to look after it', async () => {
  const dismiss = employ(STRANGER)
  as(STRANGER)
  const campaign = post({ contentType: 3, content: '修缮祠堂' })
  const id = await add(campaign)
  const donor = { newsId: id, name: '陈建国', phone: '13900001001', remark: '', message: '', amount: 9 }
  as(people.chenJianguo.id)
  expect(await contribution.add([donor])).toMatchObject({ msg: 1 })
  const comment = await content.reply({
    contentId: id,
    toUserId: 0,
    content: '好事',
    parentId: 0,
    pParentId: 0,
  })
  if (!accepted(comment)) throw new Error(comment.msbox)

  dismiss()
  as(STRANGER)
  expect(await content.get(id)).toMatchObject({ isMine: false })
  for (const refused of [
    content.getEdit(id),
    content.add({ ...campaign, id, status: 0 }),
    content.del(id),
    content.delReply(comment.id),
  ])
    expect(await refused).toMatchObject({ msg: 405 })
  server.db(families).get(1)!.appConfig.privacyType = 0
  expect(await content.donationList({ id, type: 0, ...page })).toMatchObject({ msg: 0 })
  server.db(families).get(1)!.appConfig.privacyType = 1
  signInSample(server)
  expect(await content.get(id)).toMatchObject({ content: '修缮祠堂', replyCount: 1 })
})

test('who has left a closed family keeps the own posts there, and hears nothing more of what others say', async () => {
  const { appConfig } = server.db(families).get(1)!
  as(STRANGER)
  const id = await add(post())
  signInSample(server)
  const talk = { contentId: id, toUserId: 0, parentId: 0, pParentId: 0 }
  await content.reply({ ...talk, content: '欢迎' })
  await content.like(id)
  as(STRANGER)
  const seen = async () => (await feed({ type: 4, userId: STRANGER })).find(item => item.id === id)
  const messages = async () => (await api.user.message(0, null, null, 1, 50)).data!.list!.length
  const before = await messages()
  expect(await seen()).toMatchObject({ likeList: [expect.any(String)], replyList: [{ content: '欢迎' }] })

  appConfig.privacyType = 0
  signInSample(server)
  await content.reply({ ...talk, content: '他走了' })
  as(STRANGER)
  expect(await seen()).toMatchObject({ content: '回家了', likeList: [], replyList: [] })
  const replies = { ...page, contentId: id, contentUserId: 0, parentId: 0, orderBy: 0, type: 0 }
  expect(await content.getReplyList(replies)).toMatchObject({ msg: 0, msbox: '您无权限查看该族谱' })
  expect(await messages()).toBe(before)
  expect(await content.del(id)).toMatchObject({ msg: 1 })
  appConfig.privacyType = 1
})

test('nobody becomes a relative of somebody whom they have added to a family of their own', async () => {
  const id = await add(post({ contentViewType: 1 }))
  const mine = server.db(families).add({ ...server.db(families).get(1)!, userId: STRANGER }).id
  const family = { projectId: mine }
  server.db(places).add({ ...family, userId: STRANGER, role: 1 })
  server.db(places).add({ ...family, userId: people.chenXiaolan.id, role: 3 })
  as(STRANGER)
  expect(accepted(await content.get(id))).toBe(false)
  server.db(places).add({ ...family, userId: people.chenXiaolan.id, role: 8 })
  expect(await content.get(id)).toMatchObject({ id })
})

test('a pinned post leads the feed of its own family alone, and is pinned no more where it goes', async () => {
  const id = await add(post({ contentSyncType: 1 }))
  await content.top(id)
  server.db(contents).get(id)!.createTime = '2020-01-01 08:00:00'
  const first = async (query: object) => (await feed({ type: 4, ...query }))[0]
  expect(await first({ publishType: 1, projectId: 1 })).toMatchObject({ id, isTop: true })
  for (const query of [{ publishType: 2, firstName: '陈' }, { userId: people.chenXiaolan.id }])
    expect(await first(query)).not.toMatchObject({ id })
  await add(post({ id, publishType: 2, projectId: null, lastName: '陈' }))
  expect(await content.get(id)).toMatchObject({ isTop: false })
})

test('a campaign is deleted with donations only by who was told of them', async () => {
  const id = await add(post({ contentType: 3, content: '修缮祠堂' }))
  const donor = { newsId: id, name: '陈建国', phone: '13900001001', remark: '', message: '', amount: 9 }
  await contribution.add([donor, donor])
  const { data: given = [] } = await contribution.my(id)
  await contribution.confirm(given![0]!.id, '9')
  expect(await content.del(id)).toMatchObject({
    msg: 0,
    msbox: '「修缮祠堂」已收到1笔捐款，再次删除将一并删除',
  })
  expect(await content.del(id)).toMatchObject({ msg: 1 })
})

test('a post from elsewhere stands in the feed of a family that its writer may see, until its managers take it out', async () => {
  const family = server.db(families).get(1)!
  const foreign = post({ publishType: 2, contentSyncType: 2, lastName: '李', content: '同宗来贺' })
  const inFamily = () => feed({ type: 4, publishType: 1, projectId: 1, key: '同宗来贺' })
  family.appConfig.privacyType = 0
  as(STRANGER)
  expect(await content.add(foreign)).toMatchObject({ msg: 405 })
  family.appConfig.privacyType = 1
  const synced = await add(foreign)
  expect(await inFamily()).toMatchObject([{ id: synced }])
  signInSample(server)
  expect(await content.del(synced)).toMatchObject({ msg: 1 })
  expect(await inFamily()).toEqual([])
  expect(await feed({ type: 4, publishType: 2, firstName: '李', key: '同宗来贺' })).toMatchObject([
    { id: synced },
  ])
})

test('a feed holds only so much of each item, and nobody loses a long text', async () => {
  expect(await content.add(post({ content: '长'.repeat(5001) }))).toMatchObject({
    msg: 0,
    msbox: '内容最多5000个字，请删减后重试',
  })
  const picture = { path: '/uploads/1.png', cover: '', width: 1, height: 1, duration: 0 }
  const whole = '𠮷'.repeat(5000)
  const postId = await add(post({ content: whole, media: Array(10).fill(picture) }))
  const paragraph = { type: BlockType.text, style: null, content: '文'.repeat(9000), media: null } as const
  const articleId = await add(post({ contentType: 1, body: [paragraph] }))

  const shown = await feed({ type: FeedType.all, publishType: 1, projectId: 1 })
  const [own, article] = [postId, articleId].map(id => shown.find(item => item.id === id))
  expect(own).toMatchObject({ content: whole, media: Array(9).fill(picture) })
  expect(article!.description).toBe('文'.repeat(200))
  expect(await content.get(articleId)).toMatchObject({ body: [paragraph] })

  const older = server.db(contents).get(postId)!
  older.content = '长'.repeat(6000)
  await add(post({ id: postId, content: older.content, contentViewType: 1 }))
  expect(older).toMatchObject({ contentViewType: 1, content: '长'.repeat(6000) })
})
