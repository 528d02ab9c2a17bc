import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import HPriceShow from './h-price-show.vue'

test.each([
  [12.5, 0, '￥12.50'],
  ['8', 0, '￥8.00'],
  [0, 0, '￥0.00'],
  // These go wrong when the fraction is rounded by itself.
  [1.005, 0, '￥1.01'],
  [9.999, 0, '￥10.00'],
  [-0.5, 0, '-￥0.50'],
  [300, 1, '300积分'],
  [null, 0, ''],
  ['', 1, ''],
])('%j of type %i reads %s', (price, type, text) => {
  expect(mount(HPriceShow, { props: { price, type } }).text()).toBe(text)
})
