import { beforeEach, expect, test } from 'vitest'
import { api } from '@/api'
import type { SeekRootForm } from '@/types/seekRoot'
import { data, signInAs, signInSample, useLocalServer } from '../../../tests/local'
import { people } from '../../sample/people'

const server = useLocalServer()
const as = ({ id }: { id: number }) => signInAs(server, id)
beforeEach(() => void signInSample(server))

const page = { pageIndex: 1, pageSize: 12 }
const posts = async (query = {}) => (await data(api.seekRoot.getList({ ...page, ...query }))).list

const form = (change: Partial<SeekRootForm> = {}): SeekRootForm => ({
  type: 0,
  firstName: '欧阳',
  phone: '13900001010',
  name: '',
  ancestor: '',
  bei: '',
  content: '寻亲',
  images: [],
  videos: [],
  province1: '',
  city1: '',
  district1: '',
  province2: '江西省',
  city2: '吉安市',
  district2: '永丰县',
  ...change,
})

async function publish() {
  await data(api.seekRoot.add(form()))
  return (await posts())![0]!.id
}
const floors = async (id: number, parentId: number | null = null) =>
  (await data(api.seekRoot.replyList(id, null, parentId, 0, 1, 1000))).list
const say = (seekRootId: number, content: string, parentId: number | null = null) =>
  data(api.seekRoot.reply({ seekRootId, parentId, content }))

test('floors keep their numbers, and all that answers one stands below it', async () => {
  const id = await publish()
  await say(id, '一楼')
  await data(api.seekRoot.share(id))
  await say(id, '三楼')
  const [first, boost, third] = (await floors(id))!
  expect([first, boost, third]).toMatchObject([{ floor: 1 }, { floor: 2, type: 1 }, { floor: 3 }])

  as(people.chenWenyuan)
  await say(id, '答一楼', first!.id)
  const [answer] = (await floors(id, first!.id))!
  await say(id, '再答', answer!.id)
  expect(await floors(id, first!.id)).toMatchObject([
    { content: '答一楼', parentId: first!.id },
    { content: '再答', parentId: answer!.id, parentNickName: '陈文渊' },
  ])
  expect((await floors(id))![0]).toMatchObject({ childrenTotal: 2 })
  expect(await data(api.seekRoot.get(id))).toMatchObject({ replyCount: 4, shareCount: 1 })

  expect(await api.seekRoot.replyDelete(third!.id)).toMatchObject({ msg: 405 })
  signInSample(server)
  await data(api.seekRoot.replyDelete(third!.id))
  await data(api.seekRoot.replyDelete(first!.id))
  expect(await data(api.seekRoot.get(id))).toMatchObject({ replyCount: 0 })
  await say(id, '新的一楼')
  expect((await floors(id))!.map(({ floor }) => floor)).toEqual([2, 4])
})

test.each([
  ['吉安市', {}],
  ['江西吉安', {}],
  ['永丰县', {}],
  ['欧阳姓 永丰县', {}],
  ['吉安欧阳氏', {}],
  ['思源堂', { hall: '思源堂' }],
  ['文章华国', { bei: '文章华国' }],
  ['重庆奉节 陈氏寻根', { firstName: '陈氏', province2: '重庆市', city2: '县', district2: '奉节县' }],
])('the square finds what is written as %s', async (kw, change) => {
  await data(api.seekRoot.add(form(change)))
  const [newest] = (await posts({ kw }))!
  expect(newest?.content).toBe('寻亲')
  expect(await posts({ firstName: newest!.firstName, kw })).toHaveLength((await posts({ kw }))!.length)
})

test.each([
  ['福建省', '漳州市', '龙海区', '漳州龙海'],
  ['广西壮族自治区', '桂林市', '龙胜各族自治县', '桂林龙胜各族自治县'],
  ['湖南省', '长沙市', '长沙县', '长沙长沙县'],
  ['上海市', '上海市', '浦东新区', '上海浦东新区'],
  ['山东省', '济南市', '市中区', '济南市中区'],
  ['新疆维吾尔自治区', '喀什地区', '喀什市', '喀什喀什市'],
  ['新疆维吾尔自治区', '自治区直辖县级行政区划', '石河子市', '新疆石河子'],
  ['黑龙江省', '大兴安岭地区', '漠河市', '大兴安岭漠河'],
])('%s %s %s is called %s', async (province2, city2, district2, place) => {
  await data(api.seekRoot.add(form({ province2, city2, district2 })))
  expect((await posts())![0]!.title).toBe(`${place} 欧阳氏寻根`)
})

test('a post is refused while something is missing, and to who may not publish', async () => {
  for (const change of [{ firstName: ' ' }, { phone: '' }, { province2: null }])
    expect(await api.seekRoot.add(form(change))).toMatchObject({ msg: 0 })
  expect(await api.seekRoot.add(form({ images: [{ path: '/a.png' }, { path: '/b.png' }] }))).toMatchObject({
    msg: 0,
  })
  as(people.zhangWei)
  expect(await api.seekRoot.add(form())).toMatchObject({ msg: 0, msbox: '您已被禁言' })
  expect(await api.seekRoot.del((await posts())![0]!.id)).toMatchObject({ msg: 405 })
})

