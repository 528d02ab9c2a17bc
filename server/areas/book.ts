import type { Operations } from '../base/operations'
import { webPage } from '../base/webPage'
import reader from '../pages/reader.html?raw'

export default {
  /** Reads e-books that the web reader shows. */
  'GET /reader/': () => webPage('阅读', reader),
} satisfies Operations
