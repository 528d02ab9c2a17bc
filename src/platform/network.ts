import { NETWORK_TIMEOUT } from '@/config'

export interface Exchange extends Pick<RequestInit, 'method' | 'body' | 'keepalive'> {
  headers: [string, string][]
  /** Hears which share of a form has been sent, from 0 to 1. */
  onProgress?: (share: number) => void
  /** Ends the sending of a form. */
  signal?: AbortSignal
}

/** In ms: timers of an app that is seen are not as late as that. */
const LATE = 5000

/**
 * For what may take long, but never be silent for so long: ends it unless `heard` is called at each sign of life. Call
 * `stop` when it is over.
 */
export function limitSilence(end: () => void) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const stop = () => clearTimeout(timer)
  const heard = () => {
    stop()
    const due = Date.now() + NETWORK_TIMEOUT
    // A phone that slept under another app first hears whether it goes on.
    timer = setTimeout(() => (Date.now() > due + LATE ? heard() : end()), NETWORK_TIMEOUT)
  }
  heard()
  return { heard, stop }
}

/** Sends a form, whose files may take long on a slow line. Only this old way tells that an upload still moves. */
function sendForm(address: string, { method = 'POST', headers, body, onProgress, signal }: Exchange) {
  return new Promise<Response>((resolve, reject) => {
    if (signal?.aborted) return reject(new Error('ended'))
    const call = new XMLHttpRequest()
    const end = () => call.abort()
    const { heard, stop } = limitSilence(end)
    signal?.addEventListener('abort', end)
    call.open(method, address)
    for (const [name, value] of headers) call.setRequestHeader(name, value)
    call.upload.onprogress = ({ loaded, total }) => {
      heard()
      onProgress?.(total && loaded / total)
    }
    call.onprogress = heard
    call.onload = () => {
      const { status, responseText } = call
      const type = call.getResponseHeader('Content-Type') ?? ''
      resolve(new Response(responseText || null, { status, headers: { 'Content-Type': type } }))
    }
    call.onloadend = () => {
      stop()
      signal?.removeEventListener('abort', end)
      // Changes nothing after an answer.
      reject(new Error('no answer'))
    }
    call.send(body as FormData)
  })
}

/**
 * Sends a call and gives its whole answer to `read`.
 * There is no cache and no second try, since some of the server's GETs change something.
 */
export async function exchange<T>(
  address: string,
  call: Exchange,
  read: (response: Response) => Promise<T>,
): Promise<T> {
  if (call.body instanceof FormData) return read(await sendForm(address, call))
  const limit = new AbortController()
  const timer = setTimeout(() => limit.abort(), NETWORK_TIMEOUT)
  try {
    return await read(await fetch(address, { ...call, cache: 'no-store', signal: limit.signal }))
  } finally {
    clearTimeout(timer)
  }
}
