/*
 * Drives `useWall` with replies that the test releases by hand, so that requests can overlap,
 * arrive out of order or be refused.
 */
import { expect, test, vi } from 'vitest'
import { api } from '@/api'
import type { ApiReply } from '@/types/common'
import type { TabletPage } from '@/types/hall'
import { useWall } from './wall'

const page = (name: string): ApiReply<TabletPage> => ({
  msg: 1,
  data: { list: [], maxPageNo: 4, hallType: 3, name, type: '' },
})
const refused = { msg: 0, msbox: '稍后再试' } as const

test('section and page change with their tablets only, and late answers are dropped', async () => {
  // Holds one resolver per request in the order they were sent: 1 is `slow`, 2 is `quick`.
  const answers: ((reply: ApiReply<TabletPage>) => void)[] = []
  vi.spyOn(api.hall.tablet, 'list').mockImplementation(() => new Promise(done => answers.push(done)))
  const { wall } = useWall(1)
  const first = wall.reload()
  answers[0]!(page('first'))
  await first

  const slow = wall.go(0, 2)
  // The slow move has not landed, so this still starts from section 0 and leads to section 2, page
  // 1.
  const quick = wall.move(1)
  answers[2]!(page('right'))
  await quick
  answers[1]!(page('late'))
  await slow
  expect(wall).toMatchObject({ section: 2, pageNo: 1, page: { name: 'right' } })

  const failing = wall.go(2, 3)
  answers[3]!(refused)
  await failing
  expect(wall).toMatchObject({ pageNo: 1, page: { name: 'right' }, failed: false })

  // After a page was deleted, what stood there must not be used again.
  const replaced = wall.replace(1)
  // `replace` cleared the page before asking, so a refusal now counts as failed, unlike the one
  // above.
  answers[4]!(refused)
  await replaced
  expect(wall).toMatchObject({ page: undefined, failed: true })
})
