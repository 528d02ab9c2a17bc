import type { Replies } from '@/api/clanTeam'
import { Role, type Collaborator, type CoManager } from '@/types/project'
import { isMobile } from '@/utils/check'
import { accounts, NO_PHOTO } from '../../base/accounts'
import { rebased, TICKS, withOriginal, type Labels } from '../../base/edits'
import { forUsers, ok, paged, refuse, sentJson, type Call, type Operations } from '../../base/operations'
import { holdsWords } from '../../base/search'
import { stamp } from '../../base/time'
import { endPlace, holds, lineagesOf, needRight, openFamily, openLineage } from '../../family/access'
import { nameIn } from '../../family/identity'
import { logOperation, operationLog } from '../../family/log'
import { lineages, members, places, type Place, type Scope } from '../../family/records'
import { tell, tellRemoved } from '../../family/requests'
import { compiling, type Right } from '../../family/rights'
import { fullName } from '../../family/views'

const isPermission = (value: unknown): value is Right => Object.hasOwn(compiling, String(value))

/** The account that holds the place: the one that was named, or the one that has the phone by now. */
const holderOf = ({ db }: Call, place: Place) => db(accounts).find(account => holds(account, place))

function record(call: Call, place: Place): Collaborator {
  const { db } = call
  const { id, projectId, phone, remarks = '', isBarred, createTime = '', permissions = [] } = place
  const account = holderOf(call, place)
  const scopes =
    place.scopes ??
    lineagesOf(call, projectId).map((lineage): Scope => ({ clanId: lineage.id, memberIds: [] }))
  return {
    id,
    projectId,
    remarks,
    createTime,
    userId: account?.id ?? null,
    nickName: account?.nickName ?? '',
    photo: account?.photo ?? NO_PHOTO,
    phone: phone || (account?.phone ?? ''),
    status: isBarred ? -1 : 1,
    permissionList: permissions,
    scopeList: scopes.map(({ clanId, memberIds }) => ({
      clanId,
      clanName: db(lineages).get(clanId)?.name ?? '',
      members: memberIds.flatMap(memberId => {
        const member = db(members).get(memberId)
        return member ? [{ id: memberId, fullName: fullName(member), isSelect: true }] : []
      }),
    })),
  }
}

const labels: Labels<Collaborator> = { remarks: '添加备注', permissionList: TICKS, scopeList: '编辑范围' }

/** True for those whom the call looks for by user number, nickname or phone. */
export function isWanted({ text }: Call, { userId, nickName, phone }: Collaborator | CoManager) {
  const wanted = text('query').trim()
  return !wanted || String(userId) === wanted || nickName.includes(wanted) || phone.includes(wanted)
}

/** The family whose collaborators the caller may change. */
const openTeam = (call: Call, projectId?: number) =>
  needRight(openFamily(call, projectId), 'projectTranTeam').family

/** The collaborator that the call names, if the caller may manage those of that family. */
function openCollaborator(call: Call) {
  const place = call.db(places).get(call.int('id'))
  if (place?.role !== Role.collaborator) refuse('协作者不存在或已移除')
  openTeam(call, place.projectId)
  return place
}

/** The scope that was sent: lineages of this family, each with the members below whom it lies. */
function readScopes({ db, text }: Call, projectId: number): Scope[] {
  const sent = sentJson(text('scopeList'))
  if (!Array.isArray(sent) || !sent.length) refuse('请选择指定的管辖支派')
  return sent.map((entry: { clanId?: unknown; members?: unknown } | null): Scope => {
    const lineage = db(lineages).get(entry?.clanId)
    if (lineage?.projectId !== projectId) refuse('谱系不存在或已删除')
    const heads: { id?: unknown }[] = Array.isArray(entry?.members) ? entry.members : []
    const memberIds = [...new Set(heads.map(head => Number(head?.id)))].filter(
      id => db(members).get(id)?.clanId === lineage.id,
    )
    // An empty list would stand for the whole lineage, which nobody has chosen here.
    if (heads.length && !memberIds.length) refuse('所选支派已不存在，请重新选择')
    return { clanId: lineage.id, memberIds }
  })
}

