interface AppHooks {
  show(): void
  hide(): void
  /** The phone's back key. A browser moves through its history by itself. */
  back(): void
  unhandledRejection(reason: unknown): void
}

declare global {
  /** Called by a packaged app when the phone's back key is pressed. */
  var qarvelBack: (() => void) | undefined
}

/** Tells the app when it comes to the front, goes to the back, shall go back a page, or lets a failure slip. */
export function watchApp({ show, hide, back, unhandledRejection }: AppHooks) {
  globalThis.qarvelBack = back
  document.addEventListener('visibilitychange', () => (document.hidden ? hide() : show()))
  window.addEventListener('unhandledrejection', event => {
    event.preventDefault()
    unhandledRejection(event.reason)
  })
}

/** Hears when the phone finds a network again. Call the result to stop. */
export function whenOnline(tell: () => void): () => void {
  window.addEventListener('online', tell)
  return () => window.removeEventListener('online', tell)
}
