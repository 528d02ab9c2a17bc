import type { Operations } from '../base/operations'
import { giveContent } from '../base/uploads'
import { webPage } from '../base/webPage'
import reader from '../pages/reader.html?raw'
import { musicFile } from './sacrifice/music'

export default {
  /** Reads e-books that the web reader shows. */
  'GET /reader/': () => webPage('阅读', reader),
  /** The music of the page that shows a printed book. */
  'GET /music/clan_book_bg.mp3': call => giveContent(call, musicFile(1), 'wav'),
} satisfies Operations
