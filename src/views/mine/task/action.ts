import { TaskKind, type TaskRecord } from '@/types/wallet'

export type TaskAction = 'signIn' | 'share' | 'work' | 'draw' | 'drawn'

/** The action of a task's button; tasks that are done elsewhere have none until then. */
export function actionOf({ task, type, progress, count, isDrawReward }: TaskRecord): TaskAction | null {
  if (progress === count) return isDrawReward ? 'drawn' : 'draw'
  if (progress > count) return null
  if (task.value === TaskKind.signIn) return type === 0 && !isDrawReward ? 'signIn' : null
  return { [TaskKind.share]: 'share' as const, [TaskKind.family]: 'work' as const }[task.value] ?? null
}
