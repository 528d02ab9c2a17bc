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

/** A name from outside that is safe to save under: no folders, no way up, no control characters. */
export function safeFileName(name: string, fallback = 'file') {
  const bare = name
    .replace(/[/\\\u0000-\u001f\u007f]/g, '')
    .replace(/\.\.+/g, '.')
    .replace(/^\.+/, '')
    .trim()
  return bare || fallback
}
