import { NETWORK_TIMEOUT } from '@/config'

export interface Exchange extends Pick<RequestInit, 'method' | 'body' | 'keepalive'> {
  headers: [string, string][]
}

/**
 * For what may take long, but never be silent for so long: ends it unless `heard` is called at each sign of life. Call
 * `stop` when it is over.
 */
export function limitSilence(end: () => void) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const stop = () => clearTimeout(timer)
  const heard = () => {
    stop()
    timer = setTimeout(end, NETWORK_TIMEOUT)
  }
  heard()
  return { heard, stop }
}

/** Sends a form, whose files may take long on a slow line. Only this old way tells that an upload still moves. */
function sendForm(address: string, { method = 'POST', headers, body }: Exchange) {
  return new Promise<Response>((resolve, reject) => {
    const call = new XMLHttpRequest()
    const { heard, stop } = limitSilence(() => call.abort())
    call.open(method, address)
    for (const [name, value] of headers) call.setRequestHeader(name, value)
    call.upload.onprogress = heard
    call.onprogress = heard
    call.onload = () => {
      const { status, responseText } = call
      const type = call.getResponseHeader('Content-Type') ?? ''
      resolve(new Response(responseText || null, { status, headers: { 'Content-Type': type } }))
    }
    call.onloadend = () => {
      stop()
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
