import type { Call } from '../base/operations'

/** A family that is being deleted, with the ids of its lineages and members. */
export interface LostFamily {
  id: number
  clanIds: Set<number>
  memberIds: Set<number>
}
type Forget = (call: Pick<Call, 'db' | 'uploads'>, family: LostFamily) => void

const keepers: Forget[] = []
/** Areas say here how they delete what they keep of a family. What somebody has paid for is theirs and stays. */
export const forgetWithFamily = (forget: Forget) => void keepers.push(forget)

export const forgetEverywhere: Forget = (call, family) => {
  for (const forget of keepers) forget(call, family)
}
