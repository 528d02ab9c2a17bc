/*
 * Mounts the registration form against the local server and checks that it follows a change of
 * head, which lineage it shows, and what stays usable once the household is closed. Each test
 * signs in before it opens the page, and waits for a text or value because the form loads
 * asynchronously.
 */
import { expect, test, vi } from 'vitest'
import { places } from '@server/family/records'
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
  // The head was changed through the API alone, so the open form hears of it only by this event.
  events.emit('collect-member-change', son.id)
  await vi.waitFor(() => expect(name().element.value).toBe(son.fullName))
})

test.each([
  ['', '请选择分支'],
  ['1', '漳州支谱'],
])(
  'who looks after one lineage may belong to another, such as that of the link: %s',
  async (clanId, text) => {
    // This user looks after lineage 2 only. Without a clanId the form asks for a branch; with
    // clanId 1 it shows a lineage all the same, though it lies outside the scope.
    const scopes = [{ clanId: 2, memberIds: [] }]
    const { id: userId } = people.liSiyuan
    server.db(places).add({ projectId: 1, userId, role: 4, permissions: ['projectEditCollect'], scopes })
    signInAs(server, userId)
    const view = openTestPage(FamilyCreate, { projectId: '1', clanId })
    await vi.waitFor(() => expect(view.text()).toContain(text))
  },
)

// Both reasons are texts of closedReason: the first for a submitted household, the second for one
// with a memberId, which stops managers too. In that one the phone number can still be changed and
// saved, but there is no button to delete.
test.each([
  ['a submitted household, to its relatives', '22', people.chenZixuan, '已提交的家庭无法修改', [], []],
  ['one in the tree, to managers', '5', people.chenXiaolan, '请在树谱中修改', ['请输入联系电话'], ['保存']],
])(
  'the form says at once what cannot be changed: %s',
  async (_, id, { id: user }, reason, fields, buttons) => {
    signInAs(server, user)
    const view = openTestPage(FamilyCreate, { projectId: '1', id })
    await vi.waitFor(() => expect(view.text()).toContain(reason))
    const inputs = view.findAll<HTMLInputElement>('input[type=tel], [placeholder="请输入户主姓名"]')
    // The :disabled selector also matches an input inside a disabled fieldset, whose own disabled
    // property would stay false.
    const open = inputs.filter(({ element }) => !element.matches(':disabled'))
    expect(open.map(({ element }) => element.placeholder)).toEqual(fields)
    const words = view.findAll('button').map(one => one.text())
    expect(words.filter(text => ['保存', '删除'].includes(text))).toEqual(buttons)
  },
)
