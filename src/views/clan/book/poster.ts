import { hiddenCanvas, loadPicture, type Pen } from '@/platform/canvas'
import { appImage } from '@/utils/images'

const STEP = 15

/** Writes a text downwards from a point. Latin letters and digits lie turned along the column. */
export function drawTextVertical(pen: Pen, text: string, x: number, y: number) {
  const { textAlign, textBaseline } = pen
  const half = STEP / 2
  if (textAlign === 'left') x += half
  if (textAlign === 'right') x -= half
  if (['bottom', 'alphabetic', 'ideographic'].includes(textBaseline)) y -= half
  if (['top', 'hanging'].includes(textBaseline)) y += half
  pen.textAlign = 'center'
  pen.textBaseline = 'middle'
  let before = ''
  for (const character of text) {
    const isLatin = character.charCodeAt(0) <= 256
    // A run of turned letters ends half a step lower.
    if (!isLatin && before && before.charCodeAt(0) < 256) y += half
    pen.save()
    pen.translate(x, y)
    if (isLatin) pen.rotate(Math.PI / 2)
    pen.fillText(character, 0, 0)
    pen.restore()
    y += STEP
    before = character
  }
  Object.assign(pen, { textAlign, textBaseline })
}

const WIDTH = 375
const HEIGHT = 300

/** The picture that goes with a shared book: its title on the cover of a thread-bound volume. */
export async function sharePoster({ header, volume }: { header: string; volume?: string }): Promise<string> {
  const ground = await loadPicture(appImage('share/img_book_share_bg.png'))
  const { canvas, pen } = hiddenCanvas(WIDTH, HEIGHT)
  pen.drawImage(ground, 0, 0, WIDTH, HEIGHT)

  const write = (size: number, colour: string, baseline: CanvasTextBaseline) => {
    pen.font = `${size}px "Songti SC", "Noto Serif CJK SC", serif`
    Object.assign(pen, { fillStyle: colour, textAlign: 'center', textBaseline: baseline })
  }
  write(26, '#935128', 'top')
  pen.fillText(`${header}(电子书)`, 187.5, 19, 355)
  write(13, '#935128', 'top')
  pen.fillText(`${header}电子书已制作完成，马上进入查看吧`, 187.5, 53.5, 355)
  write(13, '#333', 'middle')
  drawTextVertical(pen, [...header].slice(0, 6).join(''), 222, 110)
  write(10, '#333', 'middle')
  if (volume) pen.fillText(volume, 222, 202, 17)
  return canvas.toDataURL('image/png')
}
