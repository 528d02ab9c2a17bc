import {
  inject,
  nextTick,
  onMounted,
  onScopeDispose,
  ref,
  shallowReactive,
  watch,
  type Component,
  type InjectionKey,
} from 'vue'
import type { RouteLocationNormalized, Router } from 'vue-router'

export type PageQuery = Record<string, string>

export interface ModalOptions {
  title?: string
  content?: string
  cancelText?: string
  confirmText?: string
  showCancel?: boolean
  showConfirm?: boolean
  confirmColor?: string
  cancelColor?: string
  buttonReverse?: boolean
  zoom?: boolean
  asyncClose?: boolean
  closeOnClickOverlay?: boolean
  negativeTop?: string | number
  width?: string
  confirmButtonShape?: string
  /** Takes a cancel for the answer when another page covers this one. */
  untilHidden?: boolean
  /** Receives the answer in place of the promise, which then never settles. */
  success?: (result: ModalResult) => void
}

export interface ModalResult {
  confirm: boolean
  cancel: boolean
  errMsg: string
}

export interface PageModal {
  showModal(options: ModalOptions): Promise<ModalResult>
}

export interface ShareEvent {
  from: 'button' | 'menu'
  /** The share button's data attributes. */
  target?: { dataset: Record<string, string | undefined> }
}

interface PageHooks {
  load: (query: PageQuery) => unknown
  show: () => unknown
  ready: () => unknown
  hide: () => unknown
  unload: () => unknown
  reachBottom: () => unknown
  pageScroll: (event: { scrollTop: number }) => unknown
  shareAppMessage: (event: ShareEvent) => Promise<unknown>
}

type HookName = keyof PageHooks

/** One live page of the stack. The same route may lie there twice. */
export interface Page {
  key: string
  /** Place in the browser's history. */
  position: number
  /** Path without and with its query. */
  path: string
  fullPath: string
  query: PageQuery
  component: Component
  /** Text of the top bar; pages may change it. */
  title: string
  /** Draws its own top bar. */
  ownBar: boolean
  /** The phone's status bar shows white text over the page. */
  whiteStatus: boolean
  /** One of the main pages, which have no way back. */
  tab: boolean
  /** The full-page loading cover is on. */
  loading: boolean
  /** How many parts of the page show that they load. */
  spinners: number
  /** The page on the screen. */
  element: HTMLElement | null
  /** What the page shows to others through `defineExpose`. */
  instance: Record<string, unknown> | null
  modal: PageModal | null
  /** Each tells whether the user would lose something by leaving. */
  unsaved: Set<() => boolean>
  /** Scrolls to an offset in px; set by the frame around the page. */
  scrollTo: (top: number) => void
  hooks: { [K in HookName]?: Set<PageHooks[K]> }
  /** What the page has been told already, for the parts of it that are created later. */
  told: { [K in HookName]?: Parameters<PageHooks[K]> }
}

export const PAGE: InjectionKey<Page> = Symbol('page')

/** Every live page, the shown one last. */
export const pages = shallowReactive<Page[]>([])

/** Whether the latest change of the stack is seen as a page that slides in or out; main pages just take turns. */
export const slide = ref(false)

export const topPage = () => pages.at(-1)
export const stackDepth = () => pages.length
/** The page n places below the shown one, or nothing when the stack is not that deep. */
export const pageAt = (n = 0) => pages.at(-1 - n)
export const currentPath = () => topPage()?.fullPath ?? '/'

/** Calls a page's listeners. What they throw must not keep the others from hearing. */
export function callHook<K extends HookName>(page: Page, name: K, ...args: Parameters<PageHooks[K]>) {
  if (name === 'load' || name === 'show' || name === 'ready') page.told[name] = args as never
  if (name === 'hide') delete page.told.show
  for (const hook of page.hooks[name] ?? [])
    void (async () => (hook as (...a: typeof args) => unknown)(...args))()
}

