/** Whole numbers below 2³² that look random and are always the same for one seed, so that drawings never change. */
function numbers(seed: number) {
  let state = (seed * 2654435761 + 12345) >>> 0
  return () => {
    state = (Math.imul(state ^ (state >>> 15), 2246822519) + 0x9e3779b9) >>> 0
    return (state ^ (state >>> 13)) >>> 0
  }
}

/** Like `Math.random`, but repeatable. */
export function seededRandom(seed: number) {
  const next = numbers(seed)
  return () => next() / 2 ** 32
}

/** Repeatable throws: each lies between 0 and the number of sides, which is never reached. */
export function dice(seed: number) {
  const next = numbers(seed)
  return (sides: number) => next() % sides
}
