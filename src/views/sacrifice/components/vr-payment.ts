import type { PaymentParams } from '@/types/wallet'

/** The request that a VR page composed, or nothing when no payment could come of it. */
export function paymentIn(param = ''): PaymentParams | undefined {
  // The router has decoded it once.
  for (const decode of [(text: string) => text, decodeURIComponent])
    try {
      const { provider, orderInfo, outTradeNo, ...more } = JSON.parse(decode(param))
      if (typeof provider === 'string' && orderInfo && typeof outTradeNo === 'string' && outTradeNo)
        return { ...more, provider, orderInfo, outTradeNo }
    } catch {
      // Tried again decoded, and then given up.
    }
  return undefined
}
