import { createLocalServer as createWholeServer, type ServerOptions } from '@server/index'

/** Where no list says something else than an empty one, such as everything in place of nothing. */
const TELLING = ['fields', 'spouses', 'clanIds']

function leaveOut(this: unknown, name: string, value: unknown) {
  if (!Array.isArray(value) || value.length || Array.isArray(this) || TELLING.includes(name)) return value
  return name === 'data' ? null : undefined
}

/** The local server as the browser tests meet it: it leaves out empty lists, as the real one may. */
export function createLocalServer(options: ServerOptions) {
  const server = createWholeServer(options)
  return {
    ...server,
    async handle(request: Request, sender: string) {
      const response = await server.handle(request, sender)
      if (!response.headers.get('Content-Type')?.includes('json')) return response
      const body: unknown = JSON.parse(await response.text(), leaveOut)
      return Response.json(body ?? null, response)
    },
  }
}
