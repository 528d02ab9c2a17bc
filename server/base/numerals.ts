const DIGITS = [...'〇一二三四五六七八九']

/** 一八九八 */
export const digitByDigit = (n: number | string) => String(n).replace(/\d/g, digit => DIGITS[Number(digit)]!)

/** 十六, 一百二十三 */
export function numeral(n: number): string {
  if (n < 10) return DIGITS[n]!
  if (n < 20) return `十${n > 10 ? DIGITS[n % 10] : ''}`
  if (n < 100) return `${DIGITS[Math.floor(n / 10)]}${numeral(10 + (n % 10))}`
  const rest = n % 100
  return `${DIGITS[Math.floor(n / 100)]}百${rest ? (rest < 10 ? '〇' : rest < 20 ? '一' : '') + numeral(rest) : ''}`
}

/** Years digit by digit, days and ages as they are spoken. */
const spoken = (digits: string) => (digits.length > 2 ? digitByDigit(digits) : numeral(Number(digits)))

/** Such as 1.75, but neither 1998.10.5, 1998.10 nor 农历7.15, which are dates, nor 1.1949年, which begins a row of a list. */
const FRACTION =
  /(?<![\d.]|[农農阴陰夏公阳陽西新旧舊古][历曆])(?!\d{4}\.(?:0?[1-9]|1[0-2])(?!\d)|\d+\.\d{4}[年—])(\d+)\.(\d+)(?!\d|\.\d)/g
/** The comma in 1,200. */
const THOUSANDS = /(?<=\d),(?=\d{3}(?!\d))/g

/** Written digit by digit, however short their parts are. */
const CODE = new RegExp(
  [
    // Numbers of phones have more digits than 09—2005 in 1998.09—2005.07.
    '(?:\\+\\d|(?<![\\d—])0\\d)(?:[—() （）]*\\d){7,15}',
    // Numbers of books.
    '(?<!\\d)97[89](?:—\\d{1,7}){4}',
    // 05年 and 98级, but not 99级台阶; 21:05; 95后, but neither 8月15后 nor 年过60后.
    '(?<![\\d.])(?:0\\d(?=[年届屆级級])|[5-9]\\d(?=[级級](?![台臺石阶階])))',
    '(?<=\\d[:：])0\\d',
    '(?<![\\d.:：月过過满滿])\\d[05](?=(?:[、/—]\\d[05]){0,5}[后後](?![代裔人嗣世]))',
  ].join('|'),
  'g',
)

/** Mail and web addresses. */
export const ADDRESS = '(?:[\\w.+-]{1,64}@|https?://|www\\.)[\\w./?=&%#:~+-]+'
/** What numbers count, so that David1985年生, Mary3女 and Li1949—2010 hold no codes. */
const COUNTED = '\\d{1,9}(?:[年月日元岁歲世代子女米公]|—\\d)|\\d{4}[./]\\d'
/** What stays as it was typed: addresses, and codes such as A4 and T—34. */
const TYPED = new RegExp(`(${ADDRESS}|[a-z](?:(?!${COUNTED})[\\w./]|—(?!${COUNTED})(?=\\d))*)`, 'i')

const numbersOf = (text: string) =>
  text
    .replace(FRACTION, (_, whole: string, part: string) =>
      `${spoken(whole)}点${digitByDigit(part)}`.replaceAll('〇', '零'),
    )
    .replace(CODE, digitByDigit)
    .replace(/\d+/g, spoken)

/** Writes the numbers in a text as columns do. */
export const inCharacters = (text: string) =>
  text
    .replace(THOUSANDS, '')
    .split(TYPED)
    .map((part, i) => (i % 2 ? part : numbersOf(part)))
    .join('')
