import type { ApiReply, Id } from '@/types/common'
import type { CoManager } from '@/types/project'
import { httpWrapper as http, path } from '@/utils/request'

/** A family's co-managers. */
export default {
  get: (id: Id) => http.get<ApiReply<CoManager>>(path`/project-admin/get/${id}`),
  /** -1 bars a co-manager, 0 lets them in again. Collaborators have a 1 for that. */
  status: (id: Id, status: CoManager['status']) =>
    http.get<ApiReply>('/project-admin/set-status', { id, status }),
  delete: (id: Id) => http.post<ApiReply>(path`/project-admin/delete/${id}`),
}
