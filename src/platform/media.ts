import { readFile, tempPath } from './files'

export interface PickOptions {
  /** How many may be picked; 1 unless said. */
  count?: number
  /** Endings with their dot; none offers every file. */
  extensions?: string[]
  /** Opens the phone's camera instead of its files. */
  camera?: boolean
}

interface Native {
  pick(kind: 'image' | 'video' | 'file', options: PickOptions): Promise<Blob[]>
}

declare global {
  /** Given by a packaged app. */
  var qarvelMedia: Native | undefined
}

/** Lets the user pick through the browser. Nothing is picked when the user cancels. */
const browserMedia: Native = {
  pick: (kind, { count = 1, extensions, camera }) =>
    new Promise(resolve => {
      const input = document.createElement('input')
      input.type = 'file'
      input.multiple = count > 1
      input.accept = camera ? `${kind}/*` : (extensions?.join() ?? (kind === 'file' ? '' : `${kind}/*`))
      if (camera) input.capture = 'environment'
      input.hidden = true
      const settle = () => {
        input.remove()
        resolve([...(input.files ?? [])].slice(0, count))
      }
      input.addEventListener('change', settle)
      input.addEventListener('cancel', settle)
      // Browsers before 2023 don't tell that nothing was picked. The next tap does, but not the second one of a double tap.
      setTimeout(() => window.addEventListener('pointerdown', settle, { capture: true, once: true }), 1000)
      // Some browsers forget an input that is not on the page.
      document.body.append(input)
      input.click()
    }),
}

async function pick(...[kind, options]: Parameters<Native['pick']>) {
  const files = await (globalThis.qarvelMedia ?? browserMedia).pick(kind, options)
  return files.length ? { tempFilePaths: files.map(tempPath) } : null
}

/** The pickers resolve with paths for `readFile`, or with null when nothing was picked. */
export const chooseImage = (options: PickOptions = {}) => pick('image', options)
export const chooseFile = (options: PickOptions = {}) => pick('file', options)

export async function chooseVideo(options: Omit<PickOptions, 'count'> = {}) {
  const picked = await pick('video', { ...options, count: 1 })
  return picked && { tempFilePath: picked.tempFilePaths[0]! }
}

/** In bytes. */
export const fileSize = async (path: string) => (await readFile(path)).size
