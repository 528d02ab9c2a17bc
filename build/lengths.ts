import type { Plugin as PostcssPlugin } from 'postcss'
import pxToViewport from 'postcss-px-to-viewport-8-plugin'

/**
 * Vant's lengths grow with the app's column as the app's own do, all but hairlines, and no text becomes smaller than
 * 12 px, and no button lower than 44 px, however narrow the screen is.
 */
const legibleSizes: PostcssPlugin = {
  postcssPlugin: 'legible-sizes',
  Once(root) {
    const isVant = root.source?.input.file?.includes('/node_modules/vant/')
    root.walkDecls(decl => {
      if (isVant)
        decl.value = decl.value.replace(/(?<![\w.#-])(\d*\.?\d+)px/g, (length, px) =>
          px > 1 ? `${px * 2}rpx` : length,
        )
      if (/font-size/.test(decl.prop)) decl.value = decl.value.replace(/^([\d.]+rpx)$/, 'max(12px, $1)')
      // What is just high enough for a finger on a usual phone.
      if (/^(min-)?(height|width)$/.test(decl.prop))
        decl.value = decl.value.replace(/^((?:8[89]|9\d|10[0-4])rpx)$/, 'max(44px, $1)')
    })
  },
}

/** Layout lengths are written in rpx: 750 of them span the app's column, however wide the window is. */
export const lengths = [
  legibleSizes,
  pxToViewport({
    unitToConvert: 'rpx',
    viewportWidth: 750,
    viewportUnit: 'cqw',
    fontViewportUnit: 'cqw',
    unitPrecision: 4,
    // Also those in keyframes and container queries.
    mediaQuery: true,
  }),
]