function pageHook<K extends HookName>(name: K) {
  return (handler: PageHooks[K]) => {
    const page = inject(PAGE, null)
    if (!page) return
    const hooks = ((page.hooks[name] as Set<PageHooks[K]> | undefined) ??= new Set() as never) as Set<
      PageHooks[K]
    >
    hooks.add(handler)
    onScopeDispose(() => hooks.delete(handler))
    const told = page.told[name] as unknown[] | undefined
    if (told) onMounted(() => (handler as (...args: unknown[]) => unknown)(...told))
  }
}

/** Runs once, with the query that the page was opened with. */
export const onLoad = pageHook('load')
/** Runs when the page opens and whenever it is seen again. */
export const onShow = pageHook('show')
/** Runs once, when the page has been drawn. */
export const onReady = pageHook('ready')
export const onHide = pageHook('hide')
export const onUnload = pageHook('unload')
export const onReachBottom = pageHook('reachBottom')
export const onPageScroll = pageHook('pageScroll')
/** Fills the card when the page is shared through the platform's own menu. */
export const onShareAppMessage = pageHook('shareAppMessage')

/** The page that a component belongs to, whichever page is shown meanwhile. */
export const usePageEntry = () => inject(PAGE, null)

/** Waits until the page is on top again. Once it was closed, what waits for this never goes on. */
export function whenShown(page: Page | null) {
  if (!page || page === topPage()) return Promise.resolve()
  return new Promise<void>(resolve => {
    const hooks = (page.hooks.show ??= new Set())
    const seen = () => {
      hooks.delete(seen)
      resolve()
    }
    hooks.add(seen)
  })
}

/** For what a page says or does after a wait: `await shown()` first, or it would happen to another page. */
export function useShown() {
  const page = usePageEntry()
  return () => whenShown(page)
}

/** For a part of a page that shows by itself while it loads, so that no indicator lies over it as well. */
export function useOwnSpinner(turns: () => boolean) {
  const page = usePageEntry()
  if (!page) return
  let counted = 0
  const count = (now: number) => {
    page.spinners += now - counted
    counted = now
  }
  watch(turns, on => count(on ? 1 : 0), { immediate: true })
  onScopeDispose(() => count(0))
}

export type OpenMode = 'push' | 'replace' | 'relaunch'

let router: Router | undefined
let opened = 0
const newKey = () => `${Date.now().toString(36)}-${++opened}`

/** What a navigation carries so that the stack knows it again when the browser comes back to it. */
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

/** Brings the stack in line with where the router now stands. */
function follow(to: RouteLocationNormalized, component: Component) {
  const state = router?.options.history.state ?? {}
  const position = Number(state.position ?? 0)
  const key = state.page as string | undefined
  const before = topPage()
  const drawn = drawnByBrowser
  drawnByBrowser = false
  // The address that the browser opened by itself carries no key.
  const index = pages.findIndex(page =>
    key ? page.key === key : page.position === position && page.fullPath === to.fullPath,
  )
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
        whiteStatus: !!to.meta.page?.whiteStatus,
        tab: !!to.meta.page?.tab,
        loading: true,
        spinners: 0,
        element: null,
        instance: null,
        modal: null,
        unsaved: new Set(),
        scrollTo: () => {},
        hooks: {},
        told: {},
      }),
    )
    if (keep === 0 && first < position) standAt(first)
    return
  }
  const now = topPage()
  if (now && now !== before) callHook(now, 'show')
}

declare global {
  /** Called by a packaged app's own share menu; answers the card of the shown page. */
  var qarvelShareCard: (event?: ShareEvent) => Promise<unknown>
}

/** The page itself registers before the controls in it, so its card comes first. */
globalThis.qarvelShareCard = async (event = { from: 'menu' }) => {
  const [fill] = topPage()?.hooks.shareAppMessage ?? []
  return fill?.(event)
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
  window.addEventListener('popstate', event => (drawnByBrowser = event.hasUAVisualTransition), true)
  router.beforeEach(() => {
    const [delta, allowed] = [stepped, free]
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
    if (!failure && component) follow(to, component)
  })
}

/** The modal of the shown page, once there is one. */
export async function pageModal(): Promise<PageModal> {
  // A page that is about to be drawn has it after the next tick.
  if (topPage()) await nextTick()
  for (;;) {
    const modal = topPage()?.modal
    if (modal) return modal
    await new Promise(resolve => setTimeout(resolve, 50))
  }
}
