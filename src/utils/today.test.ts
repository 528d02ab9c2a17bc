import { afterEach, expect, test, vi } from 'vitest'
import { events } from './events'
import { followDay, today } from './today'

afterEach(() => void vi.useRealTimers())

test('pages hear once that another day has begun, however long the phone lay there', () => {
  vi.useFakeTimers()
  const heard = vi.fn()
  const lookAt = (time: string) => {
    vi.setSystemTime(new Date(time))
    followDay()
    followDay()
    return [today.value.getDate(), heard.mock.calls.length]
  }
  lookAt('2026-12-31T12:00')
  events.on('day-changed', heard)
  expect(['2026-12-31T23:59', '2027-01-01T00:00', '2027-02-08T07:00'].map(lookAt)).toEqual([
    [31, 0],
    [1, 1],
    [8, 2],
  ])
})

test('pages abroad also hear when the day begins in China, by which the server counts', () => {
  vi.useFakeTimers()
  // In London it is the same day before and after.
  vi.spyOn(Date.prototype, 'toDateString').mockReturnValue('Sat Dec 26 2026')
  const heard = vi.fn()
  const lookAt = (time: string) => {
    vi.setSystemTime(new Date(time))
    followDay()
    return heard.mock.calls.length
  }
  lookAt('2026-12-26T09:00Z')
  events.on('day-changed', heard)
  // The phone may run ahead of the server.
  expect(['2026-12-26T16:00Z', '2026-12-26T16:01Z', '2026-12-26T23:59Z'].map(lookAt)).toEqual([0, 1, 1])
})
