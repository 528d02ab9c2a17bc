import type { IncomingMessage, ServerResponse } from 'node:http'
import { relative } from 'node:path'
import { Readable, type Duplex } from 'node:stream'
import { pipeline } from 'node:stream/promises'
import { pathToFileURL } from 'node:url'
import {
  normalizePath,
  runnerImport,
  type Plugin,
  type PreviewServer,
  type ResolvedConfig,
  type ViteDevServer,
} from 'vite'
import { WebSocketServer } from 'ws'
import type * as Server from './index'

// Families live by the time of China, also where a machine keeps another one.
process.env.TZ = 'Asia/Shanghai'

const OWN =
  /^\/(app\/api|admin\/api|config\/app|images|music|font|uploads|pay|dev-console|m|clanarticle|school|reader|vr|library)(\/|\?|$)|^\/(userprotocal|privacy|permission|school)\.html/
const FILE = process.env.QARVEL_DATA ?? '.data/records.db'
type Module = typeof Server

/**
 * What the app is loaded from while it is developed. Vite would give the network all else in the project, too, such as somebody's
 * copy of the records.
 */
const OPEN = ['index.html', 'src', 'node_modules']

/** The chat hub's sockets. All others, such as Vite's own, are left alone. */
const HUB = /^\/app\/api\/chathub(\?|$)/
/** How many bytes a socket may send at once; a chat message is far shorter. */
const LONGEST_MESSAGE = 2 ** 14
/** In ms. */
const LONGEST_REQUEST = 60 * 60_000

/** Evaluates the server with the app's settings, which may stand in an `.env` file. */
function importServer({ env, resolve: { alias } }: ResolvedConfig) {
  const settings = Object.entries(env).map(([name, value]) => [
    `import.meta.env.${name}`,
    JSON.stringify(value),
  ])
  return runnerImport<Module>('./server/index.ts', {
    resolve: { alias },
    define: Object.fromEntries(settings),
  })
}

/**
 * Gives the server as its files are now. After a change it begins anew as a whole: what its modules have declared to each other
 * must not stay behind.
 */
function newest({ config, watcher }: ViteDevServer) {
  let module: Promise<Module> | undefined
  let isChanged = true
  let isLoading = false
  /** The files that the server takes from the app; all of them while that is unknown. */
  let shared: string[] | undefined

  const isOfServer = (path: string) => {
    const file = normalizePath(relative(config.root, path))
    if (file.startsWith('server/')) return !file.endsWith('.test.ts')
    return file.startsWith('src/') && (shared?.includes(normalizePath(path)) ?? true)
  }
  watcher.on('all', (_, path) => {
    if (isOfServer(path)) isChanged = true
  })

  /** Loads it once more where a file has changed meanwhile: others may have met the old one, or half of it. */
  async function load(): Promise<Module> {
    isChanged = false
    shared = undefined
    try {
      const loaded = await importServer(config)
      shared = loaded.dependencies
      return isChanged ? load() : loaded.module
    } catch (error) {
      if (isChanged) return load()
      throw error
    }
  }

  return async () => {
    if (isChanged && !isLoading) {
      isLoading = true
      module = load().finally(() => (isLoading = false))
    }
    return module!
  }
}

