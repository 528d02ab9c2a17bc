import { shallowRef } from 'vue'
import { readPicture } from './canvas'

declare global {
  /** Given by a packaged app. Resolves with nothing when the user leaves the scanner. */
  var qarvelScanner: { scan(): Promise<string | null> } | undefined
}

/** The scanner while it is open. The app root draws it. */
export const scanner = shallowRef<{ answer: (text: string | null) => void } | null>(null)

/** Reads a QR code through the camera or from a picture. Resolves with null when the user gives up. */
export async function scanQrCode(): Promise<string | null> {
  if (globalThis.qarvelScanner) return globalThis.qarvelScanner.scan()
  scanner.value?.answer(null)
  return new Promise(resolve => {
    scanner.value = {
      answer(text) {
        scanner.value = null
        resolve(text)
      },
    }
  })
}

/** Larger pictures take long to search and are no easier to read. */
const LONGEST = 1600

async function findCode(source: CanvasImageSource, width: number, height: number, timeLimit: number) {
  const { default: decodeQR } = await import('qr/decode.js')
  const scale = Math.min(1, LONGEST / Math.max(width, height))
  const canvas = document.createElement('canvas')
  canvas.width = Math.round(width * scale)
  canvas.height = Math.round(height * scale)
  const context = canvas.getContext('2d', { willReadFrequently: true })!
  context.drawImage(source, 0, 0, canvas.width, canvas.height)
  try {
    return decodeQR(context.getImageData(0, 0, canvas.width, canvas.height), { timeLimit })
  } catch {
    return null
  }
}

/** The text of the QR code in a picture, or null when there is none to read. */
export async function readQrCode(picture: Blob): Promise<string | null> {
  const image = await readPicture(picture).catch(() => null)
  return image && findCode(image, image.width, image.height, 2000)
}

/** Shows the camera in a video element and looks for a code until it finds one. Rejects without a camera. Call `stop` to let the camera go. */
export function watchCamera(video: HTMLVideoElement, found: (text: string) => void) {
  let stopped = false
  let stream: MediaStream | undefined
  const stop = () => {
    stopped = true
    stream?.getTracks().forEach(track => track.stop())
  }

  async function watch() {
    if (!navigator.mediaDevices) throw new Error('no camera')
    stream = await navigator.mediaDevices.getUserMedia({ video: { facingMode: 'environment' } })
    if (stopped) return stop()
    video.srcObject = stream
    await video.play()
    while (!stopped) {
      const text = video.videoWidth && (await findCode(video, video.videoWidth, video.videoHeight, 50))
      if (text && !stopped) return found(text)
      await new Promise(resolve => setTimeout(resolve, 150))
    }
  }

  return { started: watch(), stop }
}
