interface AppHooks {
  show(): void
  hide(): void
  unhandledRejection(reason: unknown): void
}

/** Tells the app when it comes to the front, goes to the back, or lets a failure slip. */
export function watchApp({ show, hide, unhandledRejection }: AppHooks) {
  document.addEventListener('visibilitychange', () => (document.hidden ? hide() : show()))
  window.addEventListener('unhandledrejection', event => {
    event.preventDefault()
    unhandledRejection(event.reason)
  })
}
