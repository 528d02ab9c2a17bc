import { shallowReactive, type Component } from 'vue'
import type { RouteLocationNormalized, Router } from 'vue-router'
import { callHook, pageAt, pages, slide, topPage, type Page, type PageQuery } from './pages'

/** Keeps the stack of pages and the browser's history in step. */

export type OpenMode = 'push' | 'replace' | 'relaunch'

let router: Router | undefined
let opened = 0
const newKey = () => `${Date.now().toString(36)}-${++opened}`

/** The state of a new entry in the browser's history. By its key the stack knows the page when the browser comes back to it. */
export const pageState = (mode: OpenMode = 'push') => ({ page: newKey(), mode })

/** Opens the page at a path of the route table, with or without its leading "/". */
export async function openPage(url: string, mode: OpenMode) {
  if (!router) throw new Error('no router')
  await moved
  const path = url.startsWith('/') ? url : `/${url}`
  await router.push({
    ...router.resolve(path),
    replace: mode !== 'push',
    force: true,
    state: pageState(mode),
  })
}

/** The browser itself slid the page away under the user's finger. */
let drawnByBrowser = false
/** The user has typed an address into the browser, or followed a link that only the browser knows. */
let isForeign = false
/** Settles when the history stands where the stack does. */
let moved = Promise.resolve()
const nextMove = () =>
  new Promise<void>(resolve => {
    window.addEventListener('popstate', () => resolve(), { once: true })
    // Browsers may drop a step, which must not hold up every later one.
    setTimeout(resolve, 1000)
  })

/** Steps that the browser's own buttons have taken through the history, until they are allowed. */
let stepped = 0
/** The next step has been asked for by the app, so nothing holds it up. */
let free = false

function step(delta: number) {
  free = true
  router!.go(delta)
}

/** Gives the browser's back button something to take while a layer lies over the first page. */
export async function keepInApp() {
  await moved
  const history = router?.options.history
  const page = topPage()
  if (!history || !page || history.state.back) return
  const state = { page: page.key }
  history.replace(page.fullPath, state)
  history.push(page.fullPath, state)
}

/** Where in the stack the page lies at which the browser's history stands; -1 once it is closed. */
function indexOf({ fullPath }: RouteLocationNormalized) {
  const { page: key, position = 0 } = router?.options.history.state ?? {}
  // The address that the browser opened by itself carries no key.
  return pages.findIndex(page =>
    key ? page.key === key : page.position === position && page.fullPath === fullPath,
  )
}

/** Whether a navigation only goes back to a page that lies below the shown one. */
export function isStepBack(to: RouteLocationNormalized) {
  const index = indexOf(to)
  return index >= 0 && index < pages.length - 1
}

export async function backPages(delta: number) {
  if (!delta) return
  const target = pageAt(delta)
  if (!target || !router) return
  await moved
  const arrived = new Promise<void>(resolve => {
    const stop = router!.afterEach(() => {
      stop()
      resolve()
    })
  })
  step(target.position - Number(router.options.history.state.position))
  await arrived
}

/** Gives the shown page another query in the address and the browser's history, without loading it again. */
export function changeQuery(query: string) {
  const page = topPage()
  if (!page || !router) return
  const { history } = router.options
  page.fullPath = page.path + (query && `?${query}`)
  history.replace(page.fullPath, history.state)
}

/** Takes the query out of the address, for what must not stay there. */
export const forgetQuery = () => changeQuery('')

const firstValues = (query: RouteLocationNormalized['query']): PageQuery =>
  Object.fromEntries(
    Object.entries(query).map(([key, value]) => [
      key,
      String((Array.isArray(value) ? value[0] : value) ?? ''),
    ]),
  )

function closeTo(length: number) {
  for (const page of pages.splice(length).reverse()) {
    callHook(page, 'unload')
  }
}

