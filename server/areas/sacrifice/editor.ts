import { isDeepStrictEqual } from 'node:util'
import type { Replies } from '@/api/sacrifice/sacrifice'
import type { CustomMemorial } from '@/types/sacrifice'
import { isDate, soundDate } from '../../base/calendar'
import { rebased, withOriginal, type Labels } from '../../base/edits'
import {
  firstSigns,
  forUsers,
  ok,
  refuse,
  valuesOf,
  type Call,
  type Operations,
  type Values,
} from '../../base/operations'
import { sentFile } from '../../base/uploads'
import { openMember } from '../../family/access'
import { plainName } from '../../family/forms'
import { members } from '../../family/records'
import { memorials, openMemorial, personOf, styleOf, type Memorial, type Person } from './memorials'
import { musicName } from './music'
import { dropMemorials, needNoGifts, placesOf } from './removal'

/** The editor of a memorial. Users write everything about their own; about a member's, only what the tree doesn't say. */

function editable(call: Call, id: number) {
  const opened = openMemorial(call, id)
  return opened.isEdit ? opened : refuse('您没有编辑权限', 405)
}

function recordOf(call: Call, { memorial, person }: ReturnType<typeof editable>) {
  const { id, userId, memberId, musicId, isRemind, remindIds = [] } = memorial
  return withOriginal<CustomMemorial>({
    id,
    sacrificeId: id,
    // The editors of a member's memorial cannot make it one of their own.
    type: userId ? 1 : 2,
    memberId: memberId || null,
    ...person,
    musicId: musicId || null,
    musicName: musicName(musicId),
    style: styleOf(call.db, memorial),
    isRemind: userId ? !!isRemind : remindIds.includes(call.user.id),
  })
}

const labels: Labels<CustomMemorial> = {
  memberId: '选择族员',
  name: '逝者姓名',
  photo: '逝者照片',
  sex: '逝者性别',
  birthData: '生忌日期',
  deathData: '死忌日期',
  lifeTime: '生平',
  musicId: '纪念音乐',
  style: '纪念馆样式',
}

const personFields = ['name', 'photo', 'sex', 'birthData', 'deathData', 'lifeTime'] as const

type Sent = Person & Required<Pick<Memorial, 'memberId' | 'musicId' | 'style' | 'isRemind'>>

/** A record as the form sends it. Missing fields count as empty. */
function read({ input, text, int, flag }: Values): Sent {
  const { birthData, deathData } = input
  return {
    name: firstSigns(plainName(text('name')), 50) || refuse('请输入逝者姓名'),
    photo: text('photo'),
    sex: text('sex').slice(0, 1),
    birthData: isDate(birthData) ? soundDate(birthData) : null,
    deathData: isDate(deathData) ? soundDate(deathData) : null,
    lifeTime: firstSigns(text('lifeTime'), 2000) || null,
    memberId: int('memberId'),
    musicId: int('musicId'),
    style: ([1, 2] as const).find(style => style === int('style')) ?? 0,
    isRemind: flag('isRemind'),
  }
}

/** The portrait of a linked member may lie elsewhere. */
const photoIn = (call: Call, { photo, memberId }: Sent) =>
  sentFile(call, photo, [call.db(members).get(memberId)?.photo])

function create(call: Call) {
  const sent = read(call)
  const { name, sex, birthData, deathData, lifeTime, memberId, musicId, style, isRemind } = sent
  if (memberId) openMember(call, memberId)
  const person = { name, photo: photoIn(call, sent), sex, birthData, deathData, lifeTime }
  call.db(memorials).add({ userId: call.user.id, memberId, person, musicId, style, isRemind })
}

/** Takes over what is another than before, and leaves the rest to the tree. */
function change(call: Call) {
  const { db, user } = call
  const opened = editable(call, call.int('id'))
  const { memorial, access } = opened
  const now = recordOf(call, opened)
  const sent = read(rebased(call, now, labels))
  const stored = read(valuesOf({ ...now }))
  const isChanged = (key: keyof Sent) => !isDeepStrictEqual(sent[key], stored[key])

  const written: Partial<Person> = { ...memorial.person }
  for (const key of personFields)
    if (isChanged(key)) Object.assign(written, { [key]: key === 'photo' ? photoIn(call, sent) : sent[key] })
  if (isChanged('musicId')) memorial.musicId = sent.musicId

  if (!access) {
    if (isChanged('memberId') && sent.memberId) openMember(call, sent.memberId)
    if (isChanged('memberId')) memorial.memberId = sent.memberId
    if (isChanged('style')) memorial.style = sent.style
    if (isChanged('isRemind')) memorial.isRemind = sent.isRemind
    memorial.person = written
    return
  }
  // Answers that agree with the tree are not kept, so that they change with it.
  const fromTree = personOf(db, { ...memorial, person: undefined }, access)
  for (const key of personFields) if (isDeepStrictEqual(written[key], fromTree[key])) delete written[key]
  memorial.person = written
  if (isChanged('style')) access.member.sacrificeStyle = sent.style
  if (isChanged('isRemind')) {
    const others = memorial.remindIds?.filter(id => id !== user.id) ?? []
    memorial.remindIds = sent.isRemind ? [...others, user.id] : others
  }
}

export default {
  'GET /sacrifice/custom/get/:id': forUsers(call => ok(recordOf(call, editable(call, call.int('id'))))),
  'POST /sacrifice/custom/add-or-edit': forUsers(call => {
    if (call.int('id')) change(call)
    else create(call)
    return ok()
  }),
  'POST /sacrifice/custom/delete/:sacrificeId': forUsers(call => {
    const { memorial, person } = editable(call, call.int('sacrificeId'))
    if (!memorial.userId) refuse('家族成员的纪念馆不能删除')
    needNoGifts(call, `${person.name}的纪念馆`, ...placesOf([memorial]))
    dropMemorials(call.db, row => row === memorial)
    return ok()
  }),
} satisfies Operations<Replies>
