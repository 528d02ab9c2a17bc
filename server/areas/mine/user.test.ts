import { expect, test } from 'vitest'
import { api } from '@/api'
import type { ProfileForm } from '@/types/user'
import { accepted } from '@/utils/reply'
import { session } from '@/utils/session'
import { codeFor, signInAs, signInSample, useLocalServer } from '../../../tests/local'
import { accountOf, addAccount } from '../../base/accounts'
import { places } from '../../family/records'
import { people } from '../../sample/people'

const server = useLocalServer()

test('a profile takes uploaded pictures and the one that the user has', async () => {
  const { photo } = signInSample(server)
  const save = (photo: string) => api.user.detailSave({ nickName: '晓岚', photo } as ProfileForm)
  // The app sells this one.
  for (const other of ['/images/sample/avatar-8.png', 'https://elsewhere.test/1.png'])
    expect(await save(other)).toMatchObject({ msg: 0 })
  expect(await save(photo!)).toMatchObject({ msg: 1 })
  expect(await save('/uploads/1.png')).toMatchObject({ msg: 1 })
})

test('an own avatar is an upload, and its address leads nowhere else', async () => {
  signInSample(server)
  const update = (photo: string) => api.userAvatar.update({ photo })
  for (const other of ['/uploads/../app/api/sms/13800000001', `/uploads/${'1'.repeat(1000)}.png`, ''])
    expect(await update(other)).toMatchObject({ msg: 0 })
  expect(await update('/uploads/1.png')).toMatchObject({ msg: 1 })
})

test('a user stands for one family at a time, and for none that she has left', async () => {
  const { id } = signInSample(server)
  const current = async () => {
    await api.user.check()
    const { projectId, clanId } = session.user!
    return [projectId, clanId]
  }
  expect(await current()).toEqual([1, 1])
  expect(session.user!.villageId).toBeTruthy()

  expect(await api.user.bindChange(2)).toMatchObject({ msg: 1, data: { id, projectId: 2 } })
  const [, clanId] = await current()
  expect(clanId).toBeGreaterThan(1)

  expect(await api.user.bindChange(999)).toMatchObject({ msg: 0, msbox: '您不是该家族的成员' })
  expect(await current()).toEqual([2, clanId])

  server.db(places).remove(row => row.projectId === 2 && row.userId === id)
  expect(await current()).toEqual([1, 1])
})

test('a change of password that got no answer is done when it comes again, and tells nobody who tries others', async () => {
  const mine = signInSample(server)
  const { password } = people.chenXiaolan
  const refused = { msg: 0, msbox: '原密码错误' }
  await api.user.changePassword({ oldPassword: password, newPassword: 'qarvel789' })
  // Another phone signs in with the new one.
  const { token } = signInSample(server)
  session.hold(mine)
  for (const [oldPassword, newPassword, answer] of [
    [password, 'qarvel789', { msg: 1 }],
    [password, 'qarvel789', { msg: 1 }],
    [password, 'qarvel000', refused],
    ['qarvel000', 'qarvel789', refused],
  ] as const)
    expect(await api.user.changePassword({ oldPassword, newPassword })).toMatchObject(answer)
  expect(accountOf(server.db, token)).toBeDefined()
})

test('whoever has no password yet is told how to set one, not that the old one is wrong', async () => {
  signInAs(server, addAccount(server.db, '13900001234').id)
  const { msbox } = await api.user.changePassword({ oldPassword: '123456', newPassword: 'grandma1' })
  expect(msbox).toBe('您还没有设置过密码，请退出登录后用“忘记密码”设置')
})

test('a new password ends the sessions of those who knew the old one', async () => {
  const { phone, token } = signInSample(server)
  const password = 'qarvel456'
  const form = { phone: phone!, code: codeFor(server.db, phone!), password, confirmPassword: password }
  expect(accepted(await api.user.loginWithPhone(form))).toBe(true)
  expect(accountOf(server.db, token)).toBeUndefined()
})
