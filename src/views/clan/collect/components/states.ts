import type { HouseholdQuery, HouseholdStatus } from '@/types/collect'

/** How far a household is, in words. */
export const householdStates: Record<HouseholdStatus, string> = {
  1: '已完成',
  0: '未完成',
  2: '已关联',
  [-1]: '作废',
}

/** What a list of households is narrowed to. No villages at all is a choice of its own and narrows nothing. */
export type HouseholdChoice = Required<Pick<HouseholdQuery, 'status' | 'village'>>

export function choiceInWords({ status = null, village = null }: Partial<HouseholdChoice>) {
  const words = [
    status !== null && `状态：${householdStates[status]}`,
    village !== null && `  村庄：${village}`,
  ]
  return words.filter(Boolean).join('') || '筛选'
}
