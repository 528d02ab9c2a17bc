import { mount } from '@vue/test-utils'
import { createPinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import HContentMedia from '@/components/h-content-media/h-content-media.vue'
import HContentUser from '@/components/h-content-user/h-content-user.vue'
import HDonationView from '@/components/h-donation-view/h-donation-view.vue'
import HPostView from '@/components/h-post-view/h-post-view.vue'
import { $navigate } from '@/utils'
import { demoItem, demoPictures } from './demo-item'

const global = { plugins: [createPinia()] }

test.each([
  { card: HPostView, fields: {}, path: '/content/details?id=8' },
  { card: HPostView, fields: { contentType: 5 }, path: '/clan/collect/family?projectId=1' },
  { card: HDonationView, fields: { contentType: 3 }, path: '/content/notice-details?id=8' },
] as const)('a tap on the body opens $path, one on the author does not', async ({ card, fields, path }) => {
  const nav = vi.spyOn($navigate, 'nav').mockImplementation(() => {})
  const value = demoItem({ id: 8, content: '清明', media: demoPictures(2), ...fields })
  const drawn = mount(card as typeof HPostView, { props: { value }, global })
  await drawn.get('.h-content-user').trigger('click')
  expect(nav).not.toHaveBeenCalled()
  expect(drawn.emitted('user')).toEqual([[value.userId]])
  await drawn.get('.body > *').trigger('click')
  expect(nav.mock.calls).toEqual([[path]])
})

test.each([
  { name: 'an upright picture', media: demoPictures(1, 3, 4), layout: 'portrait', drawn: 1 },
  { name: 'a square picture', media: demoPictures(1, 4, 4), layout: 'landscape', drawn: 1 },
  { name: 'four pictures', media: demoPictures(4), layout: 'grid two', drawn: 4 },
  {
    name: 'four pictures, three of them shown',
    media: demoPictures(4),
    numImg: '3',
    layout: 'grid',
    drawn: 3,
  },
  { name: 'a campaign poster', media: demoPictures(1), contentType: 5, layout: 'poster', drawn: 1 },
] as const)('$name', ({ media, layout, drawn, ...rest }) => {
  const { numImg = 9, contentType = 0 } = { numImg: undefined, contentType: undefined, ...rest }
  const block = mount(HContentMedia, { props: { value: { media, contentType }, numImg }, global })
  expect(block.classes().join(' ')).toBe(`h-content-media ${layout}`)
  expect(block.findAll('img')).toHaveLength(drawn)
})

test('names the role of the author where there are roles, and only there offers to look them up', () => {
  const role = (fields: Parameters<typeof demoItem>[0], isSurname = false) => {
    const line = mount(HContentUser, { props: { value: demoItem(fields), isSurname } })
    const shown = line.find('.role')
    expect(line.find('button').exists()).toBe(shown.exists())
    return shown.exists() ? shown.text() : ''
  }
  expect(role({ identity: { value: 7, label: '' } })).toBe('采丁员')
  expect(role({ identity: { value: 6, label: '范例' } })).toBe('访客')
  expect(role({ projectId: 0 })).toBe('')
  expect(role({}, true)).toBe('')
})