/** Runs the local server inside Vite's own, under the app's address. Settings that name other hosts leave it unused. */
export function localServer(): Plugin {
  function serve(
    { middlewares, httpServer }: Pick<ViteDevServer | PreviewServer, 'middlewares' | 'httpServer'>,
    load: () => Promise<Module>,
  ) {
    let from: Module | undefined
    let server: Server.LocalServer | undefined
    let isClosed = false

    function end() {
      server?.close()
      server = undefined
    }

    async function current() {
      const module = await load()
      if (isClosed) throw new Error('the server is closed')
      if (!server || module !== from) {
        end()
        server = module.createLocalServer({ file: FILE === 'memory' ? undefined : FILE, log: console.log })
        from = module
      }
      return server
    }

    // On a slow line a film takes longer than the five minutes that Node gives it.
    if (httpServer && 'requestTimeout' in httpServer) httpServer.requestTimeout = LONGEST_REQUEST
    // Vite reads addresses before any middleware, and one such as "http://[::1" would end the process.
    for (const event of ['request', 'upgrade'])
      httpServer?.prependListener(event, (req: IncomingMessage) => {
        if (!req.url?.startsWith('/')) req.url = '/'
      })
    // So would a file of the app that goes while it is opened, since a new version is being built.
    httpServer?.prependListener('request', (_: IncomingMessage, res: ServerResponse) => {
      res.on('pipe', file => file.on('error', () => res.destroy()))
    })

    middlewares.use(async (req, res, next) => {
      if (!OWN.test(req.url ?? '')) return next()
      const hangUp = new AbortController()
      res.once('close', () => hangUp.abort())
      const request = toRequest(req, hangUp.signal)
      if (!request) return void res.writeHead(400).end()
      // A sender who has hung up by now has no address any more, and is not taken for this machine.
      const sender = req.socket.remoteAddress ?? ''
      try {
        await answer(await (await current()).handle(request, sender), res)
      } catch (error) {
        // Nobody waits for the answer on a page that was left.
        if (!res.destroyed) next(error)
      }
    })

    const sockets = new WebSocketServer({ noServer: true, maxPayload: LONGEST_MESSAGE })
    httpServer?.on('upgrade', async (req: IncomingMessage, stream: Duplex, head: Buffer) => {
      // A connection that breaks off is closed by itself. Unheard, it would end the server.
      stream.on('error', () => {})
      if (!HUB.test(req.url ?? '')) return
      try {
        const { connect } = await current()
        // Browsers cannot send headers with a socket, so their token comes in the address.
        const token =
          req.headers.authorization?.replace(/^Bearer /, '') ??
          new URL(req.url!, 'http://localhost').searchParams.get('access_token')
        sockets.handleUpgrade(req, stream, head, socket => connect(socket, token ?? ''))
      } catch (error) {
        console.error(error)
        stream.destroy()
      }
    })
    // A fault of the server as a whole, such as two areas that declare one name, shows at once.
    httpServer?.once('listening', () =>
      current().catch(error => {
        // Two restarts in a row close the first server while it still loads.
        if (isClosed) return
        console.error(error)
        process.exit(1)
      }),
    )
    // Vite begins anew after a change of its settings, and then finds the records free.
    httpServer?.once('close', () => {
      isClosed = true
      end()
    })
    process.once('exit', end)
    // Ctrl+C and a closed terminal would end the process at once, and with it what is not saved yet.
    for (const signal of ['SIGINT', 'SIGHUP'] as const) process.once(signal, () => process.exit())
  }

  return {
    name: 'local-server',
    config: () => ({ server: { fs: { allow: OPEN } } }),
    configureServer(server) {
      // Vite would open files in an editor here for the whole network, and where there is no other in this very terminal.
      const editor = `${server.config.base}__open-in-editor`
      server.middlewares.use(editor, (_, res) => void res.writeHead(403).end())
      serve(server, newest(server))
    },
    configurePreviewServer(server) {
      // The tests start many servers, and build them once.
      const built = process.env.QARVEL_SERVER
      const module: Promise<Module> = built
        ? import(pathToFileURL(built).href)
        : importServer(server.config).then(({ module }) => module)
      serve(server, () => module)
      // The preview has no sockets of its own that could take these.
      server.httpServer.on('upgrade', ({ url = '' }: IncomingMessage, stream: Duplex) => {
        if (!HUB.test(url)) stream.destroy()
      })
    },
  }
}

/** The request as the web knows it, which has no place for some that Node takes. */
function toRequest(req: IncomingMessage, signal: AbortSignal): Request | undefined {
  const { method = 'GET', url = '/', headers } = req
  const hasBody = method !== 'GET' && method !== 'HEAD'
  try {
    return new Request(new URL(url, `http://${headers.host ?? 'localhost'}`), {
      method,
      signal,
      headers: Object.entries(headers).flatMap(([name, value]) =>
        value == null ? [] : [[name, String(value)]],
      ) as [string, string][],
      ...(hasBody && { body: Readable.toWeb(req) as ReadableStream, duplex: 'half' }),
    } as RequestInit)
  } catch {
    return undefined
  }
}

async function answer(response: Response, res: ServerResponse) {
  res.writeHead(response.status, Object.fromEntries(response.headers))
  if (response.body) await pipeline(response.body, res)
  else res.end()
}
