import { flushPromises } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { h } from 'vue'
import { api } from '@/api'
import type { MessageRecord } from '@/types/message'
import { session } from '@/utils/session'
import { openTestPage } from '../../../../../tests/page'
import MessageList from './message-list.vue'

/** The kinds of a family's notices, of followers and corrections, and one that only a newer app knows. */
const list = [1, 2, 8, 10, 11].map((type): MessageRecord => {
  return { id: type, type, title: `标题${type}`, createTime: '昨天' }
})

test.each([
  ['the latest messages leave out kinds without a row', 0, ['标题1', '标题8 关注了你']],
  ['the system page draws whatever it gets', -1, ['标题1', '标题2', '标题8', '标题10', '标题11']],
] as const)('%s', async (_, type, rows) => {
  session.hold({ id: 7, token: 't' })
  vi.spyOn(api.user, 'message').mockResolvedValue({ msg: 1, data: { list, hasNext: false } })
  const page = openTestPage({ render: () => h(MessageList, { type }) })
  await flushPromises()
  expect(page.findAll('li').map(row => row.text().replace('昨天', ''))).toEqual(rows)
})
