import type { Database } from '../base/records'
import { members } from '../family/records'
import { sampleFamilies } from './families'

/**
 * The id of somebody of the sample family's first lineage, for samples that speak of them; 0 once they are gone. They are looked
 * up by the name that they began with, since many samples are first read when the family has long been edited.
 */
export function sampleMember(db: Database, fullName: string): number {
  const sample = sampleFamilies().members.find(
    ({ clanId, firstName, name, realName }) =>
      clanId === 1 && (firstName + name === fullName || firstName + realName === fullName),
  )
  return db(members).get(sample?.id)?.id ?? 0
}
