import { TaskKind, type TaskRecord } from '@/types/wallet'

export type TaskAction = 'signIn' | 'share' | 'work' | 'draw' | 'drawn'

/** What the button of a task does; some have none while they wait to be done elsewhere. */
export function actionOf({ task, type, progress, count, isDrawReward }: TaskRecord): TaskAction | null {
  if (progress === count) return isDrawReward ? 'drawn' : 'draw'
  if (progress > count) return null
  if (task.value === TaskKind.signIn) return type === 0 && !isDrawReward ? 'signIn' : null
  return { [TaskKind.share]: 'share' as const, [TaskKind.family]: 'work' as const }[task.value] ?? null
}
