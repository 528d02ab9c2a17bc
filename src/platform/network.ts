export interface Exchange extends Pick<RequestInit, 'method' | 'headers' | 'body' | 'keepalive'> {
  /** In milliseconds, from the call to the last byte of its answer. */
  timeout: number
}

/**
 * Sends a call and gives its whole answer to `read`.
 * There is no cache and no second try, since some of the server's GETs change something.
 */
export async function exchange<T>(
  address: string,
  { timeout, ...init }: Exchange,
  read: (response: Response) => Promise<T>,
): Promise<T> {
  const limit = new AbortController()
  const timer = setTimeout(() => limit.abort(), timeout)
  try {
    return await read(await fetch(address, { ...init, cache: 'no-store', signal: limit.signal }))
  } finally {
    clearTimeout(timer)
  }
}
