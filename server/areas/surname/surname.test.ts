import { beforeEach, expect, test } from 'vitest'
import { api } from '@/api'
import type { ApiReply } from '@/types/common'
import type { PedigreeNode } from '@/types/surname'
import { GUEST_ID } from '@/types/user'
import { session } from '@/utils/session'
import { data, signInAs, useLocalServer } from '../../../tests/local'
import { surnameNamed } from '../../base/surnames'
import { families } from '../../family/records'
import { people } from '../../sample/people'
import { allBooks, items } from '../../sample/surnames'
import { kind } from '../../sample/surnames/book'

const server = useLocalServer()
const as = (id: number) => signInAs(server, id)
beforeEach(() => as(GUEST_ID))

const id = (name: string) => surnameNamed(name)!.id
const page = { pageIndex: 1, pageSize: 20 }

test('both halls agree on which surnames have an explorer, also once its family is closed', async () => {
  const explorers = async () => {
    const found: string[] = []
    for (const { name } of allBooks()) {
      const old = await data(api.surname.get(name))
      const now = await data(api.surname.getV3(name))
      const has = await data(api.surname.edition(name))
      expect([!!now?.projectId, old?.isNew, !!has]).toEqual(Array(3).fill(!!old?.projectId))
      if (has) found.push(name)
    }
    return found.toSorted()
  }
  expect(allBooks().length).toBeGreaterThan(9)
  expect(await explorers()).toEqual([...'刘孔李王陈'])

  const { projectId } = await data(api.surname.member.treeHome(id('孔')))
  const { appConfig } = server.db(families).get(projectId)!
  appConfig.privacyType = 0
  expect(await explorers()).toEqual([...'刘李王陈'])
  appConfig.privacyType = 1
})

test('a surname is the one that was saved, else the one that was given, else a proposal', async () => {
  const hall = async (name?: string) => {
    const found = await data(api.surname.check(name))
    return [found?.id, found?.isDefault]
  }
  expect(await hall()).toEqual([id('陈'), true])
  expect(await hall('无此姓')).toEqual([id('陈'), true])
  expect(await hall('欧阳')).toEqual([id('欧阳'), false])

  as(people.liSiyuan.id)
  expect(await data(api.surname.getV3())).toBeNull()
  expect((await api.surname.firstName('无此姓')).msg).toBe(0)
  expect((await api.user.saveFirstName(' 林 ')).msg).toBe(1)
  expect(await hall('欧阳')).toEqual([id('林'), false])
})

test('every surname stands once, under its letter, the most frequent first', async () => {
  const groups = await data(api.surname.groupList(''))
  expect(groups.map(({ letter }) => letter).join('')).toBe('ABCDFGHJKLMNOPQRSTWXYZ')
  const names = groups.flatMap(({ list }) => list!.map(({ name }) => name))
  expect(new Set(names).size).toBe(names.length)
  expect(groups[4]!.list!.slice(0, 4).map(({ name }) => name)).toEqual([...'冯傅付范'])
  expect(await data(api.surname.check('洪'))).toMatchObject({ id: id('洪'), isDefault: false })
  expect([...'萧肖洪孔'].map(name => surnameNamed(name)!.rank)).toEqual([33, 33, 97, 100])
  // Records keep these.
  expect(['安', '陈', '钟离', '傅'].map(id)).toEqual([1, 19, 431, 432])
})

test('the famous are told in the order of their times', async () => {
  const groups = async (surname: string, type: number) =>
    (await data(api.surname.content.list({ surnameId: id(surname), type, ...page }))).list!.map(
      ({ name }) => name,
    )
  expect(await groups('陈', kind.rulers)).toEqual(['西汉', '三国', '南朝'])
  expect(await groups('孔', kind.generals)).toEqual(['春秋', '西汉', '东汉'])
  expect(await groups('林', kind.writers)).toEqual(['北宋', '近代', '现代'])
  // Likes and comments are kept by these numbers.
  expect(items.find(({ title }) => title === '陈霸先')!.id).toBe(id('陈') * 1000 + 500)
})

test('the guide proposes surnames in the order of the ranking', async () => {
  const ranks = (await data(api.surname.guide())).hotList!.map(({ orderNum }) => orderNum!)
  expect(ranks).toEqual(ranks.toSorted((a, b) => a - b))
})

