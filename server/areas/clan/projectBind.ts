import { randomUUID } from 'node:crypto'
import type { Replies as ProjectBindReplies } from '@/api/project/projectBind'
import type { Replies as UserReplies } from '@/api/user'
import { ReviewStatus } from '@/types/common'
import { ContentStatus } from '@/types/content'
import type { BindApplicationRow, MemberDetails } from '@/types/member'
import { ApplicationType, manages, Role, type JoinApplicationRow } from '@/types/project'
import type { UserCard } from '@/types/user'
import { accounts, faceOf } from '../../base/accounts'
import { guess } from '../../base/guesses'
import { forUsers, ok, paged, refuse, unlessRefused, type Call, type Operations } from '../../base/operations'
import { friendlyTime, stamp } from '../../base/time'
import {
  familyOf,
  giveTicket,
  join,
  leave,
  openFamily,
  openLineage,
  openMember,
  roleIn,
  standing,
} from '../../family/access'
import {
  applications,
  bindings,
  invitations,
  members,
  places,
  type Application,
  type Family,
  type Member,
} from '../../family/records'
import { plainName } from '../../family/forms'
import { nameIn } from '../../family/identity'
import { logOperation } from '../../family/log'
import { tell, tellDeciders, tellRemoved } from '../../family/requests'
import { roleRecord } from '../../family/rights'
import { fullName, mayBind, profile, takesBindRequests } from '../../family/views'
import { contents, follows } from '../content/records'
import { homesIn } from '../village/homes'

const PASSWORD_DAYS = 30

const boundMember = ({ db }: Call, userId: number, projectId: number) =>
  db(bindings).find(row => row.userId === userId && row.projectId === projectId)?.memberId

function userCard(call: Call, userId: number, projectId: number): UserCard | null {
  const { db, user } = call
  const account = db(accounts).get(userId)
  if (!account) return null
  const { id, nickName, photo, phone } = account
  const role = roleIn(db, id, projectId)
  const following = db(follows).all
  return {
    id,
    nickName,
    photo,
    phone: phone.replace(/^(\d{3})\d{4}/, '$1****'),
    identity: role ? roleRecord(role) : null,
    postCount: db(contents).where(row => row.userId === id && row.status === ContentStatus.published).length,
    fansCount: following.filter(row => row.otherId === id).length,
    followCount: following.filter(row => row.userId === id).length,
    isFriend: following.some(row => row.userId === user.id && row.otherId === id),
  }
}

/** Why a user cannot leave the family or be removed from it; empty when that is possible. */
function quitFault(call: Call, family: Family, userId: number): string {
  const role = standing(call, family).role
  const theirs = roleIn(call.db, userId, family.id)
  if (!theirs) return '该用户不是家族成员'
  if (userId === family.userId) return '家族的创建者不能离开家族'
  if (userId === call.user.id) return ''
  return role === Role.administrator || (role === Role.coManager && !manages(theirs))
    ? ''
    : '您没有权限移出该成员'
}

/** The key of an invitation to be bound to a member. */
function inviteKey({ db }: Call, projectId: number, memberId: number) {
  const known = db(invitations).find(row => row.memberId === memberId)
  return (known ?? db(invitations).add({ projectId, memberId, key: randomUUID() })).key
}

function homeOf(call: Call, access: ReturnType<typeof openMember>) {
  const village = homesIn(call, access)(access.member)
  return village && { clanVillageId: village.villageId, clanVillageName: village.name }
}

/** A member with the user who is bound to it, or a user with the member. */
function details(call: Call): MemberDetails {
  const { int } = call
  const memberId = int('memberId') || boundMember(call, int('userId'), int('projectId'))
  const access = memberId ? openMember(call, memberId) : undefined
  const { family, role } = access ?? openFamily(call, int('projectId'))
  const member = access && { ...profile(access, call, access.member), ...homeOf(call, access) }
  const userId = member ? (member.bindUser ?? 0) : int('userId')
  if (member && !userId && !member.status && manages(role))
    member.inviteKey = unlessRefused(() => inviteKey(call, family.id, member.id)) ?? ''
  return {
    member,
    user: userCard(call, userId, family.id),
    identity: roleRecord(role),
    showLeave: userId === call.user.id && role === Role.coManager,
    showUnbind: !!member?.showUnbind,
    showRemove: !!userId && !quitFault(call, family, userId),
  }
}

/** Why a user cannot be bound to a member; empty when that is possible. */
function bindFault({ db, user }: Call, userId: number, { id, status }: Member, projectId: number) {
  const ofFamily = db(bindings).where(row => row.projectId === projectId)
  if (status) return '当前族员为逝世族员，不能绑定'
  if (ofFamily.some(row => row.memberId === id)) return '该族员已绑定其他用户'
  if (!ofFamily.some(row => row.userId === userId)) return ''
  return userId === user.id ? '您在该家族已绑定族员' : '该用户在家族中已绑定其他族员'
}

