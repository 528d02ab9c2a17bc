import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { defineComponent } from 'vue'
import { api } from '@/api'
import { callHook, topPage } from '@/platform/pages'
import type { DeliveredMessage } from '@/types/message'
import { GUEST_ID } from '@/types/user'
import { $prompt } from '@/utils/prompt'
import { session } from '@/utils/session'
import { DAY, HOUR } from '@/utils/time'
import { connect } from '@/utils/ws'
import { inTestPage } from '../../../../tests/page'
import { isAfterPause } from './conversation'
import { useConversation } from './hub'

vi.mock('@/utils/ws', () => ({ connect: vi.fn() }))

const FRIEND = 7

/** The server's messages, stamped by its own clock, which is read here as another time zone's. */
let stored: { id: number; body: string; isMine: boolean; time: number }[]
const AHEAD = -8 * 3600_000
const stamp = (time: number) => new Date(time + AHEAD).toLocaleString('sv-SE')
const asSent = ({ time, ...message }: (typeof stored)[number]) => ({
  ...message,
  createTime: stamp(time),
  friendlyTime: stamp(time).slice(11, 16),
  avatar: '',
  nickname: '',
})
const store = (body: string, isMine: boolean) => {
  const message = { id: stored.length + 1, body, isMine, time: Date.now() }
  stored.push(message)
  return asSent(message)
}

/** The latest connection, as the hub's client has it. */
let hub: { state: string; hear: (message: DeliveredMessage) => void; closed: () => void }

function online() {
  vi.mocked(connect).mockImplementation(async () => {
    const own = (hub = { state: 'Connected', hear: () => {}, closed: () => {} })
    return {
      get state() {
        return own.state
      },
      on: (_: string, hear: typeof own.hear) => void (own.hear = hear),
      onreconnected: () => {},
      onclose: (closed: () => void) => void (own.closed = closed),
      invoke: async (_: string, { body }: { body: string }) => void store(body, true),
      stop: async () => void (own.state = 'Disconnected'),
    } as never
  })
  vi.spyOn(api.chat, 'getConversation').mockImplementation(async () => stored.map(asSent))
}

function offline() {
  vi.mocked(connect).mockRejectedValue(new Error('no network'))
  vi.spyOn(api.chat, 'getConversation').mockRejectedValue(new Error('no network'))
}

const onBack = vi.fn()
function open() {
  let chat!: ReturnType<typeof useConversation>
  const page = mount(
    defineComponent(() => {
      chat = useConversation(FRIEND, onBack)
      return () => null
    }),
  )
  void chat.start()
  return { page, ...chat, said: () => chat.lines.value.map(({ body }) => body) }
}

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-05-03T10:00:00') })
  vi.spyOn(api.chat, 'readMessage').mockResolvedValue({ msg: 1, data: undefined } as never)
  session.hold({ id: 2, token: 't' })
  stored = []
  onBack.mockClear()
  online()
})
afterEach(() => vi.useRealTimers())

test('a chat finds back by itself, whenever there is a network again, and ends with its page', async () => {
  offline()
  store('在吗', false)
  const { page, history, said } = open()
  await flushPromises()
  expect(history.value).toBe('failed')
  await vi.advanceTimersByTimeAsync(600_000)
  online()
  await vi.advanceTimersByTimeAsync(10_000)
  expect([history.value, ...said()]).toEqual(['ready', '在吗'])
  expect(onBack).toHaveBeenCalledOnce()

  // The client has given up; meanwhile something was said.
  offline()
  hub.state = 'Disconnected'
  hub.closed()
  store('还在吗', false)
  await vi.advanceTimersByTimeAsync(600_000)
  online()
  window.dispatchEvent(new Event('online'))
  await flushPromises()
  expect(said()).toEqual(['在吗', '还在吗'])
  hub.hear(store('我等你', false))
  expect(said()).toHaveLength(3)

  page.unmount()
  expect(hub.state).toBe('Disconnected')
  vi.mocked(connect).mockClear()
  window.dispatchEvent(new Event('online'))
  await vi.advanceTimersByTimeAsync(60_000)
  expect(connect).not.toHaveBeenCalled()
})

test('a chat that is still open hears and says nothing more for a user who has signed out', async () => {
  const { page, send, lines } = open()
  await flushPromises()
  vi.mocked(connect).mockRejectedValue(new Error('not signed in'))
  session.hold({ id: GUEST_ID, token: 'guest' })
  expect(hub.state).toBe('Disconnected')
  await send('我是晓岚')
  expect(stored).toEqual([])
  expect(lines.value).toMatchObject([{ body: '我是晓岚', failed: true }])
  page.unmount()
})

test('messages of one minute stand under one time, whatever time zone the phone keeps', async () => {
  store('昨天', false)
  await vi.advanceTimersByTimeAsync(DAY)
  const { page, send, lines, said } = open()
  await flushPromises()
  // The phone sleeps for an hour, and only then hears what came at its beginning.
  const late = store('睡了吗', false)
  await vi.advanceTimersByTimeAsync(HOUR)
  hub.hear(late)
  for (const body of ['早', '吃了吗']) {
    await send(body)
    hub.hear(store('嗯', false))
    await vi.advanceTimersByTimeAsync(10_000)
  }
  expect(said()).toEqual(['昨天', '睡了吗', '早', '嗯', '吃了吗', '嗯'])
  expect(lines.value.map((_, i) => isAfterPause(lines.value, i))).toEqual([
    true,
    true,
    true,
    false,
    false,
    false,
  ])

  await vi.advanceTimersByTimeAsync(HOUR)
  await send('明天见')
  hub.hear(store('好', false))
  const [own, answer] = lines.value.slice(-2)
  expect(own!.friendlyTime).toBe(answer!.friendlyTime)
  page.unmount()
})

test('what was said goes out also when its writer leaves while the connection still stands up', async () => {
  const { page, send } = open()
  void send('在路上了')
  page.unmount()
  await flushPromises()
  expect(stored).toMatchObject([{ body: '在路上了' }])
  expect(hub.state).toBe('Disconnected')

  offline()
  const toast = vi.spyOn($prompt, 'toast').mockReturnValue()
  const second = open()
  void second.send('到了')
  second.page.unmount()
  await flushPromises()
  expect(toast).toHaveBeenCalledWith('刚才的消息没有发送成功')
})

test('letters that come while another page or app covers the chat stay new until they are seen', async () => {
  const { start, lines } = inTestPage(() => useConversation(FRIEND, onBack))
  await start()
  const { readMessage, getConversation } = vi.mocked(api.chat)
  hub.hear(store('在吗', false))
  expect(readMessage).toHaveBeenCalledOnce()

  callHook(topPage()!, 'hide')
  getConversation.mockClear()
  hub.hear(store('明天回老家吗', false))
  window.dispatchEvent(new Event('online'))
  await flushPromises()
  expect(lines.value).toHaveLength(2)
  expect(readMessage).toHaveBeenCalledOnce()
  expect(getConversation).not.toHaveBeenCalled()

  readMessage.mockRejectedValueOnce(new Error('no network'))
  await start()
  expect(getConversation).toHaveBeenCalledOnce()
  window.dispatchEvent(new Event('online'))
  await flushPromises()
  await start()
  expect(readMessage.mock.calls).toEqual([[1], [2], [2]])
})
