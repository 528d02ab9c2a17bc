import { expect, test, vi } from 'vitest'
import { api } from '@/api'
import { callHook, topPage } from '@/platform/pages'
import { signInSample, useLocalServer } from '../../../../tests/local'
import { openTestPage } from '../../../../tests/page'
import Favorite from './favorite.vue'

signInSample(useLocalServer())

test('a favourite that was taken out on its own page no longer counts as picked', async () => {
  const { getList, addOrDelete } = api.mall.productCollect
  const [first, ...others] = (await getList()).data!
  const page = openTestPage(Favorite)
  const rows = () => page.findAll('.favourites > button')
  await vi.waitFor(() => expect(rows()).toHaveLength(others.length + 1))
  await page.get('.manage-bar button').trigger('click')
  await rows()[0]!.trigger('click')
  const remove = () => page.findAll('button').find(button => button.text() === '移除')!
  expect(remove().attributes('disabled')).toBeUndefined()

  await addOrDelete(first!.productId)
  callHook(topPage()!, 'show')
  await vi.waitFor(() => expect(rows()).toHaveLength(others.length))
  expect(remove().attributes('disabled')).toBeDefined()
})
