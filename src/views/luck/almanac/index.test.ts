import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { followDay } from '@/utils/today'
import { openTestPage } from '../../../../tests/page'
import Almanac from './index.vue'

beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 11, 28, 23, 58) }))
afterEach(() => void vi.useRealTimers())

const MINUTES = 60_000
async function pass(minutes: number) {
  vi.advanceTimersByTime(minutes * MINUTES)
  followDay()
  await nextTick()
}

test('an almanac that lies open overnight shows the new day, unless it was turned to another', async () => {
  followDay()
  const view = openTestPage(Almanac)
  const date = () => view.get('article:last-of-type .line span').text()
  const tap = async (name: string) => {
    await view
      .findAll('button')
      .find(button => [button.text(), button.attributes('aria-label')].includes(name))!
      .trigger('click')
  }
  expect(date()).toBe('2026年12月28日')
  await pass(3)
  expect(date()).toBe('2026年12月29日')

  await tap('后一天')
  await tap('后一天')
  await pass(24 * 60)
  expect(date()).toBe('2026年12月31日')
  await tap('回到今天')
  expect(date()).toBe('2026年12月30日')
})
