import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Call } from './operations'
import { openDatabase } from './records'
import { sendCode, useCode } from './smsCodes'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const phone = '13800000001'

function begin() {
  const sent: string[] = []
  const log = (line: string) => void sent.push(line.slice(-6))
  return { sent, call: { db: openDatabase().db, log } as Partial<Call> as Call }
}

test('the newest code is accepted once, and no older one after it', () => {
  const { call, sent } = begin()
  sendCode(call, phone)
  vi.advanceTimersByTime(60_000)
  sendCode(call, phone)
  const [older, newest] = sent as [string, string]
  useCode(call, phone, newest)
  for (const code of [newest, older]) expect(() => useCode(call, phone, code)).toThrow('验证码已失效')
})

test('the next code is sent after a minute, also when the clock was set back', () => {
  const { call } = begin()
  sendCode(call, phone)
  expect(() => sendCode(call, phone)).toThrow('发送太频繁')
  vi.setSystemTime(Date.now() - 60 * 60_000)
  sendCode(call, phone)
  expect(() => sendCode(call, phone)).toThrow('发送太频繁')
})
