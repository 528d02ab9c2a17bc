import type { PrintBinding, PrintPaper, PrintTier } from '@/types/book'

/** A paper that was chosen, with the pages to be printed on it. */
export type ChosenPaper = Pick<PrintPaper, 'id' | 'name' | 'price'> & { pageCount: number }

export const pagesOf = (papers: ChosenPaper[]) =>
  papers.reduce((sum, { pageCount }) => sum + Number(pageCount), 0)

/** The price of a copy without binding and paper, by the number of copies. Within a tier it falls towards the one before. */
export function tierAmount(quantity: number, tiers: PrintTier[]): number {
  const index = tiers.findIndex(
    ({ minQuantity, maxQuantity }) =>
      quantity >= minQuantity && (maxQuantity == null || quantity <= maxQuantity),
  )
  const tier = tiers[index]
  if (!tier) return 0
  const before = tiers[index - 1]
  const into = quantity - tier.minQuantity
  const range = (tier.maxQuantity ?? 0) - tier.minQuantity
  const fall = before ? tier.price - before.price : 0
  if (into <= 0 || range <= 0 || fall <= 0) return tier.price
  return tier.price - Math.floor((Math.floor((10_000 * into) / range) * fall) / 10_000)
}

/** The price of one copy in cents; null while the choice is not complete. */
export function copyPrice(
  binding: Pick<PrintBinding, 'name' | 'price'> | null | undefined,
  papers: ChosenPaper[],
  quantity: number,
  tiers: PrintTier[],
): number | null {
  const isWhole = (value: number, least: number) => Number.isSafeInteger(value) && value >= least
  if (!binding || !papers.length || !isWhole(quantity, 1)) return null
  if (!papers.every(({ pageCount }) => isWhole(pageCount, 0))) return null
  const pages = pagesOf(papers)
  const own = tiers
    .filter(({ type }) => type === binding.name)
    // Thin books are less work.
    .map(tier => (pages < 20 ? { ...tier, price: Math.ceil((tier.price * (pages + 80)) / 100) } : tier))
  const paper = papers.reduce((sum, { price, pageCount }) => sum + price * pageCount, 0)
  return binding.price + paper + tierAmount(quantity, own)
}
