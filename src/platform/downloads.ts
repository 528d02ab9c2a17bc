import { shallowReactive } from 'vue'
import { briefAddress, saveFile } from './files'
import { limitSilence } from './network'

/** One download. Its sizes, in bytes, change while it runs. */
export interface DownloadTask {
  id: number
  downloadedSize: number
  /** 0 while the server has not said how long the file is. */
  totalSize: number
  /** Begins, or goes on after a pause or a failure. Rejects when the file cannot be had. */
  start(): Promise<'done' | 'stopped'>
  pause(): void
  /** Ends it for good; nothing of the file stays. */
  abort(): Promise<void>
}

/** A file that was downloaded earlier. */
export interface SavedFile {
  name: string
  fullPath: string
  url: string
  size: number
  type: string
  date: Date
}

export interface Downloads {
  /** Prepares a download; `name` must be free. */
  create(link: string, name: string): DownloadTask
  list(): Promise<SavedFile[]>
  remove(url: string): Promise<void>
  /** Shows the file with the phone's viewer. */
  open(url: string): Promise<void>
  /** Hands the file to another app. */
  share(fullPath: string): Promise<void>
}

declare global {
  /** Given by a packaged app, which saves to the phone's own folder of downloads. */
  var qarvelDownloads: Downloads | undefined
}

export const FOLDER = '_downloads/'

type Folder = Pick<Cache, 'match' | 'put' | 'delete'> & { keys(): Promise<readonly { url: string }[]> }

/** Pages without https have no lasting place for files, so there they live as long as the app. */
function memoryFolder(): Folder {
  const files = new Map<unknown, Response>()
  return {
    keys: async () => [...files.keys()].map(url => ({ url: String(url) })),
    match: async url => files.get(url)?.clone(),
    put: async (url, file) => void files.set(url, file),
    delete: async url => files.delete(url),
  }
}

let opened: Promise<Folder> | undefined
const openFolder = () => (opened ??= globalThis.caches?.open('downloads') ?? Promise.resolve(memoryFolder()))
const addressOf = (url: string) => `/${url.split('/').map(encodeURIComponent).join('/')}`
const urlOf = (address: string) => decodeURIComponent(new URL(address, 'http://localhost').pathname.slice(1))

async function save(url: string, file: Blob) {
  const headers = {
    'Content-Type': file.type,
    'Last-Modified': new Date().toUTCString(),
    'X-Size': String(file.size),
  }
  await (await openFolder()).put(addressOf(url), new Response(file, { headers }))
}

async function read(url: string): Promise<File> {
  const found = await (await openFolder()).match(addressOf(url))
  if (!found) throw new Error('no such file')
  const content = await found.blob()
  return new File([content], url.slice(FOLDER.length), { type: found.headers.get('Content-Type') ?? '' })
}

let created = 0

function create(link: string, name: string): DownloadTask {
  let parts: BlobPart[] = []
  let type = ''
  /** Names the server's version of the file, so that two versions are never mixed. */
  let version = ''
  let stop = new AbortController()
  let running: Promise<'done' | 'stopped'> | undefined

  async function receive({ signal }: AbortController, heard: () => void) {
    const headers: HeadersInit = parts.length
      ? { Range: `bytes=${task.downloadedSize}-`, ...(version && { 'If-Range': version }) }
      : {}
    const reply = await fetch(link, { headers, signal })
    heard()
    // A server that cannot go on in the middle sends the whole file again.
    if (reply.status !== 206) {
      parts = []
      task.downloadedSize = 0
    }
    if (!reply.ok || !reply.body) throw new Error(`status ${reply.status}`)
    // A refusal comes as a message, and some networks answer with a page of their own, where a file was asked for.
    const [other] = /json|html/.exec(reply.headers.get('Content-Type') ?? '') ?? []
    if (other && !name.endsWith(`.${other}`)) throw new Error(`${other} in place of the file`)
    const length = Number(reply.headers.get('Content-Length'))
    task.totalSize = length && task.downloadedSize + length
    type = reply.headers.get('Content-Type') ?? ''
    version = reply.headers.get('ETag') ?? reply.headers.get('Last-Modified') ?? ''
    const reader = reply.body.getReader()
    for (let chunk = await reader.read(); !chunk.done; chunk = await reader.read()) {
      if (signal.aborted) throw new Error('interrupted')
      heard()
      parts.push(chunk.value)
      task.downloadedSize += chunk.value.length
    }
    await save(FOLDER + name, new Blob(parts, { type }))
  }

  async function run(): Promise<'done' | 'stopped'> {
    const mine = (stop = new AbortController())
    let silent = false
    const limit = limitSilence(() => {
      silent = true
      mine.abort()
    })
    try {
      await receive(mine, limit.heard)
      return 'done'
    } catch (error) {
      if (mine.signal.aborted && !silent) return 'stopped'
      throw error
    } finally {
      limit.stop()
    }
  }

  const task = shallowReactive<DownloadTask>({
    id: ++created,
    downloadedSize: 0,
    totalSize: 0,
    start: () => (running = run()),
    pause: () => stop.abort(),
    async abort() {
      stop.abort()
      await running?.catch(() => {})
      parts = []
      await browserDownloads.remove(FOLDER + name)
    },
  })
  return task
}

/** Kinds of files that may be shown in a tab. Others, such as a web page, would run with the app's own rights. */
const shown = /^(application\/pdf|(image\/(?!svg)|audio\/|video\/)[\w.+-]+)\b/

/** Safari, and with it every browser of an iPhone, opens a tab only within the tap, before a file can be read. */
const opensTabsLate = () => !navigator.vendor.startsWith('Apple')

/** Only for those: a phone that can't show the file would download it, and leave the tab empty. */
function openEmptyTab() {
  const tab = window.open()
  // A web view without tabs refuses, or answers with the app's own window.
  if (!tab || tab === window) return null
  // A link in the shown file could lead the app elsewhere by this.
  tab.opener = null
  return tab
}

const browserDownloads: Downloads = {
  create,
  async list() {
    const folder = await openFolder()
    return Promise.all(
      (await folder.keys()).map(async ({ url: address }) => {
        const url = urlOf(address)
        const { headers } = (await folder.match(address))!
        return {
          name: url.slice(FOLDER.length),
          fullPath: url,
          url,
          size: Number(headers.get('X-Size')),
          type: headers.get('Content-Type') ?? '',
          date: new Date(headers.get('Last-Modified') ?? 0),
        }
      }),
    )
  },
  async remove(url) {
    await (await openFolder()).delete(addressOf(url))
  },
  async open(url) {
    const tab = opensTabsLate() ? null : openEmptyTab()
    const file = await read(url).catch((error: unknown) => {
      tab?.close()
      throw error
    })
    const isShown = shown.test(file.type)
    if (isShown && tab) return tab.location.replace(briefAddress(file))
    if (isShown && opensTabsLate()) return void window.open(briefAddress(file), '_blank', 'noopener')
    tab?.close()
    saveFile(file, file.name)
  },
  async share(fullPath) {
    const file = await read(fullPath)
    if (navigator.canShare?.({ files: [file] })) await navigator.share({ files: [file] })
    else saveFile(file, file.name)
  },
}

export const downloads = globalThis.qarvelDownloads ?? browserDownloads
