import { existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'

export interface Uploads {
  write(name: string, content: Uint8Array): void
  read(name: string): Uint8Array | undefined
  has(name: string): boolean
  remove(name: string): void
}

/** Keeps uploaded files in a folder, or in memory when none is named. */
export function openUploads(folder?: string): Uploads {
  const memory = new Map<string, Uint8Array>()
  if (!folder)
    return {
      write: (name, content) => void memory.set(name, content),
      read: name => memory.get(name),
      has: name => memory.has(name),
      remove: name => void memory.delete(name),
    }
  return {
    write(name, content) {
      mkdirSync(folder, { recursive: true })
      writeFileSync(join(folder, name), content)
    },
    read(name) {
      try {
        return readFileSync(join(folder, name))
      } catch {
        return undefined
      }
    },
    has: name => existsSync(join(folder, name)),
    remove: name => rmSync(join(folder, name), { force: true }),
  }
}
