import { shallowRef, watch } from 'vue'
import { readPicture } from './canvas'
import { topPage } from './pages'

export type CodeKind = 'qr' | 'bar'

declare global {
  /** Given by a packaged app. Resolves with nothing when the user leaves the scanner. */
  var qarvelScanner: { scan(kind: CodeKind): Promise<string | null> } | undefined
}

/** The scanner while it is open. The app root draws it. */
export const scanner = shallowRef<{ kind: CodeKind; answer: (text: string | null) => void } | null>(null)

// A message may open another page meanwhile.
watch(topPage, () => scanner.value?.answer(null))

/** Reads a code through the camera or from a picture. Resolves with null when the user gives up. */
export async function scanCode(kind: CodeKind): Promise<string | null> {
  if (globalThis.qarvelScanner) return globalThis.qarvelScanner.scan(kind)
  scanner.value?.answer(null)
  return new Promise(resolve => {
    scanner.value = {
      kind,
      answer(text) {
        scanner.value = null
        resolve(text)
      },
    }
  })
}

/** Reads codes of a kind. The library for it loads with the first search: most users never scan anything. */
const readers = {
  qr: async (timeLimit: number) => {
    const { default: decodeQR } = await import('qr/decode.js')
    return (image: ImageData) => decodeQR(image, { timeLimit })
  },
  bar: async () => (await import('./bar-codes')).barCodeReader(),
}

/** Larger pictures take long to search and are no easier to read. */
const LONGEST = 1600

/** Searches pictures for a code, all on one canvas: iPhones run out of them. Call `end` when no more is to come. */
function search(kind: CodeKind, timeLimit: number) {
  const canvas = document.createElement('canvas')
  const pen = canvas.getContext('2d', { willReadFrequently: true })!
  return {
    async find(source: CanvasImageSource, width: number, height: number): Promise<string | null> {
      const read = await readers[kind](timeLimit)
      const scale = Math.min(1, LONGEST / Math.max(width, height))
      canvas.width = Math.round(width * scale)
      canvas.height = Math.round(height * scale)
      pen.drawImage(source, 0, 0, canvas.width, canvas.height)
      try {
        return (await read(pen.getImageData(0, 0, canvas.width, canvas.height))) ?? null
      } catch {
        return null
      }
    },
    end() {
      canvas.width = canvas.height = 0
    },
  }
}

/** The text of the code in a picture, or null when there is none to read. Rejects when the reader can't be fetched. */
export async function readCode(kind: CodeKind, picture: Blob): Promise<string | null> {
  const image = await readPicture(picture).catch(() => null)
  if (!image) return null
  const { find, end } = search(kind, 2000)
  return find(image, image.width, image.height).finally(end)
}

/** The lines of a bar code are finer than what most cameras show unless asked. */
const cameras: Record<CodeKind, MediaTrackConstraints> = {
  qr: { facingMode: 'environment' },
  bar: { facingMode: 'environment', width: { ideal: 1920 }, height: { ideal: 1080 } },
}

/** Shows the camera in a video element and looks for a code until it finds one. Rejects without a camera, or when the reader can't be fetched. Call `stop` to let the camera go. */
export function watchCamera(kind: CodeKind, video: HTMLVideoElement, found: (text: string) => void) {
  let stopped = false
  let stream: MediaStream | undefined
  const { find, end } = search(kind, 50)
  const stop = () => {
    stopped = true
    stream?.getTracks().forEach(track => track.stop())
  }

  async function watch() {
    if (!navigator.mediaDevices) throw new Error('no camera')
    stream = await navigator.mediaDevices.getUserMedia({ video: cameras[kind] })
    if (stopped) return stop()
    video.srcObject = stream
    await video.play()
    while (!stopped) {
      const text = video.videoWidth && (await find(video, video.videoWidth, video.videoHeight))
      if (text && !stopped) return found(text)
      await new Promise(resolve => setTimeout(resolve, 150))
    }
  }

  return { started: watch().finally(end), stop }
}
