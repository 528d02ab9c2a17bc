/** The shelf that is being read once the products have scrolled that far: the last one whose beginning has gone by. */
export const shelfAt = (beginnings: number[], scrolled: number) =>
  Math.max(
    beginnings.findLastIndex(beginning => beginning < scrolled),
    0,
  )
