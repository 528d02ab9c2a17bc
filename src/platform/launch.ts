/** How the app was started: the query of the address or link, each value decoded once. */
function readQuery(): Record<string, string> {
  const { search = '', hash = '' } = globalThis.location ?? {}
  const inHash = hash.includes('?') ? hash.slice(hash.indexOf('?')) : ''
  return Object.fromEntries([...new URLSearchParams(search), ...new URLSearchParams(inHash)])
}

export const launchOptions = {
  query: readQuery(),
  /** The place that a host app started this one from; none in a browser. */
  scene: 0,
}
