/*
 * Exercises the discover page through the client's api against a local server: feeds, likes and
 * favourites, comments, and course sign-ups. The sample user is signed in before each test, and
 * `as` changes the session to another account midway. The expectations lean on the sample data:
 * lesson 2 has no comments there, so the three written here are all that is counted.
 */
import { beforeEach, expect, test } from 'vitest'
import { api } from '@/api'
import type { WorkQuery } from '@/types/find'
import { GUEST_ID } from '@/types/user'
import { dataOf } from '@/utils/reply'
import { session } from '@/utils/session'
import { signInSample, useLocalServer } from '../../../tests/local'
import { accounts, signIn } from '../../base/accounts'
import { people } from '../../sample/people'

const server = useLocalServer()
const as = (id: number) => session.hold(signIn(server.db, server.db(accounts).get(id)!))
// The void matters: Vitest would take a function returned from beforeEach as clean-up.
beforeEach(() => void signInSample(server))

const idsOf = async (query: Partial<WorkQuery>) =>
  dataOf(await api.find.list({ pageIndex: 1, pageSize: 50, ...query })).list!.map(({ id }) => id)

test('a feed goes on after the opened work and comes round to those before it', async () => {
  const videos = await idsOf({ type: 'video' })
  const [first, second, third, ...rest] = videos
  // With the sample videos 1, 3, 4, 6, 8, 10, 11 and 13 and topId 3, the feed runs from 4 to 13
  // and ends with 1.
  expect(await idsOf({ type: 'video', topId: second })).toEqual([third, ...rest, first])
  const pictures = await idsOf({ type: 'image' })
  // Videos and pictures together make up the whole list, with no lesson missing or named twice.
  expect([...videos, ...pictures].sort((a, b) => a - b)).toEqual(await idsOf({}))
})

test('likes and favourites are everybody’s own; guests only look and share', async () => {
  const before = dataOf(await api.find.get(1))
  expect(dataOf(await api.find.like(1))).toMatchObject({ isLike: true, like: before.like + 1 })
  await api.find.collect(1)
  const kept = await api.find.collectList({ pageIndex: 1, pageSize: 14 })
  expect(dataOf(kept).list).toMatchObject([{ id: 1, isCollect: true }])

  as(people.linGuohua.id)
  expect(dataOf(await api.find.get(1))).toMatchObject({ isLike: false, like: before.like + 1 })
  as(GUEST_ID)
  expect(dataOf(await api.find.share(1)).share).toBe(before.share + 1)
  expect(dataOf(await api.find.v2.list({ pageIndex: 1, pageSize: 10 })).hasNext).toBe(true)
  expect(dataOf(await api.find.get(1)).isLike).toBe(false)
})

test('answers stand below the first comment; who dislikes one no longer likes it', async () => {
  const say = (content: string, parentId: number | null) =>
    api.findComment.add({ findId: 2, content, parentId })
  await say('学会了', null)
  const read = async () => dataOf(await api.findComment.getList(2))
  // Adding returns no id, so it is read back from the list.
  const first = (await read()).comments![0]!
  await say('不客气', first.id)
  // An answer to an answer joins the same list as the first answer rather than going a level
  // deeper.
  await say('谢谢', (await read()).comments![0]!.children![0]!.id)
  expect(await say(' ', null)).toMatchObject({ msg: 0 })
  expect(await read()).toMatchObject({ total: 3, comments: [{ children: [{}, {}] }] })
  expect(dataOf(await api.find.get(2)).comment).toBe(3)

  const votes = []
  // A like, a dislike that replaces it, and the same dislike again, which withdraws it.
  for (const type of [0, 1, 1] as const) {
    await api.findComment.like({ commentId: first.id, type })
    const { likeType, zan, cai } = (await read()).comments![0]!
    votes.push([likeType, zan, cai])
  }
  expect(votes).toEqual([
    [0, 1, 0],
    [1, 0, 1],
    [null, 0, 0],
  ])
})

test('nobody can be recognised among those who signed up', async () => {
  const form = {
    name: '欧阳修远',
    phone: '16612345678',
    province: '福建省',
    city: '漳州市',
    district: '龙海区',
  }
  expect(await api.find.order.edit({ ...form, phone: '12612345678' })).toMatchObject({ msg: 0 })
  expect(await api.find.order.edit(form)).toMatchObject({ msg: 1 })
  const { list } = dataOf(await api.find.order.list({ pageIndex: 1, pageSize: 20 }))
  // The 24 sample applicants and the new one make 25, so the first page is full.
  expect(list).toHaveLength(20)
  expect(list![0]).toMatchObject({ name: '欧**', phone: '166****5678' })
})
