import type { BirthMoment, ProposedName } from '@/types/named'
import { isOpen } from '../base/accounts'
import { addChore } from '../base/chores'
import { forgetWithAccount } from '../base/closing'
import type { Call } from '../base/operations'
import { table, type Database, type Row } from '../base/records'

/** A name test or a naming that somebody asked for. */
export interface Inquiry extends Row, BirthMoment {
  /** The user's id; for a guest the token, since all guests share one account. */
  owner: number | string
  familyName: string
  /** The given name to be tested; empty for a naming. */
  name: string
  sex: number
  city: number
  isSingleCharacter: boolean
  designatedName: string
  ignore: string[]
  isUnlocked: boolean
  /** The names that a naming proposed. */
  names?: ProposedName[]
  createTime: string
}

export const inquiries = table<Inquiry>('nameInquiries')
forgetWithAccount(({ db, user }) => db(inquiries).remove(({ owner }) => owner === user.id))

export const ownerOf = ({ signedIn, user, token }: Pick<Call, 'signedIn' | 'user' | 'token'>) =>
  signedIn ? user.id : token

// Nobody can read those of a guest whose session has ended.
addChore(db =>
  db(inquiries).remove(({ owner }) => typeof owner === 'string' && !!owner && !isOpen(db, owner)),
)

/** A guest's inquiries go on with the account that she signs in to. */
export function adoptInquiries(db: Database, token: string, userId: number) {
  if (token) for (const row of db(inquiries).where(({ owner }) => owner === token)) row.owner = userId
}
