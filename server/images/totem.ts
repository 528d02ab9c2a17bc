import { surnames } from '../base/surnames'
import { book, circle, path, rect, svg } from './shapes'

/** 陳 as the Han cut it: 阜 beside 東. */
const chen = `<g stroke-width="9" stroke-linecap="round" stroke-linejoin="round" transform="translate(100 100) scale(.96) translate(-105 -100)">
<path d="M62 54V150"/>
<path d="M62 56H82Q88 56 88 62V70Q88 76 82 76H62ZM62 86H82Q88 86 88 92V100Q88 106 82 106H62ZM62 116H82Q88 116 88 122V128Q88 134 82 134H62Z"/>
<path d="M126 44V156"/>
<path d="M102 52V58Q102 76 126 76T150 58V52"/>
<path d="M112 87H140Q147 87 147 94V108Q147 115 140 115H112Q105 115 105 108V94Q105 87 112 87ZM105 101H147"/>
<path d="M100 152V146Q102 126 126 126T152 146V152"/></g>`

/** Old tiles carry the older forms. */
const older: Record<string, string> = {
  刘: '劉',
  张: '張',
  杨: '楊',
  黄: '黃',
  吴: '吳',
  欧阳: '歐陽',
  赵: '趙',
  孙: '孫',
  马: '馬',
}

const nameOf = (id: number) => surnames.find(surname => surname.id === id)?.name ?? ''

/** The printed genealogy of everybody with a surname. */
export const genealogy = (id: number) =>
  svg(
    200,
    200,
    `<linearGradient id="wall" x2=".9" y2="1"><stop stop-color="#faefe0"/><stop offset="1" stop-color="#e2cdb0"/></linearGradient>` +
      rect(0, 0, 200, 200, 'url(#wall)') +
      path('M18 0h34l52 146H70ZM64 0h34l52 146h-34Z', '#fffaf0', 'opacity=".5"') +
      rect(0, 146, 200, 54, '#d7b489') +
      path('M40 170h132l-14 10H34Z', '#6b4a28', 'opacity=".25"') +
      book(51, 32, 100, '#34507a', `${nameOf(id)}氏通谱`),
  )

function written(name: string) {
  if (name === '陈') return chen
  const signs = [...(older[name] ?? name)]
  const size = signs.length > 1 ? 58 : 96
  const left = 100 - ((signs.length - 1) * size) / 2
  return signs
    .map(
      (sign, i) =>
        `<text x="${left + i * size}" y="${100 + size * 0.36}" font-size="${size}" font-weight="700" text-anchor="middle" font-family="Songti SC, Noto Serif CJK SC, serif" stroke-width="3">${sign}</text>`,
    )
    .join('')
}

/** A surname in relief on a clay eaves tile. */
export function totem(id: number) {
  const name = nameOf(id)
  const relief =
    circle(100, 100, 92, 'none', 'stroke-width="16"') +
    circle(100, 100, 77, 'none', 'stroke-width="2.5"') +
    written(name)
  const half = rect(0, 0, 200, 200, '#000', 0, 'fill-opacity=".5"')
  return svg(
    200,
    200,
    `<filter id="clay" x="0" y="0" width="1" height="1" color-interpolation-filters="sRGB"><feGaussianBlur in="SourceAlpha" stdDeviation="1.6" result="h"/><feTurbulence type="fractalNoise" baseFrequency=".22" numOctaves="3" seed="4"/><feColorMatrix values="0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 .5 0 0 0 0" result="n"/><feComposite in="h" in2="n" operator="arithmetic" k2="1" k3=".1"/><feDiffuseLighting surfaceScale="4.5" diffuseConstant="1.22" lighting-color="#fff6e8"><feDistantLight azimuth="235" elevation="56"/></feDiffuseLighting></filter>` +
      `<clipPath id="round"><circle cx="100" cy="100" r="99"/></clipPath>` +
      `<g clip-path="url(#round)">${rect(0, 0, 200, 200, '#a89279')}` +
      `<g fill="${name === '陈' ? 'none' : '#e2d2b9'}" stroke="#e2d2b9">${relief}</g>` +
      `<g filter="url(#clay)" style="mix-blend-mode:multiply">${half}<g fill="${name === '陈' ? 'none' : '#000'}" stroke="#000">${relief}</g></g></g>`,
  )
}
