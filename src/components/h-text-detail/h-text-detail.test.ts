import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import HTextDetail from './h-text-detail.vue'

const picture = (width: number, height: number) => ({ type: 3, image: { url: '/a.png', width, height } })

test('blocks are drawn as text, in order; wide pictures keep their shape within the page', () => {
  const view = mount(HTextDetail, {
    props: {
      list: [
        { type: 1, content: '像赞' },
        { type: 2, content: '<img src=x onerror=alert(1)>', align: 'right; position: fixed' },
        picture(1420, 600),
        picture(500, 300),
        { type: 9, content: '未知' },
      ],
    },
  })
  expect(view.text()).toBe('像赞<img src=x onerror=alert(1)>')
  expect(view.find('p').attributes('style')).not.toContain('position')
  const [wide, small] = view.findAll('img').map(image => image.attributes('style'))
  expect(wide).toContain('width: calc(710 * var(--rpx))')
  expect(wide).toContain('aspect-ratio: 1420 / 600')
  expect(small).toContain('width: calc(500 * var(--rpx))')
})
