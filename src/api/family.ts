import type { ApiReply, Id } from '@/types/common'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /family/tree': ApiReply
  'POST /family/addMember': ApiReply
  'POST /family/editMember': ApiReply
  'GET /family/member/delete/:id': ApiReply
  'POST /family/associate': ApiReply
  'POST /family/updateBaseInfo': ApiReply
  'GET /family/relate': ApiReply
  'GET /family/verify': ApiReply
  'GET /family/member/:id': ApiReply
  'GET /family/join': ApiReply
  'GET /family/get': ApiReply
}

const call = caller<Replies>()

/** Members of a user's own family and how they are related. */
export default {
  // No page calls these.
  getFamilyTree: (id: Id, relation?: Id | null) => call('GET /family/tree', { id, relation }),
  addMember: (member: object) => call('POST /family/addMember', member),
  editMember: (member: object) => call('POST /family/editMember', member),
  deleteMember: (id: Id) => call('GET /family/member/delete/:id', { id }),
  associate: (form: object) => call('POST /family/associate', form),
  updateBaseInfo: (info: object) => call('POST /family/updateBaseInfo', info),
  getRelateMembers: (query?: object) => call('GET /family/relate', query),
  getVerifyMembers: (id: Id) => call('GET /family/verify', { id }),
  getMemberBaseInfo: (id: Id) => call('GET /family/member/:id', { id }),
  join: (id: Id) => call('GET /family/join', { id }),
  getMember: (id: Id) => call('GET /family/get', { id }),
}
