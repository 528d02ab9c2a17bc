const files = import.meta.glob<string>('./*.txt', { query: '?raw', import: 'default', eager: true })

export interface SampleChapter {
  id: number
  name: string
  /** As markup. */
  details: string
  isFree: boolean
  /** The group that it stands in; empty for none. */
  group: string
}

export interface SampleEbook {
  id: number
  name: string
  author: string
  introduction: string
  /** In yuan; 0 for a free book. */
  price: number
  /** 1 for a book of the web reader. */
  bookType: number
  chapters: SampleChapter[]
}

/** A letter; a line with ">>" is its signature. */
const letter = (text: string) =>
  text.replace(
    /^(>>?) (.*)\n?/gm,
    (_, mark, line) => `<p${mark === '>>' ? ' align="right"' : ''}>${line}</p>`,
  )

function paragraph(text: string) {
  if (text.startsWith('> ')) return `<blockquote>${letter(text)}</blockquote>`
  return text.includes('\n') ? `<p align="center">${text.replaceAll('\n', '<br>')}</p>` : `<p>${text}</p>`
}

/**
 * A book as it is written in its file: lines of "field: value", then groups ("## name") and chapters ("# name") with
 * their paragraphs. Verses keep their lines, and those of a letter begin with "> ".
 */
function read(text: string, id: number): SampleEbook {
  const [head = '', ...parts] = text.trim().split(/\n(?=##? )/)
  const field = (name: string) => new RegExp(`^${name}: (.+)`, 'm').exec(head)?.[1] ?? ''
  const price = Number(field('price'))
  const chapters: SampleChapter[] = []
  let group = ''
  for (const part of parts) {
    const [title = '', ...paragraphs] = part.trim().split(/\n{2,}/)
    const name = title.replace(/^#+ /, '')
    if (title.startsWith('## ')) group = name
    else
      chapters.push({
        id: id * 1000 + chapters.length + 1,
        name,
        details: paragraphs.map(paragraph).join(''),
        isFree: !price || chapters.length < Number(field('free')),
        group,
      })
  }
  const [name, author, introduction] = ['name', 'author', 'introduction'].map(field) as [
    string,
    string,
    string,
  ]
  return { id, name, author, introduction, price, bookType: Number(field('type')), chapters }
}

/** The books of the library, numbered as their files are. */
export const sampleEbooks = Object.keys(files)
  .sort()
  .map((file, i) => read(files[file]!, i + 1))
