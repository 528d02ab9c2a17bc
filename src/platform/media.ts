import { showToast } from './feedback'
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

/**
 * Browsers before 2023 don't tell that nothing was picked: there the next tap does. All that know popovers tell it, and the
 * user may tap while a large video is still on its way.
 */
const tellsCancel = () => 'popover' in HTMLElement.prototype
/** The second tap of a double tap comes sooner, when the choice has only begun. */
const DOUBLE_TAP = 1000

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
      const opened = Date.now()
      const settle = () => {
        window.removeEventListener('click', onTap, true)
        input.remove()
        resolve([...(input.files ?? [])])
      }
      const onTap = () => Date.now() - opened > DOUBLE_TAP && settle()
      input.addEventListener('change', settle)
      input.addEventListener('cancel', settle)
      if (!tellsCancel()) window.addEventListener('click', onTap, true)
      // Some browsers forget an input that is not on the page.
      document.body.append(input)
      input.click()
    }),
}

async function pick(...[kind, options]: Parameters<Native['pick']>) {
  const { count = 1 } = options
  const files = await (globalThis.qarvelMedia ?? browserMedia).pick(kind, options)
  if (files.length > count) {
    const most = `${count}${kind === 'image' ? '张' : '个'}`
    showToast({ title: `只能选${most}，已取前${most}`, duration: 2500 })
  }
  return files.length ? { tempFilePaths: files.slice(0, count).map(tempPath) } : null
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
