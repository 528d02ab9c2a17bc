import type { Call } from '../base/operations'
import type { Database } from '../base/records'
import type { Member } from './records'

/** A family that is being deleted, with the ids of its lineages and members. */
interface LostFamily {
  id: number
  clanIds: Set<number>
  memberIds: Set<number>
}
type Forget = (call: Pick<Call, 'db' | 'uploads'>, family: LostFamily) => void

const keepers: Forget[] = []
/** Areas say here how they delete a family's data. Things that somebody has paid for are theirs and stay. */
export const forgetWithFamily = (forget: Forget) => void keepers.push(forget)

type Loss = (db: Database, family: LostFamily) => [count: number, what: string]

const losses: Loss[] = []
/** And here what people have paid for and lose with it, such as `[3, '笔捐款']`. */
export const lostWithFamily = (loss: Loss) => void losses.push(loss)

/** All that people have paid for and lose with a family, in words. */
export const lossesWith = (db: Database, family: LostFamily) =>
  losses
    .map(loss => loss(db, family))
    .flatMap(([count, what]) => (count ? count + what : []))
    .join('、')

export const forgetEverywhere: Forget = (call, family) => {
  for (const forget of keepers) forget(call, family)
}

type Part = (db: Database, member: Member) => void

const memberKeepers: Part[] = []
/** The same for one member who is taken out of a tree. The member is still there. */
export const forgetWithMember = (forget: Part) => void memberKeepers.push(forget)

export const forgetMemberEverywhere: Part = (db, member) => {
  for (const forget of memberKeepers) forget(db, member)
}

/** `since` is when a role began that ends now: then only things done under it are forgotten. */
type Farewell = (db: Database, userId: number, projectId: number, since?: string) => void

const farewells: Farewell[] = []
/** The same for a user who leaves a family, and what they could do there for others. */
export const forgetWithLeaver = (forget: Farewell) => void farewells.push(forget)

export const forgetLeaverEverywhere: Farewell = (...leaver) => {
  for (const forget of farewells) forget(...leaver)
}
