import type { BookChapter } from '@/types/book'

/** The server gives positive ids; these tell chapters apart for as long as the app runs. */
let next = -10086

export const numbered = (chapter: BookChapter): BookChapter => ({ ...chapter, uniqueId: next-- })

/** A last generation as people write it. The fifth and the tenth are kept as "05" and "010": "5" and "10" count generations. */
export const lastGeneration = (take = '') => take.replace(/^0(?=\d)/, '')
