// @vitest-environment node
import { expect, test, vi } from 'vitest'
import { inTurns, type Work } from './turns'

test('others have their turn while long work is done', async () => {
  let time = 0
  const clock = vi.spyOn(performance, 'now').mockImplementation(() => time)
  const done: string[] = []
  setImmediate(() => done.push('another call'))
  function* work(): Work<string> {
    for (; time < 100; time += 5) yield
    done.push('the work')
    return 'its result'
  }
  expect(await inTurns(work())).toBe('its result')
  clock.mockRestore()
  expect(done).toEqual(['another call', 'the work'])
})
