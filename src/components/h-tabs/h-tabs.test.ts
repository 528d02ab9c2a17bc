import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import HTabs from './h-tabs.vue'

const named = (names: string) => [...names].map(name => ({ name }))

test('a tap tells the page, and only the page moves the strip', async () => {
  const strip = mount(HTabs, { props: { list: named('甲乙丙'), current: '1' } })
  const active = () => strip.get('[aria-selected=true]').text()
  const tap = (i: number) => strip.findAll('[role=tab]')[i]!.trigger('click')

  await tap(1)
  await tap(2)
  expect(strip.emitted('change')).toEqual([[2]])
  expect(active()).toBe('乙')
  await strip.setProps({ current: 2 })
  expect(active()).toBe('丙')

  await strip.setProps({ list: named('子丑寅') })
  expect(active()).toBe('寅')
  await strip.setProps({ list: named('子丑') })
  expect(active()).toBe('子')
  await strip.setProps({ current: 1 })
  expect(active()).toBe('丑')
})

test('tabs that arrive later keep the one that the page has chosen', async () => {
  const strip = mount(HTabs, { props: { current: 1 } })
  await strip.setProps({ list: named('甲乙丙') })
  expect(strip.get('[aria-selected=true]').text()).toBe('乙')
})
