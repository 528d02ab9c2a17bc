import { useChoice } from '@/composables/useEvent'
import type { Loaded } from '@/composables/useLoad'
import type { ContentItem } from '@/types/content'
import { queryId } from '@/utils/query'

/** Where an item is to be published, as publish sheets tell it in the address. */
export const placeOf = ({ publishType, projectId, villageId, firstName = '' }: Record<string, string>) => ({
  publishType: queryId(publishType),
  projectId: queryId(projectId) || null,
  villageId: queryId(villageId),
  lastName: firstName,
})

/** Takes over what is chosen on a page right above the form. */
export const useTerms = (page: Loaded<ContentItem>) =>
  useChoice('content-terms', terms => page.data && Object.assign(page.data, terms))

declare module '@/utils/events' {
  interface AppEvents {
    /** The audience of the item that is being written, or another place to show it, was chosen on a page above. */
    'content-terms': { contentViewType: number } | { contentSyncType: number }
  }
}
