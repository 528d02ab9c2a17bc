import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { api } from '@/api'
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