/** A user stands for one member of a family, and a member for one user. */
export function bind(call: Call, userId: number, member: Member, projectId: number) {
  const { db } = call
  const fault = bindFault(call, userId, member, projectId)
  if (fault) refuse(fault)
  const { id, clanId } = member
  db(bindings).add({ userId, projectId, clanId, memberId: id })
  db(invitations).remove(row => row.memberId === id)
  join(call.db, userId, projectId)
}

const kindOf = (type: Application['type']) => (type === ApplicationType.join ? '成员申请' : '绑定申请')

/** Files an application; one that is still pending for the same is replaced. */
function apply(
  call: Call,
  fields: Pick<Application, 'type' | 'projectId' | 'memberId' | 'fatherName' | 'message'>,
) {
  const { db, user, limited } = call
  const name = plainName(limited('name', 50))
  const phone = limited('phone', 50)
  const village = limited('village', 50)
  if (!name) refuse('请填写本人名字')
  if (!phone) refuse('请填写联系电话')
  const { type, projectId, memberId } = fields
  db(applications).remove(
    row =>
      row.userId === user.id &&
      row.status === ReviewStatus.pending &&
      row.type === type &&
      row.projectId === projectId &&
      row.memberId === memberId,
  )
  db(applications).add({
    ...fields,
    userId: user.id,
    name,
    phone,
    village,
    status: ReviewStatus.pending,
    createTime: stamp(),
  })
  const family = familyOf(call, projectId).name
  const member = db(members).get(memberId)
  tellDeciders(call, projectId, reviewer => mayReview(reviewer, type), {
    title: kindOf(type),
    content: member
      ? `${name}申请绑定「${family}」的族员${fullName(member)}，请审核。`
      : `${name}申请加入「${family}」，请审核。`,
    page: `/clan/admin/${type === ApplicationType.join ? 'member' : 'bind'}-apply?projectId=${projectId}`,
  })
  return ok()
}

/** An application as its reviewers see it, with the member whom it asks for. */
function applicationRow(
  call: Call,
  application: Application,
): JoinApplicationRow | (BindApplicationRow & { userPhone?: string }) {
  const { db } = call
  const { id, userId, memberId, name, phone, village, status, createTime } = application
  const { fatherName = '', message = '' } = application
  const shown = {
    id,
    userId,
    name,
    phone,
    village,
    message,
    ...faceOf(db, userId),
    userPhone: db(accounts).get(userId)?.phone,
    status: {
      value: status,
      label: status ? (status === ReviewStatus.accepted ? '已审核' : '已拒绝') : '未审核',
    },
    friendlyTime: friendlyTime(createTime),
  }
  const member = memberId && db(members).get(memberId)
  if (!member) return { ...shown, fatherName }
  const { tree, lineage } = openLineage(call, member.clanId)
  const father = tree.calledFather(member)
  const grandFather = father && tree.calledFather(father)
  return {
    ...shown,
    memberId: member.id,
    clanName: lineage.name,
    generation: tree.generation(member),
    memberName: fullName(member),
    ...(father && { fatherName: fullName(father), fatherGeneration: tree.generation(father) }),
    ...(grandFather && {
      grandFatherName: fullName(grandFather),
      grandFatherGeneration: tree.generation(grandFather),
    }),
  }
}

/** Reviewing joins and bindings are two rights. */
function mayReview(call: Call, type: number) {
  const { permission } = openFamily(call)
  return !!(type === ApplicationType.join ? permission.projectTranRequest : permission.projectTranBind)
}

/** Makes an application come true, or tells why it cannot. */
function approve(call: Call, { type, userId, projectId, memberId = 0 }: Application): string {
  const { db } = call
  if (!db(accounts).get(userId)) return '申请人已注销账号'
  if (type === ApplicationType.join) {
    join(db, userId, projectId)
    return ''
  }
  const member = db(members).get(memberId)
  if (!member) return '族员不存在或已删除'
  const fault = bindFault(call, userId, member, projectId)
  if (!fault) bind(call, userId, member, projectId)
  return fault
}

function tellApplicant(call: Call, { type, userId, projectId, memberId, status }: Application) {
  const { name, appConfig } = familyOf(call, projectId)
  const member = call.db(members).get(memberId)
  const wish = member ? `绑定「${name}」的族员${fullName(member)}` : `加入「${name}」`
  const isApproved = status === ReviewStatus.accepted
  const outcome = isApproved ? '已通过' : '未通过'
  const canBind = isApproved && type === ApplicationType.join && takesBindRequests(appConfig)
  const next = canBind ? '请在树谱中点开您本人，再点“申请绑定”。' : ''
  tell(call, projectId, userId, {
    title: kindOf(type) + outcome,
    content: `您${wish}的申请${outcome}。${next}`,
    page: `/clan/${isApproved ? 'index' : 'detail'}?id=${projectId}`,
  })
}

