import { initialSettings } from '@/utils/lineage-settings'
import type { Database } from '../../base/records'
import { lineages, type Lineage } from '../../family/records'
import { rankAll } from '../../family/tree'
import { households, treeOf, type HouseholdRecord } from './records'

type Place = Pick<HouseholdRecord, 'projectId' | 'clanId'>

/** A household that has no lineage yet goes by the family's first one. */
export function lineageOf(db: Database, { projectId, clanId }: Place) {
  const own = db(lineages).where(row => row.projectId === projectId)
  return own.find(({ id }) => id === clanId) ?? own[0]
}
export const settingsOf = (db: Database, place: Place) => lineageOf(db, place)?.settings ?? initialSettings()

/** Ranks the children of a household that were ranked by another rule. */
export const rankHousehold = (db: Database, household: HouseholdRecord, formerType: number) =>
  rankAll(treeOf(db, household.id), settingsOf(db, household).rankingType, formerType)

/** The same for all households of a lineage whose rule has changed. */
export function rankHouseholds(db: Database, lineage: Lineage, formerType: number) {
  for (const household of db(households).where(row => lineageOf(db, row) === lineage))
    rankHousehold(db, household, formerType)
}
