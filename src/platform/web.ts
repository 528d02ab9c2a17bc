/** Drops what embedded web pages have loaded. Stored values are left alone; a browser keeps its cache itself. */
export function clearWebCache() {
  globalThis.qarvelWeb?.clearCache?.()
}

declare global {
  /** Given by a packaged app. */
  var qarvelWeb: { clearCache?: () => void; quit?: () => void } | undefined
}

/** Ends the app. A browser tab can only be closed by its user. */
export function quitApp() {
  globalThis.qarvelWeb?.quit?.()
}

/** Starts the app afresh at the page that it shows or was about to show. */
export const restartApp = () => window.location.reload()

/** Hands an address to the system's browser. */
export function openOutside(url: string) {
  if (/^https?:\/\//i.test(url)) window.open(url, '_blank', 'noopener')
}
