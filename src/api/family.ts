import type { ApiReply, Id } from '@/types/common'
import { httpWrapper as http, path } from '@/utils/request'

/** Members of a user's own family and how they are related. */
export default {
  getFamilyTree: (id: Id, relation?: Id | null) => http.get<ApiReply>('/family/tree', { id, relation }),
  addMember: (member: object) => http.post<ApiReply>('/family/addMember', member),
  editMember: (member: object) => http.post<ApiReply>('/family/editMember', member),
  deleteMember: (id: Id) => http.get<ApiReply>(path`/family/member/delete/${id}`),
  associate: (form: object) => http.post<ApiReply>('/family/associate', form),
  updateBaseInfo: (info: object) => http.post<ApiReply>('/family/updateBaseInfo', info),
  getRelateMembers: (query?: object) => http.get<ApiReply>('/family/relate', query),
  getVerifyMembers: (id: Id) => http.get<ApiReply>(path`/family/verify?id=${id}`),
  getMemberBaseInfo: (id: Id) => http.get<ApiReply>(path`/family/member/${id}`),
  join: (id: Id) => http.get<ApiReply>(path`/family/join?id=${id}`),
  getMember: (id: Id) => http.get<ApiReply>(path`/family/get?id=${id}`),
}
