import { expect, test } from 'vitest'
import { api } from '@/api'
import { data, signInSample, useLocalServer } from '../../../tests/local'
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
