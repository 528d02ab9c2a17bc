import { seedOnce } from '../base/records'
import { plainName } from '../family/forms'
import { corrections, families, lineages, members } from '../family/records'
import { households, persons } from './collect/records'

function tidy<K extends string>(row: Partial<Record<K, unknown>>, ...fields: K[]) {
  for (const field of fields) if (typeof row[field] === 'string') row[field] = plainName(row[field])
}

/** Older records have names as they were pasted. A correction would take them for other ones than the form now sends. */
seedOnce('names: as people search for them', db => {
  for (const family of db(families).all) tidy(family, 'firstName', 'ancestor')
  for (const lineage of db(lineages).all) tidy(lineage, 'firstName')
  for (const member of db(members).all) tidy(member, 'firstName', 'name')
  for (const person of db(persons).all) tidy(person, 'firstName', 'name')
  for (const household of db(households).all) tidy(household, 'name')
  for (const correction of db(corrections).all) {
    tidy(correction, 'firstName', 'name')
    tidy(correction.seen ?? {}, 'firstName', 'name')
  }
})
