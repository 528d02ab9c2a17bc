import type { ApiReply, Id } from '@/types/common'
import type { CoManager } from '@/types/project'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /project-admin/get/:id': ApiReply<CoManager>
  'GET /project-admin/set-status': ApiReply
  'POST /project-admin/delete/:id': ApiReply
}

const call = caller<Replies>()

/** A family's co-managers. */
export default {
  get: (id: Id) => call('GET /project-admin/get/:id', { id }),
  /** -1 bars a co-manager, 0 lets them in again. Collaborators have a 1 for that. */
  status: (id: Id, status: CoManager['status']) => call('GET /project-admin/set-status', { id, status }),
  delete: (id: Id) => call('POST /project-admin/delete/:id', { id }),
}
