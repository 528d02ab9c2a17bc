import type { FamilyScope } from '@/types/common'
import { queryId } from '@/utils/query'

/** Reads what a campaign's QR code names: pairs, ids in a fixed order, or a family's id alone. Null when it is damaged. */
export function readScene(scene: string) {
  let text: string
  try {
    text = decodeURIComponent(scene)
  } catch {
    return null
  }
  const pairs = text.includes('=')
    ? Object.fromEntries(text.split('&amp;').map(pair => pair.split('=').slice(0, 2) as [string, string]))
    : Object.fromEntries(text.split(',').map((value, i) => [['projectId', 'clanId', 'adminId'][i], value]))
  const id = (key: string) => queryId(pairs[key])
  return { projectId: id('projectId'), clanId: id('clanId'), adminId: id('adminId') }
}

/** Where relatives register for a family; the lineage and the collector may be missing. */
export const registrationPath = (
  page: 'family' | 'family-create',
  { projectId, clanId }: FamilyScope,
  adminId?: number,
) =>
  `/clan/collect/${page}?projectId=${projectId}${clanId ? `&clanId=${clanId}` : ''}${adminId ? `&adminId=${adminId}` : ''}`
