/*
 * Gives each surname item with a drawable picture text a function that draws it: the item's kind
 * picks the drawer, and the words of the text are its input.
 */
import { items, type Item } from '../sample/surnames'
import { kind } from '../sample/surnames/book'
import { plaque, seal, verse } from './inscriptions'
import { journey } from './journey'
import { woodcut } from './woodcut'

function draw({ kind: about, group }: Item, picture: string) {
  const [first = '', second = '', ...more] = picture.split(' ')
  if (about === kind.temples) return woodcut(first, second, more)
  if (about === kind.halls) return plaque(first)
  if (about === kind.rules) return group === '字辈' ? verse(first) : seal(first)
  return journey(picture.split(' '))
}

/** The pictures beside the articles about surnames. */
export const articles = Object.fromEntries(
  items.flatMap(item => {
    const { id, picture } = item
    // The empty list drops an item from the result: one without a picture, or whose picture begins
    // with a slash.
    return picture && !picture.startsWith('/') ? [[`surname/${id}`, () => draw(item, picture)]] : []
  }),
)
