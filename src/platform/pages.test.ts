import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { defineComponent, h, ref, shallowRef, type Component } from 'vue'
import { createRouter, createWebHashHistory } from 'vue-router'
import HPage from '@/components/h-page/h-page.vue'
import { $navigate } from '@/utils/navigate'
import { feedback, hideLoading, showLoading } from './feedback'
import { installPages } from './history'
import * as wayBack from './leaving'
import {
  onHide,
  onLoad,
  onReady,
  onShow,
  onUnload,
  pageAt,
  pages,
  topPage,
  whenShown,
  type PageQuery,
} from './pages'

/** The hooks that the pages heard, in order. */
let calls: string[] = []

/** Shown within every page. */
const part = shallowRef<Component | null>(null)

const TestPage = defineComponent({
  setup(_, { expose }) {
    let name = ''
    onLoad((query: PageQuery) => {
      name = query.name ?? '?'
      calls.push(`load ${name}`)
    })
    onShow(() => void calls.push(`show ${name}`))
    onReady(() => void calls.push(`ready ${name}`))
    onHide(() => void calls.push(`hide ${name}`))
    onUnload(() => void calls.push(`unload ${name}`))
    expose({ nameOf: () => name })
    return () => [h('input'), part.value && h(part.value)]
  },
})

const Root = () => pages.map((page, i) => h(HPage, { key: page.key, page, shown: i === pages.length - 1 }))

const router = createRouter({
  history: createWebHashHistory(),
  routes: ['/', '/page', '/pages/index/index'].map(path => ({ path, component: {} })),
})
installPages(router, async () => TestPage, wayBack)

const settled = async () => {
  // The browser moves through its history in several turns; on a busy machine no fixed time would cover them.
  for (let turn = 0; turn < 10; turn++) await new Promise(resolve => setTimeout(resolve, 2))
  await flushPromises()
}
const go = async (move: () => void) => {
  calls = []
  move()
  await settled()
  return calls
}
const names = () => pages.map(page => page.query.name)

let app: ReturnType<typeof mount>
beforeEach(async () => {
  app = mount(Root, { global: { plugins: [router] } })
  await go(() => $navigate.launch('/page?name=a'))
})
afterEach(() => {
  part.value = null
  app.unmount()
})

test('a page loads once, and is shown again when the one above closes', async () => {
  expect(calls).toEqual(['load a', 'show a', 'ready a'])
  expect(await go(() => $navigate.nav('page?name=b'))).toEqual(['hide a', 'load b', 'show b', 'ready b'])
  expect(await go(() => $navigate.back())).toEqual(['unload b', 'show a'])
})

test('a part that is created later hears what the page has been told', async () => {
  const Part = defineComponent({
    setup() {
      onLoad(query => void calls.push(`part ${query.name}`))
      onShow(() => void calls.push('part shown'))
      return () => null
    },
  })
  part.value = Part
  expect(await go(() => {})).toEqual(['part a', 'part shown'])
})

test('what a page says late waits until it is seen again, and is dropped with it', async () => {
  const below = topPage()!
  const said = vi.fn()
  await go(() => $navigate.nav('/page?name=b'))
  const above = topPage()!
  void whenShown(below).then(() => said('below'))
  void whenShown(above).then(() => said('above'))
  await settled()
  expect(said.mock.calls).toEqual([['above']])
  await go(() => $navigate.back())
  void whenShown(above).then(() => said('closed'))
  await settled()
  expect(said.mock.calls).toEqual([['above'], ['below']])
})

test('the same address may lie there twice, each page with its own state', async () => {
  await go(() => $navigate.nav('/page?name=a'))
  const [below, above] = app.findAll('input')
  await below!.setValue('typed')
  expect(above!.element.value).toBe('')
  await go(() => $navigate.back())
  expect(app.findAll('input').map(({ element }) => element.value)).toEqual(['typed'])
})

