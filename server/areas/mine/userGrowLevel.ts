import type { Replies } from '@/api/memberCenter/userGrowLevel'
import type { BaseInfo, GrowLevel } from '@/types/user'
import { ok, type Operations } from '../../base/operations'

const names = ['初识', '寻根', '追源', '敬宗', '睦族', '修谱', '传家', '宗师']
const thresholds = [0, 100, 300, 600, 1200, 2500, 5000, 10_000]

const levels: GrowLevel[] = names.map((name, i) => ({
  level: i + 1,
  name,
  photo: `/images/app2/mine/level-${i + 1}.png`,
  value: thresholds[i]!,
}))

/** Where a growth value stands among the levels. */
export function levelOf(growth: number): Pick<BaseInfo, 'currentGrowLevel' | 'nextGrowLevel'> {
  const reached = levels.filter(({ value }) => value <= growth)
  return {
    currentGrowLevel: { ...reached.at(-1)!, value: growth },
    nextGrowLevel: levels[reached.length] ?? null,
  }
}

export default {
  'GET /userGrowLevel/list': () => ok(levels),
} satisfies Operations<Replies>
