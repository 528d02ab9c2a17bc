/** Drops what embedded web pages have loaded. Stored values are left alone; a browser keeps its cache itself. */
export function clearWebCache() {
  globalThis.qarvelWeb?.clearCache?.()
}

declare global {
  /** Given by a packaged app. */
  var qarvelWeb:
    | { clearCache?: () => void; quit?: () => void; statusText?: (colour: 'white' | 'dark') => void }
    | undefined
}

/** Colours the clock and the signs above the page so that they can be read on it. A browser has its own. */
export const setStatusText = (white: boolean) => globalThis.qarvelWeb?.statusText?.(white ? 'white' : 'dark')

/** The browser's tab, and its list of visited pages, say where the user is. */
export const setTitle = (title = '') => (document.title = title || 'Qarvel')

/** Ends the app. A browser tab can only be closed by its user. */
export function quitApp() {
  globalThis.qarvelWeb?.quit?.()
}

/** Starts the app afresh at the page that it shows or was about to show. */
export const restartApp = () => window.location.reload()

/** Hears what the page in a frame posts to the app, until the returned function is called. */
export function hearFrame(
  frame: () => HTMLIFrameElement | null,
  hear: (data: unknown, origin: string) => void,
) {
  const listen = ({ source, origin, data }: MessageEvent) => {
    if (source && source === frame()?.contentWindow) hear(data, origin)
  }
  window.addEventListener('message', listen)
  return () => window.removeEventListener('message', listen)
}

/** Hands an address to the system's browser. */
export function openOutside(url: string) {
  if (/^https?:\/\//i.test(url)) window.open(url, '_blank', 'noopener')
}

/** Leads a frame to another address in place of the one that it shows. */
export const replaceInFrame = (frame: HTMLIFrameElement, url: string) =>
  frame.contentWindow?.location.replace(url)

/** Whether an address lies where the app itself runs, and what it stores with it. */
export const isAppPage = (url: string) => new URL(url).origin === window.location.origin

/** The files that start the app, by their names in the app's page. Each version has others. */
const startOf = (page: Document) =>
  [...page.querySelectorAll('script[type=module][src]')].map(script => script.getAttribute('src')).join()

/** Whether the server has another version of the app by now. One that is silent for three seconds has none. */
export async function isReplaced() {
  const read = async () => {
    const answer = await fetch(window.location.pathname, { cache: 'no-store' })
    const newest = startOf(new DOMParser().parseFromString(await answer.text(), 'text/html'))
    return answer.ok && !!newest && newest !== startOf(document)
  }
  const silence = new Promise<false>(resolve => setTimeout(resolve, 3000, false))
  return Promise.race([read().catch(() => false), silence])
}

/** Vite calls it out where code or styles that are fetched on first use do not come. */
const MISSING = 'vite:preloadError'
export const whenFileIsMissing = (tell: () => void) => window.addEventListener(MISSING, tell)
/** Says the same of any other file of the app. */
export const tellMissingFile = () => window.dispatchEvent(new Event(MISSING))
