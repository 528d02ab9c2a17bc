/** Amounts come in yuan and are reckoned in cents. */
export const cents = (yuan: unknown) => Math.round(Number(yuan) * 100)

export const sumOf = <T>(rows: T[], amount: (row: T) => number) =>
  rows.reduce((sum, row) => sum + amount(row), 0)

/** Splits an amount over lines by their weights, so that the parts add up to it to the cent. */
export function split(amount: number, weights: number[]) {
  const whole = sumOf(weights, weight => weight)
  let weight = 0
  let given = 0
  return weights.map(own => {
    weight += own
    const part = (whole ? Math.round((amount * weight) / whole) : 0) - given
    given += part
    return part
  })
}
