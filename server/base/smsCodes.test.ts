import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Call } from './operations'
import { openDatabase } from './records'
import { sendCode, useCode } from './smsCodes'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('the newest code is accepted once, and no older one after it', () => {
  const phone = '13800000001'
  const sent: string[] = []
  const call = {
    db: openDatabase().db,
    log: (line: string) => void sent.push(line.slice(-6)),
  } as Partial<Call> as Call
  sendCode(call, phone)
  vi.advanceTimersByTime(60_000)
  sendCode(call, phone)
  const [older, newest] = sent as [string, string]
  useCode(call, phone, newest)
  for (const code of [newest, older]) expect(() => useCode(call, phone, code)).toThrow('验证码已失效')
})
