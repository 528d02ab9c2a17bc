import { expect, test } from 'vitest'
import clanTeam from '@/api/clanTeam'
import projectAdmin from '@/api/project/projectAdmin'
import project from '@/api/project/project'
import { addAccount } from '../../base/accounts'
import { notices } from '../../base/notify'
import { roleIn } from '../../family/access'
import { STRANGER, useSmallFamily } from '../../family/fixture'
import { lineages, places } from '../../family/records'
import { people } from '../../sample/people'

const small = useSmallFamily()
const { db, as, client } = small
const OWNER = people.chenXiaolan.id

const page = { query: '', pageIndex: 1, pageSize: 10 }
const scope = (clanId: number, ...ids: number[]) =>
  JSON.stringify([{ clanId, clanName: '', members: ids.map(id => ({ id, fullName: '' })) }])
const told = (userId: number) =>
  db(notices)
    .where(row => row.userId === userId)
    .at(-1)?.content
const role = (userId: number) => roleIn(db, userId, small.projectId)

test('a collaborator is invited by phone, changed, barred and removed, and all of it is noted', async () => {
  const phone = '13711112222'
  const invite = (scopeList: string) => clanTeam.save(small, { phone, remarks: '三房', scopeList })
  const foreign = db(lineages).find(row => row.projectId !== small.projectId)!.id
  for (const wrong of ['', '[]', '{', scope(foreign), scope(small.clanId, 999_999)])
    expect(await invite(wrong)).toMatchObject({ msg: 0 })
  expect(await invite(scope(small.clanId, small.ids['甲']!))).toMatchObject({ msg: 1 })
  expect(await invite(scope(small.clanId))).toMatchObject({ msg: 0, msbox: '该用户已经是协作者' })

  const [row] = (await clanTeam.people(small, page)).data!.list!
  expect(row).toMatchObject({ phone, userId: null, permissionList: ['projectEditMember'], status: 1 })
  expect(row!.scopeList).toMatchObject([{ clanId: small.clanId, members: [{ fullName: '陈甲' }] }])
  const { id } = addAccount(db, phone)
  expect(role(id)).toBe(4)

  // The whole record comes back; only the note, the permissions and the scope are the manager's to change.
  const { projectId: _, ...record } = row!
  const sent = {
    ...record,
    phone: '13900000000',
    userId: OWNER,
    remarks: '二房',
    scopeList: scope(small.clanId),
  }
  await clanTeam.save(small, { ...sent, permissionList: ['projectEditBook', 'projectTranAdmin'] })
  expect((await clanTeam.get(row!.id)).data).toMatchObject({
    phone,
    userId: id,
    remarks: '二房',
    permissionList: ['projectEditBook'],
    scopeList: [{ members: [] }],
  })

  await clanTeam.status(row!.id, -1)
  expect(role(id)).toBe(0)
  await clanTeam.status(row!.id, 1)
  expect(role(id)).toBe(4)
  as(STRANGER)
  expect(await clanTeam.get(row!.id)).toMatchObject({ msg: 405 })
  expect(await clanTeam.delete(row!.id)).toMatchObject({ msg: 405 })
  as(OWNER)
  await clanTeam.delete(row!.id)
  expect(role(id)).toBe(0)
  expect(told(id)).toBe('您已不再是「颍川陈氏族谱」的协作者。')
  const log = (await clanTeam.log(small, page)).data!.list!.map(({ remarks }) => remarks.split('：')[0])
  expect(log).toEqual(['移除协作者', '启用协作', '禁止协作', '修改协作者', '新增协作者'])
})

test('only the administrator appoints co-managers', async () => {
  const { phone } = people.liSiyuan
  // The list tells phone numbers, so nobody gets there by a guessed id.
  expect(await projectAdmin.add(small, STRANGER)).toMatchObject({ msbox: '请先搜索需要添加的用户' })
  expect((await projectAdmin.search(small, '13700000000')).data).toBeNull()
  const found = (await projectAdmin.search(small, phone)).data!
  await projectAdmin.search(small, people.zhangWei.phone)
  expect(found.id).toBe(STRANGER)
  expect(await projectAdmin.add(small, found.id)).toMatchObject({ msg: 1 })
  expect(await projectAdmin.add(small, found.id)).toMatchObject({ msg: 0 })
  expect(await projectAdmin.add(small, OWNER)).toMatchObject({ msg: 0 })
  const [row] = (await projectAdmin.list(small, { ...page, query: phone })).data!.list!
  expect([role(STRANGER), row!.status]).toEqual([3, 0])

  as(STRANGER)
  expect(await projectAdmin.list(small, page)).toMatchObject({ msg: 405 })
  expect(await projectAdmin.add(small, people.zhangWei.id)).toMatchObject({ msg: 405 })
  expect(await clanTeam.people(small, page)).toMatchObject({ msg: 1 })
  as(OWNER)
  await projectAdmin.status(row!.id, -1)
  expect(role(STRANGER)).toBe(0)
  await projectAdmin.delete(row!.id)
  expect((await projectAdmin.list(small, page)).data!.list).toEqual([])
  expect(told(STRANGER)).toBe('您已不再是「颍川陈氏族谱」的协管员。')
})

test('a second application to join is refused while the first one waits', async () => {
  as(STRANGER)
  const join = () =>
    client().post('/project/bind/request', { name: '李', phone: '139', village: '', fatherName: '' })
  expect([await join(), await join()]).toMatchObject([{ msg: 1 }, { msg: 0 }])
})

test('the families of an account are those that it belongs to, not those that it only looks after', async () => {
  const bound = async (isShowManage: boolean) => {
    const query = { isShowNoMember: true, isShowManage, isShowTeam: false, isShowCollect: false }
    return (await project.list.bind(query)).data!.find(({ id }) => id === small.projectId)
  }
  expect(await bound(false)).toBeUndefined()
  expect(await bound(true)).toMatchObject({ memberName: '' })
  // A collector for the own family still belongs to it.
  as(STRANGER)
  db(places).add({ projectId: small.projectId, userId: STRANGER, role: 7, scopes: null })
  expect(await bound(false)).toBeUndefined()
  db(places).add({ projectId: small.projectId, userId: STRANGER, role: 8 })
  expect(await bound(false)).toMatchObject({ memberName: '' })
})
