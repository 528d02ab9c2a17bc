import { GUEST_ID } from '@/types/user'
import { accountOf, accounts } from './accounts'
import { malformed, refuse, sentJson, valuesOf, type Call } from './operations'
import type { Database } from './records'

const MB = 2 ** 20
/** The largest requests, in bytes. Each file may have up to 300 MB. */
const MOST = 5 * MB
const MOST_WITH_FILES = 310 * MB

/** The parts of a call that don't depend on what was sent. */
type Surroundings = Pick<Call, 'db' | 'uploads' | 'log' | 'sender'>

const tokenOf = ({ headers }: Request) => headers.get('authorization')?.replace(/^Bearer /, '') ?? ''

/** The calling user: the guest without a token, nobody with one that has ended. */
const userOf = (db: Database, token: string) => (token ? accountOf(db, token) : db(accounts).get(GUEST_ID))

interface Sent {
  text?: string
  form?: FormData
}

/**
 * Reads what a request sends. One that is too large is read to its end but not kept: its sender hears no answer before. Only
 * signed-in users may send large files.
 */
export async function readBody(request: Request, db: Database): Promise<Sent> {
  const type = request.headers.get('content-type') ?? ''
  const isForm = type.includes('multipart/form-data')
  const user = userOf(db, tokenOf(request))
  const most = !user ? 0 : isForm && user.id !== GUEST_ID ? MOST_WITH_FILES : MOST
  const parts: Uint8Array[] = []
  let size = 0
  for await (const part of request.body ?? []) {
    size += part.length
    if (size <= most) parts.push(part)
    else parts.length = 0
  }
  if (!user) return {}
  if (size > most) refuse('内容过大，请减少后重试')

  const whole = new Response(Buffer.concat(parts), { headers: { 'content-type': type } })
  return isForm ? { form: await whole.formData().catch(malformed) } : { text: await whole.text() }
}

/** The request as an operation gets it, with the values in its path; null when its token has ended. */
export function readCall(
  request: Request,
  { form, text }: Sent,
  url: URL,
  values: Record<string, string>,
  surroundings: Surroundings,
): Call | null {
  const token = tokenOf(request)
  const user = userOf(surroundings.db, token)
  if (!user) return null
  const input: Record<string, unknown> = { ...values }
  for (const name of new Set(url.searchParams.keys())) {
    const all = url.searchParams.getAll(name)
    input[name.replace(/\[\]$/, '')] = name.endsWith('[]') || all.length > 1 ? all : all[0]
  }
  const files: File[] = []
  for (const [name, value] of form ?? [])
    if (typeof value === 'string') input[name] = value
    else files.push(value)
  const body = text ? sentJson(text) : undefined
  if (body && !Array.isArray(body) && typeof body === 'object') Object.assign(input, body)
  return {
    ...surroundings,
    ...valuesOf(input),
    user,
    signedIn: user.id !== GUEST_ID,
    origin: url.origin,
    token,
    body,
    files,
    // Files carry no mark of their version, so a phone that has a part of another one gets all of it.
    range: (!request.headers.has('if-range') && request.headers.get('range')) || '',
    projectId: Number(request.headers.get('projectid')) || 0,
    clanId: Number(request.headers.get('clanid')) || 0,
    made: [],
    afterwards: [],
  }
}
