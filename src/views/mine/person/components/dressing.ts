import type { DressItem } from '@/types/user'

/** The user's own items, the worn one first. */
export function ownedOf(list: DressItem[]): DressItem[] {
  const owned = list.filter(({ own }) => own)
  const worn = owned.find(({ isDressUp }) => isDressUp)
  return worn ? [worn, ...owned.filter(item => item !== worn)] : owned
}

/** Why an item of the whole list cannot be put on there; empty when it can. The level comes first. */
export function hindrance({ levelId, own }: DressItem, currentLevel: number) {
  if (currentLevel < (levelId ?? 0)) return '等级不足'
  return own ? '已拥有' : ''
}
