import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test } from 'vitest'
import { watchEffect } from 'vue'
import { useClanBookStore } from './clanBook'

beforeEach(() => setActivePinia(createPinia()))

test('the reading history keeps its order and outlives a restart', () => {
  const { AddHistory } = useClanBookStore()
  AddHistory({ id: 1, page: 3 })
  AddHistory({ id: 2, page: 1 })
  AddHistory({ id: '1', page: 9 })
  setActivePinia(createPinia())
  expect(useClanBookStore().histories).toEqual([
    { id: '1', page: 9 },
    { id: 2, page: 1 },
  ])
})

test('the order of a printed sample opens when a page sets one of its fields', () => {
  const store = useClanBookStore()
  const seen: boolean[] = []
  watchEffect(() => seen.push(store.samplePrint.show), { flush: 'sync' })
  store.samplePrint.show = true
  expect(seen).toEqual([false, true])
})
