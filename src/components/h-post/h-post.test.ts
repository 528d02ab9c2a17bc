import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { createPinia } from 'pinia'
import { afterEach, expect, test, vi } from 'vitest'
import { api } from '@/api'
import { demoItem, demoReply } from '@/components/h-content-card/demo-item'
import type { ApiReply, PageReply } from '@/types/common'
import { PublishType, type ContentType, type FeedItem, type FeedQuery } from '@/types/content'
import { events } from '@/utils'
import { RequestError } from '@/utils/request'
import { session } from '@/utils/session'
import HPost from './h-post.vue'

enableAutoUnmount(afterEach)

type Reply = ApiReply<PageReply<FeedItem>>
const page = (ids: number[], hasNext = false): Reply => ({
  msg: 1,
  data: { list: ids.map(id => demoItem({ id, content: `第${id}条` })), hasNext, total: 7 },
})

/** A feed whose server answers when it is told to. */
function place(props: InstanceType<typeof HPost>['$props'] = {}) {
  session.hold({ id: 2, token: 'mine' })
  vi.spyOn(api.user, 'isPublishLock').mockRejectedValue(new RequestError('no answer'))
  const calls: {
    query: FeedQuery
    answer: (reply: Reply) => Promise<unknown>
    fail: () => Promise<unknown>
  }[] = []
  vi.spyOn(api.content, 'list').mockImplementation(
    query =>
      new Promise((resolve, reject) =>
        calls.push({
          query,
          answer: reply => (resolve(reply), flushPromises()),
          fail: () => (reject(new RequestError('no answer')), flushPromises()),
        }),
      ),
  )
  const feed = mount(HPost, { props, global: { plugins: [createPinia()] } })
  const texts = () => feed.findAll('.h-text-fold .text').map(text => text.text())
  return { feed, calls, texts }
}

test('a feed whose first calls fail can be tried again', async () => {
  const { feed, calls, texts } = place({ type: 4, userId: 2 })
  expect(calls[0]!.query).toMatchObject({ type: 4, publishType: 0, userId: 2, pageIndex: 1, pageSize: 10 })
  await calls[0]!.fail()
  await feed.get('.h-load-failed').trigger('click')
  await calls[1]!.fail()
  events.emit('onPullDownRefresh', { type: 'other' })
  events.emit('onPullDownRefresh', { type: 'post' })
  await calls[2]!.answer(page([3]))
  expect(texts()).toEqual(['第3条'])
  expect(feed.emitted('total')).toEqual([[7]])
})

test('a restart drops what an older call still answers, and no item stands twice', async () => {
  const { feed, calls, texts } = place({ projectId: 1, userId: 5 })
  await calls[0]!.answer(page([9, 8], true))
  expect(calls.map(({ query }) => query.pageIndex)).toEqual([1, 2])
  await feed.setProps({ type: 3, userId: 6 })
  expect(texts()).toEqual([])
  await calls[2]!.answer(page([5, 4], true))
  await calls[1]!.answer(page([7]))
  expect(calls[2]!.query).toMatchObject({ type: 3, userId: 5, pageIndex: 1 })
  await calls[3]!.answer(page([4, 3]))
  expect(texts()).toEqual(['第5条', '第4条', '第3条'])
  expect(calls).toHaveLength(4)
})

test('what is said on the page of a post reaches its card, until the feed is gone', async () => {
  const { feed, calls } = place()
  const other = place()
  const reply = page([3, 4])
  await calls[0]!.answer(reply)
  const sync = (id: number, contentType: ContentType) =>
    events.emit('post-details-sync', { id, contentType, reply: demoReply({ id: 20, content: '回来看看' }) })
  sync(99, 0)
  // A search for roots has ids of its own.
  sync(3, 4)
  sync(4, 0)
  await flushPromises()
  expect(feed.findAll('.h-content-card').map(card => card.text().includes('回来看看'))).toEqual([false, true])

  feed.unmount()
  other.calls.length = 0
  events.emit('onPullDownRefresh', { type: 'post' })
  expect(other.calls).toHaveLength(1)
})

test('who corrects or deletes what they found far down stays there', async () => {
  const { calls, texts } = place()
  await calls[0]!.answer(page([4, 3], true))
  await calls[1]!.answer(page([2, 1]))
  events.emit('article-update')
  events.emit('content-deleted', { id: 2, contentType: 0 })
  await flushPromises()
  expect(calls.map(({ query }) => query.pageIndex)).toEqual([1, 2, 1, 2])
  expect(texts()).toEqual(['第4条', '第3条', '第1条'])
})

test('says that there is nothing', async () => {
  const { feed, calls } = place()
  await calls[0]!.answer(page([]))
  expect(feed.text()).toBe('暂时没有找到相关动态哦')
})

test('a family’s feed marks what it begins with; elsewhere the same item has no such place', async () => {
  const pinned = async (publishType: number) => {
    const { feed, calls } = place({ publishType })
    const list = [demoItem({ id: 1, isTop: true }), demoItem({ id: 2 })]
    await calls[0]!.answer({ msg: 1, data: { list, hasNext: false, total: 2 } })
    return feed.findAll('.h-content-user').map(author => author.text().includes('置顶'))
  }
  expect(await pinned(PublishType.family)).toEqual([true, false])
  expect(await pinned(PublishType.surname)).toEqual([false, false])
})
