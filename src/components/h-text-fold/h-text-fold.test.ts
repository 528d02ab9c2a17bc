import { mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import HTextFold from './h-text-fold.vue'

const LINE = 24
afterEach(() => vi.restoreAllMocks())

/** Draws texts of so many lines: folded, the browser shows at most `line` of them. */
function lay(lines: number, line: number) {
  vi.spyOn(Element.prototype, 'scrollHeight', 'get').mockReturnValue(lines * LINE)
  vi.spyOn(Element.prototype, 'clientHeight', 'get').mockReturnValue(Math.min(lines, line) * LINE)
}

test('offers to unfold only what is cut, and keeps these taps to itself', async () => {
  lay(2, 2)
  const card = vi.fn()
  const fold = mount(HTextFold, { props: { content: '源出妫姓', line: 2 }, attrs: { onClick: card } })
  await nextTick()
  expect(fold.find('button').exists()).toBe(false)

  lay(3, 2)
  await fold.setProps({ content: '源出妫姓，始祖胡公满' })
  await nextTick()
  await fold.get('button').trigger('click')
  expect(fold.get('button').text()).toBe('收起')
  await fold.get('button').trigger('click')
  expect(fold.get('button').text()).toBe('展开')

  await fold.setProps({ shinkText: '' })
  await fold.get('button').trigger('click')
  expect(fold.find('button').exists()).toBe(false)
  expect(card).not.toHaveBeenCalled()
})
