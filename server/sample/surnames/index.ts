import { surnameNamed, type Surname } from '../../base/surnames'
import { pictureOf } from '../pictures'
import { kind, type Kind, type Look, type SurnameBook } from './book'

const files = import.meta.glob<{ default: SurnameBook }>(['./*.ts', '!./book.ts', '!./index.ts'], {
  eager: true,
})

const books = new Map(Object.values(files).map(({ default: book }) => [book.name, book]))

export const bookOf = ({ name }: Pick<Surname, 'name'>) => books.get(name)
export const allBooks = () => [...books.values()]

/** A picture of somebody; the number changes the colours. */
export const portraitOf = (look: Look, n: number) => `/images/sample/noted-${look}-${n}.png`

export interface Section {
  title: string
  paragraphs: string[]
}

export function sectionsOf(text: string): Section[] {
  const sections: Section[] = []
  for (const line of text.trim().split('\n')) {
    const [, title, rest] = /^【(.+?)】(.*)$/.exec(line.trim()) ?? [, undefined, line.trim()]
    if (title !== undefined || !sections.length) sections.push({ title: title ?? '', paragraphs: [] })
    if (rest) sections.at(-1)!.paragraphs.push(rest)
  }
  return sections
}

/** A section as markup. A paragraph that is an address is a picture. */
export const markupOf = ({ paragraphs }: Section) =>
  paragraphs
    .map(text => (text.startsWith('/images/') ? `<p><img src="${text}" alt=""></p>` : `<p>${text}</p>`))
    .join('')

/** An article of a surname or somebody famous, with an id that is known everywhere. */
export interface Item {
  id: number
  surname: Surname
  kind: Kind
  group: string
  title: string
  /** A short line; empty for articles. */
  tag: string
  cover: string
  sections: Section[]
}

/** What the pictures beside the articles show: journeys, books, sayings and halls. */
const pictures: Partial<Record<Kind, string[]>> = {
  [kind.origins]: ['photo-sea-wide', 'photo-climb-wide', 'village-coast-3'],
  [kind.branches]: ['photo-climb-wide', 'photo-sea-wide-old', 'village-tulou-5'],
  [kind.halls]: ['goods-14', 'photo-group-wide', 'goods-17'],
  [kind.temples]: ['photo-altar-wide', 'photo-group-wide', '/images/app2/clan/hall-at-dusk.png'],
  [kind.rules]: ['photo-read-wide', 'goods-38', 'photo-couplets-wide'],
}
function coverOf(kind: Kind, n: number) {
  const fitting = pictures[kind] ?? ['photo-read-wide']
  return pictureOf(fitting[n % fitting.length]!)
}

/** People are counted from here, so that both lists can grow. */
const FIRST_PERSON = 500

function itemsOf(surname: Surname): Item[] {
  const { articles = [], people = [] } = bookOf(surname) ?? {}
  const first = surname.id * 1000
  return [
    ...articles.map(([type, group, title, text], i): Item => {
      const cover = i % 2 && type !== kind.temples ? '' : coverOf(type, surname.id + i)
      return { id: first + i, surname, kind: type, group, title, tag: '', cover, sections: sectionsOf(text) }
    }),
    ...people.map(([kind, group, title, look, tag, text], i): Item => {
      const cover = portraitOf(look, first / 1000 + i)
      return {
        id: first + FIRST_PERSON + i,
        surname,
        kind,
        group,
        title,
        tag,
        cover,
        sections: sectionsOf(text),
      }
    }),
  ]
}

export const items = allBooks().flatMap(({ name }) => itemsOf(surnameNamed(name)!))

export const isPerson = (item: Item) => item.kind >= kind.rulers
