import { mount } from '@vue/test-utils'
import { shallowReactive, type Component } from 'vue'
import { callHook, PAGE, pages, type Page, type PageQuery } from '@/platform/pages'

/** Opens a page on top of the stack, as its frame does. */
export function openTestPage(component: Component, query: PageQuery = {}) {
  const page = shallowReactive({
    hooks: {},
    called: {},
    title: '',
    query,
    unsaved: new Set(),
  }) as unknown as Page
  pages.push(page)
  const view = mount(component, { global: { provide: { [PAGE as symbol]: page } } })
  callHook(page, 'load', query)
  callHook(page, 'show')
  return view
}

/** Runs what a page's setup does, on a page of its own on top of the stack, and gives its result. */
export function inTestPage<T>(use: () => T): T {
  let used!: T
  openTestPage({ setup: () => ((used = use()), () => null) })
  return used
}
