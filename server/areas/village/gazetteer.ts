import type { Replies } from '@/api/village'
import type { VillageMember } from '@/types/village'
import { rebased, withOriginal } from '../../base/edits'
import { forUsers, ok, paged, refuse, unlessRefused, type Call, type Operations } from '../../base/operations'
import { noteOn } from '../../base/records'
import { holdsWords } from '../../base/search'
import { webPage } from '../../base/webPage'
import { lineagesOf, openFamily, openLineage, standing } from '../../family/access'
import { families, lineages, type Member } from '../../family/records'
import { fullName, lifeText } from '../../family/views'
import page from '../../pages/vr.html?raw'
import { homesIn } from './homes'
import { entries, looks, openManaged, sentMedia, openVillage, villageRow, type Entry } from './records'

const ranked = ({ db }: Call) => [...db(entries).all].sort((a, b) => b.hot - a.hot)

/** Remembers that the user looked at a village. Each of them counts once for its popularity. */
function noteLook({ db, user }: Call, { villageId }: Entry) {
  const mine = (row: { userId: number; villageId: number }) =>
    row.userId === user.id && row.villageId === villageId
  const entry = db(entries).find(row => row.villageId === villageId)
  if (entry && !db(looks).find(mine)) noteOn(entry, { hot: entry.hot + 1 })
  unlessRefused(() => {
    db(looks).remove(mine)
    db(looks).add({ userId: user.id, villageId })
  })
}

/** The latest first. */
const seen = ({ db, user }: Call) =>
  db(looks)
    .where(row => row.userId === user.id)
    .reverse()
    .map(row => openVillage(db, row.villageId))

/** The village's people whose lives are told, the best known first, as far as the user may see their family. */
function people(call: Call) {
  const { villageId, clanId } = openVillage(call.db, call.int('villageId'))
  const family = call.db(families).get(call.db(lineages).get(clanId)?.projectId)
  if (!family || !standing(call, family).canView) return paged<VillageMember>(call, [])
  const access = openLineage(call, clanId)
  const { tree } = access
  const homeOf = homesIn(call, access)
  const fame = ({ photo, job, elite }: Member) => [photo && job, job, elite?.length].filter(Boolean).length
  const found = tree.members
    .filter(member => member.introduction && homeOf(member)?.villageId === villageId)
    .sort((a, b) => fame(b) - fame(a) || tree.generation(b) - tree.generation(a))
  return paged(call, found, (member): VillageMember => ({
    firstName: member.firstName,
    name: fullName(member).slice(member.firstName.length),
    job: member.job ?? '',
    photo: member.photo ?? '',
    lifeTimeText: lifeText(access, member),
  }))
}

/** The texts that a manager may change, and how long they may be. */
const limits = {
  province: 20,
  city: 20,
  district: 20,
  town: 20,
  otherName: 512,
  areaSize: 512,
  location: 512,
  celebrity: 100,
  description: 512,
}

function save(sent: Call) {
  const village = openManaged(sent, sent.int('id'))
  const call = rebased(sent, villageRow(sent, village), {
    name: '村庄名称',
    otherName: '庄别名',
    province: '所属地区',
    city: '所属地区',
    district: '所属地区',
    town: '所属地区',
    areaSize: '面积',
    location: '地理位置',
    celebrity: '历史名人',
    description: '村庄简介',
    cover: '列表图',
    video: '视频',
    images: '轮播图',
    vr: 'VR地址',
    vrCover: 'VR封面',
  })
  const name = call.limited('name', 20) || refuse('请输入村庄名称')
  const texts = Object.entries(limits).map(([field, most]) => [field, call.limited(field, most)])
  Object.assign(village, { name, ...Object.fromEntries(texts), ...sentMedia(call, village) })
  return ok()
}

export default {
  'GET /village/detail/:id': call => {
    const village = openVillage(call.db, call.int('id'))
    if (call.signedIn) noteLook(call, village)
    const shown = villageRow(call, village)
    // Its managers open the form with it.
    return ok(shown.isAdmin ? withOriginal(shown) : shown)
  },
  'POST /village/save': forUsers(save),
  'GET /village/my': call => {
    const { villageId } = call.user
    return ok(villageId ? villageRow(call, openVillage(call.db, villageId)) : null)
  },
  'GET /village/list': call => {
    const fits = (village: Entry) =>
      (['province', 'city', 'district'] as const).every(
        level => !call.text(level) || village[level] === call.text(level),
      )
    return paged(
      call,
      ranked(call)
        .filter(fits)
        .map(village => villageRow(call, village)),
    )
  },
  'GET /village/clanList/:id': call =>
    ok(
      ranked(call)
        .filter(({ clanId }) => clanId && clanId === call.int('id'))
        .map(village => villageRow(call, village)),
    ),
  'GET /village/v2/projectList': call => {
    const own = lineagesOf(call, openFamily(call).family.id).map(({ id }) => id)
    return ok(
      ranked(call)
        .filter(({ clanId }) => own.includes(clanId))
        .map(village => villageRow(call, village)),
    )
  },
  'GET /village/memberList': people,
  'GET /village/history': call =>
    paged(
      call,
      seen(call)
        .filter(({ name }) => holdsWords(call.text('key'), [name]))
        .map(village => villageRow(call, village)),
    ),
  'GET /vr/village': () => webPage('村庄VR', page),
} satisfies Operations<Replies, 'GET /vr/village'>
