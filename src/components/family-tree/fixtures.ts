import type { WindowMember, WindowSpouse } from '@/types/member'
import { layoutTree, type LayoutOptions } from './layout'

const person = { status: 0, photo: '', dna: '', isBind: false, isFavorite: false } as const

export const spouse = (id: number): WindowSpouse => ({
  ...person,
  id,
  isWife: 1,
  sex: '女',
  fullName: `spouse ${id}`,
})

/** A member of a test's tree; its children take it as their father. */
export function member(id: number, { children, ...fields }: Partial<WindowMember> = {}): WindowMember {
  return {
    ...person,
    id,
    isWife: 0,
    uniqueId: id,
    fatherId: 0,
    isAncestor: 0,
    hasChild: !!children?.length,
    children: (children ?? []).map(child => ({ ...child, fatherId: id })),
    wife: [],
    sex: '男',
    generation: 1,
    fullName: `member ${id}`,
    firstName: '王',
    relation: '生',
    rankingText: '长子',
    rankingOfSex: 0,
    ...fields,
  }
}

/** Lays out a tree and finds cards by their member's id. */
export function laidOut(root: WindowMember, options: LayoutOptions = { familyId: root.id }) {
  const layout = layoutTree(root, options)
  const cards = (id: number) => layout.familyList.filter(card => card.member.id === id)
  return { layout, cards, card: (id: number) => cards(id)[0]! }
}
