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
export const inCharacters = (text: string) =>
  text.replace(/\d+/g, digits => (digits.length > 2 ? digitByDigit(digits) : numeral(Number(digits))))
