import { expect, test, vi } from 'vitest'
import { people } from '@server/sample/people'
import { api } from '@/api'
import { events } from '@/utils'
import { signInAs, useLocalServer } from '../../../../tests/local'
import { openTestPage } from '../../../../tests/page'
import FamilyCreate from './family-create.vue'

const server = useLocalServer()

test('the form below its members’ page follows who is the head now', async () => {
  signInAs(server, people.chenJianguo.id)
  const view = openTestPage(FamilyCreate, { projectId: '1', id: '1' })
  const name = () => view.find<HTMLInputElement>('[placeholder="请输入户主姓名"]')
  await vi.waitFor(() => expect(name().element.value).toBe('陈国强'))
  const son = (await api.clanCollect.member.tree(1)).data!.children![1]!
  await api.clanCollect.member.setmain(1, son.id)
  events.emit('collect-member-change', son.id)
  await vi.waitFor(() => expect(name().element.value).toBe(son.fullName))
})
