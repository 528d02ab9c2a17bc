import Big from 'big.js'
import type { ComponentPublicInstance } from 'vue'
import { device } from '@/platform/device'
import { measure } from '@/platform/dom'
import { loadFont } from '@/platform/fonts'

type Numeric = number | string
type Component = ComponentPublicInstance | Element | null | undefined

/** Reads the server's "2024-01-02 03:04:05" as local time, which not every phone does by itself. */
export function parseDate(value: string | number | Date): Date {
  const parts =
    typeof value === 'string' &&
    /^\s*(\d+)[-/](\d+)[-/](\d+)(?:[ T]+(\d+:\d+(?::\d+)?)(?:\.\d+)?)?\s*$/.exec(value)
  if (!parts) return new Date(value)
  const [, year, month, day, time = ''] = parts
  return new Date(`${year}/${month}/${day} ${time}`)
}

/** 1 when the first version is newer, -1 when the second is, else 0. */
function compareVersion(a: string, b: string) {
  const first = a.split('.')
  const second = b.split('.')
  for (let i = 0; i < Math.max(first.length, second.length); i++) {
    const difference = parseInt(first[i] ?? '0') - parseInt(second[i] ?? '0')
    if (difference) return Math.sign(difference)
  }
  return 0
}

/** The callback gets nothing when no element of the page matches. */
async function getDomInfo(selector: string, callback: (rect: DOMRect | null) => void) {
  callback((await measure(selector))[0] ?? null)
}

async function getDomListInfo(selector: string, callback: (rects: DOMRect[]) => void) {
  callback(await measure(selector))
}

async function getComponentDomInfo(
  selector: string,
  component: Component,
  callback: (rect: DOMRect | null) => void,
) {
  callback((component && (await measure(selector, component))[0]) ?? null)
}

async function getComponentDomListInfo(
  selector: string,
  component: Component,
  callback: (rects: DOMRect[]) => void,
) {
  callback(component ? await measure(selector, component) : [])
}

const DIGITS = '零一二三四五六七八九'
const UNITS = ['', '十', '百', '千', '万']

function spell(digits: string) {
  return [...digits]
    .map((digit, i, all) => {
      if (digit === '0') return (all[i + 1] ?? '0') === '0' ? '' : '零'
      return `${DIGITS[Number(digit)]}${UNITS[all.length - 1 - i]}`
    })
    .join('')
}

/** A whole number in Chinese numerals with their units: 一千零一十. Zero is the empty text. */
function toChinesNum(value: Numeric): string {
  const n = parseInt(String(value))
  if (!n) return ''
  if (n < 0) return `负${toChinesNum(-n)}`
  if (n >= 1e9) {
    const rest = n % 1e8
    return `${toChinesNum(Math.floor(n / 1e8))}亿${rest && rest < 1e7 ? '零' : ''}${toChinesNum(rest)}`
  }
  if (n < 10_000) return spell(String(n))
  const rest = String(n % 10_000)
  return `${spell(String(Math.floor(n / 10_000)))}万${spell(rest.length < 4 ? `0${rest}` : rest)}`
}

const Decimal = Big()
// Enough for the shortest text of any quotient.
Decimal.DP = 40

/** Arithmetic as on paper: 0.1 + 0.2 is 0.3. */
const exact = (work: 'plus' | 'minus' | 'times' | 'div') => (a: Numeric, b: Numeric) => {
  const x = Number(a)
  const y = Number(b)
  if (!Number.isFinite(x) || !Number.isFinite(y)) return NaN
  if (work === 'div' && !y) return x / y
  return new Decimal(x)[work](y).toNumber()
}

const addition = exact('plus')
const subtraction = exact('minus')
const multiplication = exact('times')
const division = exact('div')

/** Size in KB of a picture given as a base64 data address, -1 for any other text. */
function getImgSize(data: string) {
  const start = data.indexOf('base64,')
  return start < 0 ? -1 : Math.trunc(((data.length - start - 'base64,'.length) * 0.75) / 1024)
}

const getFileName = (path: string) => path.slice(path.lastIndexOf('/') + 1)

const SIZES = ['Bytes', 'KB', 'MB', 'GB', 'TB', 'PB', 'EB', 'ZB', 'YB']

/** "1.5 KB" for 1536. */
function formatBytes(size: number, decimals = 2) {
  const places = Math.max(decimals, 0)
  if (!size) return '0 Bytes'
  if (size < 1) return `${size.toFixed(places)} Bytes`
  let unit = 0
  for (; size >= 1024 && unit < SIZES.length - 1; unit++) size /= 1024
  return `${Number(size.toFixed(places))} ${SIZES[unit]}`
}

/** Text with two decimals, halves rounded up; the number 0 for what is no number. */
function floatTwoOffset(value: Numeric | null | undefined) {
  const number = parseFloat(String(value))
  return Number.isNaN(number) ? 0 : (Math.round(multiplication(number, 100)) / 100).toFixed(2)
}

/** The device's advertising id on Android. Without one the callback is not called. */
function getOAID(callback: (id: { oaid: string }) => void) {
  device.oaid().then(
    oaid => callback({ oaid }),
    () => console.error('get oaid info fail!!'),
  )
}

/** The one on iOS, handed over under the same name. */
function getIdfa(callback: (id: { oaid: string }) => void) {
  device.idfa().then(
    oaid => callback({ oaid }),
    error =>
      console.error(
        `getDeviceInfo failed: ${JSON.stringify(error instanceof Error ? error.message : error)}`,
      ),
  )
}

export const $utils = {
  loadFontCache: loadFont,
  toChinesNum,
  addition,
  subtraction,
  multiplication,
  formatBytes,
  floatTwoOffset,

  // No page calls these.
  compareVersion,
  getDomInfo,
  getDomListInfo,
  getComponentDomInfo,
  getComponentDomListInfo,
  division,
  getImgSize,
  getFileName,
  getOAID,
  getIdfa,
}
