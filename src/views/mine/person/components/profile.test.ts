import { expect, test } from 'vitest'
import type { BaseInfo } from '@/types/user'
import { dayText } from '@/utils/time'
import { birthdayBounds, isChanged, profileOf, takeDress } from './profile'

const info = (fields: Partial<BaseInfo>) =>
  ({ id: 2, nickName: '晓岚', photo: 'a', avatarBox: '', ...fields }) as BaseInfo

test('what is put on while the editor is open is kept, and so is what was typed', () => {
  const form = profileOf(info({}))
  form.nickName = '新昵称'
  form.photo = 'uploaded'
  takeDress(form, info({}), info({ avatarBox: 'frame', nickName: '晓岚' }))
  expect(form).toMatchObject({ nickName: '新昵称', photo: 'uploaded', avatarBox: 'frame' })
  takeDress(form, info({ avatarBox: 'frame' }), info({ avatarBox: 'frame', photo: 'avatar' }))
  expect(form.photo).toBe('avatar')
  const known = info({ avatarBox: 'frame', photo: 'avatar' })
  expect([isChanged(form, known), isChanged(profileOf(known), known)]).toEqual([true, false])
})

test('a birthday lies in the last hundred years, in the day of the phone', () => {
  const [min, max] = birthdayBounds(new Date(2026, 2, 5, 23, 30))
  expect([dayText(min), dayText(max)]).toEqual(['1926-03-05', '2026-03-05'])
})
