import { expect, test } from 'vitest'
import { useStamps } from './dialogue'

test('a question bears the time when the last time is more than five minutes ago', () => {
  const at = (seconds: number) => new Date(2024, 4, 3, 9, 5, seconds)
  const stamps = useStamps()
  expect(stamps.next(at(0))).toBe('')
  stamps.begin(at(0))
  expect([300, 301, 601, 602].map(seconds => stamps.next(at(seconds)))).toEqual([
    '',
    '2024年05月03日 09:10',
    '',
    '2024年05月03日 09:15',
  ])
})
