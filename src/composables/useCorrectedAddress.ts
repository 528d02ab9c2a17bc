import type { DeliveryAddress } from '@/types/address'
import type { MallAddress } from '@/types/mall'
import { shopAddress } from '@/utils/shop'
import { useEvent } from './useEvent'

/**
 * Takes over what the user corrects in her list of addresses, if it is the one in use here. `used` tells that one as the
 * shop has it, without an id.
 */
export function useCorrectedAddress(
  used: () => MallAddress | null | undefined,
  take: (address: DeliveryAddress) => void,
) {
  useEvent('address-corrected', ({ before, after }) => {
    const now = used()
    const isUsed = Object.entries(shopAddress(before)).every(
      ([key, text]) => now?.[key as keyof MallAddress] === text,
    )
    if (isUsed) take(after)
  })
}
