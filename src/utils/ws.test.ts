// @vitest-environment node
import { createServer, type ViteDevServer } from 'vite'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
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
  await hub.stop()
  expect(JSON.stringify(log.flatMap(spy => spy.mock.calls))).not.toContain(session.user!.token)
})

test('a token that the server does not know gets no connection', async () => {
  session.hold({ id: 9, token: 'made up' })
  await expect(connect('/chathub')).rejects.toThrow()
})
