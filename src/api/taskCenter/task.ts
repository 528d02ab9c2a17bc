import type { ApiReply, Id } from '@/types/common'
import type { TaskRecord } from '@/types/wallet'
import { httpWrapper as http, path } from '@/utils/request'

export default {
  getList: (kind: number) => http.get<ApiReply<TaskRecord[]>>(path`task/list/${kind}`),
  drawTaskReward: (id: Id) => http.get<ApiReply>(path`task/drawTaskReward/${id}`),
  /** 0 the daily visit, 1 sharing. */
  execute: (kind: number) => http.get<ApiReply>(path`task/execute/${kind}`),
  /** 1 the rules of tasks, 2 those of coins. */
  describe: (kind: number) => http.get<ApiReply<{ content: string }>>(path`task/describe/${kind}`),
}
