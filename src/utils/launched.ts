let resolve: () => void

/** Resolves once the app root's launch handler has run; it never rejects. */
export const $onLaunched = new Promise<void>(done => (resolve = done))
/** Only the launch handler calls this. */
export const $isResolve = () => resolve()