test('a post keeps every way to reach its author', async () => {
  const phone = '13900001010（微信同号），座机0796-2345678，QQ 1234567890，也可以找小儿子13900001011'
  await data(api.seekRoot.add(form({ phone })))
  expect(await data(api.seekRoot.get((await posts())![0]!.id))).toMatchObject({ phone })
})

test('who hides a post or its author sees neither any more, and nobody else misses them', async () => {
  const id = await publish()
  as(people.liSiyuan)
  await data(api.seekRoot.block({ seekRootId: id, shieldId: null }))
  await data(api.seekRoot.block({ seekRootId: null, shieldId: people.huangMeiling.id }))
  const left = await posts({ pageSize: 100 })
  expect(left!.some(post => post.id === id || post.user.nickName === '黄美玲')).toBe(false)
  const ticker = (await data(api.seekRoot.getSeekRootInfo())).list
  expect(ticker!.every(({ id }) => left!.some(post => post.id === id))).toBe(true)
  signInSample(server)
  expect(await posts({ firstName: '欧阳', kw: '吉安' })).toContainEqual(expect.objectContaining({ id }))
})

const buy = (osgClanId: number, payType: 0 | 1 = 0, couponId?: number) =>
  api.osg.payment({ osgClanId, orderId: 0, quantity: 1, platform: '', payType, returnUrl: '/', couponId })
const coins = async () => (await data(api.user2.getBaseInfo())).coin

test('a volume is paid for once, less the coupon, and can be downloaded then', async () => {
  const FREE = 101
  const BOUGHT = 102
  const SCANLESS = 1401
  const NEW = 103
  for (const id of [FREE, BOUGHT, SCANLESS]) expect(await buy(id)).toMatchObject({ msg: 0 })
  const { price } = await data(api.osg.detail(NEW))
  const coupon = await data(api.coupon.get(7, price))
  const before = await coins()
  expect(await buy(NEW, 0, coupon!.id)).toMatchObject({ msg: 1, data: null })
  expect(await coins()).toBe(before - price + coupon!.discount)
  expect(await buy(NEW)).toMatchObject({ msg: 0 })

  const { volumeList } = await data(api.seekRoot.getOsgDetail(FREE))
  expect(volumeList!.map(({ isBuy, url }) => [isBuy, !!url])).toEqual([
    [false, true],
    [true, true],
    [true, true],
  ])
  const file = await fetch(volumeList![2]!.url)
  expect([file.status, (await file.text()).slice(0, 5)]).toEqual([200, '%PDF-'])
  expect((await fetch(volumeList![2]!.url.replace(/[^/]+$/, 'free'))).status).toBe(404)
  const [order] = (await data(api.orderCenter.getList({ orderListType: 2, ...page }))).list!
  expect(order!.orderDetail).toMatchObject({
    osgClanId: NEW,
    orderAmount: price * 100,
    totalAmount: (price - coupon!.discount) * 100,
  })
})

test('of several volumes that are kept of a book, one can be told from the others and given up', async () => {
  const rows = async () => (await data(api.seekRoot.getOsgBookMyList(page))).list
  const kept = async () => (await rows())!.map(({ id }) => id)
  await data(api.seekRoot.osgCollect(203))
  expect(await kept()).toEqual([102, 201, 203, 1701])
  expect(new Set((await rows())!.map(({ name }) => name)).size).toBe(4)
  await data(api.seekRoot.osgCollect(201))
  expect(await kept()).toEqual([102, 203, 1701])
})

test('two volumes of one book that somebody has read are two different rows', async () => {
  await api.seekRoot.getOsgBookHealth()
  await api.seekRoot.getOsgBookPreviewList(103, { pageIndex: 1, pageSize: 5 })
  const { list } = await data(api.seekRoot.getOsgBookReadList(page))
  const [third, second, other] = list!.map(({ book }) => book!.name)
  expect([third, second]).toEqual([expect.stringMatching(/第3册$/), expect.stringMatching(/第2册$/)])
  expect(other).not.toMatch(/册$/)
})

test.each(['福建陈氏', '福建省 陈氏', '福建省陈氏族谱'])(
  'the library finds what is written as %s',
  async kw => {
    const { list } = await data(api.osg.GetList({ ...page, kw }))
    expect(list!.length).toBeGreaterThan(3)
    for (const book of list!) expect(book).toMatchObject({ firstName: '陈', province: '福建省' })
  },
)

test('only what is asked for in the reader counts as read', async () => {
  const pages = (id: number, pageIndex: number) =>
    data(api.seekRoot.getOsgBookPreviewList(id, { pageIndex, pageSize: 5 }))
  const progress = async (id: number) => (await data(api.seekRoot.getOsgDetail(id))).progress
  await pages(301, 1)
  expect(await progress(301)).toBe(0)

  await data(api.seekRoot.getOsgBookHealth())
  const { total } = await pages(103, 1)
  expect(await pages(103, 3)).toMatchObject({ total: 12, pageSize: 5, list: { length: 2 } })
  expect([total, await progress(103)]).toEqual([12, 100])
  // The page of another volume, opened over the reader
  await pages(301, 1)
  expect(await progress(301)).toBe(0)
  expect((await data(api.seekRoot.getOsgBookReadList(page))).list![0]).toMatchObject({ book: { id: 103 } })
})
