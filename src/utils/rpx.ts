/**
 * A length of the layout for a computed style: 750 span the app's column.
 * Takes a number of rpx, or a text with its unit ("110rpx", "100%", "auto"), as the controls' properties do.
 */
export function rpx(length: number | string): string {
  const number = /^(-?[\d.]+)(rpx)?$/.exec(String(length))?.[1]
  return number ? `calc(${number} * var(--rpx))` : String(length)
}

/** For a picture in a text: at most as wide as the column, and never enlarged. It keeps its room while it loads. */
export const pictureSize = (
  { width = 0, height = 0 }: { width?: number; height?: number },
  widest: number,
) => ({
  width: rpx(Math.min(width || widest, widest)),
  aspectRatio: width && height ? `${width} / ${height}` : undefined,
})
