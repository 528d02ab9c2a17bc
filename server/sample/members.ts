import type { Database } from '../base/records'
import { members } from '../family/records'

/** The id of somebody of the sample family's first lineage, for samples that speak of them; 0 once they are gone. */
export const sampleMember = (db: Database, fullName: string): number =>
  db(members).find(
    ({ clanId, firstName, name, realName }) =>
      clanId === 1 && (firstName + name === fullName || firstName + realName === fullName),
  )?.id ?? 0
