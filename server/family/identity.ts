import type { UserRecord } from '@/types/user'
import { faceOf, isGivenNickname, type Account } from '../base/accounts'
import type { Database } from '../base/records'
import { holds, roleIn } from './access'
import { bindings, lineages, members, places } from './records'
import { fullName } from './views'

type Identity = Pick<UserRecord, 'projectId' | 'clanId' | 'villageId'>

/** The family that an account stands for: the one it switched to, as long as it belongs there, else its first. */
export function identityOf(db: Database, account: Account): Identity {
  const { id, projectId: chosen = 0, villageId } = account
  const bound = db(bindings).where(row => row.userId === id)
  const [first = db(places).find(row => !row.isBarred && holds(account, row))] = bound
  const projectId = roleIn(db, id, chosen) ? chosen : (first?.projectId ?? null)
  const inFamily = (row: { projectId: number }) => row.projectId === projectId
  const clanId = bound.find(inFamily)?.clanId ?? db(lineages).find(inFamily)?.id ?? null
  return { projectId, clanId, villageId: villageId ?? null }
}

/** A user's name in a family: the nickname or, until one was chosen, the name that stands in the tree. */
export function nameIn(db: Database, userId: number, projectId: number) {
  const { nickName } = faceOf(db, userId)
  const isOwn = (row: { userId: number; projectId: number }) =>
    row.userId === userId && row.projectId === projectId
  const member = isGivenNickname(nickName) && db(members).get(db(bindings).find(isOwn)?.memberId)
  return member ? fullName(member) : nickName
}
