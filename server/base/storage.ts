import {
  createReadStream,
  existsSync,
  mkdirSync,
  openAsBlob,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
} from 'node:fs'
import { copyFile, open, rename, rm, writeFile, type FileHandle } from 'node:fs/promises'
import { join } from 'node:path'
import { ReadableStream } from 'node:stream/web'
import type { Patch } from '@/utils/filmNotes'

/** The contents of a file, to be given as a whole or in part. */
export interface Content {
  size: number
  /** The bytes from `start` to before `end`. */
  part(start: number, end: number): BodyInit
}

export interface Uploads {
  /** Stores a file as it comes, and nobody waits for it: all of it or, where that fails, nothing. */
  receive(name: string, content: AsyncIterable<Uint8Array> | Iterable<Uint8Array>): Promise<void>
  /** Writes over parts of a file, while others read it as it was: all of them or, where that fails, none. */
  patch(name: string, patches: AsyncIterable<Patch>): Promise<void>
  read(name: string): Uint8Array | undefined
  /** The same for files that may be as long as a film: only what is asked for is read, while it is sent. */
  open(name: string): Content | undefined
  /** The same in the form that the app's own functions read. */
  blob(name: string): Promise<Blob | undefined>
  has(name: string): boolean
  /** Gives a file another name. Nothing happens where it is gone. */
  rename(name: string, to: string): void
  remove(name: string): void
  /** The names of all files. */
  names(): string[]
}

export const contentOf = (bytes: Uint8Array): Content => ({
  size: bytes.length,
  part: (start, end) => bytes.subarray(start, end) as Uint8Array<ArrayBuffer>,
})

/** A file that is being written has this ending. */
const BEGUN = '.part'

/** Keeps uploaded files in a folder, or in memory when none is named. */
export const openUploads = (folder?: string): Uploads => (folder ? inFolder(folder) : inMemory())

function inMemory(): Uploads {
  const files = new Map<string, Uint8Array>()
  return {
    async receive(name, content) {
      const parts: Uint8Array[] = []
      for await (const part of content) parts.push(part)
      files.set(name, Buffer.concat(parts))
    },
    async patch(name, patches) {
      const copy = Buffer.from(files.get(name)!)
      for await (const { at, bytes } of patches) copy.set(bytes, at)
      files.set(name, copy)
    },
    read: name => files.get(name),
    open: name => (files.has(name) ? contentOf(files.get(name)!) : undefined),
    blob: async name => (files.has(name) ? new Blob([Buffer.from(files.get(name)!)]) : undefined),
    has: name => files.has(name),
    rename(name, to) {
      const content = files.get(name)
      if (content && files.delete(name)) files.set(to, content)
    },
    remove: name => void files.delete(name),
    names: () => [...files.keys()],
  }
}

function inFolder(folder: string): Uploads {
  const pathOf = (name: string) => join(folder, name)

  const names = () => (existsSync(folder) ? readdirSync(folder) : [])
  // A server that was ended may have left some behind.
  for (const name of names()) if (name.endsWith(BEGUN)) rmSync(pathOf(name), { force: true })
  return {
    async receive(name, content) {
      mkdirSync(folder, { recursive: true })
      const begun = pathOf(name + BEGUN)
      try {
        // A power cut would else leave an empty file, also in place of one that was whole.
        await writeFile(begun, content, { flush: true })
        await rename(begun, pathOf(name))
      } catch (error) {
        await rm(begun, { force: true })
        throw error
      }
    },
    async patch(name, patches) {
      const begun = pathOf(name + BEGUN)
      let copy: FileHandle | undefined
      try {
        for await (const { at, bytes } of patches) {
          if (!copy) {
            await copyFile(pathOf(name), begun)
            copy = await open(begun, 'r+')
          }
          // A disk that becomes full first takes a part, and then none.
          for (let done = 0; done < bytes.length;)
            done += (await copy.write(bytes, done, null, at + done)).bytesWritten
        }
        if (!copy) return
        await copy.sync()
        await copy.close()
        await rename(begun, pathOf(name))
      } catch (error) {
        await copy?.close()
        await rm(begun, { force: true })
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
    blob: async name => (existsSync(pathOf(name)) ? openAsBlob(pathOf(name)) : undefined),
    has: name => existsSync(pathOf(name)),
    rename(name, to) {
      if (existsSync(pathOf(name))) renameSync(pathOf(name), pathOf(to))
    },
    remove: name => rmSync(pathOf(name), { force: true }),
    names,
  }
}

/** Opens the file at the first read, and closes it after the last one or when its reader breaks off. */
async function* partOf(path: string, start: number, end: number) {
  if (start < end) yield* createReadStream(path, { start, end: end - 1 })
}
