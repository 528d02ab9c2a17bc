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

/** Such as 1.75, but neither 1998.10.5 nor 1998.10, which are dates, nor 1.1949年, which begins a row of a list. */
const FRACTION = /(?<![\d.])(?!\d{4}\.(?:0?[1-9]|1[0-2])(?!\d)|\d+\.\d{4}年)(\d+)\.(\d+)(?!\d|\.\d)/g
/** The comma in 1,200. */
const THOUSANDS = /(?<=\d),(?=\d{3}(?!\d))/g

/** What stays as it was typed: addresses, numbers of phones and papers, codes such as A4 and 007, and 95后. */
const TYPED = new RegExp(
  `(${[
    '[\\w.]{1,64}@[\\w.]+',
    // But David1985年生, Mary18岁 and Li1949—2010 tell years.
    '[a-z](?:(?!\\d{1,9}(?:[年元岁歲]|—\\d)|\\d{4}\\.\\d)[\\w./?=&%]|://)*',
    // Two digits, as in 第05世, 05月 and 05:30, are a number.
    '(?<![\\d.])(?:0\\d\\d+(?:—\\d+)*|\\d{11,}x?)',
    '(?<![\\d.])\\d\\d(?=[后後])',
  ].join('|')})`,
  'i',
)

const numbersOf = (text: string) =>
  text
    .replace(FRACTION, (_, whole: string, part: string) =>
      `${spoken(whole)}点${digitByDigit(part)}`.replaceAll('〇', '零'),
    )
    .replace(/(?<!\d)0\d(?=年)/g, digitByDigit)
    .replace(/\d+/g, spoken)

/** Writes the numbers in a text as columns do. */
export const inCharacters = (text: string) =>
  text
    .replace(THOUSANDS, '')
    .split(TYPED)
    .map((part, i) => (i % 2 ? part : numbersOf(part)))
    .join('')
