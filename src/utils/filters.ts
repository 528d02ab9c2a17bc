import { parseDate } from './util'

type Text = string | number | null | undefined

/** Names may hold rare characters, which are longer than one unit of a text. */
const characters = (text: Text) => [...String(text ?? '')]

export const phoneHide = (phone: Text) => String(phone || '').replace(/(\d{3})\d{4}(\d{4})/, '$1****$2')

export const textHide = (text: Text) => '*'.repeat(Math.max(characters(text || '').length - 1, 0))

/** A name cut to three characters. */
export function collectAdminName<T extends Text>(name: T) {
  const all = characters(name)
  return all.length > 3 ? `${all.slice(0, 3).join('')}...` : name
}

// No page calls these.

/** "¥1,234.50" */
export function formatMoney(
  amount: Text,
  options: Intl.NumberFormatOptions = { style: 'currency', currency: 'CNY' },
) {
  const value = amount ? Number(amount) : NaN
  return Number.isNaN(value) ? '' : new Intl.NumberFormat('zh-CN', options).format(value)
}

const shorten =
  (unit: string) =>
  <T extends Text>(value: T) =>
    Number(value) >= 10_000 ? `${(Number(value) / 10_000).toFixed(1)}${unit}` : value

/** "1.2万"; smaller numbers stay as they are. */
export const price = shorten('万')
export const view = shorten('w')

export const formatPhone = (phone: Text) =>
  String(phone || '').replace(/(\d{3})(\d{0,4})(\d{0,4})/, (_, ...groups: string[]) =>
    groups.slice(0, 3).filter(Boolean).join(' '),
  )

export const formatCardNo = (card: Text) =>
  String(card || '')
    .replace(/\d{4}/g, '$& ')
    .trim()

export function cardNoHide(card: Text) {
  const text = String(card || '')
  if (!/^\d{9,}$/.test(text)) return text
  const hidden = text.length - 8
  return text.slice(0, 4) + '*'.repeat(hidden >= 2 && hidden <= 15 ? hidden + 1 : 4) + text.slice(-4)
}

export function nameHide(name: Text) {
  const all = characters(name || '')
  if (all.length < 3) return all.length ? `*${all[1] ?? ''}` : ''
  return `${all[0]}${'*'.repeat(all.length - 2)}${all.at(-1)}`
}

export const idcard = (id: Text) => String(id || '').replace(/(\d{8})\d{8}/, '$1********')

const MINUTE = 60
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR
/** How long ago: below so many seconds, counted in this unit. */
const AGES: [limit: number, unit: number, text: string][] = [
  [MINUTE, 1, '秒前'],
  [HOUR, MINUTE, '分钟前'],
  [DAY, HOUR, '小时前'],
  [7 * DAY, DAY, '天前'],
  [30 * DAY, 7 * DAY, '周前'],
  [360 * DAY, 30 * DAY, '月前'],
  [3600 * DAY, 360 * DAY, '年前'],
]

/** "3天前". What is no date, or ten years old, stays as it is. */
export function datestr<T extends Text>(date: T) {
  const seconds = (Date.now() - parseDate(date ?? NaN).getTime()) / 1000
  const age = AGES.find(([limit]) => seconds < limit)
  return age ? `${Math.trunc(seconds / age[1])}${age[2]}` : date
}

const NUMERALS = [...'零一二三四五六七八九十']

/** The value of one Chinese numeral. */
export function number(digit: Text) {
  if (digit == null || digit === '') return undefined
  if (digit === '0') return '0'
  const value = NUMERALS.indexOf(String(digit))
  return value < 0 ? 0 : String(value)
}
