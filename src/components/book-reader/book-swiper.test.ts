import { mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import BookSwiper from './book-swiper.vue'

afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('each quick tap turns a page, also while one still slides in, and none leaves the book', async () => {
  vi.useFakeTimers()
  vi.stubGlobal('matchMedia', () => ({ matches: false }))
  const list = ['1.png', '2.png', '3.png', '4.png']
  const view = mount(BookSwiper, { props: { list } })
  const swiper = view.vm as unknown as Record<'goNext' | 'goPrevious', () => void>
  const shown = () => view.get('.shown img').attributes('src')

  for (const [turn, page] of [
    ['goNext', '4.png'],
    ['goPrevious', '1.png'],
  ] as const) {
    for (let tap = 0; tap < 5; tap++) {
      swiper[turn]()
      await vi.advanceTimersByTimeAsync(100)
    }
    await vi.advanceTimersByTimeAsync(250)
    expect(shown()).toBe(page)
  }
})

test('a wheel shows the rest of a page that is longer than the window', async () => {
  const view = mount(BookSwiper, { props: { list: ['1.png'] } })
  const sheet = view.get<HTMLElement>('.shown').element
  Object.defineProperty(sheet, 'offsetHeight', { value: 640 })
  await view.trigger('wheel', { deltaY: 100 })
  expect(sheet.style.transform).toContain('-100px')
})
