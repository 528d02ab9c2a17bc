import { surnameNamed, type Surname } from '../../base/surnames'
import { AGES } from '../../images/noted'
import { kind, times, type Kind, type SurnameBook } from './book'

const files = import.meta.glob<{ default: SurnameBook }>(['./*.ts', '!./book.ts', '!./index.ts'], {
  eager: true,
})

const books = new Map(Object.values(files).map(({ default: book }) => [book.name, book]))

export const bookOf = ({ name }: Pick<Surname, 'name'>) => books.get(name)
export const allBooks = () => [...books.values()]

/** The person whom an article is about: its title begins with the name. */
const nameOf = (title: string) => title.split(/[：与]/)[0]!
const otherNames: Record<string, string> = { 孔丘: '孔子' }

/** Everybody famous, in the dress of their time. Some have an age. */
const famous = new Map<string, { look: string; age?: number }>(
  allBooks().flatMap(({ founder, people = [], pedigrees = [] }) => {
    const relatives = pedigrees.flatMap(({ tree }) => [...tree.matchAll(/([^\s@]+)@(\w+)/g)])
    return [
      ...relatives.map(([, name = '', look = '']) => [name, { look }] as const),
      ...people.map(([, , title, look, , , age]) => [nameOf(title), { look, age }] as const),
      [founder.name, { look: 'lord', age: founder.portrait }] as const,
    ]
  }),
)

/** They have one face wherever they are told of, and nobody else has it. Its number gives the age, and changes the colours. */
const portraits = new Map<string, string>()
const faces = new Set<string>()
for (const [name, { look, age }] of famous) {
  let n = age ?? 0
  while (faces.has(`${look}-${n}`)) n += age === undefined ? 1 : AGES
  faces.add(`${look}-${n}`)
  portraits.set(name, `/images/sample/noted-${look}-${n}.png`)
}
export const portraitOf = (name: string) => portraits.get(otherNames[name] ?? name)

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
  /** The picture from which the cover of an article is drawn. */
  picture?: string
  sections: Section[]
}

/** People are counted from here, so that both lists can grow. */
const FIRST_PERSON = 500

function itemsOf(surname: Surname): Item[] {
  const { articles = [], people = [] } = bookOf(surname) ?? {}
  const first = surname.id * 1000
  const told = people.map(([kind, group, title, , tag, text], i): Item => ({
    id: first + FIRST_PERSON + i,
    surname,
    kind,
    group,
    title,
    tag,
    cover: portraitOf(nameOf(title))!,
    sections: sectionsOf(text),
  }))
  return [
    ...articles.map(([type, group, title, text, picture], i): Item => {
      const id = first + i
      const cover = picture?.startsWith('/') ? picture : picture ? `/images/surname/${id}.png` : ''
      return { id, surname, kind: type, group, title, tag: '', cover, picture, sections: sectionsOf(text) }
    }),
    ...told.sort((a, b) => a.kind - b.kind || times.indexOf(a.group) - times.indexOf(b.group)),
  ]
}

export const items = allBooks().flatMap(({ name }) => itemsOf(surnameNamed(name)!))

export const isPerson = (item: Item) => item.kind >= kind.rulers
