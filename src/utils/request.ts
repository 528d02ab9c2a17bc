import { BuildConfig } from '@/config'
import { device } from '@/platform/device'
import { readFile } from '@/platform/files'
import { startWaiting } from '@/platform/feedback'
import { exchange } from '@/platform/network'
import type { ApiRefusal, ApiReply, RequestOptions } from '@/types/common'
import { delay } from './delay'
import { events } from './events'
import { $prompt } from './prompt'
import { Refusal } from './reply'
import { session } from './session'
import { check, waitLogin } from './sign-in'

/** A file to send: where it lies on the phone and the form fields beside it. */
export interface UploadOptions {
  filePath: string
  /** The form field that carries the file. */
  name?: string
  formData?: Record<string, string | number>
  /** What a film looks like. */
  cover?: Blob
}

export interface HttpClient {
  get<T = ApiReply>(url: string, params?: object | null, custom?: RequestOptions): Promise<T>
  post<T = ApiReply>(url: string, data?: unknown, custom?: RequestOptions): Promise<T>
  upload<T = ApiReply>(url: string, options: UploadOptions, custom?: RequestOptions): Promise<T>
  download(url: string, params?: object | null, custom?: RequestOptions): Promise<Blob>
}

/** Why a call got no usable answer. It carries no headers, parameters or ids, so it may be logged. */
export class RequestError extends Error {
  constructor(
    message: string,
    readonly status?: number,
    /** Nobody is to hear of it, or somebody has. */
    readonly quiet = status === 401,
  ) {
    super(message)
    this.name = 'RequestError'
  }
}

/** A call ended like this because nobody is signed in, of which the user has heard. */
export const isSignedOut = (error: unknown) => error instanceof RequestError && error.status === 401

/** Nobody knows whether the server has carried it out. */
export const isUnanswered = (error: unknown) => error instanceof RequestError && !isSignedOut(error)

/**
 * What stands for the answer of a call that has thrown: a refusal, also of whoever is signed out, or nothing when the server
 * didn't answer. A fault of the app itself goes to the console.
 */
export function refusalOf(error: unknown): ApiRefusal | undefined {
  if (isSignedOut(error)) return { msg: 401, msbox: '请登录后重试' }
  if (error instanceof Refusal) return { msg: 0, msbox: error.message }
  if (!(error instanceof RequestError)) console.error(error)
  return undefined
}

export const NO_ANSWER = '网络异常，请稍后重试'

/**
 * Says why the server refused, or that it didn't answer. Whoever catches a broken call speaks for it, in the page or with this;
 * the app says it of those that nobody catches.
 */
export function tellFailure(error: unknown): undefined {
  if (error instanceof Refusal) $prompt.toast(error.message)
  else if (error instanceof RequestError && !error.quiet) $prompt.toast(NO_ANSWER)
}

interface Call {
  verb: 'GET' | 'POST'
  url: string
  params?: object | null
  data?: unknown
  custom?: RequestOptions
  /** The answer is a file. */
  binary?: boolean
}

const isRecord = (value: unknown): value is Record<string, unknown> =>
  Object.prototype.toString.call(value) === '[object Object]'

/** The fields of a record that are sent. The key of its form goes into the address. */
const fieldsOf = (value: unknown) =>
  isRecord(value)
    ? Object.fromEntries(Object.entries(value).filter(([name, v]) => v != null && name !== 'formKey'))
    : value

const keyOf = (...sent: unknown[]) => sent.map(one => (isRecord(one) ? one.formKey : undefined)).find(Boolean)

/** Gives what ends the indicator. */
function startLoading({ verb, data, custom = {}, binary }: Call) {
  const { loading, quiet } = custom
  const text = data instanceof FormData || binary ? '请求中...' : verb === 'GET' ? '加载中...' : '提交中...'
  return (loading ?? !quiet) ? startWaiting(text, verb === 'GET') : () => {}
}

