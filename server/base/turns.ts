import { setImmediate } from 'node:timers/promises'

/** Long work that yields often, so that others may have a turn. */
export type Work<T> = Generator<void, T, void>

/** For how many ms others wait at most. */
const TURN = 10

/** Does long work in turns with all other calls. What it reads of the records may have changed after each turn. */
export async function inTurns<T>(work: Work<T>): Promise<T> {
  for (let start = performance.now(); ;) {
    const step = work.next()
    if (step.done) return step.value
    if (performance.now() - start < TURN) continue
    await setImmediate()
    start = performance.now()
  }
}

/** Does at once what is short this time. */
export function atOnce<T>(work: Work<T>): T {
  for (;;) {
    const step = work.next()
    if (step.done) return step.value
  }
}
