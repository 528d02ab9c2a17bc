/** Whether texts hold all words that somebody has typed, wherever they stand: 漳州 陈氏. Signs that nobody sees don't count. */
export function holdsWords(typed: string, texts: (string | null | undefined)[]) {
  const all = texts.join('\n')
  return typed
    .replace(/\p{Cf}/gu, '')
    .trim()
    .split(/\s+/)
    .every(word => all.includes(word))
}
