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

/** Such as 1.75, but neither 1998.10.5 nor 1998.10: those are dates. */
const FRACTION = /(?<![\d.])(?!\d{4}\.(?:0?[1-9]|1[0-2])(?!\d))(\d+)\.(\d+)(?!\d|\.\d)/g
/** The comma in 1,200. */
const THOUSANDS = /(?<=\d),(?=\d{3}(?!\d))/g

/** Writes the numbers in a text as columns do. */
export const inCharacters = (text: string) =>
  text
    .replace(THOUSANDS, '')
    .replace(FRACTION, (_, whole: string, part: string) =>
      `${spoken(whole)}点${digitByDigit(part)}`.replaceAll('〇', '零'),
    )
    .replace(/\d+/g, spoken)
