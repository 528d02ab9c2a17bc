import type { Plugin } from 'postcss'
import { rpx } from '../src/utils/rpx.ts'

/**
 * Layout lengths are written in rpx: 750 of them span the app's column, however wide the window is. Vant's lengths grow
 * with it as the app's own do, all but hairlines, and no text becomes smaller than 12 px, and no button lower than 44 px,
 * however narrow the screen is.
 */
export const lengths: Plugin = {
  postcssPlugin: 'lengths',
  Once(root) {
    const isVant = root.source?.input.file?.includes('/node_modules/vant/')
    root.walkDecls(decl => {
      if (isVant)
        decl.value = decl.value.replace(/(?<![\w.#-])(\d*\.?\d+)px/g, (length, px) =>
          px > 1 ? `${px * 2}rpx` : length,
        )
      if (/font-size/.test(decl.prop))
        decl.value = decl.value.replace(
          /^(calc\(|min\()?([\d.]+rpx)(?=$|, | \/ var\(--letters\)\)$)/,
          '$1max(12px, $2)',
        )
      // A length that is just enough for a finger on a usual phone stays so on a smaller one.
      if (/^(min-)?(height|width)$/.test(decl.prop))
        decl.value = decl.value.replace(/^((?:8[89]|9\d|10[0-4])rpx)$/, 'max(44px, $1)')
      decl.value = decl.value.replace(/(?<![\w.#-])-?(\d*\.)?\d+rpx\b/g, rpx)
    })
  },
}
