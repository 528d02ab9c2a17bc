import type { DeliveryAddress } from '@/types/address'
import type { MallAddress } from '@/types/mall'
import { wholeRegion } from './region'

/** How many pieces of one product an order takes at the most. */
export const MOST_PIECES = 99

/** A delivery address as the shop's orders have it. */
export const shopAddress = (from: Omit<DeliveryAddress, 'id' | 'isDefault'>): MallAddress => ({
  contact: from.name,
  phone: from.phone,
  province: from.province,
  city: from.city,
  distinct: from.district,
  address: from.detail,
})

export const addressLine = ({ province, city, distinct, address }: MallAddress) =>
  wholeRegion({ province, city, district: distinct }) + address
