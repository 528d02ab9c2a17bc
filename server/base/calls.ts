import { isIPv6 } from 'node:net'
import { GUEST_ID } from '@/types/user'
import { accountOf, accounts } from './accounts'
import { partsOf, tooLarge } from './forms'
import {
  malformed,
  needShortTexts,
  refuse,
  sentFields,
  sentJson,
  valuesOf,
  type Call,
  type SentFile,
} from './operations'
import type { Database } from './records'
import { receiveFile } from './uploads'

const MB = 2 ** 20
/** The largest requests, in bytes. Each file may have up to 300 MB. */
const MOST = 5 * MB
/** Guests send short forms alone. Their requests wait in memory, and anybody can begin hundreds of them. */
const MOST_OF_GUESTS = MB / 8
const MOST_WITH_FILES = 310 * MB
/** How much of one sender's unfinished requests may wait in memory, in bytes. No phone has so much on the way. */
const MOST_WAITING = 40 * MB
/** So much is always taken, such as a sign-in: guests may share their address with somebody who sends too much. */
const SHORT = MB / 64

/** How long each text may be, in characters, where its operation takes no less. Essays and the receipts of payments are long. */
const LONGEST_TEXT = 500_000

/** The parts of a call that don't depend on what was sent. */
type Surroundings = Pick<Call, 'db' | 'uploads' | 'log' | 'sender'>

/**
 * Who calls, as far as their address tells. One connection has 2^64 addresses of IPv6, and whoever guesses or floods could take
 * another for each call: what they have in common stands for all.
 */
export const networkOf = (address: string) =>
  isIPv6(address) && !address.includes('.')
    ? address
        .replace('::', `:${'0:'.repeat(9 - address.split(':').length)}`)
        .split(':', 4)
        .join(':')
    : address

const tokenOf = ({ headers }: Request) => headers.get('authorization')?.replace(/^Bearer /, '') ?? ''

/** The calling user: the guest without a token, nobody with one that has ended. */
const userOf = (db: Database, token: string) => (token ? accountOf(db, token) : db(accounts).get(GUEST_ID))

/** What came with a request: a text, or the fields of a form and its files. */
export interface Sent {
  text: string
  fields: [name: string, value: string][]
  files: SentFile[]
}

/** A guest sends so much only as a file, and the app then offers to sign in. */
const needUser = (): never => refuse('请先登录', 401)

/** A request's body up to its greatest length. A longer one is read to its end all the same: its sender hears no answer before. */
async function* bodyOf(request: Request, most: number, refuseLonger: () => never) {
  let size = 0
  try {
    for await (const part of request.body ?? []) {
      size += part.length
      if (size <= most) yield part
    }
  } catch {
    // The sender has hung up, as a phone does when the page of an upload is closed.
    malformed()
  }
  if (size > most) refuseLonger()
}

/** What waits in memory, in bytes, by who sends it. */
const waiting = new Map<number | string, number>()

/** A body as text. Once its sender has too much on the way, the rest of it is not kept. */
async function textOf(body: AsyncIterable<Uint8Array>, sender: number | string) {
  const parts: Uint8Array[] = []
  const all = () => waiting.get(sender) ?? 0
  let size = 0
  let isWhole = true
  try {
    for await (const part of body) {
      isWhole &&= size + part.length <= SHORT || all() + part.length <= MOST_WAITING
      if (!isWhole) continue
      parts.push(part)
      size += part.length
      waiting.set(sender, all() + part.length)
    }
  } finally {
    if (all() > size) waiting.set(sender, all() - size)
    else waiting.delete(sender)
  }
  return isWhole ? Buffer.concat(parts).toString() : refuse('同时提交的内容过多，请稍后再试')
}

/** Reads into `sent` what a request sends. Files are stored as they come. Only signed-in users may send large ones. */
export async function readBody(request: Request, sent: Sent, surroundings: Surroundings) {
  const type = request.headers.get('content-type') ?? ''
  const isForm = type.includes('multipart/form-data')
  const user = userOf(surroundings.db, tokenOf(request))
  const mostOfUsers = isForm ? MOST_WITH_FILES : MOST
  const isGuest = user?.id === GUEST_ID
  const most = isGuest ? MOST_OF_GUESTS : mostOfUsers
  const body = bodyOf(request, user ? most : Infinity, isGuest ? needUser : tooLarge)
  try {
    if (user && isForm) {
      for await (const { name, text, file } of partsOf(type, body))
        if (file) sent.files.push(await receiveFile(surroundings, file, file.content))
        else sent.fields.push([name, text])
    } else if (user) sent.text = await textOf(body, isGuest ? surroundings.sender : user.id)
  } finally {
    for await (const _ of body);
  }
}

/** The request as an operation gets it, with the values in its path; null when its token has ended. */
export function readCall(
  request: Request,
  { text, fields, files }: Sent,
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
  const body = text ? sentJson(text) : undefined
  Object.assign(input, Object.fromEntries(fields), sentFields(body))
  return {
    ...surroundings,
    ...valuesOf(input),
    user,
    signedIn: user.id !== GUEST_ID,
    origin: url.origin,
    token,
    signal: request.signal,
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

/** Refuses texts with which the records would grow without end. The copy of a form's record is as long as all its texts. */
export function needUsualTexts({ input, body }: Call) {
  const { original: _, ...fields } = input
  needShortTexts(fields, LONGEST_TEXT)
  if (Array.isArray(body)) needShortTexts(body, LONGEST_TEXT)
}
