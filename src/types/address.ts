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

declare module '@/utils/events' {
  interface AppEvents {
    /** An address was picked for an order; `sid` is the id that the waiting page asked with. */
    'address-select': DeliveryAddress & { sid: string }
    /** A saved address was changed. */
    'address-corrected': { before: DeliveryAddress; after: DeliveryAddress }
  }
}
