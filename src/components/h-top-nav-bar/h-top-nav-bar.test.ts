import { expect, test } from 'vitest'
import { topPage } from '@/platform/pages'
import { openTestPage } from '../../../tests/page'
import HTopNavBar from './h-top-nav-bar.vue'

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

test("the phone's status bar follows the colour of the title", async () => {
  const bar = openTestPage(HTopNavBar)
  await bar.setProps({ color: '#ffffff' })
  expect(topPage()!.whiteStatus).toBe(true)
  await bar.setProps({ color: '#000000' })
  expect(topPage()!.whiteStatus).toBe(false)
})
