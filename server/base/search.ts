/** Whether texts hold all words that somebody has typed, wherever they stand: 漳州 陈氏. */
export function holdsWords(typed: string, texts: (string | null | undefined)[]) {
  const all = texts.join('\n')
  return typed
    .trim()
    .split(/\s+/)
    .every(word => all.includes(word))
}
