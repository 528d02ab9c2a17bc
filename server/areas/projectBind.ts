import type { MemberDetails } from '@/types/member'
import type { UserCard } from '@/types/user'
import { accounts } from '../base/accounts'
import { forUsers, ok, refuse, type Call, type Operations } from '../base/operations'
import { stamp } from '../base/time'
import { familyOf, openMember, roleRecord, standing } from '../family/access'
import { bindings, bindRequests, places } from '../family/records'
import { profile } from '../family/views'

const MEMBER = 8
const manages = (role: number) => role === 1 || role === 3

function userCard({ db }: Call, userId: number, projectId: number): UserCard | null {
  const account = db(accounts).get(userId)
  if (!account) return null
  const { id, nickName, photo, phone } = account
  const role = db(places).find(row => row.userId === id && row.projectId === projectId)?.role
  return {
    id,
    nickName,
    photo,
    phone: phone.replace(/^(\d{3})\d{4}/, '$1****'),
    identity: role ? roleRecord(role) : null,
    postCount: 0,
    fansCount: 0,
    followCount: 0,
    isFriend: false,
  }
}

function details(call: Call): MemberDetails {
  const { db, user, int } = call
  const projectId = int('projectId')
  const memberId =
    int('memberId') ||
    db(bindings).find(row => row.userId === int('userId') && row.projectId === projectId)?.memberId
  if (!memberId)
    return {
      user: userCard(call, int('userId'), projectId),
      showLeave: false,
      showUnbind: false,
      showRemove: false,
    }
  const access = openMember(call, memberId)
  const member = profile(access, call, access.member)
  const own = member.bindUser === user.id
  return {
    member,
    user: member.bindUser ? userCard(call, member.bindUser, access.family.id) : null,
    identity: roleRecord(access.role),
    showLeave: own && access.role === 3,
    showUnbind: member.showUnbind,
    showRemove: !!member.bindUser && (own ? access.role !== 1 : manages(access.role)),
  }
}

/** A user has one place in a lineage, and a member one user. */
function bind({ db }: Call, userId: number, member: { id: number; clanId: number }, projectId: number) {
  db(bindings).remove(
    row => row.memberId === member.id || (row.userId === userId && row.clanId === member.clanId),
  )
  db(bindings).add({ userId, projectId, clanId: member.clanId, memberId: member.id })
  if (!db(places).find(row => row.userId === userId && row.projectId === projectId))
    db(places).add({ userId, projectId, role: MEMBER })
}

export default {
  'GET /user/detail/user-and-member': call => ok(details(call)),

  'POST /project/bind/bind-request': forUsers(call => {
    const { db, user, text } = call
    const access = openMember(call, call.int('memberId'))
    const { member, family } = access
    if (db(bindings).find(row => row.memberId === member.id)) refuse('该族员已绑定其他用户')
    if (manages(access.role)) {
      bind(call, user.id, member, family.id)
      return ok()
    }
    if (!profile(access, call, member).showBind) refuse('该家族未开放绑定申请')
    if (!text('name').trim() || !text('phone').trim()) refuse('请填写姓名和联系电话')
    db(bindRequests).remove(row => row.userId === user.id && row.memberId === member.id && row.status === 0)
    db(bindRequests).add({
      userId: user.id,
      projectId: family.id,
      clanId: member.clanId,
      memberId: member.id,
      name: text('name'),
      phone: text('phone'),
      village: text('village'),
      message: text('message').slice(0, 12),
      status: 0,
      createTime: stamp(),
    })
    return ok()
  }),
  'POST /project/bind/unbind': forUsers(call => {
    const { db, user, int } = call
    const { role, member } = openMember(call, int('memberId'))
    if (int('userId') !== user.id && !manages(role)) refuse('您没有权限解除绑定', 405)
    db(bindings).remove(row => row.memberId === member.id && row.userId === int('userId'))
    return ok()
  }),
  'POST /project/bind/level': forUsers(({ db, user, projectId }) => {
    const place = db(places).find(row => row.userId === user.id && row.projectId === projectId)
    if (place?.role !== 3) refuse('您没有可以卸任的管理角色')
    place.role = MEMBER
    return ok()
  }),
  'POST /project/bind/quit': forUsers(call => {
    const { db, user, int, projectId } = call
    const family = familyOf(call, projectId)
    const userId = int('userId')
    if (userId !== user.id && !manages(standing(call, family).role)) refuse('您没有权限移出成员', 405)
    if (userId === family.userId) refuse('家族的创建者不能退出')
    const left = (row: { userId: number; projectId: number }) =>
      row.userId === userId && row.projectId === projectId
    db(bindings).remove(left)
    db(places).remove(left)
    return ok()
  }),
} satisfies Operations
