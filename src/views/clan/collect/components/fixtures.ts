import type { HouseholdMember } from '@/types/collect'
import type { Sex } from '@/types/user'

/** Households for tests: names with their children, `wives` with their number. Names that end in "f" are women's. */
export interface Kin {
  [name: string]: Kin | number
}

export function household(kin: Kin, generation = 11): HouseholdMember {
  let last = 0
  function member(fullName: string, below: Kin | number, fatherId: number, level: number): HouseholdMember {
    const id = ++last
    const { wives = 0, ...children } = typeof below === 'number' ? {} : below
    const sex: Sex = fullName.endsWith('f') ? '女' : '男'
    const wife = Array.from({ length: Number(wives) }, () => ({
      id: ++last,
      familyId: 7,
      fullName: '',
      photo: '',
      isWife: 1 as const,
      sex: sex === '男' ? ('女' as const) : ('男' as const),
    }))
    const seen = { 男: 0, 女: 0 }
    return {
      id,
      familyId: 7,
      fatherId,
      motherId: 0,
      fullName,
      firstName: '陈',
      photo: '',
      sex,
      isWife: 0,
      wife,
      generation: level,
      relation: '生',
      rankingText: '',
      rankingOfSex: 0,
      isMain: fatherId ? 0 : 1,
      children: Object.entries(children).map(([name, kin]) => {
        const child = member(name, kin, id, level + 1)
        return { ...child, rankingOfSex: seen[child.sex]++ }
      }),
    }
  }
  const [[name, below]] = Object.entries(kin) as [[string, Kin | number]]
  return member(name, below, 0, generation)
}
