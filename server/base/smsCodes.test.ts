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

test('after too many mistakes the next code can be typed at once, and wrongly again', () => {
  const { call, sent } = begin()
  sendCode(call, phone)
  for (let i = 0; i < 5; i++) expect(() => useCode(call, phone, 'wrong')).toThrow('验证码错误')
  expect(() => useCode(call, phone, sent[0]!)).toThrow('错误次数过多')
  vi.advanceTimersByTime(60_000)
  sendCode(call, phone)
  expect(() => useCode(call, phone, 'wrong')).toThrow('验证码错误')
  useCode(call, phone, sent[1]!)
})

test('whoever only knows a number keeps nobody from signing in with it', () => {
  const { call, sent } = begin()
  const owner = { ...call, sender: '1' }
  const stranger = { ...call, sender: '2' }
  for (let i = 0; i < 10; i++) {
    sendCode(stranger, phone)
    vi.advanceTimersByTime(60_000)
  }
  expect(() => sendCode(stranger, phone)).toThrow('已达上限')
  sendCode(owner, phone)
  for (let i = 0; i < 5; i++) expect(() => useCode(stranger, phone, 'wrong')).toThrow('验证码错误')
  expect(() => useCode(stranger, phone, sent.at(-1)!)).toThrow('错误次数过多')
  vi.advanceTimersByTime(60_000)
  sendCode({ ...call, sender: '3' }, phone)
  useCode(owner, phone, sent.at(-2)!)
})

test('two who try wrong codes all day spoil one code at most', () => {
  const { call, sent } = begin()
  const spoil = () => {
    for (const sender of ['2', '3'])
      for (let i = 0; i < 10; i++) expect(() => useCode({ ...call, sender }, phone, 'wrong')).toThrow()
  }
  const owner = { ...call, sender: '1' }
  sendCode(owner, phone)
  spoil()
  expect(() => useCode(owner, phone, sent[0]!)).toThrow('验证码已失效')
  vi.advanceTimersByTime(60_000)
  sendCode(owner, phone)
  spoil()
  useCode(owner, phone, sent[1]!)
})

test('many addresses together have few codes to guess, and few tries', () => {
  const { call, sent } = begin()
  const from = (sender: number) => ({ ...call, sender: String(sender) })
  for (let i = 0; i < 20; i++) {
    sendCode(from(i), phone)
    expect(() => sendCode(from(i + 1), phone)).toThrow('发送太频繁')
    vi.advanceTimersByTime(60_000)
  }
  expect(() => sendCode(from(20), phone)).toThrow('已达上限')
  for (let i = 0; i < 10; i++) expect(() => useCode(from(i), phone, 'wrong')).toThrow('验证码错误')
  for (const code of sent) expect(() => useCode(from(20), phone, code)).toThrow('验证码已失效')
})

test('the next code is sent after a minute, also when the clock was set back', () => {
  const { call } = begin()
  sendCode(call, phone)
  expect(() => sendCode(call, phone)).toThrow('发送太频繁')
  vi.setSystemTime(Date.now() - 60 * 60_000)
  sendCode(call, phone)
  expect(() => sendCode(call, phone)).toThrow('发送太频繁')
})
