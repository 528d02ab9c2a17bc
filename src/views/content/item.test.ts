import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { reactive } from 'vue'
import { demoReply } from '@/components/h-content-card/demo-item'
import type { ContentDetails } from '@/types/content'
import { events } from '@/utils'
import { useItem } from './item'

test('a reply that was deleted on a card leaves the count of the page, though cards know of no answers', () => {
  const item = reactive({ id: 9, contentType: 0, replyCount: 5 } as ContentDetails)
  const page = mount({ setup: () => useItem(() => item), render: () => null })
  const remove = (replyCount?: number) =>
    events.emit('post-details-sync', { id: 9, contentType: 0, deletedReply: demoReply({ replyCount }) })
  remove()
  expect(item.replyCount).toBe(4)
  remove(2)
  expect(item.replyCount).toBe(1)
  page.unmount()
})
