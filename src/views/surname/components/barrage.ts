/** Draws one thing after the other at random; nothing comes twice before everything has come. */
export function drawFrom<T>(all: () => readonly T[], onEmpty = () => {}, random = Math.random): () => T {
  let left = [...all()]
  return () => {
    const [drawn] = left.splice(Math.floor(random() * left.length), 1)
    if (!left.length) {
      onEmpty()
      left = [...all()]
    }
    return drawn!
  }
}

/** Where the bubbles begin, in percent of the width, and the lane of each. */
export const starts = [
  [100, 0],
  [170, 0],
  [130, 1],
  [200, 1],
  [102, 2],
  [172, 2],
] as const

/** Percent of the width in a second. */
export const laneSpeeds = [22.5, 26.25, 24.75] as const
export const evenSpeed = 10

export const colours = ['rgba(199, 162, 124, 0.5)', 'rgba(68, 98, 133, 0.5)', 'rgba(95, 147, 120, 0.5)']
