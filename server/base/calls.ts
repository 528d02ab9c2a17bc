import { accountOf, accounts, GUEST_ID } from './accounts'
import { malformed, valuesOf, wellFormed, type Call } from './operations'

/** What a call has from the server, whatever was sent. */
type Surroundings = Pick<Call, 'db' | 'uploads' | 'log' | 'sender'>

/** What a request sends to an operation, with the values in its path; nothing when its token has ended. */
export async function readCall(
  request: Request,
  url: URL,
  values: Record<string, string>,
  surroundings: Surroundings,
): Promise<Call | null> {
  const { db } = surroundings
  const token = request.headers.get('authorization')?.replace(/^Bearer /, '') ?? ''
  const user = token ? accountOf(db, token) : db(accounts).get(GUEST_ID)
  if (!user) return null
  const input: Record<string, unknown> = { ...values }
  for (const name of new Set(url.searchParams.keys())) {
    const all = url.searchParams.getAll(name)
    input[name.replace(/\[\]$/, '')] = name.endsWith('[]') || all.length > 1 ? all : all[0]
  }
  const files: File[] = []
  let body: unknown
  const type = request.headers.get('content-type') ?? ''
  if (type.includes('multipart/form-data')) {
    for (const [name, value] of await request.formData().catch(malformed))
      if (typeof value === 'string') input[name] = value
      else files.push(value)
  } else if (request.method === 'POST') {
    const text = await request.text()
    body = text ? wellFormed(() => JSON.parse(text)) : undefined
    if (body && !Array.isArray(body) && typeof body === 'object') Object.assign(input, body)
  }
  return {
    ...surroundings,
    ...valuesOf(input),
    user,
    signedIn: user.id !== GUEST_ID,
    origin: url.origin,
    token,
    body,
    files,
    range: request.headers.get('range') ?? '',
    projectId: Number(request.headers.get('projectid')) || 0,
    clanId: Number(request.headers.get('clanid')) || 0,
  }
}
