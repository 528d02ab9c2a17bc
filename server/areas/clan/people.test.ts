import { expect, test } from 'vitest'
import { api } from '@/api'
import { data, signInAs, signInSample, useLocalServer } from '../../../tests/local'
import { accounts } from '../../base/accounts'
import { people } from '../../sample/people'

const server = useLocalServer()
signInSample(server)

test.each([
  ['单丽', 'S'],
  ['浩然', 'H'],
  ['小丽', 'X'],
  ['长江', 'C'],
  ['anna', 'A'],
  ['😀', ''],
])('a family’s user called %s is filed under “%s”', async (nickName, letter) => {
  server.db(accounts).get(people.chenXiaolan.id)!.nickName = nickName
  const groups = await data(api.projectBind.users({ projectId: 1 }, { key: nickName, letter: '' }))
  expect(groups).toMatchObject([{ letter, title: letter ? '' : '其他', total: 1 }])
})

test('a helper of one branch is offered to honour those whom the server lets them honour', async () => {
  signInAs(server, people.chenZhiming.id)
  const asked = {
    key: '',
    wife: false,
    bindOnly: false,
    orderby: 'ASC',
    pageIndex: 1,
    pageSize: 100,
  } as const
  const groups = await data(api.clanMember.byGeneration({ projectId: 1, clanId: 1 }, asked))
  const rows = groups.flatMap(({ list }) => list ?? [])
  const honoured = await Promise.all(
    rows.map(async ({ id }) => (await api.elite.batchSet([id], [1])).msg === 1),
  )
  expect(rows.map(({ isFixed }) => !isFixed)).toEqual(honoured)
  expect(new Set(honoured).size).toBe(2)
})
