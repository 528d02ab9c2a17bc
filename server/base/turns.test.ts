// @vitest-environment node
import { expect, test } from 'vitest'
import { inTurns, type Work } from './turns'

test('others have their turns while long work is done', async () => {
  let turns = 0
  const watch = setInterval(() => turns++)
  function* work(): Work<string> {
    for (const end = performance.now() + 100; performance.now() < end;) yield
    return 'done'
  }
  expect(await inTurns(work())).toBe('done')
  clearInterval(watch)
  expect(turns).toBeGreaterThan(2)
})
