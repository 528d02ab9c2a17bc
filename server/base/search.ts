/**
 * Whether texts hold all words that somebody has typed, wherever they stand: 漳州 陈氏. Capitals don't matter, nor signs that
 * nobody sees.
 */
export function holdsWords(typed: string, texts: (string | null | undefined)[]) {
  const all = texts.join('\n').toLowerCase()
  return typed
    .replace(/\p{Cf}/gu, '')
    .trim()
    .toLowerCase()
    .split(/\s+/)
    .every(word => all.includes(word))
}
