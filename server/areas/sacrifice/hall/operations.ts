import type { Replies } from '@/api/hall'
import {
  HallSection,
  HallType,
  type HallRecord,
  type HallRow,
  type HallTypeChoice,
  type Tablet,
} from '@/types/hall'
import { isDate, soundDate } from '../../../base/calendar'
import { forgetRowsWithAccount } from '../../../base/closing'
import { rebased, withOriginal, type Labels } from '../../../base/edits'
import {
  forUsers,
  ok,
  paged,
  refuse,
  sentRecords,
  stillOpen,
  unlessRefused,
  type Call,
  type Operations,
} from '../../../base/operations'
import { idsOf, noteOn, table, type Database, type Row } from '../../../base/records'
import { sentFile } from '../../../base/uploads'
import { needRight, openFamily } from '../../../family/access'
import { lineages, members } from '../../../family/records'
import { forgetWithFamily } from '../../../family/removal'
import { fullName } from '../../../family/views'
import { people } from '../../../sample/people'
import { dropMessages } from '../messages'
import { musicName, musicUrl } from '../music'
import { incenseAt, leavePlaces } from '../offerings'
import { needNoGifts } from '../removal'
import { sceneUrl } from '../vrSacrifice'
import {
  forKeepers,
  halls,
  inscribed,
  masterOf,
  openHall,
  tablets,
  type Hall,
  type StoredTablet,
} from './halls'

interface Mark extends Row {
  userId: number
  hallId: number
}

const favourites = table<Mark>('hallFavourites', () =>
  [1, 2].map(id => ({ id, hallId: id, userId: people.chenXiaolan.id })),
)
/** Users who have seen a hall, and need no guide there. */
const visitors = table<Mark>('hallVisitors')
forgetRowsWithAccount(favourites, visitors)

const types: HallTypeChoice[] = [
  { value: HallType.one, label: '单人' },
  { value: HallType.two, label: '双人' },
  { value: HallType.many, label: '多人' },
]

const row = (db: Database, { id, name, image, type, viewCount, projectId }: Hall): HallRow => ({
  id,
  name,
  image,
  type: types.find(({ value }) => value === type)!.label,
  popularity: incenseAt(db, `hall-${id}`),
  viewCount,
  projectId,
  clanId: projectId,
})

const markOf = ({ db, user }: Call, marks: typeof favourites, hallId: number) =>
  db(marks).find(mark => mark.userId === user.id && mark.hallId === hallId)

function dropHalls(db: Database, test: (hall: Hall) => boolean) {
  const gone = idsOf(db(halls).where(test))
  const places = [...gone].map(id => `hall-${id}` as const)
  leavePlaces(db, ...places)
  dropMessages(db, ...places)
  const ofHall = ({ hallId }: { hallId: number }) => gone.has(hallId)
  db(tablets).remove(ofHall)
  db(favourites).remove(ofHall)
  db(visitors).remove(ofHall)
  db(halls).remove(({ id }) => gone.has(id))
}
forgetWithFamily(({ db }, { id }) => dropHalls(db, ({ projectId }) => projectId === id))

/** A hall as its form edits it. Where it has tablets for many, the form shows the master's alone. */
const formOf = (db: Database, { id, firstName, type, name, image, musicId }: Hall): HallRecord => ({
  id,
  firstName,
  type,
  name,
  image,
  musicId,
  musicName: musicName(musicId),
  tablets: db(tablets)
    .where(({ hallId, isMaster }) => hallId === id && (type !== HallType.many || !!isMaster))
    .sort((a, b) => a.sort - b.sort)
    .map(tablet => inscribed(db, tablet)),
})

const labels: Labels<HallRecord> = {
  name: '宗祠名称',
  image: '宗祠封面',
  musicId: '宗祠音乐',
  musicName: '宗祠音乐',
  tablets: '宗祠人物',
}

function checked(call: Call, known?: Hall) {
  const { text, int } = call
  const name = text('name')
  const image = sentFile(call, text('image'), [known?.image]) || refuse('请上传宗祠封面')
  if ([...name].length < 3 || [...name].length > 5) refuse('宗祠名称3~5个字')
  return { name, image, musicId: int('musicId'), firstName: text('firstName') }
}

const sentPersons = ({ input }: Call) => sentRecords<Tablet>(input.tablets)

/** The form's answers about a person beside the name, which is the tree's. */
const sentPerson = (call: Call, { photo, sex, birthData, deathData }: Partial<Tablet>, known?: string) => ({
  photo: sentFile(call, photo, [known]),
  sex: sex && String(sex).slice(0, 1),
  birthData: isDate(birthData) ? soundDate(birthData) : undefined,
  deathData: isDate(deathData) ? soundDate(deathData) : undefined,
})

/** Those whom the form adds, each a member of the hall's family. */
const newPersons = (call: Call, { projectId }: Pick<Hall, 'projectId'>) =>
  sentPersons(call).flatMap(person => {
    const member = call.db(members).get(person.memberId)
    const isOwn = member && call.db(lineages).get(member.clanId)?.projectId === projectId
    return isOwn && !person.id ? [{ person, member }] : []
  })

