import type { MemberRecord } from '@/types/member'
import type { Fold, TreeCard } from './layout'

/** Which part of the lineage the tree shows. Keep the new one once its members have arrived. */
export interface TreeWindow {
  familyId: number
  /** The path to that member, where it is known. */
  familyDna: string
  /** Tells which card is meant when the member stands under two fathers; 0 for any. */
  fatherId: number
  /** Stays as the last "load more" set it. */
  familyLocation: 'top' | 'bottom'
  exclude: Fold[]
}

/** A window to load and what to do with it. */
export interface WindowLoad {
  window: TreeWindow
  /** Bring the member's card to the middle. */
  centre: boolean
  myteam?: boolean
}

export const firstWindow: Readonly<TreeWindow> = {
  familyId: 0,
  familyDna: '',
  fatherId: 0,
  familyLocation: 'top',
  exclude: [],
}

export const showMember = (window: TreeWindow, familyId: number): WindowLoad => ({
  window: { ...window, familyId, familyDna: '', fatherId: 0 },
  centre: true,
})

/** Loads the window around a card: below it from the last row, else above it. */
export function loadMore(window: TreeWindow, { member, isLast: below }: TreeCard): WindowLoad {
  return {
    window: {
      ...window,
      familyId: member.id,
      familyDna: member.dna,
      fatherId: member.fatherId,
      familyLocation: below ? 'bottom' : 'top',
    },
    centre: below,
    myteam: below ? member.myTeam : undefined,
  }
}

export const fold = (window: TreeWindow, { member }: TreeCard): WindowLoad => ({
  window: { ...window, exclude: [...window.exclude, { id: member.id, parent: member.fatherId }] },
  centre: false,
})

export const expand = (window: TreeWindow, { member }: TreeCard): WindowLoad => ({
  window: {
    ...window,
    exclude: window.exclude.filter(({ id, parent }) => id !== member.id || parent !== member.fatherId),
  },
  centre: false,
})

/** A deleted member leaves the tree at the father, a deleted spouse at the husband, anybody else where it was. */
export const afterDelete = (
  window: TreeWindow,
  { fatherId, husbandId }: Partial<Pick<MemberRecord, 'fatherId' | 'husbandId'>>,
): WindowLoad => showMember(window, fatherId || husbandId || window.familyId)
