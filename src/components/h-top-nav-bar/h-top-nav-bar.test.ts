import { expect, test } from 'vitest'
import { topPage } from '@/platform/pages'
import { openTestPage } from '../../../tests/page'
import HTopNavBar from './h-top-nav-bar.vue'

test("the phone's status bar follows the colour of the title", async () => {
  const bar = openTestPage(HTopNavBar)
  await bar.setProps({ color: '#ffffff' })
  expect(topPage()!.whiteStatus).toBe(true)
  await bar.setProps({ color: '#000000' })
  expect(topPage()!.whiteStatus).toBe(false)
})
