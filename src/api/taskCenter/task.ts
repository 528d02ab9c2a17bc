import type { ApiReply, Id } from '@/types/common'
import type { TaskRecord } from '@/types/wallet'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /task/list/:kind': ApiReply<TaskRecord[]>
  'GET /task/drawTaskReward/:id': ApiReply
  'GET /task/execute/:kind': ApiReply
  'GET /task/describe/:kind': ApiReply<{ content: string }>
}

const call = caller<Replies>()

export default {
  getList: (kind: number) => call('GET /task/list/:kind', { kind }),
  drawTaskReward: (id: Id) => call('GET /task/drawTaskReward/:id', { id }),
  /** 0 the daily visit, 1 sharing. */
  execute: (kind: number) => call('GET /task/execute/:kind', { kind }),
  /** 1 the rules of tasks, 2 those of coins. */
  describe: (kind: number) => call('GET /task/describe/:kind', { kind }),
}
