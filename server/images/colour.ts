/** The red, green and blue of "#rrggbb". */
export const channels = (colour: string) => [1, 3, 5].map(i => parseInt(colour.slice(i, i + 2), 16))

/** A colour between two others, `share` of the way to the second. */
export const mix = (a: string, b: string, share: number) =>
  '#' +
  channels(a)
    .map((value, i) =>
      Math.round(value + (channels(b)[i]! - value) * share)
        .toString(16)
        .padStart(2, '0'),
    )
    .join('')
