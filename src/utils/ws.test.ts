// @vitest-environment node
import type { Socket } from 'node:net'
import { createServer, type ViteDevServer } from 'vite'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import WebSocket from 'ws'
import { BuildConfig } from '@/config'
import type { ChatMessage, ConversationRecord, DeliveredMessage } from '@/types/message'
import type { UserRecord } from '@/types/user'
import { httpWrapper } from './request'
import { session } from './session'
import { connect } from './ws'

let vite: ViteDevServer

beforeAll(async () => {
  process.env.QARVEL_DATA = 'memory'
  vite = await createServer({ server: { port: 0, host: '127.0.0.1' }, logLevel: 'error' })
  await vite.listen()
  BuildConfig.baseUrl = vite.resolvedUrls!.local[0]!.replace(/\/$/, '')
  const form = { phone: '13800000001', password: 'qarvel123' }
  session.hold(await httpWrapper.post<UserRecord>('/login/account', form, { auth: false }))
})

afterAll(() => vite.close())

test('a message reaches its reader, who answers, and the log keeps no token', async () => {
  const log = (['log', 'info', 'warn', 'error', 'debug'] as const).map(name => vi.spyOn(console, name))
  const [friend] = await httpWrapper.get<ConversationRecord[]>('/chat/conversations')
  const hub = await connect('/chathub')
  const answered = new Promise<DeliveredMessage>(resolve => hub.on('message', resolve))
  await hub.invoke('send', { to: friend!.senderId, body: '你好' })
  const answer = await answered
  expect(answer).toMatchObject({ nickname: '陈文渊', body: expect.stringMatching(/./) })

  expect(await httpWrapper.get('/chat/unReadCount')).toMatchObject({ data: friend!.unReadCount + 1 })
  const talk = await httpWrapper.get<ChatMessage[]>('/chat/conversation', { id: friend!.senderId })
  expect(talk.slice(-2)).toMatchObject([
    { body: '你好', isMine: true },
    { ...answer, isMine: false },
  ])
  expect(await httpWrapper.get('/chat/unReadCount')).toMatchObject({ data: 0 })

  await expect(hub.invoke('send', { to: 999, body: 'x' })).rejects.toThrow('nobody')
  const tooLong = { to: friend!.senderId, body: '长'.repeat(1001) }
  await expect(hub.invoke('send', tooLong)).rejects.toThrow('too long')
  await hub.stop()
  expect(JSON.stringify(log.flatMap(spy => spy.mock.calls))).not.toContain(session.user!.token)
})

test.each<[string, (socket: WebSocket, stream: Socket) => void, number]>([
  ['a wrong frame', (_, stream) => stream.write(new Uint8Array([255, 255, 1, 2])), 1002],
  ['a message without end', socket => socket.send('x'.repeat(2 ** 21)), 1009],
])('%s ends its connection, and not the server', async (_name, send, code) => {
  const hub = `${BuildConfig.baseUrl.replace('http', 'ws')}/app/api/chathub`
  const socket = new WebSocket(`${hub}?access_token=${session.user!.token}`)
  socket.on('upgrade', ({ socket: stream }) => socket.once('open', () => send(socket, stream)))
  expect(await new Promise(resolve => socket.on('close', resolve))).toBe(code)
  expect(await httpWrapper.get('/data/version')).toMatchObject({ msg: 1 })
})

test('a token that the server does not know gets no connection', async () => {
  session.hold({ id: 9, token: 'made up' })
  await expect(connect('/chathub')).rejects.toThrow()
})
