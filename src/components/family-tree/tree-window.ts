import type { MemberRecord, WindowMember } from '@/types/member'
import type { Fold, TreeCard } from './layout'

/** Which part of the lineage the tree shows. Keep the new one once its members have arrived. */
export interface TreeWindow {
  familyId: number
  /** The path to that member, where it is known. */
  familyDna: string
  /** The father whose card is meant when the member stands under two; 0 for any. */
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
  /** Brings the member in sight by unfolding everybody above it. */
  unfold?: boolean
  myteam?: boolean
  /** The window to load when that member is gone. */
  otherwise?: WindowLoad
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
  unfold: true,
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
    unfold: true,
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

/** The folded cards but for those above a member, who hide it. */
export function withoutFoldsAbove(exclude: Fold[], root: WindowMember, id: number): Fold[] {
  const above: WindowMember[] = []
  function leadsThere(member: WindowMember): boolean {
    if ([member, ...(member.wife ?? [])].some(person => person.id === id)) return true
    // A member can stand under two fathers.
    const isAbove = !!member.children?.filter(leadsThere).length
    if (isAbove) above.push(member)
    return isAbove
  }
  leadsThere(root)
  return exclude.filter(
    fold => !above.some(member => member.id === fold.id && member.fatherId === fold.parent),
  )
}

/**
 * A deleted member leaves the tree at the father, a deleted spouse at the husband, a deleted first ancestor at the child who
 * takes the place, anybody else where it was.
 */
export function afterDelete(
  window: TreeWindow,
  { id, fatherId, husbandId }: Partial<Pick<MemberRecord, 'id' | 'fatherId' | 'husbandId'>>,
  root?: WindowMember,
): WindowLoad {
  const heir = root?.id === id ? root?.children?.[0]?.id : 0
  return showMember(window, fatherId || husbandId || heir || window.familyId)
}
