import type { Call } from '../../base/operations'
import type { LineageAccess } from '../../family/access'
import type { Member } from '../../family/records'
import { entries, type Entry } from './records'

/** The villages of a lineage, each with the member whose descendants live there. */
export const villagesOf = ({ db }: Call, { lineage, tree }: LineageAccess) =>
  db(entries)
    .where(({ clanId }) => clanId === lineage.id)
    .flatMap(village => {
      const head = village.headId ? tree.get(village.headId) : tree.ancestor
      return head ? [{ village, head }] : []
    })

/** Tells where somebody of a lineage lives: in the village of the nearest branch above, else in that of the lineage. */
export function homesIn(call: Call, access: LineageAccess) {
  const { tree } = access
  const villages = villagesOf(call, access)
  const ofLineage = villages.find(({ village }) => !village.headId)?.village
  // Where two name one head, the first counts.
  const below = new Map(villages.toReversed().map(({ head, village }) => [head, village]))
  return (member: Member): Entry | undefined => {
    const nearest = [tree.holder(member), ...tree.ancestors(member)].find(one => below.has(one))
    return nearest ? below.get(nearest) : ofLineage
  }
}
