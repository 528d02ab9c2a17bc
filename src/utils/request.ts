import axios, {
  AxiosError,
  type AxiosRequestConfig,
  type AxiosResponse,
  type InternalAxiosRequestConfig,
} from 'axios'
import { BuildConfig, NETWORK_TIMEOUT } from '@/config'
import { device } from '@/platform/device'
import { readFile } from '@/platform/files'
import type { ApiReply, RequestOptions } from '@/types/common'
import { events } from './events'
import { $prompt } from './prompt'
import { session } from './session'
import { check, delay, waitLogin } from './sign-in'

declare module 'axios' {
  interface AxiosRequestConfig {
    custom?: RequestOptions
    /** Set once the call's outcome is known; the loading timer reads it. */
    requestCompleted?: boolean
    /** Whether the call left in the name of a signed-in user. */
    signedIn?: boolean
  }
}

/** A file to send: where it lies on the phone and the form fields beside it. */
export interface UploadOptions {
  filePath: string
  /** The form field that carries the file. */
  name?: string
  formData?: Record<string, string | number>
}

export interface HttpClient {
  get<T = ApiReply>(url: string, params?: object | null, custom?: RequestOptions): Promise<T>
  post<T = ApiReply>(url: string, data?: unknown, custom?: RequestOptions): Promise<T>
  upload<T = ApiReply>(url: string, options: UploadOptions, custom?: RequestOptions): Promise<T>
  download(url: string, params?: object | null, custom?: RequestOptions): Promise<Blob>
}

/**
 * Server calls have no cache and no second try: some GETs change state.
 * Tests give `client.defaults.adapter` the local server itself.
 */
export const client = axios.create({
  adapter: 'fetch',
  fetchOptions: { cache: 'no-store' },
  timeout: NETWORK_TIMEOUT,
  // A list in a query repeats its key.
  paramsSerializer: { indexes: null },
  validateStatus: status => (status >= 200 && status < 300) || status === 401,
})

/** Why a call got no usable answer. It carries no headers, parameters or ids, so it may be logged. */
export class RequestError extends Error {
  constructor(
    message: string,
    readonly status?: number,
  ) {
    super(message)
    this.name = 'RequestError'
  }
}

const isRecord = (value: unknown): value is Record<string, unknown> =>
  Object.prototype.toString.call(value) === '[object Object]'

const dropEmpty = <T>(value: T): T =>
  isRecord(value) ? (Object.fromEntries(Object.entries(value).filter(([, v]) => v != null)) as T) : value

function loadingText({ method, data, responseType }: AxiosRequestConfig) {
  if (data instanceof FormData || responseType === 'blob') return '请求中...'
  return method === 'get' ? '加载中...' : '提交中...'
}

function armLoading(config: AxiosRequestConfig) {
  setTimeout(() => {
    const { loading, quiet } = config.custom ?? {}
    if (!config.requestCompleted && (loading ?? !quiet)) $prompt.loading(loadingText(config))
  }, 500)
}

function complete(config?: AxiosRequestConfig) {
  if (config) config.requestCompleted = true
  // Another call's indicator stays.
  if (!config?.custom?.quiet) $prompt.hideLoading()
}

async function findToken(config: AxiosRequestConfig): Promise<string | undefined> {
  const { auth, token } = config.custom ?? {}
  if (!(auth ?? true)) return session.user?.token
  if (token) return token
  const held = (await waitLogin())?.token
  if (held) return held
  // The launch steps may be about to hold the stored or the guest account.
  await delay(500)
  const late = (await waitLogin())?.token
  if (late) return late
  complete(config)
  await check()
  throw new RequestError('error:token is null')
}

/** The address that a path names. Identity travels only to the API host. */
function resolve(url = '') {
  const address = /^([a-z][a-z\d+.-]*:)?\/\//i.test(url)
    ? new URL(url, BuildConfig.baseUrl)
    : new URL(url.replace(/^\/+/, ''), `${BuildConfig.baseUrl}/app/api/`)
  return { address: address.href, trusted: address.origin === new URL(BuildConfig.baseUrl).origin }
}

/** Turns what a caller asked for into what the server expects. */
async function prepareCall(config: InternalAxiosRequestConfig) {
  config.params = dropEmpty(config.params)
  config.data = dropEmpty(config.data)
  const custom = config.custom ?? {}
  const { address, trusted } = resolve(config.url)
  config.url = address
  const token = await findToken(config)
  config.signedIn = session.hasLogin
  if (!trusted) return config
  const headers = {
    Authorization: token && `Bearer ${token}`,
    appId: custom.appId || session.user?.zqAppId,
    fileType: custom.fileType,
    projectId: custom.projectId,
    clanId: custom.clanId,
    platform: device.platform,
    version: device.appVersion,
  }
  for (const [name, value] of Object.entries(headers)) if (value) config.headers.set(name, String(value))
  return config
}

export function httpInterceptors() {
  client.interceptors.request.use(async config => {
    armLoading(config)
    try {
      return await prepareCall(config)
    } catch (error) {
      complete(config)
      throw error
    }
  })
  client.interceptors.response.use(onReply, onFailure)
}

async function onReply(response: AxiosResponse) {
  const { config, data } = response
  complete(config)
  if (response.status !== 401 && data?.msg !== 401) return data
  const token = config.custom?.token
  if (token) {
    // A stored account that the server no longer knows is a refusal, not a reason to ask for a sign-in.
    if (session.stored()?.token === token) session.forget()
    return { msg: 401, msbox: data?.msbox ?? '登录已失效，请重新登录' } satisfies ApiReply
  }
  if (config.custom?.quiet) throw new RequestError('not signed in', 401)
  if (!config.signedIn) await check(false, false)
  // Of several calls that end like this, the first signs out.
  else if (config.headers.get('Authorization') === `Bearer ${session.user?.token}`) {
    $prompt.toast('登录已失效，请重新登录')
    events.emit('session-expired')
  }
  throw new RequestError('not signed in', 401)
}

function onFailure(error: unknown): never {
  if (error instanceof RequestError) throw error
  const failure = error instanceof AxiosError ? error : undefined
  complete(failure?.config)
  if (!failure?.config?.custom?.quiet) $prompt.toast('网络异常，请稍后重试')
  throw new RequestError(failure?.code ?? 'request failed', failure?.response?.status)
}

/** The reply hook hands on the body alone. */
const send = <T>(config: AxiosRequestConfig) => client.request(config) as Promise<unknown> as Promise<T>

/** Everything the app asks of the server goes through these four calls. */
export const httpWrapper: HttpClient = {
  get: (url, params, custom) => send({ method: 'get', url, params, custom }),
  post: (url, data, custom) => send({ method: 'post', url, data, custom }),
  async upload(url, { filePath, name = 'file', formData = {} }, custom) {
    const file = await readFile(filePath)
    const data = new FormData()
    for (const [key, value] of Object.entries(formData)) data.append(key, String(value))
    data.append(name, file, file instanceof File ? file.name : undefined)
    return send({ method: 'post', url, data, custom })
  },
  download: (url, params, custom) => send({ method: 'get', url, params, custom, responseType: 'blob' }),
}

/**
 * Builds a server path from text and values: path`/clan/${id}/memberFavorite`.
 * Values are encoded, since typed and scanned text goes there; the comma between ids stays.
 */
export function path(texts: TemplateStringsArray, ...values: unknown[]) {
  return texts.reduce((whole, text, i) => whole + encodeValue(values[i - 1], whole.includes('?')) + text)
}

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