function examine(call: Call) {
  const { db, input, projectId, int } = call
  const ids = new Set(Array.isArray(input.ids) ? input.ids.map(Number) : [])
  const isApproved = int('status') === 1
  const asked = db(applications).where(
    row => ids.has(row.id) && row.projectId === projectId && mayReview(call, row.type),
  )
  if (!asked.length) refuse('没有可以审核的申请')
  const faults = asked.flatMap(application => {
    const fault = application.status ? '已审核过' : isApproved ? approve(call, application) : ''
    if (fault) return [fault]
    application.status = isApproved ? ReviewStatus.accepted : ReviewStatus.rejected
    logOperation(call, projectId, (isApproved ? '通过' : '拒绝') + kindOf(application.type), application.name)
    tellApplicant(call, application)
    return []
  })
  const reasons = [...new Set(faults)].join('、')
  const done = asked.length - faults.length
  if (!done) refuse(reasons)
  const verb = isApproved ? '通过' : '拒绝'
  if (faults.length) return ok(null, `已${verb}${done}个申请，另有${faults.length}个未能${verb}：${reasons}`)
  return ok(null, isApproved ? '审核通过' : '已拒绝')
}

export default {
  'GET /user/detail/user-and-member': call => ok(details(call)),

  'POST /project/bind/bind-request': forUsers(call => {
    const { user } = call
    const access = openMember(call, call.int('memberId'))
    const { member, family } = access
    const fault = bindFault(call, user.id, member, family.id)
    if (fault) refuse(fault)
    if (!mayBind(access, member)) refuse('该家族未开放绑定申请')
    if (!manages(access.role)) {
      const message = call.limited('message', 12)
      return apply(call, { type: ApplicationType.bind, projectId: family.id, memberId: member.id, message })
    }
    bind(call, user.id, member, family.id)
    return ok()
  }),
  'POST /project/bind/unbind': forUsers(call => {
    const { db, user, int } = call
    const { role, member, family } = openMember(call, int('memberId'))
    const bound = db(bindings).find(row => row.memberId === member.id) ?? refuse('该族员没有绑定用户')
    if (bound.userId !== user.id && !manages(role)) refuse('您没有权限解除绑定', 405)
    db(bindings).remove(row => row === bound)
    logOperation(call, family.id, '解除绑定', fullName(member))
    return ok()
  }),
  'POST /project/bind/level': forUsers(call => {
    const { db, user, projectId } = call
    if (roleIn(db, user.id, projectId) !== Role.coManager) refuse('您没有可以卸任的管理角色')
    db(places).remove(
      row => row.role === Role.coManager && row.userId === user.id && row.projectId === projectId,
    )
    join(db, user.id, projectId)
    return ok()
  }),
  'POST /project/bind/quit': forUsers(call => {
    const { db, user, projectId } = call
    const userId = call.int('userId')
    const fault = quitFault(call, familyOf(call, projectId), userId)
    if (fault) refuse(fault)
    const name = nameIn(db, userId, projectId)
    logOperation(call, projectId, userId === user.id ? '离开家族' : '移出成员', name)
    leave(db, userId, projectId)
    tellRemoved(call, projectId, userId, '成员')
    return ok()
  }),

  'POST /project/bind/request': forUsers(call => {
    const { id, appConfig } = familyOf(call, call.projectId)
    if (roleIn(call.db, call.user.id, id)) refuse('您已经是家族成员')
    if (!appConfig.isJoinRequest) refuse('该家族未开放成员申请')
    const isAsked = call
      .db(applications)
      .find(
        row =>
          row.projectId === id &&
          row.userId === call.user.id &&
          row.type === ApplicationType.join &&
          row.status === ReviewStatus.pending,
      )
    if (isAsked) refuse('您的申请正在审核中，请耐心等待')
    return apply(call, {
      type: ApplicationType.join,
      projectId: id,
      fatherName: plainName(call.limited('fatherName', 50)),
    })
  }),
  'POST /project/bind/password/:password': forUsers(call => {
    const { id, appConfig, password } = familyOf(call, call.projectId)
    if (!appConfig.isPassword || !password) refuse('该家族未开放密码访问')
    // Keyboards put a space behind a word that they have proposed, on the manager's phone, too.
    const isRight = guess(
      call,
      `password of family ${id} by ${call.user.id}`,
      () => call.text('password').trim() === password.trim(),
    )
    if (!isRight) return ok(false)
    if (appConfig.isAutoJoinForPassword) join(call.db, call.user.id, id)
    else giveTicket(call, id, PASSWORD_DAYS, 'password')
    return ok(true)
  }),

  'GET /project/bind/list': forUsers(call => {
    const { db, projectId, int, text } = call
    const type = int('type')
    if (!mayReview(call, type)) refuse('您没有访问权限', 405)
    const rows = db(applications)
      .where(
        row =>
          row.projectId === projectId &&
          row.type === type &&
          (!text('status') || row.status === int('status')),
      )
      .sort((a, b) => b.createTime.localeCompare(a.createTime) || b.id - a.id)
    return paged(call, rows, row => applicationRow(call, row))
  }),
  'POST /project/bind/examine': forUsers(examine),
} satisfies Operations<ProjectBindReplies & UserReplies>
