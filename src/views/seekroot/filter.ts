import type { CollectionFilter } from '@/types/seekRoot'

/** How the library's pages hand each other what to search for. */

export const ALL = '全部'
export const periods = [ALL, '现代', '民国', '清朝', '明朝']

/** The query for the server, which always gets the fields that no page offers, too. */
export function searchQuery({ kw, firstName, province, period }: CollectionFilter) {
  const chosen = (text: string) => (text === ALL ? '' : text)
  return {
    kw,
    firstName: chosen(firstName),
    province: chosen(province),
    period: chosen(period),
    city: '',
    district: '',
    query: '',
    type: 0,
  }
}

export const filterPath = (filter: CollectionFilter) =>
  `/seekroot/osg-all-list?data=${encodeURIComponent(JSON.stringify(filter))}&from=all`

/** The address was decoded once already; links from elsewhere may have been encoded twice. */
export function filterOf(text = ''): Partial<CollectionFilter> {
  for (const read of [() => text, () => decodeURIComponent(text)]) {
    try {
      const filter: unknown = JSON.parse(read())
      if (filter && typeof filter === 'object')
        return Object.fromEntries(Object.entries(filter).filter(([, value]) => typeof value === 'string'))
    } catch {
      // Tried again decoded, and then given up.
    }
  }
  return {}
}
