import type { BookChapter } from '@/types/book'

/** The server gives positive ids; these tell chapters apart for as long as the app runs. */
let next = -10086

export const numbered = (chapter: BookChapter): BookChapter => ({ ...chapter, uniqueId: next-- })