async function findToken({ auth, token }: RequestOptions): Promise<string | undefined> {
  if (!(auth ?? true)) return session.user?.token
  if (token) return token
  const held = (await waitLogin())?.token
  if (held) return held
  // The launch steps may be about to hold the stored or the guest account.
  await delay(500)
  return (await waitLogin())?.token
}

/** The address of a path and its query. A list in it repeats its key. */
export function addressOf(url: string, params?: object | null) {
  const base = `${BuildConfig.baseUrl}/app/api/`
  const whole = /^([a-z][a-z\d+.-]*:)?\/\//i.test(url)
  const address = new URL(whole ? url : url.replace(/^\/+/, ''), base)
  for (const [name, value] of Object.entries(fieldsOf(params) ?? {}))
    for (const item of [value].flat()) address.searchParams.append(name, String(item))
  return address
}

function headersOf(token: string | undefined, custom: RequestOptions): [string, string][] {
  const headers = {
    Authorization: token && `Bearer ${token}`,
    appId: custom.appId || session.user?.zqAppId,
    fileType: custom.fileType,
    projectId: custom.projectId,
    clanId: custom.clanId,
    platform: device.platform,
    version: device.appVersion,
  }
  return Object.entries(headers).flatMap(([name, value]) => (value ? [[name, String(value)]] : []))
}

interface Answer {
  status: number
  body: unknown
}

/** Anything but an answer of the server itself is none, such as the page of a proxy. */
async function readAnswer(response: Response, { binary, custom }: Call): Promise<Answer> {
  const { status, ok, headers } = response
  if (!ok && status !== 401) throw new RequestError('refused', status)
  if (headers.get('Content-Type')?.includes('text/html'))
    throw new RequestError('a page in place of an answer')
  if (binary) return { status, body: await response.blob() }
  const text = await response.text()
  try {
    return { status, body: JSON.parse(text) }
  } catch {
    // An answer without a word has nothing to say, and the status alone says that nobody is signed in.
    if (text && status !== 401 && !custom?.text) throw new RequestError('no answer of the server')
    return { status, body: text }
  }
}

async function send<T>(call: Call): Promise<T> {
  const { verb, url, params, data, custom = {} } = call
  const stopLoading = startLoading(call)
  let token: string | undefined
  let signedIn = false
  let answer: Answer | undefined
  try {
    const address = addressOf(url, params)
    const found = await findToken(custom)
    signedIn = session.hasLogin
    if (found || !(custom.auth ?? true)) {
      // Identity travels only to the API host.
      const trusted = address.origin === new URL(BuildConfig.baseUrl).origin
      if (trusted) token = found
      const headers = trusted ? headersOf(token, custom) : []
      const formKey = keyOf(params, data)
      if (trusted && formKey) address.searchParams.set('formKey', String(formKey))
      const form = data instanceof FormData
      if (data != null && !form) headers.push(['Content-Type', 'application/json'])
      const body = form ? data : data == null ? undefined : JSON.stringify(fieldsOf(data))
      const { keepalive, onProgress, signal } = custom
      const sent = { method: verb, headers, body, keepalive, onProgress, signal }
      answer = await exchange(address.href, sent, response => readAnswer(response, call))
    }
  } catch (error) {
    // The browser's own errors may name the address.
    const { message, status } = error instanceof RequestError ? error : new RequestError('no answer')
    throw new RequestError(message, status, !!(custom.quiet || custom.signal?.aborted))
  } finally {
    stopLoading()
  }
  if (!answer) {
    if (session.hasLogin) throw new RequestError('error:token is null')
    refuseGuest(custom, true)
  }
  const { status, body } = answer
  if (status !== 401 && !(isRecord(body) && body.msg === 401)) return body as T
  return onSignedOut(custom, token, signedIn, body)
}

/** Offers to sign in, and ends the call at once: the button that sent it can be used again, whatever the user answers. */
function refuseGuest({ quiet }: RequestOptions, mayCancel: boolean): never {
  if (!quiet) void check(false, mayCancel)
  throw new RequestError('not signed in', 401)
}

