import type { EliteType } from '@/types/member'

/** The rolls of notable members. */
export const rolls: { type: EliteType; tag: string; name: string }[] = [
  { type: 1, tag: '编', name: '编委员' },
  { type: 2, tag: '功', name: '功名录' },
  { type: 3, tag: '科', name: '科名录' },
  { type: 4, tag: '精', name: '精英录' },
]
