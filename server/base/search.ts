/** Nobody types more, in signs. All words are looked for in each row, and a family may have 50,000 members. */
const LONGEST = 100

/**
 * Whether texts hold all words that somebody has typed, wherever they stand: 漳州 陈氏. Capitals don't matter, nor signs that
 * nobody sees.
 */
export function holdsWords(typed: string, texts: (string | null | undefined)[]) {
  const all = texts.join('\n').toLowerCase()
  return typed
    .slice(0, LONGEST)
    .replace(/\p{Cf}/gu, '')
    .trim()
    .toLowerCase()
    .split(/\s+/)
    .every(word => all.includes(word))
}
