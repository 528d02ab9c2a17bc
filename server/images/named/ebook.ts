import type { Pictures } from '.'
import { sampleEbooks } from '../../sample/ebooks'
import { bookCover } from '../bookCovers'

/** The covers of the library's books. */
export default Object.fromEntries(
  sampleEbooks.map(({ id, name, author }) => [`sample/ebook-${id}`, () => bookCover(name, author, id)]),
) satisfies Pictures
