import { initialSettings } from '@/family/lineage-settings'
import type { Database } from '../../../base/records'
import { lineages, type Lineage } from '../../../family/records'
import { rankAll } from '../../../family/tree'
import { households, personsOf, treeOf, type HouseholdRecord } from './records'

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

const householdsOf = (db: Database, lineage: Lineage) =>
  db(households).where(row => lineageOf(db, row) === lineage)

/** The same for all households of a lineage whose rule has changed. */
export function rankHouseholds(db: Database, lineage: Lineage, formerType: number) {
  for (const household of householdsOf(db, lineage)) rankHousehold(db, household, formerType)
}

/** Counts the generations of a lineage's households from its new first ancestor. */
export function shiftHouseholds(db: Database, lineage: Lineage, by: 1 | -1) {
  for (const household of householdsOf(db, lineage)) {
    const people = personsOf(db, household.id)
    // Somebody who was taken out of the tree may still be registered.
    if (people.some(({ generation }) => generation + by < 1)) continue
    household.generation = Number(household.generation) + by
    for (const person of people) person.generation += by
  }
}
