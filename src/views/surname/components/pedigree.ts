import type { WindowMember, WindowSpouse } from '@/types/member'
import type { PedigreeNode } from '@/types/surname'

/** The members of a typical pedigree as the family tree draws them. All are long dead; their portraits keep their colours. */
export function toWindowMember(node: PedigreeNode): WindowMember {
  const { id, fatherId, generation, hasChild, isAncestor, relation, sex = '男', photo = '' } = node
  const person = { status: 0, dna: '', isBind: false, isFavorite: false } as const
  return {
    ...person,
    id,
    fatherId,
    generation,
    hasChild,
    isAncestor,
    relation,
    sex,
    photo,
    isWife: 0,
    // Somebody may stand under two fathers.
    uniqueId: `${id}-${fatherId}`,
    fullName: node.name,
    firstName: '',
    rankingText: '',
    rankingOfSex: 0,
    wife: (node.wife ?? []).map((wife): WindowSpouse => {
      return { ...person, ...wife, sex: wife.sex ?? '女', photo: '', isWife: 1 }
    }),
    children: node.children?.map(toWindowMember),
  }
}
