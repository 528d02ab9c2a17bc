import type { HubConnection } from '@microsoft/signalr'
import { onScopeDispose, ref, shallowRef } from 'vue'
import { api } from '@/api'
import type { DeliveredMessage } from '@/types/message'
import { latestOnly } from '@/utils/latest'
import { accepted } from '@/utils/reply'
import { session } from '@/utils/session'
import { connect } from '@/utils/ws'
import { lastId, lineOf, merge, type Line } from './conversation'

/** A conversation with another user, live for as long as its page is open. */
export function useConversation(otherId: number) {
  const lines = shallowRef<Line[]>([])
  /** The history has been asked for, and whatever came of it, the user may write. */
  const ready = ref(false)
  let hub: HubConnection | undefined
  let connecting: Promise<void> | undefined
  let left = false
  const reads = latestOnly()
  let written = 0

  function receive(message: DeliveredMessage) {
    // The hub serves every chat of the user.
    if (message.senderId && message.senderId !== otherId) return
    if (!lines.value.some(({ id }) => id === message.id)) lines.value = [...lines.value, lineOf(message)]
    void api.chat.readMessage(message.id).catch(() => {})
  }

  /** Says whether the lines are now what the server has. */
  async function readHistory() {
    const isLatest = reads.begin()
    const reply = await api.chat.getConversation(otherId).catch(() => undefined)
    const isRead = accepted(reply)
    if (isRead && isLatest()) lines.value = merge(lines.value, reply.map(lineOf))
    ready.value = true
    return isRead
  }

  async function open() {
    const connection = await connect('/chathub').catch(() => undefined)
    if (left) return connection?.stop()
    if (!connection) return
    connection.on('message', receive)
    connection.onreconnected(() => void readHistory())
    hub = connection
    // What came before anybody listened is in the history alone.
    await readHistory()
  }

  const isConnected = () => (hub?.state as string | undefined) === 'Connected'

  /** Connects anew unless there is a connection, or one on its way. One that was lost would wait before it tries again. */
  async function ensure() {
    if (isConnected()) return
    void hub?.stop()
    hub = undefined
    await (connecting ??= open().finally(() => (connecting = undefined)))
  }

  /** For every showing of the page. The history needs no connection. */
  async function start() {
    if (isConnected()) return
    void ensure()
    await readHistory()
  }

  const change = (key: string, failed: boolean) =>
    (lines.value = lines.value.map(line => (line.key === key ? { ...line, failed } : line)))

  async function deliver({ key, body }: Line) {
    try {
      await ensure()
      if (!hub) throw new Error('no connection')
      await hub.invoke('send', { to: otherId, body })
      change(key, false)
    } catch {
      change(key, true)
    }
  }

  function send(body: string) {
    const now = new Date()
    const line: Line = {
      key: `w${++written}`,
      body,
      isMine: true,
      avatar: session.user?.photo ?? '',
      friendlyTime: now.toTimeString().slice(0, 5),
      timestamp: Math.floor(now.getTime() / 1000),
      after: lastId(lines.value),
    }
    lines.value = [...lines.value, line]
    return deliver(line)
  }

  /** Sends what failed once more, unless it turns out to have arrived. */
  async function retry({ key }: Line) {
    change(key, false)
    if (!(await readHistory())) return void change(key, true)
    const missing = lines.value.find(line => line.key === key)
    if (missing) await deliver(missing)
  }

  onScopeDispose(() => {
    left = true
    void hub?.stop()
  })

  return { lines, ready, start, send, retry }
}
