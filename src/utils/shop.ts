import type { DeliveryAddress } from '@/types/address'
import type { MallAddress } from '@/types/mall'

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
  province + city + distinct + address
