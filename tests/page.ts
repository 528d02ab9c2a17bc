import { mount } from '@vue/test-utils'
import { shallowReactive, type Component } from 'vue'
import { callHook, PAGE, pages, type Page, type PageQuery } from '@/platform/pages'

/** Opens a page on top of the stack, as its frame does. */
export function openTestPage(component: Component, query: PageQuery = {}) {
  const page = shallowReactive({
    hooks: {},
    told: {},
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
