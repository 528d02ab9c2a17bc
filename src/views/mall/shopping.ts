import type { SkuChoice } from '@/types/mall'

/** A variant and how many of it; with the line of the cart that it changes, when it is in the cart already. */
export type SkuForm = SkuChoice & { id?: number }

declare module '@/utils/events' {
  interface AppEvents {
    /** The cart holds more lines or fewer. */
    'update-cart-num': void
  }
}
