import type { TaskRecord } from '@/types/wallet'

export type TaskAction = 'signIn' | 'share' | 'work' | 'draw' | 'drawn'

const SIGN_IN = 0
const SHARE = 1
const TREE = 2

/** What the button of a task does; some have none while they wait to be done elsewhere. */
export function actionOf({ task, type, progress, count, isDrawReward }: TaskRecord): TaskAction | null {
  if (progress === count) return isDrawReward ? 'drawn' : 'draw'
  if (progress > count) return null
  if (task.value === SIGN_IN) return type === 0 && !isDrawReward ? 'signIn' : null
  return { [SHARE]: 'share' as const, [TREE]: 'work' as const }[task.value] ?? null
}
