import { refuse, type Call } from '../../base/operations'
import type { Database } from '../../base/records'
import { lineages, members } from '../../family/records'
import { halls, openHall } from './hall/halls'
import { vrWorks } from './vrSacrifice'
import { memorials, openMemorial, personOf } from './memorials'

/** Where something was brought to: a hall, a memorial, a tomb or a VR work, and its number. */
export type Place = `${'hall' | 'memorial' | 'tomb' | 'work'}-${number}`

/** A place for who may see what stands there. */
export function enterPlace(call: Call, place: Place): Place {
  const [kind, id] = place.split('-')
  if (kind === 'hall') openHall(call, Number(id))
  else if (kind !== 'work') openMemorial(call, Number(id))
  return place
}

/** The place that a call names. Keys that came empty count as absent. */
export function openPlace(call: Call): Place {
  const [hall, tomb, memorial] = ['hallId', 'tombId', 'sacrificeId'].map(call.int)
  if (hall) return enterPlace(call, `hall-${hall}`)
  const work = call.db(vrWorks).get(call.int('workId'))
  if (work) return `work-${work.id}`
  const id = tomb || memorial || refuse('请选择祭拜对象')
  return enterPlace(call, tomb ? `tomb-${id}` : `memorial-${id}`)
}

/** The family that a place belongs to; 0 for what a user has made alone. */
export function familyAt(db: Database, place: Place): number {
  const [kind, id] = place.split('-')
  if (kind === 'hall') return db(halls).get(id)?.projectId ?? 0
  const memorial = kind === 'work' ? undefined : db(memorials).get(id)
  const member = memorial?.userId ? undefined : db(members).get(memorial?.memberId)
  return db(lineages).get(member?.clanId)?.projectId ?? 0
}

/** The name of a place, with its picture. */
export function titleOf(db: Database, place: Place) {
  const [kind, id] = place.split('-')
  const hall = kind === 'hall' && db(halls).get(id)
  if (hall) return { name: hall.name, photo: hall.image }
  const memorial = kind !== 'hall' && db(memorials).get(id)
  const { name, photo } = memorial ? personOf(db, memorial) : { name: '', photo: '' }
  return { name: name || '已删除', photo }
}
