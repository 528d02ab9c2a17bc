import type { Replies } from '@/api/sacrifice/sacrifice'
import type { MemorialRank, MemorialRow } from '@/types/sacrifice'
import { forUsers, ok, paged, stillOpen, type Call, type Operations } from '../../base/operations'
import type { Database } from '../../base/records'
import { holdsWords } from '../../base/search'
import { lineagesOf, openFamily, openLineage, type LineageAccess } from '../../family/access'
import { sceneUrl } from './vrSacrifice'
import { daysLeft } from './anniversaries'
import { favouriteOf, favourites } from './favourites'
import { inscriptions, mourningSons } from './inscriptions'
import { memorialOf, memorials, openMemorial, personOf, styleOf, type Memorial } from './memorials'
import { musicUrl } from './music'
import { incenseOf, offerings, pointsBy, visitor, type Offering } from './offerings'
import { familyAt, titleOf, type Place } from './places'

const memorialId = (call: Call) => call.int('id') || memorialOf(call, call.int('memberId')).id

/** A memorial in a list. That of a deceased member may be yet to come. */
function row(
  db: Database,
  memorial: Pick<Memorial, 'id' | 'userId' | 'memberId' | 'person'>,
  access?: LineageAccess,
): MemorialRow {
  const { id, memberId } = memorial
  const { name, photo, deathData, lifeTime } = personOf(db, memorial, access)
  const member = access?.tree.get(memberId)
  return {
    id,
    memberId: memberId || null,
    name,
    photo,
    time: daysLeft(deathData),
    popularity: id ? incenseOf(db, id) : 0,
    lifeTime,
    ...(member && { generation: access!.tree.generation(member), clanName: access!.lineage.name }),
  }
}

/** The memorials of a family's dead, the eldest generation first. */
function familyMemorials(call: Call) {
  const { db, int, text } = call
  const { family } = openFamily(call)
  const key = text('key')
  const ofMembers = new Map(
    db(memorials)
      .where(({ userId }) => !userId)
      .map(memorial => [memorial.memberId, memorial]),
  )
  return lineagesOf(call, family.id)
    .filter(({ id }) => !int('clanId') || id === int('clanId'))
    .flatMap(({ id }) => {
      const access = openLineage(call, id)
      return access.tree.members
        .filter(({ status }) => status)
        .map(member => ({
          access,
          generation: access.tree.generation(member),
          memorial: ofMembers.get(member.id) ?? { id: 0, userId: 0, memberId: member.id },
        }))
    })
    .filter(({ generation }) => !int('generation') || generation === int('generation'))
    .filter(({ memorial }) => !key || holdsWords(key, [personOf(db, memorial).name]))
    .sort((a, b) => a.generation - b.generation)
}

/** The user's favourites, of any family and their own, without those that they may no longer see. */
function favouriteMemorials(call: Call) {
  const { db, user } = call
  const own = db(favourites).where(({ userId }) => userId === user.id)
  return stillOpen(own, ({ memorialId }) => openMemorial(call, memorialId))
}

/** Offerings to the memorials, tombs and halls of the calling family. */
function offeredIn(call: Call): Offering[] {
  const { db } = call
  const { family } = openFamily(call)
  const familyOf = new Map<Place, number>()
  return db(offerings).where(({ place }) => {
    if (!familyOf.has(place)) familyOf.set(place, familyAt(db, place))
    return familyOf.get(place) === family.id
  })
}

function ranking(
  call: Call,
  points: Map<string | number, number>,
  about: (key: never) => Pick<MemorialRank, 'name' | 'photo'>,
) {
  const ranks = [...points]
    .map(([key, rankPoint]) => ({ ...about(key as never), rankPoint }))
    .sort((a, b) => b.rankPoint - a.rankPoint)
    .map((rank, i) => ({ ...rank, place: i + 1 }))
    .filter(({ name }) => holdsWords(call.text('key'), [name]))
  return ok(ranks.slice(0, call.int('pageSize') || 50))
}

export default {
  'GET /sacrifice/redirect': call => {
    const { memorial } = openMemorial(call, memorialId(call))
    const { id, memberId, vrId } = memorial
    return ok({ id, memberId: memberId || null, style: styleOf(call.db, memorial), vrId })
  },
  'GET /sacrifice/get': call => {
    const { memorial, person, access, isEdit } = openMemorial(call, memorialId(call))
    const { id, memberId, musicId, vrId, tombVrId } = memorial
    return ok({
      id,
      memberId: memberId || null,
      name: person.name,
      photo: person.photo,
      music: musicUrl(call.origin, musicId),
      share: person.photo,
      tombShare: person.photo,
      isFavorite: !!favouriteOf(call, id),
      isEdit,
      vrId,
      time: daysLeft(person.deathData) ?? 0,
      birthData: person.birthData,
      deathData: person.deathData,
      // The stone names the same sons to those who may not read when somebody died.
      ...inscriptions(
        person,
        access && mourningSons(access.tree, access.member, memorial.person?.deathData ?? undefined),
      ),
      tombVRUrl: sceneUrl(call, tombVrId, { scene: 'sweep', vrtitle: person.name, name: person.name }),
    })
  },

  'GET /sacrifice/custom/list': forUsers(call => {
    const { db, user, text } = call
    const found = db(memorials).where(
      memorial => memorial.userId === user.id && holdsWords(text('key'), [personOf(db, memorial).name]),
    )
    return paged(call, found.reverse(), memorial => row(db, memorial))
  }),

  'GET /sacrifice/list/v2/project': call =>
    paged(call, familyMemorials(call), ({ memorial, access }) => row(call.db, memorial, access)),
  'GET /sacrifice/list/favorite': forUsers(call =>
    paged(call, favouriteMemorials(call), ({ memorial, access }) => row(call.db, memorial, access)),
  ),
  // A tomb is kept with its memorial.
  'POST /sacrifice/favorite': forUsers(call => {
    const { db, user, int } = call
    const { id } = openMemorial(call, int('sacrificeId') || int('tombId')).memorial
    const mark = favouriteOf(call, id)
    if (mark) db(favourites).remove(found => found === mark)
    else db(favourites).add({ userId: user.id, memorialId: id })
    return ok()
  }),
  'GET /sacrifice/ranking/v2/filialPiety': call =>
    ranking(
      call,
      pointsBy(offeredIn(call), ({ userId }) => userId),
      (userId: number) => {
        const { memberName, nickName, photo } = visitor(call.db, userId, call.projectId)
        return { name: memberName || nickName, photo }
      },
    ),
  'GET /sacrifice/ranking/v2/popularity': call =>
    ranking(
      call,
      pointsBy(
        offeredIn(call).filter(({ place }) => !place.startsWith('hall')),
        ({ place }) => place.replace('tomb', 'memorial'),
      ),
      (place: Place) => titleOf(call.db, place),
    ),
} satisfies Operations<Replies>