test('replacing, relaunching and going back several pages do what their names say', async () => {
  await go(() => $navigate.nav('/page?name=b'))
  expect(await go(() => $navigate.redirect('/page?name=c'))).toEqual([
    'unload b',
    'load c',
    'show c',
    'ready c',
  ])
  await go(() => $navigate.nav('/page?name=d'))
  expect(names()).toEqual(['a', 'c', 'd'])
  expect(await go(() => $navigate.back(2))).toEqual(['unload d', 'unload c', 'show a'])
  await go(() => $navigate.nav('/page?name=e'))
  expect(await go(() => $navigate.launch('/page?name=f'))).toEqual([
    'unload e',
    'unload a',
    'load f',
    'show f',
    'ready f',
  ])
})

test("the browser's own buttons move through the same pages", async () => {
  await go(() => $navigate.nav('/page?name=b'))
  expect(await go(() => history.back())).toEqual(['unload b', 'show a'])
  expect(await go(() => history.forward())).toEqual(['hide a', 'load b', 'show b', 'ready b'])
  await go(() => $navigate.launch('/page?name=c'))
  // Nothing lies below what was launched, in the browser's history neither.
  expect([await go(() => history.back()), names()]).toEqual([[], ['c']])
  expect(await go(() => $navigate.nav('/page?name=d'))).toEqual(['hide c', 'load d', 'show d', 'ready d'])
  expect(await go(() => history.back())).toEqual(['unload d', 'show c'])
})

test.each([
  ['the arrow', () => $navigate.leave()],
  ["the browser's button", () => history.back()],
])('%s closes what lies on top, then asks, then closes the page', async (_, back) => {
  await go(() => $navigate.nav('/page?name=b'))
  const open = ref(true)
  part.value = defineComponent({
    setup() {
      wayBack.useLayer(
        () => open.value,
        () => (open.value = false),
      )
      wayBack.useUnsaved(() => true)
      return () => null
    },
  })
  await settled()
  const answer = topPage()!.modal!.showModal({ content: '确定删除吗？' })
  await vi.waitFor(() => expect(app.find('.van-dialog').exists()).toBe(true))

  expect(await go(back)).toEqual([])
  expect([await answer, open.value]).toMatchObject([{ confirm: false }, true])
  expect(await go(back)).toEqual([])
  expect(open.value).toBe(false)

  expect(await go(back)).toEqual([])
  expect(app.get('.van-dialog').text()).toContain('还没有保存')
  await app.get('.van-dialog__confirm').trigger('click')
  await vi.waitFor(() => expect(names()).toEqual(['a']))
})

test('a second question cancels the first; a notice has no answer but its own button', async () => {
  const ask = (content: string, showCancel: boolean) => {
    const said = vi.fn()
    void topPage()!.modal!.showModal({ content, showCancel }).then(said)
    return said
  }
  const first = ask('确定退出吗？', true)
  await vi.waitFor(() => expect(app.find('.van-dialog').exists()).toBe(true))
  const notice = ask('支付成功', false)
  await settled()
  expect(first).toHaveBeenCalledWith(expect.objectContaining({ confirm: false }))
  ask('确定删除吗？', true)
  await settled()
  expect(notice).not.toHaveBeenCalled()
  expect(app.get('.van-dialog').text()).toContain('确定删除吗？')
})

test('what the app waits for keeps no taps from a question, but from the page again after it', async () => {
  showLoading({ title: '上传中', mask: true })
  expect(feedback.loading?.title).toBe('上传中')
  void topPage()!.modal!.showModal({ content: '确定离开吗？' })
  await vi.waitFor(() => expect(feedback.loading).toBeNull())
  await app.get('.van-dialog__confirm').trigger('click')
  await vi.waitFor(() => expect(feedback.loading?.title).toBe('上传中'))
  hideLoading()
})

test('going back further than there are pages leads home', async () => {
  await go(() => $navigate.nav('/page?name=b'))
  await go(() => $navigate.back(2))
  expect(pages.map(({ path }) => path)).toEqual(['/pages/index/index'])
})

test('a page reaches what the page below shows to others', async () => {
  await go(() => $navigate.nav('/page?name=b'))
  const nameOf = (n: number) => (pageAt(n)?.instance as { nameOf: () => string } | undefined)?.nameOf()
  expect([nameOf(0), nameOf(1), nameOf(2)]).toEqual(['b', 'a', undefined])
})
