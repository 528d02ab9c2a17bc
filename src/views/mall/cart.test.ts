import { flushPromises } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { api } from '@/api'
import { callHook, topPage } from '@/platform/pages'
import { $prompt } from '@/utils'
import { signInSample, useLocalServer } from '../../../tests/local'
import { openTestPage } from '../../../tests/page'
import Cart from './cart.vue'

signInSample(useLocalServer())

test('ticks and numbers count as fast as they are tapped, and give way to what the server holds', async () => {
  const cart = openTestPage(Cart)
  const field = () => cart.get<HTMLInputElement>('[aria-label="数量"]')
  const total = () => cart.get('.h-ft-box p').text()
  await vi.waitFor(() => expect(field().element.value).toBe('1'))
  // Two ticks, the second before the first has got its answer: incense for 116 and bulbs for 39 remain.
  const ticks = ['漳州水仙球 一盆三颗', '青瓷三足香炉'].map(name => cart.get(`[aria-label="选择${name}"]`))
  await Promise.all(ticks.map(tick => tick.trigger('click')))
  await vi.waitFor(() => expect(total()).toContain('￥155.00'))

  await cart.get('[aria-label="增加"]').trigger('click')
  expect(field().element.value).toBe('2')
  expect(total()).toContain('￥194.00')

  // Another phone changes it once this one has been heard.
  await flushPromises()
  const [line] = (await api.mall.shopCart.getList()).data!
  expect(line).toMatchObject({ num: 2 })
  await api.mall.shopCart.changeNum({ id: line!.id, num: 5 })
  callHook(topPage()!, 'show')
  await vi.waitFor(() => expect(field().element.value).toBe('5'))

  const toast = vi.spyOn($prompt, 'toast')
  vi.spyOn(api.mall.shopCart, 'changeNum').mockResolvedValueOnce({ msg: 0, msbox: '商品已下架' })
  await field().setValue('7')
  await vi.waitFor(() => expect(toast).toHaveBeenCalledWith('商品已下架'))
  await vi.waitFor(() => expect(field().element.value).toBe('5'))
})
