import { signIn, accounts } from '@server/base/accounts'
import type { Call } from '@server/base/operations'
import { orders } from '@server/base/payment'
import { tables, type Database, type Row, type Table } from '@server/base/records'
import { sendCode } from '@server/base/smsCodes'
import { createLocalServer, type LocalServer } from '@server/index'
import { people } from '@server/sample/people'
import type { ApiReply } from '@/types/common'
import type { UserRecord } from '@/types/user'
import { session } from '@/utils/session'

export type Records = Map<string, string>

/** The records as they are now, by their tables. */
export const recorded = (db: Database): Records =>
  new Map(tables.map(table => [table.name, JSON.stringify(db(table).all)]))

/** The tables that have changed since. */
export function changedSince(earlier: Records, db: Database) {
  const now = recorded(db)
  return tables.filter(({ name }) => now.get(name) !== earlier.get(name))
}

/** Refusals are counted here, or remembered so that nobody is warned twice. */
const COUNTED = ['guesses', 'smsCodes', 'editAttempts']
export const namesOf = (changed: Table<Row>[]) =>
  changed.map(({ name }) => name).filter(name => !COUNTED.includes(name))

/** Answers calls, and fails the test when one was refused and has changed something all the same. */
function watched({ db, handle }: LocalServer): LocalServer['handle'] {
  const payments = () => String(db(orders).all.map(({ outcome, settled }) => [outcome === 'paid', settled]))
  let begun = 0
  let ended = 0
  return async (request, sender) => {
    const isAlone = begun === ended
    const turn = ++begun
    const before = recorded(db)
    const paid = payments()
    const response = await handle(request, sender)
    ended++
    // Of calls that run side by side nobody knows which has changed what.
    if (!isAlone || turn !== begun || !response.headers.get('content-type')?.includes('json')) return response
    const { msg = 1 } = Object(await response.clone().json())
    // A refused call may have found out that an order is paid, which stays so.
    const changed = msg === 1 || payments() !== paid ? [] : namesOf(changedSince(before, db))
    if (changed.length) console.error(`${request.url} was refused, but has changed ${changed}`)
    return response
  }
}

/**
 * Starts a local server with records of its own for a test file, and lets everything that the app fetches reach it:
 * calls, uploaded files, downloads. Nobody is signed in yet.
 */
export function useLocalServer(): LocalServer {
  const server = createLocalServer({ log: line => console.error(line) })
  server.handle = watched(server)
  const outside = globalThis.fetch
  globalThis.fetch = async (input, init) => {
    if (/^(data|blob):/.test(String(input))) return outside(input, init)
    const body = init?.body instanceof FormData ? await nodeForm(init.body) : init?.body
    // The simulated browser's signals are strange to Node.
    return server.handle(new Request(input, { ...init, body, signal: null }))
  }
  return server
}

/** Signs an account in, in place of the one before it. */
export function signInAs({ db }: LocalServer, id: number): UserRecord {
  const user = signIn(db, db(accounts).get(id)!)
  session.hold(user)
  return user
}
export const signInSample = (server: LocalServer) => signInAs(server, people.chenXiaolan.id)

/** The family that a call is bound to unless it says otherwise: the sample family, with its first lineage. */
const FAMILY = { projectId: 1, clanId: 1 }

/** Calls an operation by its name. The input goes wherever that may look for it: into path, query, body and headers. */
export function callOperation(
  handle: LocalServer['handle'],
  token: string,
  operation: string,
  input: object = {},
  bound: object = {},
) {
  const [method = '', path = ''] = operation.split(' ')
  const { projectId, clanId, ...values }: Record<string, unknown> = { ...FAMILY, ...input, ...bound }
  const place = path.replace(/:(\w+)/g, (_, key) => String(values[key]))
  const url = new URL(`http://localhost/app/api${place}`)
  const query = { projectId, clanId, ...(method === 'GET' && values) }
  for (const [key, value] of Object.entries(query)) url.searchParams.append(key, String(value))
  return handle(
    new Request(url, {
      method,
      headers: {
        authorization: `Bearer ${token}`,
        projectid: String(projectId),
        clanid: String(clanId),
      },
      ...(method === 'POST' && { body: input instanceof FormData ? input : JSON.stringify(input) }),
    }),
  )
}

/** The code that a phone gets by SMS. */
export function codeFor(db: Database, phone: string) {
  let logged = ''
  sendCode({ db, log: line => (logged = line) } as Partial<Call> as Call, phone)
  return logged.slice(-6)
}

/** The data that a call brought. A refusal fails the test with its reason. */
export async function data<T>(reply: Promise<ApiReply<T>>): Promise<T> {
  const answer = await reply
  if (answer.msg !== 1) throw new Error(answer.msbox)
  return answer.data as T
}

/** The same form as Node makes it. A request of the simulated browser would lose the names of its files. */
async function nodeForm(form: FormData) {
  const names = [...form].map(([, value]) => (typeof value === 'string' ? '' : value.name))
  const copy = await new Request('http://localhost', { method: 'POST', body: form }).formData()
  const entries = [...copy]
  for (const [name] of entries) copy.delete(name)
  entries.forEach(([name, value], i) =>
    typeof value === 'string' ? copy.append(name, value) : copy.append(name, value, names[i]),
  )
  return copy
}