/** The server does not know who calls. */
function onSignedOut<T>(
  custom: RequestOptions,
  token: string | undefined,
  signedIn: boolean,
  body: unknown,
): T {
  if (custom.token) {
    // A stored account that the server no longer knows is a refusal, not a reason to ask for a sign-in.
    if (session.stored()?.token === custom.token) session.forget()
    const msbox = isRecord(body) && body.msbox != null ? String(body.msbox) : '登录已失效，请重新登录'
    return { msg: 401, msbox } satisfies ApiReply as T
  }
  if (!signedIn) refuseGuest(custom, false)
  // When several calls end like this, only the first signs out.
  if (!custom.quiet && token === session.user?.token) {
    $prompt.toast('登录已失效，请重新登录')
    events.emit('session-expired')
  }
  throw new RequestError('not signed in', 401)
}

/** Everything the app asks of the server goes through these four calls. */
export const httpWrapper: HttpClient = {
  get: (url, params, custom) => send({ verb: 'GET', url, params, custom }),
  post: (url, data, custom) => send({ verb: 'POST', url, data, custom }),
  async upload(url, { filePath, name = 'file', formData = {}, cover }, custom) {
    // What reads photos and films is large, and most calls send none.
    const { withoutPlace } = await import('./withoutPlace').catch(() => {
      throw new RequestError('no answer')
    })
    const file = await withoutPlace(await readFile(filePath))
    if (!file) return { msg: 0, msbox: '这个文件不是可以显示的图片，请更换' } satisfies ApiReply as never
    const data = new FormData()
    for (const [key, value] of Object.entries(formData)) data.append(key, String(value))
    data.append(name, file, file instanceof File ? file.name : undefined)
    if (cover) data.append('cover', cover, 'cover.jpg')
    return send({ verb: 'POST', url, data, custom })
  },
  download: (url, params, custom) => send({ verb: 'GET', url, params, custom, binary: true }),
}

/** Typed and scanned text goes into paths. The comma between ids stays. */
function encodeValue(value: unknown, inQuery: boolean) {
  const text = String(value ?? '')
  // As a folder's name these would climb out of it.
  if (!inQuery && /^\.\.?$/.test(text)) return text.replaceAll('.', '%252E')
  return encodeURIComponent(text).replaceAll('%2C', ',')
}

type Word<T extends string> = T extends `${infer Start}${'/' | '?' | '&'}${string}` ? Word<Start> : T
/** The values that an operation's path names: `id` of 'GET /address/get/:id'. */
type Named<T extends string> = T extends `${string}:${infer Rest}` ? Word<Rest> | Named<Rest> : never
type Sent<K extends string> = [Named<K>] extends [never]
  ? [data?: object | null, options?: RequestOptions]
  : [values: Record<Named<K>, unknown>, data?: object | null, options?: RequestOptions]

/** These lie beside the API, not under it. */
const BESIDE_API = /^\/(admin|config)\//

/**
 * Gives the function that sends the operations of one module. `Replies` declares what each answers, by verb and path:
 *
 *     call('GET /address/get/:id', { id })
 *     call('POST /address/save', address)
 *
 * The values that the path names come first, then the query or the body, then the options.
 */
/* @__NO_SIDE_EFFECTS__ */
export const caller =
  <Replies>() =>
  <K extends keyof Replies & string>(operation: K, ...sent: Sent<K>): Promise<Replies[K]> => {
    const [verb, pattern = ''] = operation.split(' ')
    const named = /:\w/.test(pattern)
    const [data, options] = (named ? sent.slice(1) : sent) as [object?, RequestOptions?]
    const values = named ? (sent[0] as Record<string, unknown>) : {}
    const url = pattern.replace(/:(\w+)/g, (_, name, at) =>
      encodeValue(values[name], pattern.slice(0, at).includes('?')),
    )
    const address = BESIDE_API.test(url) ? BuildConfig.baseUrl + url : url
    return verb === 'GET' ? httpWrapper.get(address, data, options) : httpWrapper.post(address, data, options)
  }
