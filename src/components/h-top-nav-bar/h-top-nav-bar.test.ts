import { afterEach, expect, test, vi } from 'vitest'
import { topPage } from '@/platform/pages'
import { openTestPage } from '../../../tests/page'
import HTopNavBar from './h-top-nav-bar.vue'

afterEach(() => void vi.useRealTimers())

test('the title shows over no content: it leaves with the page and comes back with the ground', async () => {
  const bar = openTestPage(HTopNavBar)
  const look = async (scroll: number) => {
    await bar.setProps({ isShowTitle: true, sH: 130, scroll })
    const { opacity, transform } = bar.get<HTMLElement>('h1').element.style
    return [Number(opacity), transform]
  }
  expect(await look(0)).toEqual([1, 'translateY(0px)'])
  expect(await look(60)).toEqual([1, 'translateY(-60px)'])
  expect(await look(180)).toEqual([0, ''])
  expect(await look(230)).toEqual([1, ''])
})

test('neither a bar nor its title stays half there when the page has come to rest', async () => {
  vi.useFakeTimers()
  const bar = openTestPage(HTopNavBar)
  const ground = () => Number(bar.get<HTMLElement>('.ground').element.style.opacity)
  for (const [scroll, moving, resting] of [
    [90, 0.4, 0],
    [110, 0.6, 1],
  ]) {
    await bar.setProps({ sH: 50, scroll })
    await vi.advanceTimersByTimeAsync(100)
    expect(ground()).toBe(moving)
    await vi.advanceTimersByTimeAsync(100)
    expect(ground()).toBe(resting)
  }
  await bar.setProps({ isShowTitle: true, scroll: 30 })
  const title = bar.get<HTMLElement>('h1').element.style
  expect(title.opacity).toBe('1')
  await vi.advanceTimersByTimeAsync(200)
  expect(title.opacity).toBe('0')
})

test("the phone's status bar follows the colour of the title", async () => {
  const bar = openTestPage(HTopNavBar)
  await bar.setProps({ color: '#ffffff' })
  expect(topPage()!.whiteStatus).toBe(true)
  await bar.setProps({ color: '#000000' })
  expect(topPage()!.whiteStatus).toBe(false)
})
