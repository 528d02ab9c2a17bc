import type { Replies } from '@/api/project/projectAdmin'
import { Role, type CoManager } from '@/types/project'
import { GUEST_ID } from '@/types/user'
import { accounts } from '../../base/accounts'
import { forgetRowsWithAccount, forgetWithAccount } from '../../base/closing'
import { forUsers, ok, paged, refuse, type Call, type Operations } from '../../base/operations'
import { table, type Row } from '../../base/records'
import { stamp } from '../../base/time'
import { endPlace, needRight, openFamily, roleIn } from '../../family/access'
import { logOperation } from '../../family/log'
import { places, type Place } from '../../family/records'
import { tell, tellRemoved } from '../../family/requests'
import { isWanted } from './clanTeam'

/** Users whom another has found by phone, and may add: the list of co-managers tells their numbers. */
export const foundUsers = table<Row & { userId: number; otherId: number }>('foundUsers')
forgetRowsWithAccount(foundUsers)
forgetWithAccount(({ db, user }) => db(foundUsers).remove(({ otherId }) => otherId === user.id))

const isFound = ({ db, user }: Call, id: number) =>
  !!db(foundUsers).find(({ userId, otherId }) => userId === user.id && otherId === id)

function record({ db }: Call, { id, userId, isBarred, createTime = '' }: Place): CoManager {
  const account = db(accounts).get(userId)
  const { nickName = '', photo = '', phone = '' } = account ?? {}
  return { id, userId, nickName, photo, phone, status: isBarred ? -1 : 0, createTime }
}

/** The family whose co-managers the caller may change. */
const openManagers = (call: Call, projectId?: number) =>
  needRight(openFamily(call, projectId), 'projectTranAdmin').family

/** The co-manager that the call names, if the caller may manage those of that family. */
function openCoManager(call: Call) {
  const place = call.db(places).get(call.int('id'))
  if (place?.role !== Role.coManager) refuse('协管员不存在或已移除')
  openManagers(call, place.projectId)
  return place
}

const nameOf = (call: Call, place: Place) => record(call, place).nickName

export default {
  'GET /project-admin/list': forUsers(call => {
    const { id } = openManagers(call)
    const rows = call
      .db(places)
      .where(row => row.projectId === id && row.role === Role.coManager)
      .map(row => record(call, row))
    return paged(
      call,
      rows.filter(row => isWanted(call, row)),
    )
  }),
  'GET /project-admin/search/:phone': forUsers(call => {
    const { db, user, text } = call
    openManagers(call)
    const found = db(accounts).find(row => row.id !== GUEST_ID && row.phone === text('phone'))
    if (!found) return ok(null)
    const { id, photo, nickName, phone } = found
    if (!isFound(call, id)) db(foundUsers).add({ userId: user.id, otherId: id })
    return ok({ id, photo, nickName, phone })
  }),
  'GET /project-admin/add/:userId': forUsers(call => {
    const { db, int } = call
    const { id: projectId, name } = openManagers(call)
    const userId = int('userId')
    if (!isFound(call, userId)) refuse('请先搜索需要添加的用户')
    const account = db(accounts).get(userId) ?? refuse('用户不存在')
    if (roleIn(db, userId, projectId) === Role.administrator) refuse('该用户是家族的管理员')
    if (
      db(places).find(
        row => row.projectId === projectId && row.userId === userId && row.role === Role.coManager,
      )
    )
      refuse('该用户已经是协管员')
    db(places).add({ projectId, userId, role: Role.coManager, createTime: stamp() })
    logOperation(call, projectId, '新增协管员', account.nickName)
    tell(call, projectId, userId, {
      title: '协管邀请',
      content: `您已成为「${name}」的协管员。`,
      page: `/clan/index?id=${projectId}`,
    })
    return ok()
  }),
  'GET /project-admin/get/:id': forUsers(call => ok(record(call, openCoManager(call)))),
  'GET /project-admin/set-status': forUsers(call => {
    const place = openCoManager(call)
    place.isBarred = call.int('status') === -1
    logOperation(call, place.projectId, place.isBarred ? '禁止协管员' : '启用协管员', nameOf(call, place))
    return ok()
  }),
  'POST /project-admin/delete/:id': forUsers(call => {
    const place = openCoManager(call)
    logOperation(call, place.projectId, '移除协管员', nameOf(call, place))
    endPlace(call.db, place)
    tellRemoved(call, place.projectId, place.userId, '协管员')
    return ok()
  }),
} satisfies Operations<Replies>
