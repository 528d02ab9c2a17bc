import type { Plugin } from 'postcss'

/** iPhones know `overflow-wrap: anywhere` from iOS 15.4 on. Older ones break a long link by another word for the same. */
export const longWords: Plugin = {
  postcssPlugin: 'long-words',
  Once(root) {
    root.walkDecls('overflow-wrap', decl => {
      // Where dates stay whole, they still do.
      const isSet = decl.parent?.some(node => node.type === 'decl' && node.prop === 'word-break')
      if (decl.value === 'anywhere' && !isSet) decl.cloneBefore({ prop: 'word-break', value: 'break-word' })
    })
  },
}
