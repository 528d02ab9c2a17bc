import type { HubConnection } from '@microsoft/signalr'
import { onScopeDispose, ref, shallowRef } from 'vue'
import { api } from '@/api'
import { useEvent } from '@/composables/useEvent'
import { useUnsaved } from '@/platform/leaving'
import { whenOnline } from '@/platform/lifecycle'
import { onHide } from '@/platform/pages'
import type { DeliveredMessage } from '@/types/message'
import { latestOnly } from '@/utils/latest'
import { $prompt } from '@/utils/prompt'
import { bareList, listOf } from '@/utils/reply'
import { session } from '@/utils/session'
import { connect } from '@/utils/ws'
import { lastId, lineOf, merge, type Line } from './conversation'

/** After so many ms without a connection the next one is tried. */
const PAUSE = 5000

const seconds = () => Math.floor(Date.now() / 1000)

/**
 * A conversation with another user, live for as long as its page is open. A lost connection is tried again and again;
 * `onBack` is called when there is one, as what else the page shows may be missing or old.
 */
export function useConversation(otherId: number, onBack: () => unknown) {
  const lines = shallowRef<Line[]>([])
  /** How the first read of the history stands. Without it the user may write all the same. */
  const history = ref<'loading' | 'ready' | 'failed'>('loading')
  const reads = latestOnly()
  const attempts = latestOnly()
  let hub: HubConnection | undefined
  let attempt: Promise<void> | undefined
  let next: ReturnType<typeof setTimeout> | undefined
  let isFirst = true
  /** No other page or app covers the chat. */
  let seen = false
  /** Received letters that are still new: nobody has seen them, or the server has not heard so. */
  const unread = new Set<number>()
  let left = false
  /** How many lines are on their way. They go out also when their writer has left. */
  let delivering = 0
  let written = 0
  /** How far the server's clock, read in the phone's time zone, is ahead. Only what was sent just now tells it. */
  let ahead: number | undefined

  function markRead(id: number) {
    unread.add(id)
    if (!seen) return
    void api.chat.readMessage(id).then(
      () => unread.delete(id),
      () => {},
    )
  }

  function receive(message: DeliveredMessage) {
    if (left) return
    // The hub serves every chat of the user.
    if (message.senderId && message.senderId !== otherId) return
    if (!lines.value.some(({ id }) => id === message.id)) lines.value = [...lines.value, lineOf(message)]
    markRead(message.id)
  }

  /** Resolves with whether the lines now match the server's. It may take them for read, so they have to be seen. */
  async function readHistory() {
    if (!seen) return false
    unread.forEach(markRead)
    const isLatest = reads.begin()
    if (history.value === 'failed') history.value = 'loading'
    const reply = await api.chat.getConversation(otherId).then(bareList, () => undefined)
    const isRead = reply?.msg === 1
    if (!isLatest()) return isRead
    if (isRead) lines.value = merge(lines.value, listOf(reply).map(lineOf))
    if (history.value !== 'ready') history.value = isRead ? 'ready' : 'failed'
    return isRead
  }

  /** Messages from before the connection are in the history alone. */
  function catchUp() {
    void readHistory()
    if (!isFirst) onBack()
    isFirst = false
  }

  async function open(isLatest: () => boolean) {
    const connection = await connect('/chathub').catch(() => undefined)
    if (!isLatest()) return connection?.stop()
    if (!connection) return tryLater()
    hub = connection
    if (left) return
    connection.on('message', receive)
    connection.onreconnected(catchUp)
    connection.onclose(() => hub === connection && tryLater())
    catchUp()
  }

  function tryLater() {
    isFirst = false
    // A user who was signed out is connected again only when the page is next seen.
    if (session.hasLogin && !left) next = setTimeout(begin, PAUSE)
  }

  /** Connects at once, whatever became of earlier attempts. */
  function begin() {
    stop()
    const own = open(attempts.begin()).finally(() => {
      if (attempt === own) attempt = undefined
    })
    attempt = own
  }

  function stop() {
    attempts.drop()
    clearTimeout(next)
    const old = hub
    hub = undefined
    void old?.stop()
  }

  const isConnected = () => (hub?.state as string | undefined) === 'Connected'

  /** For every showing of the page. The history needs no connection. */
  function start() {
    seen = true
    if (!isConnected()) begin()
    return readHistory()
  }

  const change = (key: string, failed: boolean) =>
    (lines.value = lines.value.map(line => (line.key === key ? { ...line, failed } : line)))

  async function deliver({ key, body, after = 0 }: Line) {
    delivering++
    try {
      if (!isConnected() && !attempt) begin()
      while (attempt) await attempt
      if (!hub) throw new Error('no connection')
      await hub.invoke('send', { to: otherId, body })
      change(key, false)
    } catch {
      if (left) $prompt.toast('刚才的消息没有发送成功')
      return void change(key, true)
    } finally {
      delivering--
      if (left) end()
    }
    if (left || ahead !== undefined || !(await readHistory())) return
    const stored = lines.value.find(({ id = 0, isMine }) => isMine && id > after)
    if (stored) ahead = stored.timestamp - seconds()
  }

  function send(body: string) {
    const timestamp = seconds() + (ahead ?? 0)
    const line: Line = {
      key: `w${++written}`,
      body,
      isMine: true,
      avatar: session.user?.photo ?? '',
      friendlyTime: new Date(timestamp * 1000).toTimeString().slice(0, 5),
      timestamp,
      after: lastId(lines.value),
    }
    lines.value = [...lines.value, line]
    return deliver(line)
  }

  /** Sends a failed line once more, unless it turns out to have arrived. */
  async function retry({ key }: Line) {
    change(key, false)
    if (!(await readHistory())) return void change(key, true)
    const missing = lines.value.find(line => line.key === key)
    if (missing) await deliver(missing)
  }

  onHide(() => (seen = false))
  // It would go on receiving, and sending, in the name of whoever opened it.
  useEvent('user-changed', stop)
  // An old connection belongs to the network of before.
  onScopeDispose(whenOnline(begin))
  const end = () => delivering || stop()
  onScopeDispose(() => {
    left = true
    end()
  })
  useUnsaved(() => lines.value.some(({ failed }) => failed))

  return { lines, history, readHistory, start, send, retry }
}
