/** Which shelf is being read once the products have scrolled that far: one counts from where its beginning has gone by. */
export const shelfAt = (beginnings: number[], scrolled: number) =>
  Math.max(
    beginnings.findLastIndex(beginning => beginning < scrolled),
    0,
  )
