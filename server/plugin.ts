import type { IncomingMessage, ServerResponse } from 'node:http'
import { Readable } from 'node:stream'
import { runnerImport, type Connect, type Plugin } from 'vite'
import type * as Server from './index'

const OWN =
  /^\/(app\/api|admin\/api|config\/app|images|font|uploads|pay|dev-console)(\/|\?|$)|^\/(userprotocal|privacy|permission)\.html/
const FILE = process.env.QARVEL_DATA ?? '.data/records.json'
type Module = typeof Server

/** Runs the local server inside Vite's own, under the app's address. Settings that name other hosts leave it unused. */
export function localServer(): Plugin {
  function serve(middlewares: Connect.Server, load: () => Promise<Module>) {
    let from: Module | undefined
    let server: Server.LocalServer | undefined
    middlewares.use(async (req, res, next) => {
      if (!OWN.test(req.url ?? '')) return next()
      try {
        const module = await load()
        if (!server || module !== from) {
          server?.close()
          server = module.createLocalServer({ file: FILE === 'memory' ? undefined : FILE, log: console.log })
          from = module
        }
        await answer(await server.handle(toRequest(req)), res)
      } catch (error) {
        next(error)
      }
    })
    process.once('exit', () => server?.close())
  }

  return {
    name: 'local-server',
    configureServer: server =>
      serve(server.middlewares, () => server.ssrLoadModule('/server/index.ts') as Promise<Module>),
    configurePreviewServer(server) {
      const module = runnerImport<Module>('./server/index.ts').then(({ module }) => module)
      serve(server.middlewares, () => module)
    },
  }
}

function toRequest(req: IncomingMessage) {
  const { method = 'GET', url = '/', headers } = req
  const hasBody = method !== 'GET' && method !== 'HEAD'
  return new Request(new URL(url, `http://${headers.host ?? 'localhost'}`), {
    method,
    headers: Object.entries(headers).flatMap(([name, value]) =>
      value == null ? [] : [[name, String(value)]],
    ) as [string, string][],
    ...(hasBody && { body: Readable.toWeb(req) as ReadableStream, duplex: 'half' }),
  } as RequestInit)
}

async function answer(response: Response, res: ServerResponse) {
  res.writeHead(response.status, Object.fromEntries(response.headers))
  res.end(Buffer.from(await response.arrayBuffer()))
}
