import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { api } from '@/api'
import HUser from '@/components/h-user/h-user.vue'
import type { ApiReply } from '@/types/common'
import type { MemberDetails, MemberProfile } from '@/types/member'
import { $prompt, events } from '@/utils'
import { session } from '@/utils/session'
import HMember from './h-member.vue'
import { answerCalls } from '../../../tests/answers'

enableAutoUnmount(afterEach)

const relative = (id: number, relation: string) =>
  ({ id, fullName: `relative ${id}`, sex: '男', relation }) as const

const profile = (id: number, fields: Partial<MemberProfile> = {}) =>
  ({
    id,
    clanId: 3,
    fullName: `member ${id}`,
    sex: '男',
    status: 0,
    isWife: 0,
    father: [],
    mother: [],
    wife: [],
    children: [],
    showBirthDate: true,
    ...fields,
  }) as unknown as MemberProfile

let answers: ((reply: ApiReply<MemberDetails>) => Promise<unknown>)[] = []
const details = (member: MemberProfile, role = 8) =>
  ({ msg: 1, data: { member, identity: { value: role, label: '' } } as MemberDetails }) as const

/** The posted requests. */
let sent: unknown[] = []

beforeEach(() => {
  setActivePinia(createPinia())
  session.hold({ id: 2, token: 't', phone: '13800000001' })
  answers = []
  sent = []
  vi.spyOn(api.user, 'userAndMemberDetails').mockImplementation(
    () => new Promise(resolve => answers.push(reply => (resolve(reply), flushPromises()))),
  )
  answerCalls(({ body }) => {
    sent.push(body)
    return { msg: 1 }
  })
})

async function open(isToTree = false) {
  const sheet = mount(HMember, { props: { visible: true, memberId: 5, projectId: 7, isToTree } })
  await flushPromises()
  return sheet
}

test('shows whom it was opened for last, and why nobody is there', async () => {
  const sheet = await open()
  await sheet.setProps({ visible: false })
  await sheet.setProps({ visible: true, memberId: 6 })
  await answers[1]!({ msg: 0, msbox: '族员不存在' })
  await answers[0]!(details(profile(5)))
  expect(sheet.find('h2').exists()).toBe(false)
  expect(sheet.text()).toContain('族员不存在')
  await sheet.get('.van-empty button').trigger('click')
  await answers[2]!(details(profile(6)))
  expect(sheet.get('h2').text()).toBe('member 6')

  events.emit('clan-member-change', { id: 6, clanId: 3 })
  await answers[3]!(details(profile(6, { fullName: 'renamed' })))
  expect(sheet.get('h2').text()).toBe('renamed')
  events.emit('clan-member-delete', { id: 6, fatherId: 1, clanId: 3 })
  expect(sheet.emitted('update:visible')).toEqual([[false]])
})

test('a closed account is told in place of its user', async () => {
  const sheet = mount(HUser, { props: { visible: true, userId: 3, projectId: 7 } })
  await flushPromises()
  await answers[0]!({ msg: 1, data: { user: null } as MemberDetails })
  expect(sheet.text()).toContain('该用户已注销')
})

test('leads to relatives in the tree alone', async () => {
  const family = { father: [relative(8, '生')], children: [relative(9, '嗣')] }
  for (const isToTree of [false, true]) {
    const sheet = await open(isToTree)
    await answers.at(-1)!(details(profile(5, family)))
    await sheet.findAll('.relatives > *').at(-1)!.trigger('click')
    expect([sheet.emitted('toMember'), sheet.emitted('update:visible')]).toEqual(
      isToTree ? [[[9]], [[false]]] : [undefined, undefined],
    )
  }
})

test('keeps a date that is not for the reader out of the page', async () => {
  const sheet = await open()
  await answers[0]!(details(profile(5, { birthDate: '1968年5月12日', showBirthDate: false })))
  expect(sheet.html()).not.toContain('1968')
})

test.each([
  ['a co-manager', 3, '绑定族员成功'],
  ['a member', 8, '申请提交成功，等待管理员审核'],
])('%s asks to be bound', async (_, role, done) => {
  vi.spyOn($prompt, 'modal').mockResolvedValue({ confirm: true, cancel: false, errMsg: '' })
  const toast = vi.spyOn($prompt, 'toast').mockReturnValue()
  const tree = vi.fn()
  onTestFinished(events.on('clan-member-change', tree))
  const sheet = await open()
  await answers[0]!(details(profile(5, { showBind: true }), role))
  const button = (text: string) => sheet.findAll('button').find(found => found.text() === text)!
  await button('申请绑定').trigger('click')
  await flushPromises()
  const form = { name: '', phone: '', village: '', message: '' }
  if (role === 8) {
    await button('确定').trigger('click')
    expect(toast).toHaveBeenLastCalledWith('请填写本人名字')
    await sheet.get('.h-bind-request input').setValue('陈晓岚')
    await button('确定').trigger('click')
    Object.assign(form, { name: '陈晓岚', phone: '13800000001' })
  }
  await vi.waitFor(() => expect(toast).toHaveBeenLastCalledWith(done))
  expect(sent).toEqual([{ ...form, memberId: 5 }])
  // A request alone binds nobody.
  expect(tree).toHaveBeenCalledTimes(role === 3 ? 1 : 0)
})
