import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { api } from '@/api'
import { session } from '@/utils/session'
import { useMessageStore } from './message'

test('unread messages are summed by kind', async () => {
  const counts = [
    { type: 1, unread: 2 },
    { type: 7, unread: 3 },
    { type: 11, unread: 4 },
  ]
  vi.spyOn(api.user, 'messageCount').mockResolvedValue({ msg: 1, data: counts })
  setActivePinia(createPinia())
  const store = useMessageStore()
  await store.setCount()
  expect(store.msgCount).toEqual({ all: 9, notice: 5, system: 0, comment: 0, zan: 0, correction: 0 })
})

test('the counts follow the account', async () => {
  const counts = vi
    .spyOn(api.user, 'messageCount')
    .mockResolvedValue({ msg: 1, data: [{ type: 9, unread: 1 }] })
  setActivePinia(createPinia())
  const store = useMessageStore()
  session.hold({ id: 7, token: 'mine' })
  await vi.waitFor(() => expect(store.msgCount.all).toBe(1))
  counts.mockRejectedValue(new Error('no answer'))
  session.hold({ id: 8, token: 'theirs' })
  expect(store.msgCount.all).toBe(0)
})
