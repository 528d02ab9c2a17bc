/** Files that the user picked or the app drew, addressed like a phone's temporary files. */
const files = new Map<string, Blob>()

export function tempPath(file: Blob): string {
  const path = URL.createObjectURL(file)
  files.set(path, file)
  return path
}

/** The content behind a temporary path, a data address or a picture's address. */
export async function readFile(path: string): Promise<Blob> {
  return files.get(path) ?? (await fetch(path)).blob()
}

/** Frees what `tempPath` keeps. */
export function dropFile(path: string) {
  if (files.delete(path)) URL.revokeObjectURL(path)
}

/** An address that lasts for a minute: long enough to save the file, or to open it in a tab. */
export function briefAddress(file: Blob): string {
  const address = URL.createObjectURL(file)
  setTimeout(() => URL.revokeObjectURL(address), 60_000)
  return address
}

/** Lets the browser put a file among its downloads. */
export function saveFile(file: Blob, name: string) {
  const link = document.createElement('a')
  link.href = briefAddress(file)
  link.download = name
  link.click()
}

/** A name from outside that is safe to save under: no folders, no way up, no control characters. */
export function safeFileName(name: string, fallback = 'file') {
  const bare = name
    .replace(/[/\\\u0000-\u001f\u007f]/g, '')
    .replace(/\.\.+/g, '.')
    .replace(/^\.+/, '')
    .trim()
  return bare || fallback
}
