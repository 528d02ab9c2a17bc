import { randomUUID } from 'node:crypto'
import type { WebSocket } from 'ws'
import { GUEST_ID } from '@/types/user'
import { accountOf, type Account } from './accounts'
import type { Database } from './records'

/** Ends every frame of the hub protocol. */
const END = '\x1e'
const PING_EVERY = 15_000
const types = { invocation: 1, completion: 3, ping: 6, close: 7 }

type Argument = Record<string, unknown>
type Method = (caller: { db: Database; user: Account }, argument: Argument) => void

interface Frame {
  type?: number
  protocol?: string
  target?: string
  arguments?: Argument[]
  invocationId?: string
}

interface Connection {
  db: Database
  token: string
  write(frame: object): void
}

const methods = new Map<string, Method>()
const connections = new Set<Connection>()

/** Lets connected users call a method by its name. */
export const hubMethod = (name: string, method: Method) => void methods.set(name, method)

/** A user's open connections. A session may end while its app stays connected. */
const connectionsOf = (db: Database, userId: number) =>
  [...connections].filter(one => one.db === db && accountOf(db, one.token)?.id === userId)

/** Calls a method of the app wherever the user is connected. */
export function callClient(db: Database, userId: number, target: string, argument: object) {
  for (const connection of connectionsOf(db, userId))
    connection.write({ type: types.invocation, target, arguments: [argument] })
}

export const isConnected = (db: Database, userId: number) => connectionsOf(db, userId).length > 0

/** Answers how a connection is to be made. */
export const negotiation = () => ({
  negotiateVersion: 1,
  connectionId: randomUUID(),
  connectionToken: randomUUID(),
  availableTransports: [{ transport: 'WebSockets', transferFormats: ['Text'] }],
})

/** Speaks the hub protocol with one connected user. */
export function serveHub(db: Database, token: string, socket: WebSocket) {
  if ((accountOf(db, token)?.id ?? GUEST_ID) === GUEST_ID) return socket.close(1008, 'not signed in')
  const write = (frame: object) => socket.send(JSON.stringify(frame) + END)
  const connection: Connection = { db, token, write }
  const pings = setInterval(() => write({ type: types.ping }), PING_EVERY)

  function answer({ type, protocol, target = '', arguments: [argument] = [], invocationId }: Frame) {
    if (protocol) {
      connections.add(connection)
      write(protocol === 'json' ? {} : { error: 'only json is spoken here' })
    }
    if (type === types.close) socket.close()
    if (type !== types.invocation) return
    const user = accountOf(db, token)
    if (!user) return socket.close(1008, 'not signed in')
    let error: string | undefined
    try {
      const method = methods.get(target)
      if (!method) throw new Error(`no method ${target}`)
      method({ db, user }, argument ?? {})
    } catch (failure) {
      error = failure instanceof Error ? failure.message : String(failure)
    }
    if (invocationId)
      write({ type: types.completion, invocationId, ...(error ? { error } : { result: null }) })
  }

  socket.on('message', data => {
    try {
      for (const frame of String(data).split(END)) if (frame) answer(JSON.parse(frame))
    } catch {
      socket.close(1007, 'not a frame')
    }
  })
  socket.on('close', () => {
    clearInterval(pings)
    connections.delete(connection)
  })
}
