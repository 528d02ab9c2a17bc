import type { CSSProperties } from 'vue'
import { rpx } from '@/utils/rpx'

/** How a paragraph of an article looks. It is kept as a text of declarations, which readers of every kind understand. */
export interface ParagraphStyle {
  'font-weight': string
  'font-style': string
  'text-decoration': string
  'font-size': string
  color: string
  'text-align': string
  'text-indent': string
  'line-height': string
}

export const defaultStyle: ParagraphStyle = {
  'font-weight': 'initial',
  'font-style': 'normal',
  'text-decoration': 'initial',
  'font-size': '36rpx',
  color: '#444444',
  'text-align': 'left',
  'text-indent': '2em',
  'line-height': '1.5',
}

/** The declarations of a style text over the usual ones. What it says beside the eight properties is kept behind them. */
export const readStyle = (text: string | null): ParagraphStyle => ({
  ...defaultStyle,
  ...Object.fromEntries(
    (text ?? '')
      .split(';')
      .map(declaration => declaration.split(':').map(part => part.trim()))
      .filter(([name, value]) => name && value !== undefined),
  ),
})

export const writeStyle = (style: ParagraphStyle) =>
  Object.entries(style)
    .map(([name, value]) => `${name}:${value};`)
    .join('')

/** The values that a style may have. Anything else could lay the text over the page, or load something from elsewhere. */
const plain: Record<keyof ParagraphStyle, RegExp> = {
  'font-weight': /^(initial|normal|bold)$/,
  'font-style': /^(normal|italic)$/,
  'text-decoration': /^(initial|none|(underline|line-through)( (underline|line-through))?)?$/,
  'font-size': /^\d{2}rpx$/,
  color: /^#[\da-f]{3,6}$/i,
  'text-align': /^(left|center|right)$/,
  'text-indent': /^(2em|initial)$/,
  'line-height': /^[1-3](\.\d)?$/,
}

/** A style text as the browser draws it. */
export function cssOf(text: string | null): CSSProperties {
  const style = readStyle(text)
  const names = Object.keys(plain) as (keyof ParagraphStyle)[]
  const css = Object.fromEntries(
    names.map(name => [name, plain[name].test(style[name]) ? style[name] : defaultStyle[name]]),
  )
  return { ...css, 'font-size': rpx(css['font-size']!) } as CSSProperties
}
