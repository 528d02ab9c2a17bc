export interface DeliveryAddress {
  /** 0 for an address not yet saved. */
  id: number
  name: string
  phone: string
  province: string
  city: string
  district: string
  detail: string
  /** 1 for the user's default address. */
  isDefault: 0 | 1
}
