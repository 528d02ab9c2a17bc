import type { Database } from '../base/records'
import { members } from '../family/records'
import { sampleFamilies } from './families'

/**
 * The id that somebody of the sample family's first lineage has or had. They are looked up by the name that they began with,
 * since many samples are first read when the family has long been edited.
 */
export const sampleMemberId = (fullName: string) =>
  sampleFamilies().members.find(
    ({ clanId, firstName, name, realName }) =>
      clanId === 1 && (firstName + name === fullName || firstName + realName === fullName),
  )?.id

/** The same for samples that speak of them; 0 once they are gone. */
export const sampleMember = (db: Database, fullName: string): number =>
  db(members).get(sampleMemberId(fullName))?.id ?? 0
