import { mendOnce } from '../../base/records'
import { plainName } from '../../family/forms'
import { corrections, families, lineages, members } from '../../family/records'
import { households, persons } from './collect/records'

/** Records with the fields that hold names. */
const named = (records: object[], ...fields: string[]) =>
  records.map(record => ({ record: record as Record<string, unknown>, fields }))

/** Older records have names as they were pasted. A correction would take them for other ones than the form now sends. */
mendOnce(
  'names: as people search for them, without gaps before them',
  db => [
    ...named(db(families).all, 'firstName', 'ancestor'),
    ...named(db(lineages).all, 'firstName'),
    ...named(db(members).all, 'firstName', 'name'),
    ...named(db(persons).all, 'firstName', 'name'),
    ...named(db(households).all, 'name'),
    ...named(
      db(corrections).all.flatMap(correction => [correction, correction.seen ?? {}]),
      'firstName',
      'name',
    ),
  ],
  ({ record, fields }) => {
    for (const field of fields)
      if (typeof record[field] === 'string') record[field] = plainName(record[field])
  },
)
