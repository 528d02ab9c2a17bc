import { initialSettings } from '@/utils/lineage-settings'
import type { Database } from '../../base/records'
import { correctSpouses } from '../../family/forms'
import { lineages, type Lineage } from '../../family/records'
import { countRank, noteWritten, rankedTogether, rankOfSex } from '../../family/tree'
import { households, treeOf, type HouseholdRecord, type Person } from './records'

type Place = Pick<HouseholdRecord, 'projectId' | 'clanId'>

/** A household that has no lineage yet goes by the family's first one. */
function lineageOf(db: Database, { projectId, clanId }: Place) {
  const own = db(lineages).where(row => row.projectId === projectId)
  return own.find(({ id }) => id === clanId) ?? own[0]
}
export const settingsOf = (db: Database, place: Place) => lineageOf(db, place)?.settings ?? initialSettings()

/** Takes siblings as they stand before a change, and ranks them in their new order after it. */
export function ranks(before: Person[], rankingType: number) {
  const placeIn = (siblings: Person[], child: Person, type: number) =>
    rankedTogether(siblings, child, type).indexOf(child) + 1
  for (const child of before) noteWritten(child, placeIn(before, child, rankingType))
  return {
    arrange(after: Person[], type = rankingType) {
      for (const child of before) countRank(child, placeIn(after, child, type))
      after.forEach((child, i) => (child.ranking = i + 1))
    },
  }
}

/** Ranks the children of a household that were ranked by another rule. */
export function rankHousehold(db: Database, household: HouseholdRecord, formerType: number) {
  const tree = treeOf(db, household.id)
  for (const { id } of tree.members) {
    const siblings = tree.children(id) as Person[]
    ranks(siblings, formerType).arrange(siblings, settingsOf(db, household).rankingType)
  }
}

/** The same for all households of a lineage whose rule has changed. */
export function rankHouseholds(db: Database, lineage: Lineage, formerType: number) {
  for (const household of db(households).where(row => lineageOf(db, row) === lineage))
    rankHousehold(db, household, formerType)
}

/** Corrects the sex of somebody whose rank is not told with it. */
export function correctSex(db: Database, household: HouseholdRecord, person: Person, sex: Person['sex']) {
  if (sex === person.sex) return
  const tree = treeOf(db, household.id)
  const settings = settingsOf(db, household)
  const siblings = tree.children(person.fatherId) as Person[]
  const { arrange } = ranks(siblings, settings.rankingType)
  Object.assign(person, { sex, rankingText: rankOfSex(person.rankingText, sex) })
  arrange(siblings)
  correctSpouses(tree.spouses(person.id), person, settings)
}
