import { dirname } from 'node:path'
import { clearInterval, setInterval } from 'node:timers'
import type { WebSocket } from 'ws'
import type { ApiReply } from '@/types/common'
import { HOUR, MINUTE } from '@/utils/time'
import { needUsualTexts, networkOf, readBody, readCall, type Sent } from './base/calls'
import { doChores } from './base/chores'
import { needDeveloper } from './base/devConsole'
import { takeOnce } from './base/formKeys'
import { serveHub } from './base/hub'
import { keeperOf } from './base/keeping'
import { Refusal, wellFormed } from './base/operations'
import { openDatabase } from './base/records'
import { routesOf } from './base/routes'
import { openUploads } from './base/storage'
import { isPause } from './base/time'
import './sample/requests'

export interface ServerOptions {
  /** Where the records last. Without it they live as long as the server. */
  file?: string
  log?: (line: string) => void
}

/** Every file below `areas`: those that export operations answer them, and all may declare tables and samples. */
const routes = routesOf(import.meta.glob(['./areas/**/*.ts', '!./areas/**/*.test.ts'], { eager: true }))

const API = '/app/api/'
const json = (body: unknown, status = 200) =>
  Response.json(body ?? null, { status, headers: { 'Cache-Control': 'no-store' } })

/** The Qarvel server's interface, answered from this machine's records. It takes and gives the web's own Request and Response. */
export function createLocalServer({ file, log = () => {} }: ServerOptions = {}) {
  const records = openDatabase(file)
  const { db, during } = records
  const uploads = openUploads(file && `${dirname(file)}/uploads`)
  const keeper = keeperOf(records, uploads, file)
  const sockets = new Set<WebSocket>()
  let isClosed = false
  let nextChores = 0

  /** Deletes what went out of use, unless that could not be saved now. */
  function tidy() {
    const isNamed = records.uploadsNamed()
    if (!isNamed) return
    keeper.tidy(isNamed)
    if (isPause(nextChores, HOUR)) return
    nextChores = Date.now() + HOUR
    doChores(db, log)
  }
  keeper.takeOver(() => isClosed, log).catch(error => log(`earlier uploads: ${error}`))
  const everyMinute = setInterval(() => {
    try {
      tidy()
    } catch (error) {
      log(`tidying: ${error}`)
    }
  }, MINUTE).unref()

  /** Answers an operation's call, which came from a network address: from this machine, unless said otherwise. */
  async function handle(request: Request, sender?: string): Promise<Response> {
    const reply = await carryOut(request, sender)
    // Changes that a call has made after the last save are lost. The app takes this for a lost answer, and sends a form again.
    if (isClosed) return new Response(null, { status: 503 })
    return request.method === 'HEAD' ? new Response(null, reply) : reply
  }

  async function carryOut(request: Request, sender = '127.0.0.1'): Promise<Response> {
    // Players and downloads first ask for the headers alone.
    const method = request.method === 'HEAD' ? 'GET' : request.method
    const url = new URL(request.url)
    const path = `/${url.pathname.replace(API, '').replace(/^\/+/, '')}`
    const formKey = url.searchParams.get('formKey')
    url.searchParams.delete('formKey')
    for (const { verb, pattern, names, operation } of routes) {
      const found = verb === method && pattern.exec(path)
      if (!found) continue
      const sent: Sent = { text: '', fields: [], files: [] }
      try {
        if (path.startsWith('/dev-console/')) needDeveloper(request, sender)
        const values = wellFormed(() =>
          Object.fromEntries(names.map((name, i) => [name, decodeURIComponent(found[i + 1]!)])),
        )
        const surroundings = { db, uploads, log, sender: networkOf(sender) }
        await readBody(request, sent, surroundings)
        const settle = keeper.hear([url.search, sent.text, ...sent.fields.flat()].join(' '))
        return await during(async () => {
          const call = readCall(request, sent, url, values, surroundings)
          if (!call) return json({ msg: 401, msbox: '登录已失效，请重新登录' } satisfies ApiReply)
          needUsualTexts(call)
          const reply = await (formKey ? takeOnce(operation, call, path, formKey) : operation(call))
          for (const follow of call.afterwards) follow()
          settle?.()
          return reply instanceof Response ? reply : json(reply)
        })
      } catch (error) {
        if (error instanceof Refusal) {
          const { msg, message: msbox, projectId } = error
          return json({ msg, msbox, projectId } satisfies ApiReply)
        }
        log(`${verb} ${pattern.source}: ${error instanceof Error ? error.stack : error}`)
        return json({ msg: 0, msbox: '服务器出错了，请稍后重试' } satisfies ApiReply, 500)
      } finally {
        for (const { place, isKept } of sent.files) if (!isKept) uploads.remove(place)
      }
    }
    log(`no operation: ${request.method} ${path}`)
    return json({ msg: 0, msbox: `本地服务器暂不支持此操作：${request.method} ${path}` } satisfies ApiReply)
  }

  return {
    handle,
    /** Takes a connection to the chat hub. */
    connect(socket: WebSocket, token: string) {
      sockets.add(socket)
      socket.on('close', () => sockets.delete(socket))
      // After a wrong or too long frame it closes by itself. Unheard, the error would end the server.
      socket.on('error', () => {})
      serveHub(db, token, socket)
    },
    db,
    /** Is done every minute. */
    tidy,
    /** Phones that are connected connect anew, to the server that comes next. */
    close() {
      for (const socket of sockets) socket.close(1012)
      isClosed = true
      clearInterval(everyMinute)
      records.close()
    },
  }
}

export type LocalServer = ReturnType<typeof createLocalServer>
