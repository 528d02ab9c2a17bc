import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import NumberDiffVision from './number-diff-vision.vue'

test('a balance shows its own decimals, also after it has changed', async () => {
  const view = mount(NumberDiffVision)
  for (const [value, text] of [
    [undefined, '-'],
    [0, '-'],
    ['', '-'],
    [12.5, '12.5'],
    [13, '13.0'],
    ['3.25', '3.25'],
  ] as const) {
    await view.setProps({ value })
    expect(view.text(), String(value)).toBe(text)
  }
})
