import { expect, test } from 'vitest'
import { clockText, countText, dragged, durationText, shortened } from './playback'

test('tells times as people read them', () => {
  const clock = [0.4, 0.6, 59.4, 59.6, 60, 61.9, 3600].map(clockText)
  expect(clock).toEqual(['00:00', '00:01', '00:59', '01:00', '01:00', '01:01', '60:00'])
  expect([0, 75.9, 3600, 3725].map(durationText)).toEqual(['00:00', '01:15', '01:00:00', '01:02:05'])
})

test('keeps the thumb on its track, also before that has a width', () => {
  expect([dragged(0.5, 50, 200), dragged(0.5, -900, 200), dragged(0.5, 900, 200)]).toEqual([0.75, 0, 1])
  expect(dragged(0.2, 10, 0)).toBe(0.2)
})

test('folds a text only when it has more than 35 characters', () => {
  expect(shortened('字'.repeat(35))).toBe('字'.repeat(35))
  expect(shortened('字'.repeat(36))).toBe(`${'字'.repeat(35)}...`)
  expect(shortened('🙏'.repeat(36))).toBe(`${'🙏'.repeat(35)}...`)
})

test('counts every one up to ten thousand', () => {
  expect([undefined, 9999, 10_000, 10_001, 12_345].map(count => countText(count))).toEqual([
    '0',
    '9999',
    '10000',
    '1.00w',
    '1.23w',
  ])
})