/** Moves the only page to the place of the first one before it, or the browser's button would open what was closed. */
function standAt(position: number) {
  const page = topPage()!
  const { history } = router!.options
  moved = nextMove().then(() => {
    history.replace(page.fullPath, { page: page.key })
    page.position = position
  })
  history.go(position - page.position, false)
}

/** How many pages stay below one that opens; -1 for all. */
function keptPages(mode: OpenMode | undefined, position: number) {
  if (mode === 'relaunch') return 0
  // The shown page may stand before its place in the history, when that has a spare entry.
  if (mode === 'replace') return pages.length - 1
  return pages.findIndex(page => page.position >= position)
}

/** A new entry of the browser's own follows the shown page's. The router takes it for that one, and would close the page. */
function countForeignEntry() {
  const { state } = router!.options.history
  state.position = Number(state.position) + 1
  window.history.replaceState(state, '')
}

/** Brings the stack in line with where the router now stands. */
function follow(to: RouteLocationNormalized, component: Component) {
  if (isForeign) countForeignEntry()
  isForeign = false
  const state = router?.options.history.state ?? {}
  const position = Number(state.position ?? 0)
  const key = state.page as string | undefined
  const before = topPage()
  const drawn = drawnByBrowser
  drawnByBrowser = false
  const index = indexOf(to)
  if (index >= 0) {
    slide.value = !drawn
    closeTo(index + 1)
  } else {
    const first = pages[0]?.position ?? position
    const keep = keptPages(state.mode as OpenMode | undefined, position)
    slide.value = keep < 0 && !!before && !drawn
    if (keep >= 0) closeTo(keep)
    if (before && pages.includes(before)) callHook(before, 'hide')
    pages.push(
      shallowReactive<Page>({
        key: key ?? newKey(),
        position,
        path: to.path,
        fullPath: to.fullPath,
        query: firstValues(to.query),
        component,
        title: to.meta.page?.title ?? '',
        ownBar: !!to.meta.page?.ownBar,
        whiteStatus: false,
        foot: '0px',
        tab: !!to.meta.page?.tab,
        loading: true,
        spinners: 0,
        element: null,
        instance: null,
        modal: null,
        asks: false,
        unsaved: new Set(),
        scrollTo: () => {},
        hooks: {},
        called: {},
      }),
    )
    if (keep === 0 && first < position) standAt(first)
    return
  }
  const now = topPage()
  if (now && now !== before) callHook(now, 'show')
}

/**
 * Lets the stack follow the router. `load` gives the page behind a route. The browser's own button goes back when
 * nothing holds the page; else it only does what `wayBack` does.
 */
export function installPages(
  appRouter: Router,
  load: (path: string) => Promise<Component>,
  wayBack: { isHeld: () => boolean; leave: (closePage: () => void) => void },
) {
  router = appRouter
  const { history } = router.options
  history.listen((_to, _from, { delta }) => (stepped = delta))
  window.addEventListener(
    'popstate',
    event => {
      drawnByBrowser = event.hasUAVisualTransition
      isForeign = !event.state
    },
    true,
  )
  router.beforeEach(() => {
    const delta = stepped
    const allowed = free
    stepped = 0
    free = false
    if (delta >= 0) return
    if (!allowed && wayBack.isHeld()) {
      // The router now takes back the step, which the browser has made already.
      moved = nextMove()
      void moved.then(() => wayBack.leave(() => step(delta)))
      return false
    }
    // Below the spare entry of the first page the app ends.
    if (history.state.page === topPage()?.key) window.history.back()
  })
  const loaded = new WeakMap<RouteLocationNormalized, Component>()
  router.beforeResolve(async to => {
    loaded.set(to, await load(to.path))
  })
  router.afterEach((to, _from, failure) => {
    const component = loaded.get(to)
    if (failure || !component) return
    follow(to, component)
    // The app itself returns to the first page before its spare entry, and layers may still lie there.
    if (wayBack.isHeld()) void keepInApp()
  })
}