test('somebody famous has the same face everywhere, and no modern daughter one of old', async () => {
  const { clanId } = await data(api.surname.member.treeHome(id('陈')))
  const relatives = async (name: string) => {
    const { list } = await data(api.clanMember.search(name, clanId, true))
    const { members } = await data(
      api.surname.member.info(list!.find(({ fullName }) => fullName === name)!.id),
    )
    return new Map(members!.map(({ fullName, photo }) => [fullName, photo]))
  }
  const above = new Map((await data(api.surname.getV3('陈')))!.members!.map(one => [one.fullName, one.photo]))
  const celebrities = new Map(
    (await data(api.surname.celebrity.list(id('陈')))).map(one => [one.name, one.photo]),
  )
  for (const name of ['陈霸先', '陈元光', '陈端生']) {
    expect(above.get(name)).toMatch(/noted-/)
    expect(celebrities.get(name)).toBe(above.get(name))
    expect((await relatives(name)).get(name)).toBe(above.get(name))
  }
  expect((await relatives('陈寅恪')).get('陈流求')).toBe('')
})

test('guests read everything, but leave nothing behind', async () => {
  const article = items[0]!.id
  const post = async (path: string) => {
    const request = new Request(`http://localhost/app/api/surname/v3/${path}`, {
      method: 'POST',
      headers: { token: session.user!.token! },
    })
    return ((await (await server.handle(request)).json()) as ApiReply).msg
  }
  for (const path of ['first-name/%E6%9E%97', `content/like/${article}`, 'content/comment/add'])
    expect(await post(path)).toBe(401)
  for (const path of ['history', 'share']) expect(await post(`content/${path}/${article}`)).toBe(1)
})

test('articles follow one another, and the place where somebody stopped is marked', async () => {
  const list = () => data(api.surname.content.list({ surnameId: id('陈'), type: 3, ...page }))
  const marked = async () =>
    (await list()).list!.flatMap(({ children }) => children!.filter(row => row.isRead).map(row => row.id))
  const ids = (await list()).list!.flatMap(({ children }) => children!.map(row => row.id))

  const chain: number[] = []
  for (let next: number | null = ids[0]!; next;)
    next = (await data(api.surname.content.get(chain[chain.push(next) - 1]!))).nextId
  expect(chain).toEqual(ids)

  await api.surname.content.history(ids[0]!)
  expect(await marked()).toEqual([])
  as(people.liSiyuan.id)
  for (const read of ids.slice(0, 2)) await api.surname.content.history(read)
  expect(await marked()).toEqual([ids[1]])
})

test('who answers a reply speaks in the same thread, and nobody likes and dislikes at once', async () => {
  const contentId = items.at(-1)!.id
  const comments = () => data(api.surname.content.commentList({ contentId, ...page }))
  const say = (details: string, parentId: number | null = null) =>
    api.surname.content.commentAdd({ contentId, details, parentId })

  as(people.zhangWei.id)
  expect(await say('好')).toMatchObject({ msg: 0, msbox: '您已被禁言' })
  as(people.liSiyuan.id)
  await say('一')
  await say('二')
  expect((await comments()).list!.map(({ details }) => details)).toEqual(['二', '一'])
  const top = (await comments()).list![1]!
  await say('答', top.id)
  await say('再答', (await comments()).list![1]!.children![0]!.id)
  const { list, stats } = await comments()
  expect([list![0]!.children, list![1]!.children?.map(({ details }) => details), stats.total]).toEqual([
    null,
    ['答', '再答'],
    4,
  ])
  expect((await data(api.surname.content.get(contentId))).commentCount).toBe(4)

  await api.surname.content.commentLike(top.id)
  expect(await data(api.surname.content.commentDislike(top.id))).toEqual({
    isLike: false,
    isDislike: true,
    likeCount: 0,
    dislikeCount: 1,
  })
})

test('a pedigree shows five generations around anybody in it, wives included, and tells them as text', async () => {
  const { clanId } = await data(api.surname.member.treeHome(id('李')))
  const find = async (name: string) => {
    const { list } = await data(api.clanMember.search(name, clanId, true))
    return list!.find(({ fullName }) => fullName === name)!.id
  }
  const window = async (name: string, location: 'top' | 'bottom' = 'top') => {
    const memberId = await find(name)
    return (await data(api.surname.member.treeList({ memberId, location, rankingType: 1 })))[0]!
  }
  const depth = ({ children }: PedigreeNode): number => 1 + Math.max(0, ...(children ?? []).map(depth))

  const root = await window('长孙皇后')
  expect([root.name, root.isAncestor, depth(root)]).toEqual(['李昞', 1, 5])
  expect((await window('李豫', 'bottom')).name).toBe('李亨')

  const part = await data(
    api.clanMember.previewList2({
      type: 0,
      index: null,
      memberId: await find('长孙皇后'),
      refresh: false,
      clanId,
    }),
  )
  expect(part.list![0]!.name).toBe('李世民')
  expect([part.list!.length, part.endIndex - part.startIndex]).toEqual([10, 9])
})
