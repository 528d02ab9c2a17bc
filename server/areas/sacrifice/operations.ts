import type { Replies } from '@/api/sacrifice/sacrifice'
import type { CustomMemorial, MemorialRank, MemorialRow } from '@/types/sacrifice'
import { forUsers, ok, paged, refuse, type Call, type Operations } from '../../base/operations'
import type { Database } from '../../base/records'
import { sentFile } from '../../base/uploads'
import { lineagesOf, openFamily, openLineage, openMember, type LineageAccess } from '../../family/access'
import type { Member } from '../../family/records'
import { datesFor } from '../../family/views'
import { people } from '../../sample/people'
import { inscriptions } from './inscriptions'
import {
  daysLeft,
  fromTree,
  memorialOf,
  memorials,
  openMemorial,
  type Memorial,
  type Person,
} from './memorials'
import { musicName, musicUrl } from './music'
import { incenseOf, offerings, pointsBy, visitor, type Offering } from './offerings'
import { familyAt, titleOf, type Place } from './places'

/** Memorials that the sample user keeps. */
const FAVOURITES = [11, 13]

const wanted = (call: Call) => call.int('id') || memorialOf(call, call.int('memberId')).id

/** A memorial for who may change it. */
function editable(call: Call, id: number) {
  const opened = openMemorial(call, id)
  return opened.isEdit ? opened : refuse('您没有编辑权限', 405)
}

/** A row of the memorials that a user made. */
function ownRow(db: Database, { id, memberId, person }: Memorial): MemorialRow {
  const { name = '', photo = '', deathData, lifeTime } = person ?? {}
  const time = daysLeft(deathData)
  return { id, memberId: memberId || null, name, photo, time, popularity: incenseOf(db, id), lifeTime }
}

/** A deceased member among those of the family. The memorial itself may be yet to come. */
function familyRow(db: Database, access: LineageAccess, member: Member, memorial?: Memorial): MemorialRow {
  const { name, photo, deathData } = memorial?.person ?? fromTree(access, member)
  return {
    id: memorial?.id ?? 0,
    memberId: member.id,
    name,
    photo,
    time: datesFor(access, member).showDeathDate ? daysLeft(deathData) : null,
    popularity: memorial ? incenseOf(db, memorial.id) : 0,
    generation: access.tree.generation(member),
    clanName: access.lineage.name,
  }
}

function familyRows(call: Call): MemorialRow[] {
  const { db, int, text } = call
  const { family } = openFamily(call)
  const ofMembers = new Map(
    db(memorials)
      .where(row => !row.userId)
      .map(row => [row.memberId, row]),
  )
  return lineagesOf(call, family.id)
    .filter(({ id }) => !int('clanId') || id === int('clanId'))
    .flatMap(({ id }) => {
      const access = openLineage(call, id)
      return access.tree.members
        .filter(
          member =>
            member.status && (!int('generation') || access.tree.generation(member) === int('generation')),
        )
        .filter(({ firstName, name }) => (firstName + name).includes(text('key').trim()))
        .map(member => familyRow(db, access, member, ofMembers.get(member.id)))
    })
    .sort((a, b) => a.generation! - b.generation!)
}

/** What was offered to the memorials, tombs and halls of the calling family. */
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
  about: (key: never) => Omit<MemorialRank, 'rankPoint'>,
) {
  const ranks = [...points]
    .map(([key, rankPoint]) => ({ ...about(key as never), rankPoint }))
    .filter(({ name }) => name.includes(call.text('key').trim()))
    .sort((a, b) => b.rankPoint - a.rankPoint)
  return ok(ranks.slice(0, call.int('pageSize') || 50))
}

/** The person as the editor sent them. What is missing counts as empty. */
function personIn(call: Call, known?: Person) {
  const { text, body } = call
  const { birthData = null, deathData = null, lifeTime = null } = body as Partial<CustomMemorial>
  const name = text('name') || refuse('请输入逝者姓名')
  const photo = sentFile(call, text('photo'), [known?.photo])
  return { name, photo, sex: text('sex'), birthData, deathData, lifeTime }
}

export default {
  'GET /sacrifice/redirect': call => {
    const { id, memberId, style, vrId } = openMemorial(call, wanted(call)).memorial
    return ok({ id, memberId: memberId || null, style, vrId })
  },
  'GET /sacrifice/get': call => {
    const { memorial, person, access, isEdit } = openMemorial(call, wanted(call))
    const { id, memberId, musicId, vrId, tombVrId } = memorial
    return ok({
      id,
      memberId: memberId || null,
      name: person.name,
      photo: person.photo,
      music: musicUrl(call.origin, musicId),
      share: person.photo,
      tombShare: person.photo,
      isFavorite: false,
      isEdit,
      vrId,
      time: daysLeft(person.deathData) ?? 0,
      birthData: person.birthData,
      deathData: person.deathData,
      ...inscriptions(person, access?.tree.children(memberId)),
      tombVRUrl: tombVrId
        ? `${call.origin}/vr/scene?work=${tombVrId}&scene=sweep&vrtitle=${encodeURIComponent(person.name)}`
        : '',
    })
  },

  'GET /sacrifice/custom/list': forUsers(call => {
    const { db, user, text } = call
    const own = db(memorials).where(row => row.userId === user.id && !!row.person?.name.includes(text('key')))
    return paged(
      call,
      own.toReversed().map(row => ownRow(db, row)),
    )
  }),
  'GET /sacrifice/custom/get/:id': forUsers(call => {
    const { memorial, person } = editable(call, call.int('id'))
    const { id, userId, memberId, musicId, style, isRemind } = memorial
    return ok({
      id,
      sacrificeId: id,
      // A member's own memorial stays theirs.
      type: userId ? 1 : 2,
      memberId: memberId || null,
      ...person,
      musicId: musicId || null,
      musicName: musicName(musicId),
      style,
      isRemind,
    })
  }),
  'POST /sacrifice/custom/add-or-edit': forUsers(call => {
    const { db, user, int, flag } = call
    const { memorial, person } = int('id') ? editable(call, int('id')) : {}
    const style = int('style')
    const fields = {
      person: personIn(call, person),
      musicId: int('musicId'),
      style: style === 1 || style === 2 ? style : 0,
      isRemind: flag('isRemind'),
    } as const
    const memberId = memorial && !memorial.userId ? memorial.memberId : int('memberId')
    if (memberId && memberId !== memorial?.memberId) openMember(call, memberId)
    if (memorial) Object.assign(memorial, fields, { memberId })
    else db(memorials).add({ ...fields, memberId, userId: user.id })
    return ok()
  }),
  'POST /sacrifice/custom/delete/:sacrificeId': forUsers(call => {
    const { memorial } = editable(call, call.int('sacrificeId'))
    call.db(memorials).remove(row => row === memorial)
    return ok()
  }),

  'GET /sacrifice/list/v2/project': call => paged(call, familyRows(call)),
  'GET /sacrifice/list/favorite': forUsers(call => {
    const { user } = call
    const kept = user.id === people.chenXiaolan.id ? FAVOURITES : []
    return paged(
      call,
      familyRows({ ...call, projectId: 1 }).filter(({ id }) => kept.includes(id)),
    )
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
