/** Resolves after so many milliseconds. */
export const delay = (ms: number) => new Promise<void>(resolve => setTimeout(resolve, ms))
