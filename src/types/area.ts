/** Names of a region's three upper levels, as the region picker uses them. */
export interface Region {
  province: string
  city: string
  district: string
}
