import { malformed, refuse } from './operations'

export const tooLarge = (): never => refuse('内容过大，请减少后重试')

/** The most parts that a form has, and how long all its texts may be together, in bytes. Files don't count. */
const MOST_PARTS = 200
const LONGEST_TEXT = 2 ** 17
/** As the standard has it. Looking for a longer one can take very long. */
const LONGEST_BOUNDARY = 70
const LINE = '\r\n'

/** Reads a stream up to one mark after the other. */
function reader(stream: AsyncIterable<Uint8Array>) {
  const source = stream[Symbol.asyncIterator]()
  // The first part's boundary has no line before it.
  let rest: Buffer = Buffer.from(LINE)
  let isDone = false
  let textSize = 0

  /** Gives what comes before the mark, piece by piece. */
  async function* upTo(mark: string): AsyncGenerator<Buffer> {
    for (;;) {
      const at = rest.indexOf(mark)
      const end = at < 0 ? Math.max(rest.length - mark.length + 1, 0) : at
      const piece = rest.subarray(0, end)
      rest = rest.subarray(at < 0 ? end : at + mark.length)
      if (piece.length) yield piece
      if (at >= 0) return
      if (isDone) malformed()
      const { value, done } = await source.next()
      // The last boundary need not end its line.
      isDone = !!done
      rest = Buffer.concat([rest, done ? Buffer.from(LINE) : value])
    }
  }

  async function textUpTo(mark: string) {
    const pieces: Buffer[] = []
    for await (const piece of upTo(mark)) {
      textSize += piece.length
      if (textSize > LONGEST_TEXT) tooLarge()
      pieces.push(piece)
    }
    return Buffer.concat(pieces).toString()
  }
  return { upTo, textUpTo }
}

/** A value in a part's head. Browsers write some signs of it as their codes. */
function valueIn(head: string, name: string) {
  const [, quoted, plain = ''] =
    new RegExp(`[\\s;]${name}[=:]\\s*(?:"([^"]*)"|([^\\s;]*))`, 'i').exec(head) ?? []
  return (quoted ?? plain).replace(/%(22|0D|0A)/g, sign => decodeURIComponent(sign))
}

/** A part of a form: a text, or a file whose content is read before the next part. */
interface Part {
  name: string
  text: string
  file?: { name: string; type: string; content: AsyncIterable<Uint8Array> }
}

/** The parts of a form (`multipart/form-data`) as they come. */
export async function* partsOf(type: string, stream: AsyncIterable<Uint8Array>): AsyncGenerator<Part> {
  const [, quoted, plain = ''] = /boundary=(?:"([^"]+)"|([^\s;]+))/i.exec(type) ?? []
  const mark = quoted ?? plain
  if (!mark || mark.length > LONGEST_BOUNDARY) malformed()
  const { upTo, textUpTo } = reader(stream)
  const boundary = `${LINE}--${mark}`
  for await (const _ of upTo(boundary));
  for (let count = 0; !(await textUpTo(LINE)).startsWith('--'); count++) {
    if (count === MOST_PARTS) malformed()
    const head = LINE + (await textUpTo(LINE + LINE))
    const name = valueIn(head, 'name')
    if (/[\s;]filename=/i.test(head)) {
      const file = {
        name: valueIn(head, 'filename'),
        type: valueIn(head, 'content-type'),
        content: upTo(boundary),
      }
      yield { name, text: '', file }
    } else yield { name, text: await textUpTo(boundary) }
  }
}
