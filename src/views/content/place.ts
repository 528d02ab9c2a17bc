import { queryId } from '@/utils/query'

/** Where an item is to be published, as publish sheets tell it in the address. */
export const placeOf = ({ publishType, projectId, villageId, firstName = '' }: Record<string, string>) => ({
  publishType: queryId(publishType),
  projectId: queryId(projectId) || null,
  villageId: queryId(villageId),
  lastName: firstName,
})

declare module '@/utils/events' {
  interface AppEvents {
    /** Who may see what is being written, and where else it is shown, were chosen on a page above. */
    'content-terms': { contentViewType: number } | { contentSyncType: number }
  }
}
