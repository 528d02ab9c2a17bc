import { expect, test } from 'vitest'
import { api } from '@/api'
import { PayType } from '@/types/wallet'
import { signInSample, useLocalServer } from '../../tests/local'

const server = useLocalServer()
const PAID = 5

test('a book is bought once, and its paid chapters open only then', async () => {
  const last = async () => {
    const { list, get } = api.book.chapter
    const { children } = (await list(PAID)).data!.at(-1)!
    return get(children!.at(-1)!.id, PAID)
  }
  signInSample(server)
  expect(await last()).toMatchObject({ msg: -1 })
  const order = { bookId: PAID, payType: PayType.coins, returnUrl: '' } as const
  expect(await api.book.order.create({ ...order, bookId: 1 })).toMatchObject({ msg: 0 })
  const replies = await Promise.all([api.book.order.create(order), api.book.order.create(order)])
  expect(replies.map(({ msg }) => msg).sort()).toEqual([0, 1])
  expect(await last()).toMatchObject({ msg: 1, data: { nextId: null } })
  expect((await api.book.get(PAID)).data).toMatchObject({ isBuy: true })
  expect((await api.book.shelf.list()).data![0]).toMatchObject({ bookId: PAID })
})

test('what was read last stands in front on the shelf, and a rating counts once', async () => {
  signInSample(server)
  await api.book.shelf.add(PAID)
  const shelf = async () => (await api.book.shelf.list()).data!
  expect((await shelf())[0]).toMatchObject({ bookId: PAID, isNew: 1, progress: 0 })
  await api.book.history({ bookId: 1, chapterId: 1003, position: 80 })
  expect((await shelf())[0]).toMatchObject({ bookId: 1, isNew: 0, progress: 50 })
  expect(await api.book.shelf.batchDelete('1,999')).toMatchObject({ msg: 0 })
  await api.book.shelf.batchDelete(`1,${PAID}`)
  expect((await shelf()).map(({ bookId }) => bookId)).not.toContain(1)

  const { scoreNumber } = (await api.book.get(PAID)).data!
  expect(await api.book.score.add({ bookId: PAID, fraction: 0 })).toMatchObject({ msbox: '请选择评分' })
  expect((await api.book.score.add({ bookId: PAID, fraction: 6 })).data).toMatchObject({
    isScore: true,
    myScore: 6,
    scoreNumber: scoreNumber + 1,
  })
  expect(await api.book.score.add({ bookId: PAID, fraction: 10 })).toMatchObject({ msg: 0 })
})