const tabletOf = (
  call: Call,
  { person, member }: ReturnType<typeof newPersons>[number],
  sort: number,
): Omit<StoredTablet, 'id' | 'hallId'> => ({
  ...sentPerson(call, person, member.photo),
  memberId: member.id,
  name: fullName(member),
  isMaster: sort === 1 ? 1 : 0,
  type: HallSection.centre,
  pageNo: 1,
  sort,
})

/** The tablets that a new hall begins with. */
function firstTablets(call: Call, { type, projectId }: Pick<Hall, 'type' | 'projectId'>) {
  const count = type === HallType.two ? 2 : 1
  const chosen = newPersons(call, { projectId })
  if (chosen.length < count) refuse('请选择宗祠人物')
  return chosen.slice(0, count).map((one, i) => tabletOf(call, one, i + 1))
}

/** In earlier versions a hall for two lost its second tablet with that member. Its form asks for another person. */
function secondTablet(call: Call, hall: Hall) {
  const isWhole = call.db(tablets).where(({ hallId }) => hallId === hall.id).length > 1
  const [chosen] = hall.type === HallType.two && !isWhole ? newPersons(call, hall) : []
  return chosen && tabletOf(call, chosen, 2)
}

export default {
  'GET /hall/v3/list': call => {
    const { db, text, flag } = call
    const { family } = openFamily(call)
    const found = db(halls).where(
      ({ projectId, name }) => projectId === family.id && name.includes(text('name')),
    )
    if (flag('isHot')) found.sort((a, b) => b.viewCount - a.viewCount)
    return paged(
      call,
      found.map(hall => row(db, hall)),
    )
  },
  'GET /hall/favorite/list': forUsers(call => {
    const { db, user, text } = call
    const kept = db(favourites).where(({ userId }) => userId === user.id)
    return paged(
      call,
      stillOpen(kept, ({ hallId }) => openHall(call, hallId).hall)
        .filter(({ name }) => name.includes(text('key')))
        .map(hall => row(db, hall)),
    )
  }),
  'POST /hall/favorite': forUsers(call => {
    const { db, user, int } = call
    const { hall } = openHall(call, int('hallId'))
    const mark = markOf(call, favourites, hall.id)
    if (mark) db(favourites).remove(found => found === mark)
    else db(favourites).add({ userId: user.id, hallId: hall.id })
    return ok()
  }),
  'GET /hall/typelist': () => ok(types),

  'GET /hall/info/:id': call => {
    const { db, user, signedIn, int, flag, origin } = call
    const { hall } = openHall(call, int('id'))
    const { id, name, image, type, musicId, vrId, extraVrId, tombVrId, projectId } = hall
    const isKnown = !!markOf(call, visitors, id)
    if (flag('isView')) {
      noteOn(hall, { viewCount: hall.viewCount + 1 })
      if (!isKnown && signedIn) unlessRefused(() => db(visitors).add({ userId: user.id, hallId: id }))
    }
    return ok({
      id,
      name,
      image,
      type,
      isFirstVisit: isKnown,
      isCollect: !!markOf(call, favourites, id),
      musicUrl: musicUrl(origin, musicId),
      zvr: vrId,
      hallVRUrl: sceneUrl(call, extraVrId, { scene: 'altar', vrtitle: name }),
      hallVRShare: image,
      master: masterOf(db, id)?.memberId || null,
      lvr: tombVrId,
      clanId: projectId,
    })
  },
  'GET /hall/get/:id': forKeepers('id', ({ db }, hall) => ok(withOriginal(formOf(db, hall)))),
  'POST /hall/v2/save': forUsers(sent => {
    const { db, int } = sent
    const known = int('id') ? openHall(sent, int('id')).hall : undefined
    const { family } = needRight(openFamily(sent, known?.projectId), 'projectEditHall')
    const call = rebased(sent, known && formOf(db, known), labels)
    const fields = checked(call, known)
    if (known) {
      const changes = sentPersons(call).flatMap(sent => {
        const tablet = db(tablets).get(sent.id)
        if (tablet?.hallId !== known.id) return []
        return [{ tablet, person: sentPerson(call, sent, tablet.photo) }]
      })
      const second = secondTablet(call, known)
      Object.assign(known, fields)
      for (const { tablet, person } of changes) Object.assign(tablet, person)
      if (second) db(tablets).add({ ...second, hallId: known.id })
      return ok()
    }
    const type = types.find(({ value }) => value === int('type'))?.value ?? refuse('请选择宗祠类型')
    const hall = { ...fields, type, projectId: family.id, viewCount: 0, story: '' }
    const first = firstTablets(call, hall)
    const { id } = db(halls).add(hall)
    for (const tablet of first) db(tablets).add({ ...tablet, hallId: id })
    return ok()
  }),
  'POST /hall/delete/:id': forKeepers('id', (call, { id, name }) => {
    needNoGifts(call, name, `hall-${id}`)
    dropHalls(call.db, hall => hall.id === id)
    return ok()
  }),
} satisfies Operations<Replies>
