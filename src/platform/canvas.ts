import { device } from './device'
import { saveFile } from './files'

/** A picture fetched for drawing. */
export function loadPicture(url: string): Promise<HTMLImageElement> {
  return new Promise((resolve, reject) => {
    const picture = new Image()
    // Without it a canvas with a picture from another host cannot be saved.
    picture.crossOrigin = 'anonymous'
    picture.onload = () => resolve(picture)
    picture.onerror = () => reject(new Error('picture not found'))
    picture.src = url
  })
}

/** The picture in a file, upright as its camera was held. */
export async function readPicture(file: Blob): Promise<HTMLImageElement> {
  const address = URL.createObjectURL(file)
  try {
    return await loadPicture(address)
  } finally {
    URL.revokeObjectURL(address)
  }
}

export type Pen = CanvasRenderingContext2D

/** Makes a canvas as sharp as the screen and gives a pen that draws in the canvas's own px. */
export function penOf(canvas: HTMLCanvasElement): { pen: Pen; width: number; height: number } {
  const { clientWidth: width, clientHeight: height } = canvas
  canvas.width = width * device.info.pixelRatio
  canvas.height = height * device.info.pixelRatio
  const pen = canvas.getContext('2d')!
  pen.scale(device.info.pixelRatio, device.info.pixelRatio)
  return { pen, width, height }
}

/** A canvas that nobody sees, with a pen that draws in px of this size. For pictures that are sent. */
export function hiddenCanvas(width: number, height: number): { canvas: HTMLCanvasElement; pen: Pen } {
  const canvas = document.createElement('canvas')
  const scale = Math.max(device.info.pixelRatio, 2)
  Object.assign(canvas, { width: width * scale, height: height * scale })
  const pen = canvas.getContext('2d')!
  pen.scale(scale, scale)
  return { canvas, pen }
}

/** Breaks a text into lines that fit; when there are more than allowed, the last one ends in dots. */
export function linesOf(
  pen: Pick<Pen, 'measureText'>,
  text: string,
  width: number,
  most = Infinity,
): string[] {
  const lines = ['']
  for (const letter of text) {
    const line = lines.at(-1)! + letter
    if (letter === '\n') lines.push('')
    else if (pen.measureText(line).width > width) lines.push(letter)
    else lines[lines.length - 1] = line
  }
  if (lines.length <= most) return lines
  return [...lines.slice(0, most - 1), `${[...lines[most - 1]!].slice(0, -1).join('')}...`]
}

/** The picture on a canvas, as a file to upload or save. */
export async function pictureOf(canvas: HTMLCanvasElement, type = 'image/png'): Promise<Blob> {
  const picture = await new Promise<Blob | null>(resolve => canvas.toBlob(resolve, type))
  if (!picture) throw new Error('nothing drawn')
  return picture
}

/** The px of the largest picture that is sent. Some phones draw nothing on a larger canvas. */
export const MOST_PX = 4096 ** 2

interface Size {
  width: number
  height: number
}

/** Draws what a picture or a player shows, smaller where it has more px. What was clear becomes white. */
export async function jpegFrom(source: CanvasImageSource, size: Size, mostPx: number): Promise<Blob> {
  const scale = Math.min(1, Math.sqrt(mostPx / (size.width * size.height)))
  const width = Math.floor(size.width * scale)
  const height = Math.floor(size.height * scale)
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  const pen = canvas.getContext('2d')!
  pen.fillStyle = '#fff'
  pen.fillRect(0, 0, width, height)
  pen.drawImage(source, 0, 0, width, height)
  try {
    return await pictureOf(canvas, 'image/jpeg')
  } finally {
    // iPhones keep the memory of a canvas for long, and then refuse the next.
    canvas.width = canvas.height = 0
  }
}

/** Draws a picture anew, small enough to be sent. */
export async function drawJpeg(picture: HTMLImageElement): Promise<Blob> {
  // A phone that can't read it would draw nothing, and not say so.
  await picture.decode()
  return jpegFrom(picture, picture, MOST_PX)
}

/** A picture as the JPEG that books are printed from, upright and in three colours, whatever the file calls itself. */
export const jpegOf = async (file: Blob): Promise<Blob> => drawJpeg(await readPicture(file))

/** Puts what a canvas shows into the phone's album; a browser downloads it. */
export async function saveCanvas(canvas: HTMLCanvasElement, name: string) {
  saveFile(await pictureOf(canvas), name)
}
