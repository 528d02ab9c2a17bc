/**
 * The uploads that a text names, each by its 24 digits: in an address, also an encoded one, in markup, in JSON within a text. A
 * dot follows them, as in `/uploads/0123456789abcdef01234567.jpg`. It is looked for first: megabytes of digits would else take long.
 */
export const uploadsIn = (text: string): string[] =>
  Array.from(text.matchAll(/\.(?<=([0-9a-f]{24})\.)/g), ([, name]) => name!)

/** Whether a file is called like an upload. */
export const isUpload = (file: string) => /^[0-9a-f]{24}\.\w+$/.test(file)

/** Knows which uploads the stored rows name, without reading them all again. */
export class UploadNames {
  private readonly byRow = new Map<string, string[]>()
  private readonly counts = new Map<string, number>()

  /** Hears what a row says by now; nothing when it is gone. */
  hear(row: string, text = '') {
    const names = uploadsIn(text)
    for (const name of names) this.count(name, 1)
    for (const name of this.byRow.get(row) ?? []) this.count(name, -1)
    if (names.length) this.byRow.set(row, names)
    else this.byRow.delete(row)
  }

  private count(name: string, by: number) {
    const count = (this.counts.get(name) ?? 0) + by
    if (count) this.counts.set(name, count)
    else this.counts.delete(name)
  }

  has = (name: string) => this.counts.has(name)
}
