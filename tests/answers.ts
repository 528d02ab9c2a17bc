import { BuildConfig } from '@/config'

/** A call that the app sent. */
export interface Sent {
  /** Verb and path, as the operation was declared but with its values: 'GET /address/get/5'. */
  operation: string
  url: URL
  query: Record<string, string>
  /** The posted body. */
  body: unknown
  headers: Headers
}

const API = `${new URL(BuildConfig.baseUrl).pathname.replace(/\/$/, '')}/app/api`

/** Lets a function answer what the app sends, in place of a server. What it throws breaks the call. */
export function answerCalls(answer: (sent: Sent) => unknown) {
  const outside = globalThis.fetch
  globalThis.fetch = async (input, init = {}) => {
    if (/^(data|blob):/.test(String(input))) return outside(input, init)
    const { method, headers, body } = init
    const url = new URL(String(input))
    const reply = await answer({
      operation: `${method} ${url.pathname.replace(API, '')}`,
      url,
      query: Object.fromEntries(url.searchParams),
      body: typeof body === 'string' ? JSON.parse(body) : body,
      headers: new Headers(headers),
    })
    return reply instanceof Response ? reply : Response.json(reply ?? null)
  }
}