const nameOf = (call: Call, place: Place) => {
  const { nickName, phone } = record(call, place)
  return nickName || phone
}

function invite(call: Call) {
  const { db, text, limited } = call
  const { id: projectId, name } = openTeam(call)
  const phone = text('phone').trim()
  if (!isMobile(phone)) refuse('请输入正确的手机号码')
  const account = db(accounts).find(row => row.phone === phone)
  const isKnown = (place: Place) =>
    place.projectId === projectId &&
    place.role === Role.collaborator &&
    (place.phone === phone || (!!account && holds(account, place)))
  if (db(places).find(isKnown)) refuse('该用户已经是协作者')
  const place = db(places).add({
    projectId,
    userId: account?.id ?? 0,
    role: Role.collaborator,
    phone,
    remarks: limited('remarks', 100),
    permissions: ['projectEditMember'],
    scopes: readScopes(call, projectId),
    createTime: stamp(),
  })
  logOperation(call, projectId, '新增协作者', nameOf(call, place), true)
  if (account)
    tell(call, projectId, account.id, {
      title: '协作邀请',
      content: `您已受邀协作编修「${name}」，可在首页“我的家族”中打开。`,
      page: `/clan/index?id=${projectId}`,
    })
}

export default {
  'GET /clan-team/v2/list': forUsers(call => {
    const { id } = openTeam(call)
    const rows = call
      .db(places)
      .where(row => row.projectId === id && row.role === Role.collaborator)
      .map(row => record(call, row))
      .reverse()
    return paged(
      call,
      rows.filter(row => isWanted(call, row)),
    )
  }),
  'GET /clan-team/v2/get/:id': forUsers(call => ok(withOriginal(record(call, openCollaborator(call))))),
  // The app sends a whole record. Only the note, the permissions and the scope are taken.
  'POST /clan-team/v2/add-or-edit': forUsers(call => {
    if (!call.int('id')) {
      invite(call)
      return ok()
    }
    const place = openCollaborator(call)
    const edited = rebased(call, record(call, place), labels)
    place.scopes = readScopes(edited, place.projectId)
    place.remarks = edited.limited('remarks', 100)
    const { permissionList } = edited.input
    place.permissions = Array.isArray(permissionList) ? [...new Set(permissionList.filter(isPermission))] : []
    logOperation(call, place.projectId, '修改协作者', nameOf(call, place), true)
    return ok()
  }),
  'GET /clan-team/set-status': forUsers(call => {
    const place = openCollaborator(call)
    place.isBarred = call.int('status') === -1
    logOperation(call, place.projectId, place.isBarred ? '禁止协作' : '启用协作', nameOf(call, place), true)
    return ok()
  }),
  'POST /clan-team/delete/:id': forUsers(call => {
    const place = openCollaborator(call)
    logOperation(call, place.projectId, '移除协作者', nameOf(call, place), true)
    endPlace(call.db, place)
    tellRemoved(call, place.projectId, holderOf(call, place)?.id, '协作者')
    return ok()
  }),
  'GET /clan-team/permission/list': () =>
    ok(Object.entries(compiling).map(([value, name]) => ({ value, name }))),
  'GET /clan-team/member/v2/list': forUsers(call => {
    const { tree } = needRight(openLineage(call), 'projectTranTeam')
    const rows = tree.order(true).filter(member => holdsWords(call.text('name'), [fullName(member)]))
    return paged(
      call,
      rows.map(member => ({
        id: member.id,
        fullName: fullName(member),
        generation: tree.generation(member),
      })),
    )
  }),
  'GET /clan-team/log/v2/list': forUsers(call => {
    const { id } = openTeam(call)
    const rows = call.db(operationLog).where(row => row.projectId === id && row.isTeam)
    return paged(
      call,
      rows.reverse().map(({ userId, title, content, createTime }) => ({
        nickName: nameIn(call.db, userId, id),
        remarks: `${title}：${content}`,
        createTime,
      })),
    )
  }),
} satisfies Operations<Replies>
