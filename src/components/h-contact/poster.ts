import type { Pen } from '@/platform/canvas'

export interface PosterPictures {
  background: CanvasImageSource
  logo: CanvasImageSource
  code: CanvasImageSource
  phone: CanvasImageSource
}

const HINTS = ['1.扫码添加Qarvel客服', '2.长按选择保存至相册后扫一扫选择图片']

/** Draws the customer service's poster; all places are shares of its width and height. */
export function drawPoster(pen: Pen, w: number, h: number, pictures: PosterPictures, hotline: string) {
  const write = (text: string, x: number, y: number, color: string) => {
    pen.fillStyle = color
    pen.font = '16px sans-serif'
    pen.fillText(text, x * w, y * h + 16, w * (0.97 - x))
  }
  /** A box with round corners, which older web views can only draw with a thick round edge. */
  const box = (color: string, x: number, y: number, width: number, height: number, corner: number) => {
    pen.fillStyle = pen.strokeStyle = color
    pen.lineJoin = 'round'
    pen.lineWidth = 2 * corner
    const inner = [x + corner, y + corner, width - 2 * corner, height - 2 * corner] as const
    pen.fillRect(...inner)
    pen.strokeRect(...inner)
  }

  pen.fillStyle = '#fff'
  pen.fillRect(0, 0, w, h)
  pen.drawImage(pictures.background, 0, 0, w, 0.34 * h)

  pen.save()
  pen.beginPath()
  pen.arc(0.09 * w, 0.03 * h + 0.04 * w, 0.04 * w, 0, 2 * Math.PI)
  pen.clip()
  pen.drawImage(pictures.logo, 0.05 * w, 0.03 * h, 0.08 * w, 0.08 * w)
  pen.restore()
  write('Qarvel客服', 0.15, 0.04, '#fff')

  box('#fff', 0.1 * w, 0.13 * h, 0.78 * w, 0.78 * w, 0.03 * w)
  pen.drawImage(pictures.code, 0.13 * w, 0.15 * h, 0.72 * w, 0.72 * w)
  HINTS.forEach((hint, i) => write(hint, 0.05, 0.73 + i * 0.05, '#333'))

  box('#b84a00', 0.05 * w, 0.869 * h, 0.9 * w, 0.084 * h, 0.04 * h)
  pen.drawImage(pictures.phone, 0.134 * w, 0.89 * h, 0.056 * w, 0.056 * w)
  write(`拨打客服热线${hotline}`, 0.213, 0.89, '#fff')
}

/** The part of the poster at a point: a tap closes it or calls the hotline. */
export function partAt(x: number, y: number, w: number, h: number): 'close' | 'hotline' | null {
  const right = x / w
  const down = y / h
  if (right > 0.9 && right < 0.95 && down > 0.03 && down < 0.067) return 'close'
  return right > 0.05 && right < 0.95 && down > 0.869 && down < 0.953 ? 'hotline' : null
}
