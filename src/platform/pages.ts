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
  /** How high the bar at its foot is, as a length of a style. */
  foot: string
  /** One of the main pages, which have no way back. */
  tab: boolean
  /** The full-page loading cover is on. */
  loading: boolean
  /** How many parts of the page show that they load. */
  spinners: number
  /** The page on the screen. */
  element: HTMLElement | null
  /** The names that the page shares through `defineExpose`. */
  instance: Record<string, unknown> | null
  modal: PageModal | null
  /** A question or a notice lies over the page. */
  asks: boolean
  /** Each tells whether the user would lose something by leaving. */
  unsaved: Set<() => boolean>
  /** Scrolls to an offset in px; set by the frame around the page. */
  scrollTo: (top: number) => void
  hooks: { [K in HookName]?: Set<PageHooks[K]> }
  /** The arguments of the hooks that have run, for parts of the page that are created later. */
  called: { [K in HookName]?: Parameters<PageHooks[K]> }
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
  if (name === 'load' || name === 'show' || name === 'ready') page.called[name] = args as never
  if (name === 'hide') delete page.called.show
  for (const hook of page.hooks[name] ?? [])
    void (async () => (hook as (...a: typeof args) => unknown)(...args))()
}

/** The shown page hears that the user has turned to another app, or is back, as if a page had covered it. */
export function tellShownPage(name: 'show' | 'hide') {
  const page = topPage()
  if (page) callHook(page, name)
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
    const called = page.called[name] as unknown[] | undefined
    if (called) onMounted(() => (handler as (...args: unknown[]) => unknown)(...called))
  }
}

/** Runs once, with the query that the page was opened with. */
export const onLoad = pageHook('load')
/** Runs when the page opens and whenever it is seen again, also after another app. */
export const onShow = pageHook('show')
/** Runs once, when the page has been drawn. */
export const onReady = pageHook('ready')
/** Runs when another page or another app covers the page. The phone may then end the app without a further word. */
export const onHide = pageHook('hide')
export const onUnload = pageHook('unload')
export const onReachBottom = pageHook('reachBottom')
export const onPageScroll = pageHook('pageScroll')
/** Fills the card when the page is shared through the platform's own menu. */
export const onShareAppMessage = pageHook('shareAppMessage')

/** The page that a component belongs to, whichever page is shown meanwhile. */
export const usePageEntry = () => inject(PAGE, null)

/** For what ends with a page. It goes on while another page or app covers that. */
export function closingOf(page?: Page): AbortSignal {
  const closing = new AbortController()
  if (page) (page.hooks.unload ??= new Set()).add(() => closing.abort())
  return closing.signal
}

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

declare global {
  /** Called by a packaged app's own share menu; answers the card of the shown page. */
  var qarvelShareCard: (event?: ShareEvent) => Promise<unknown>
}

/** The page itself registers before the controls in it, so its card comes first. */
globalThis.qarvelShareCard = async (event = { from: 'menu' }) => {
  const [fill] = topPage()?.hooks.shareAppMessage ?? []
  return fill?.(event)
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
