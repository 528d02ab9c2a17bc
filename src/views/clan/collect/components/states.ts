import { HouseholdStatus, type HouseholdQuery } from '@/types/collect'

/** How far a household is, in words. */
export const householdStates: Record<HouseholdStatus, string> = {
  [HouseholdStatus.submitted]: '已完成',
  [HouseholdStatus.open]: '未完成',
  [HouseholdStatus.linked]: '已关联',
  [HouseholdStatus.void]: '作废',
}

/** The filter of a list of households. A null village stands for all; with none ticked it is empty and narrows nothing either. */
export type HouseholdChoice = Required<Pick<HouseholdQuery, 'status' | 'village'>>

export function choiceInWords({ status = null, village = null }: Partial<HouseholdChoice>) {
  const words = [
    status !== null && `状态：${householdStates[status]}`,
    village !== null && `  村庄：${village}`,
  ]
  return words.filter(Boolean).join('') || '筛选'
}
