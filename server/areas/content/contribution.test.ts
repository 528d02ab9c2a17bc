import { beforeEach, expect, test } from 'vitest'
import { api } from '@/api'
import type { DonationPledge } from '@/types/content'
import { accepted, dataOf } from '@/utils/reply'
import { data, signInAs, useLocalServer } from '../../../tests/local'
import { notices } from '../../base/notify'
import { people } from '../../sample/people'
import { contents, pledges } from './records'

const server = useLocalServer()
const { db } = server
const { chenXiaolan: manager, linXiuying: donor } = people
const { id: newsId, donation } = db(contents).find(({ content }) => content === '颍川助学金')!
const LEAST = Number(donation!.minAmount)
const as = ({ id }: { id: number }) => signInAs(server, id)

beforeEach(() => {
  db(pledges).remove(row => row.newsId === newsId)
  as(donor)
})

const gift = (amount: number): DonationPledge =>
  ({ newsId, name: '林秀英', phone: '13900001001', remark: '', message: '', amount }) as DonationPledge

async function pledged(amount: number) {
  await data(api.contribution.add([gift(amount)]))
  return db(pledges).all.at(-1)!.id
}

async function confirm(id: number, amount: number) {
  as(manager)
  await data(api.contribution.confirm(id, amount))
  as(donor)
}

/** The one gift, as each page shows it: the promise with its status, and what has come. */
async function shown() {
  const page = { id: newsId, pageIndex: 1, pageSize: 10 }
  const [promised, merits, received] = await Promise.all(
    ([0, 1, 2] as const).map(async type => dataOf(await api.content.donationList({ ...page, type })).list!),
  )
  as(manager)
  const books = [await data(api.contribution.details(newsId))]
  as(donor)
  books.push(await data(api.contribution.my(newsId)), promised!)
  const feed = await data(
    api.content.list({ type: 6, publishType: 1, projectId: 1, pageIndex: 1, pageSize: 9 }),
  )
  const total = feed.list!.find(({ id }) => id === newsId)!.donation!.totalMoney
  const sums = [merits!, received!].map(rows => rows.map(row => row.confirmAmount))
  return { books: books.map(([row]) => [row!.amount, row!.status]), received: [...sums, [total]] }
}

const lastNews = ({ id }: { id: number }) =>
  db(notices)
    .where(({ userId }) => userId === id)
    .at(-1)!.content

test.each([
  { came: 800, counts: 800, status: 1, news: '已确认收到800元' },
  { came: 1200.5, counts: 1200.5, status: 1, news: '已确认收到1200.5元' },
  { came: 0, counts: 1000, status: 0, news: '还没有收到' },
])(
  'when $came of 1000 yuan have come, every page says so, and what is added counts from there',
  async ({ came, counts, status, news }) => {
    const id = await pledged(1000)
    await confirm(id, came)
    expect(lastNews(donor)).toContain(news)
    const received = came ? [[came], [came], [came]] : [[], [], [0]]
    expect(await shown()).toEqual({ books: Array(3).fill([counts, status]), received })

    await data(api.contribution.append(id, 100))
    expect(lastNews(manager)).toContain('追加了捐款100元')
    expect(await shown()).toEqual({ books: Array(3).fill([counts + 100, status && 2]), received })
    await confirm(id, came + 100)
    expect(lastNews(donor)).toContain(`已确认${came ? '共' : ''}收到${came + 100}元`)
    expect((await shown()).books).toEqual(Array(3).fill([came + 100, 1]))
  },
)

test('a sum below what had come before an addition is asked for twice', async () => {
  const id = await pledged(1000)
  await confirm(id, 1000)
  await data(api.contribution.append(id, 100))
  as(manager)
  expect(await api.contribution.confirm(id, 100)).toMatchObject({
    msg: 0,
    msbox: '此前已确认收到1000元，再次提交将把总额改为100元',
  })
  expect(db(pledges).get(id)).toMatchObject({ amount: 1100, confirmAmount: 1000 })
  expect(await api.contribution.confirm(id, 100)).toMatchObject({ msg: 1 })
})

test('who enters less than another manager has just confirmed is asked, each time', async () => {
  const id = await pledged(3200)
  for (let i = 0; i < 2; i++) {
    await confirm(id, 3200)
    as(people.chenWenyuan)
    expect(await api.contribution.confirm(id, 200)).toMatchObject({
      msg: 0,
      msbox: '此前已确认收到3200元，再次提交将把总额改为200元',
    })
    expect(await api.contribution.confirm(id, 200)).toMatchObject({ msg: 1 })
  }
})

test('a campaign takes no less than it asks for, but for additions and what its managers enter', async () => {
  expect(await api.contribution.add([gift(LEAST), gift(LEAST - 1)])).toMatchObject({
    msg: 0,
    msbox: `每笔捐款不能少于${LEAST}元`,
  })
  expect(await api.contribution.my(newsId)).toMatchObject({ data: [] })
  const id = await pledged(LEAST)
  expect(await api.contribution.append(id, 1)).toMatchObject({ msg: 1 })
  as(manager)
  expect(await api.contribution.add([gift(1)])).toMatchObject({ msg: 1 })
})

test('donors hear once that their campaign is deleted, and nothing leads there any more', async () => {
  db(notices).remove(() => true)
  for (const amount of [100, 200]) await confirm(await pledged(amount), amount)
  as(manager)
  expect(await api.content.del(newsId)).toMatchObject({ msg: 0 })
  expect(accepted(await api.content.del(newsId))).toBe(true)
  as(donor)
  expect((await data(api.user.message(-1, donor.id, null, 1, 9))).list).toMatchObject([
    { content: expect.stringContaining('「颍川助学金」已被删除'), page: '' },
    { content: expect.stringContaining('200元'), page: '' },
    { content: expect.stringContaining('100元'), page: '' },
  ])
})
