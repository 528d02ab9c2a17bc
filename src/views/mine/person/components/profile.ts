import type { BaseInfo, ProfileForm } from '@/types/user'

export const emptyProfile = (): ProfileForm => ({
  id: 0,
  photo: '',
  avatarBox: '',
  nickName: '',
  firstName: '',
  realName: '',
  sex: '男',
  birthDay: '',
  province: '',
  city: '',
  district: '',
  address: '',
})

/** The fields of the account that the editor sends. */
export const profileOf = (info: BaseInfo): ProfileForm =>
  Object.fromEntries(
    Object.entries(emptyProfile()).map(([field, empty]) => [
      field,
      info[field as keyof ProfileForm] ?? empty,
    ]),
  ) as unknown as ProfileForm

/** Leaving the form would lose changes. */
export const isChanged = (form: ProfileForm, info: BaseInfo) =>
  Object.entries(profileOf(info)).some(([field, value]) => form[field as keyof ProfileForm] !== value)

/**
 * Takes over an avatar or a frame that was put on while the editor was open. What the user has changed in the form
 * itself stays, so only a value that is new on the server replaces the form's.
 */
export function takeDress(form: ProfileForm, before: BaseInfo, now: BaseInfo) {
  for (const field of ['photo', 'avatarBox'] as const)
    if (now[field] !== before[field]) form[field] = now[field]
}

/** The days that a birthday may have: the last hundred years. */
export function birthdayBounds(today = new Date()): [min: Date, max: Date] {
  return [new Date(today.getFullYear() - 100, today.getMonth(), today.getDate()), today]
}
