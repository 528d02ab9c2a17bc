import { api } from '@/api'
import type { SurnameRecord } from '@/types/surname'
import { $cache } from '@/utils/cache'
import { session } from '@/utils/session'

/** Where a guest's surname is kept. */
export const GUEST_SURNAME = 'surname-first-name'

type Hall = Pick<SurnameRecord, 'id' | 'isNew'>

/** Surnames with an explorer are shown there, the others in the older hall. */
export const hallPath = ({ id, isNew }: Hall) => `${isNew ? '/surname/v2/index' : '/surname/index'}?id=${id}`

/** The held record knows the user's surname too, or the next page would ask for it again. */
export function rememberSurname(firstName: string) {
  const { user } = session
  if (user) session.refresh(user.token, { ...user, firstName })
}

/** Makes a surname the user's own. Its hall opens even if the server refuses. */
export async function saveSurname(name: string) {
  if (!session.hasLogin) return $cache.set(GUEST_SURNAME, name)
  const reply = await api.surname.firstName(name).catch(() => undefined)
  if (reply?.msg === 1) rememberSurname(name)
}
