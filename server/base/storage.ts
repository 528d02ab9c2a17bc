import {
  createReadStream,
  existsSync,
  mkdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs'
import { join } from 'node:path'
import { ReadableStream } from 'node:stream/web'

/** The contents of a file, to be given as a whole or in part. */
export interface Content {
  size: number
  /** The bytes from `start` to before `end`. */
  part(start: number, end: number): BodyInit
}

export interface Uploads {
  /** Stores a file: all of it or, where that fails, nothing. */
  write(name: string, content: Uint8Array): void
  read(name: string): Uint8Array | undefined
  /** The same for files that may be as long as a film: only what is asked for is read, while it is sent. */
  open(name: string): Content | undefined
  has(name: string): boolean
  remove(name: string): void
}

export const contentOf = (bytes: Uint8Array): Content => ({
  size: bytes.length,
  part: (start, end) => bytes.subarray(start, end) as Uint8Array<ArrayBuffer>,
})

/** Keeps uploaded files in a folder, or in memory when none is named. */
export function openUploads(folder?: string): Uploads {
  const memory = new Map<string, Uint8Array>()
  if (!folder)
    return {
      write: (name, content) => void memory.set(name, content),
      read: name => memory.get(name),
      open: name => (memory.has(name) ? contentOf(memory.get(name)!) : undefined),
      has: name => memory.has(name),
      remove: name => void memory.delete(name),
    }
  const pathOf = (name: string) => join(folder, name)
  return {
    write(name, content) {
      mkdirSync(folder, { recursive: true })
      const begun = pathOf(`${name}.part`)
      try {
        writeFileSync(begun, content)
        renameSync(begun, pathOf(name))
      } catch (error) {
        rmSync(begun, { force: true })
        throw error
      }
    },
    read(name) {
      try {
        return readFileSync(pathOf(name))
      } catch {
        return undefined
      }
    },
    open(name) {
      const path = pathOf(name)
      const found = statSync(path, { throwIfNoEntry: false })
      return (
        found && {
          size: found.size,
          part: (start, end) => ReadableStream.from(partOf(path, start, end)) as BodyInit,
        }
      )
    },
    has: name => existsSync(pathOf(name)),
    remove: name => rmSync(pathOf(name), { force: true }),
  }
}

/** Opens the file at the first read, and closes it after the last one or when its reader breaks off. */
async function* partOf(path: string, start: number, end: number) {
  if (start < end) yield* createReadStream(path, { start, end: end - 1 })
}
