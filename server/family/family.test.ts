import { expect, test } from 'vitest'
import api from '@/api/clanMember'
import user from '@/api/user'
import type { ApiReply, PageReply } from '@/types/common'
import type { DatePickerValue } from '@/types/date'
import type {
  CorrectionRow,
  LineageTextWindow,
  MemberGroup,
  MemberRecord,
  MemberSearchPage,
  WindowMember,
} from '@/types/member'
import { addAccount } from '../base/accounts'
import { dateOf } from '../sample/lineage'
import { STRANGER, useSmallFamily } from './fixture'
import { foundLineage } from './founding'
import { operationLog } from './log'
import { bindings, corrections, lineages, members, places } from './records'
import { fullName } from './views'

const small = useSmallFamily()
const { db, as, family, member, client } = small
const idOf = (name: string) => small.ids[name]!

const date = { type: 1, value: '1950年1月1日', year: 1950, month: 1, day: 1 } as DatePickerValue

const send = (path: string, fields: object) =>
  client().post<ApiReply>(`/clan-member/${path}`, { firstName: '陈', sex: '男', ranking: 1, ...fields })

async function windowOf(name: string, location = 'top') {
  const reply = await client().get<ApiReply<WindowMember[]>>('/clan-member/family/v3', {
    id: idOf(name),
    location,
    women: true,
  })
  return reply.data![0]!
}
const outline = ({ fullName, children = [] }: WindowMember): string =>
  fullName.slice(1) + (children!.length ? `(${children!.map(outline).join(' ')})` : '')

test.each([
  { name: '祖', location: 'top', drawn: '祖(甲(丁(戊)) 丙 乙)' },
  { name: '丁', location: 'top', drawn: '祖(甲(丁(戊)) 丙 乙)' },
  { name: '庚', location: 'top', drawn: '戊(己(庚))' },
  { name: '戊', location: 'bottom', drawn: '丁(戊(己(庚)))' },
])('the window of $name, $location, holds four rows', async ({ name, location, drawn }) => {
  expect(outline(await windowOf(name, location))).toBe(drawn)
})

test('a member of the last row tells of the children that were cut off', async () => {
  const [row2] = (await windowOf('祖')).children!
  expect(row2!.children![0]!.children![0]).toMatchObject({ fullName: '陈戊', hasChild: true })
  expect((await windowOf('庚')).children![0]!.children![0]).toMatchObject({ hasChild: false })
})

test('a new child takes its place, and later siblings shift; typed labels stay', async () => {
  member('乙').rankingText = '幼子'
  await send('save/v2/child', { name: '新', fatherId: idOf('祖'), ranking: 3, rankingText: '长子' })
  expect(['新', '甲', '乙', '丙'].map(name => [member(name).ranking, member(name).rankingText])).toEqual([
    [1, '长子'],
    [2, '次子'],
    [4, '幼子'],
    [3, '长女'],
  ])
})

test('where daughters are ranked apart, their dates tell where they stand among their brothers', async () => {
  const born = (year: number) => ({ birthData: dateOf(year, 1, 1) })
  Object.assign(member('甲'), born(1950))
  Object.assign(member('乙'), born(1960))
  await send('save/v2/child', { id: idOf('丙'), name: '丙', sex: '女', ...born(1970) })
  expect(outline(await windowOf('祖'))).toBe('祖(甲(丁(戊)) 乙 丙)')
  await send('save/v2/child', {
    name: '丑',
    sex: '女',
    fatherId: idOf('祖'),
    rankingText: '次女',
    ...born(1940),
  })
  // She is no elder sister of 丙, whatever the dates say.
  expect(outline(await windowOf('祖'))).toBe('祖(甲(丁(戊)) 乙 丙 丑)')
})

test('a child stands where its standard rank says, and last with any other', async () => {
  const sons = async (rankingText: string, name: string) => {
    await send('save/v2/child', { name, fatherId: idOf('祖'), ranking: 3, rankingText })
    const list = (await windowOf('祖')).children!.filter(({ sex }) => sex === '男')
    return list.map(son => son.fullName.slice(1) + son.rankingText)
  }
  expect(await sons('长子', '伯')).toEqual(['伯长子', '甲次子', '乙三子'])
  expect(await sons('幼子', '季')).toEqual(['伯长子', '甲次子', '乙三子', '季幼子'])
  // Nobody knows the fifth and the sixth any more.
  expect(await sons('七子', '末')).toEqual(['伯长子', '甲次子', '乙三子', '季幼子', '末七子'])
  expect((await sons('六子', '又')).slice(3)).toEqual(['季幼子', '又六子', '末七子'])
})

test('sons beyond the twentieth are called 之子, and stand last', async () => {
  for (let ranking = 3; ranking <= 22; ranking++) {
    const rankingText = ranking > 20 ? '之子' : ''
    await send('save/v2/child', { name: `第${ranking}`, fatherId: idOf('祖'), ranking, rankingText })
  }
  const last = (await windowOf('祖')).children!.slice(-3)
  expect(last.map(({ fullName, rankingText }) => fullName + rankingText)).toEqual([
    '陈第20二十子',
    '陈第21之子',
    '陈第22之子',
  ])
})

test('a new first ancestor and a new mother stand where they belong', async () => {
  expect(await send('add/v2/mother', { id: idOf('祖'), name: '母', sex: '女' })).toMatchObject({
    msg: 0,
    msbox: '请先添加父亲',
  })
  Object.assign(member('祖'), { rankingText: '始祖', relation: '无' })
  await send('add/v2/ancestor', { id: idOf('祖'), name: '太', rankingText: '长子' })
  expect([member('太').rankingText, member('祖').rankingText]).toEqual(['始祖', '长子'])
  expect(member('祖').relation).toBe('生')
  expect((await windowOf('祖')).fullName).toBe('陈太')
  expect((await windowOf('祖')).children![0]!.generation).toBe(2)
  await send('add/v2/mother', { id: idOf('祖'), name: '母', sex: '女' })
  await send('add/v2/mother', { id: idOf('祖'), name: '继母', sex: '女' })
  expect((await windowOf('祖')).wife).toMatchObject([{ fullName: '陈母' }, { fullName: '陈继母' }])
  expect(member('祖').motherId).toBe(member('继母').id)
  await send('add/v2/ancestor', { id: idOf('祖'), name: '远', rankingText: '三子' })
  expect([member('远').rankingText, member('太').rankingText]).toEqual(['三子', '长子'])
})

test('an edit replaces what is known and keeps where the member stands', async () => {
  member('乙').education = '私塾'
  await send('save/v2/child', { id: idOf('乙'), name: '乙乙', ranking: 9, fatherId: idOf('丁') })
  const { education, fatherId, ranking } = db(members).get(idOf('乙'))!
  expect({ education, fatherId, ranking }).toEqual({ education: undefined, fatherId: idOf('祖'), ranking: 3 })
})

test('a family is known by its ancestor’s corrected name, also where it writes the given name alone', async () => {
  const rename = (name: string, id = idOf('祖')) => send('save/v2/child', { id, name })
  family().ancestor = '陈祖'
  await rename('祖德')
  expect(family().ancestor).toBe('陈祖德')
  family().ancestor = '祖德'
  await rename('祖德', idOf('甲'))
  await rename('甲', idOf('甲'))
  await rename('祖恩')
  expect(family().ancestor).toBe('祖恩')

  const place = { name: '二房', hall: '', province: '', city: '', district: '' }
  const second = foundLineage(db, small.projectId, { ...place, firstName: '林', ancestor: '祖恩' })
  await rename('启贤', db(members).find(({ clanId }) => clanId === second.id)!.id)
  expect(family().ancestor).toBe('祖恩')
})

test.each([
  ['child', '陈', '志远', '陈志远'],
  ['child', '陈', '陈志远', '陈志远'],
  ['child', '陈', '陈立', '陈立'],
  ['child', '陈氏', '陈志远', '陈志远'],
  ['child', '欧阳', '欧阳志梅', '欧阳志梅'],
  ['child', '田', '田田', '田田田'],
  ['child', 'Li', 'Lina', 'Li Lina'],
  ['wife', '李', '李春花', '李春花'],
  ['wife', '李氏', '李春花', '李春花'],
  ['wife', '李', '李氏', '李氏'],
  ['wife', '李氏', '', '李氏'],
  ['wife', '李氏', '兰', '李氏兰'],
  ['wife', '陈', '林氏', '陈林氏'],
  ['wife', '陈', '陈林氏', '陈林氏'],
])('a %s with the surname %s and the given name “%s” is called %s', async (kind, firstName, name, whole) => {
  const place = { fatherId: idOf('庚'), husbandId: idOf('庚'), sex: kind === 'wife' ? '女' : '男' }
  await send(`save/v2/${kind}`, { ...place, firstName, name })
  expect(fullName(db(members).all.at(-1)!)).toBe(whole)
})

test('who wants a surname twice writes it again, and a correction takes neither for a change', async () => {
  await send('save/v2/child', { fatherId: idOf('庚'), firstName: '林', name: '林生' })
  const { id } = member('生')
  await send('save/v2/child', { id, firstName: '林', name: '林生' })
  expect(member('林生').id).toBe(id)
  const propose = async (name: string) => {
    const { data } = await api.editData(id)
    return client().post<ApiReply>('/clan-member/admin/correction/check/', { ...data, name })
  }
  expect(await propose('林生')).toMatchObject({ msg: 0, msbox: '您还没有修改任何内容' })
  await send('save/v2/child', { id, firstName: '林', name: '志远' })
  expect(await propose('林志远')).toMatchObject({ msg: 0, msbox: '您还没有修改任何内容' })
})

test('another sex puts a member among the others of that sex', async () => {
  // The form proposes the rank that follows from the order of birth.
  expect((await api.editData(idOf('丙'))).data).toMatchObject({ ranking: 2, otherRanking: 2 })
  await send('save/v2/child', { id: idOf('甲'), name: '甲', sex: '女', rankingText: '长女' })
  expect(['甲', '丙', '乙'].map(name => [member(name).ranking, member(name).rankingText])).toEqual([
    [1, '长女'],
    [2, '次女'],
    [3, '长子'],
  ])
  await send('save/v2/child', { id: idOf('丙'), name: '丙', sex: '男', rankingText: '次子' })
  expect(['乙', '丙'].map(name => [member(name).ranking, member(name).rankingText])).toEqual([
    [2, '长子'],
    [3, '次子'],
  ])
})

test('a father who was put above the first ancestor by mistake can be taken back', async () => {
  member('祖').rankingText = '始祖'
  await send('add/v2/ancestor', { id: idOf('祖'), name: '太', rankingText: '长子' })
  const again = { childId: idOf('祖'), name: '太', rankingText: '长子' }
  expect((await send('add/v2/ancestor', again)).msg).toBe(0)
  expect((await api.remove(idOf('祖'))).msg).toBe(0)
  expect(await api.remove(member('太').id)).toMatchObject({ msg: 1 })
  expect(member('祖')).toMatchObject({ fatherId: 0, rankingText: '始祖' })
  expect(await windowOf('祖')).toMatchObject({ isAncestor: 1, generation: 1 })
})

test('a spouse has the other sex, and is the other parent', async () => {
  const wife = { name: '妻', sex: '女', rankingText: '长女', husbandId: idOf('丙') }
  expect((await send('save/v2/wife', wife)).msg).toBe(0)
  await send('save/v2/child', { name: '外孙', fatherId: idOf('丙') })
  const parent = { id: member('外孙').id, name: '婿' }
  expect((await send('add/v2/mother', { ...parent, sex: '女' })).msg).toBe(0)
  expect(await send('add/v2/mother', { ...parent, sex: '男' })).toMatchObject({ msg: 1 })
  expect(member('外孙').motherId).toBe(member('婿').id)
  expect([member('丙').married, member('婿').married]).toEqual([1, 1])
})

test('whoever is called father is a man, also where the mother is of the lineage', async () => {
  await send('save/v2/child', { name: '外孙', fatherId: idOf('丙') })
  const fatherOf = async (name: string) => (await api.search(name, small.clanId)).data!.list![0]!.fatherName
  expect(await fatherOf('外孙')).toBe('')
  await send('save/v2/wife', { name: '婿', husbandId: idOf('丙') })
  member('外孙').motherId = member('婿').id
  expect([await fatherOf('外孙'), await fatherOf('乙')]).toEqual(['陈婿', '陈祖'])
})

test('the spouses of a member whose sex is corrected have the other one, and the words for it', async () => {
  const wife = { sex: '女', husbandId: idOf('乙') }
  await send('save/v2/wife', { ...wife, name: '妻', relation: '配', rankingText: '长女' })
  await send('save/v2/wife', { ...wife, name: '继妻', relation: '续', rankingText: '幼女' })
  const spouses = () =>
    ['妻', '继妻'].map(name => member(name)).map(one => one.sex + one.relation + one.rankingText)
  await send('save/v2/child', { id: idOf('乙'), name: '乙', sex: '女', rankingText: '次女' })
  expect(spouses()).toEqual(['男适长子', '男续幼子'])
  await send('save/v2/child', { id: idOf('乙'), name: '乙', sex: '男', rankingText: '次子' })
  expect(spouses()).toEqual(['女配长女', '女续幼女'])
})

test.each([
  ['introduction', 1000, '简介最多1000个字'],
  ['remark2', 10_000, '后传最多10000个字'],
  ['name', 25, '名最多25个字'],
])('a long %s is kept whole, or refused by its label', async (key, longest, msbox) => {
  const text = '𠮷'.repeat(longest)
  const form = { id: idOf('乙'), name: '乙', [key]: text }
  expect(await send('save/v2/child', { ...form, [key]: `${text}。` })).toMatchObject({ msg: 0, msbox })
  expect(await send('save/v2/child', form)).toMatchObject({ msg: 1 })
  const stored = db(members).get(idOf('乙'))
  expect(stored).toMatchObject({ [key]: text })
  // An older one may be longer, and can be mended.
  Object.assign(stored!, { [key]: `${text}旧` })
  expect(await send('save/v2/child', { ...form, [key]: `${text}新` })).toMatchObject({ msg: 1 })
})

test('a move passes the next sibling, or the next of the same sex', async () => {
  await api.setChildRanking(idOf('乙'), 1, idOf('祖'), 2)
  expect(['乙', '甲', '丙'].map(name => member(name).ranking)).toEqual([1, 2, 3])
  db(lineages).get(small.clanId)!.settings.rankingType = 1
  await api.setChildRanking(idOf('丙'), 2, idOf('祖'), 1)
  expect(['乙', '丙', '甲'].map(name => member(name).ranking)).toEqual([1, 2, 3])
})

test('who still has children or spouses, and the first ancestor, cannot be deleted', async () => {
  await send('save/v2/wife', { name: '妻', sex: '女', husbandId: idOf('乙') })
  for (const name of ['祖', '甲', '乙']) expect((await api.remove(idOf(name))).msg).toBe(0)
  expect(await api.remove(member('妻').id)).toMatchObject({ msg: 1 })
  expect(await api.remove(idOf('乙'))).toMatchObject({ msg: 1 })
  expect(outline(await windowOf('祖'))).toBe('祖(甲(丁(戊)) 丙)')
})

test('only who may edit a member changes it', async () => {
  as(STRANGER)
  const changes = [
    () => api.remove(idOf('庚')),
    () => send('save/v2/child', { name: '客', fatherId: idOf('庚') }),
    () => send('add/v2/ancestor', { name: '客' }),
    () => api.setChildRanking(idOf('乙'), 1, idOf('祖'), 1),
  ]
  for (const change of changes) expect((await change()).msg).not.toBe(1)
  expect(member('客')).toBeUndefined()
  expect(member('乙').ranking).toBe(3)
})

test('dates that the viewer may not see stay on the server', async () => {
  Object.assign(member('乙'), { birthData: date, isPublicBirth: 1 })
  const read = async () =>
    JSON.stringify([
      await client().get<ApiReply<MemberRecord>>('/clan-member/edit-data', { id: idOf('乙') }),
      await user.userAndMemberDetails(small.projectId, null, idOf('乙')),
      await client().post('/clan-member/v3/preview/list', { type: 0, index: 0 }),
    ])
  expect(await read()).toContain(date.value)
  as(STRANGER)
  expect(await read()).not.toContain(date.value)
  // Those for blood relatives alone are hidden from the family's other people, too.
  family().appConfig.birthViewType = 3
  expect(await read()).not.toContain(date.value)
  db(places).add({ projectId: small.projectId, userId: STRANGER, role: 8 })
  expect(await read()).not.toContain(date.value)
  db(bindings).add({ ...small, userId: STRANGER, memberId: idOf('祖') })
  expect(await read()).toContain(date.value)
})

test('a closed family opens to a guest with a shared link only where it allows that', async () => {
  const config = small.family().appConfig
  Object.assign(config, { privacyType: 0, isScan: 0 })
  as(STRANGER)
  const home = () => client().get<ApiReply>('/clan-member/v3/home')
  const ticket = () => client().get<ApiReply>('/project/v2/ticket/guest', { days: 7 })
  expect((await home()).msg).toBe(0)
  expect((await ticket()).msg).toBe(0)
  config.isScan = 1
  expect((await home()).msg).toBe(0)
  expect((await ticket()).msg).toBe(1)
  expect((await home()).msg).toBe(1)
})

test('a correction is told before it is sent, and comes back as it was proposed', async () => {
  Object.assign(member('丁'), { realName: '阿丁', education: '私塾' })
  as(STRANGER)
  const record = await api.editData(idOf('丁'))
  const proposed = {
    ...record.data!,
    id: idOf('丁'),
    memberId: idOf('丁'),
    memberStatus: 0,
    content: '',
  } as const
  const check = (changes: object) => api.correctionCheck({ ...proposed, status: 0, ...changes })
  expect(await check({})).toMatchObject({ msg: 0 })
  const changes = { name: '叮', realName: '', memberStatus: 1 } as const
  expect(await check(changes)).toBe('将提交对陈丁的3处纠正：名、常用名、是否健在。')
  // Cleared, and not mentioned.
  Object.assign(member('丁'), { birthData: date, isPublicBirth: 1, lifeTime: 81 })
  as(2)
  const { original } = (await api.editData(idOf('丁'))).data!
  const clear = { original, birthData: { ...date, value: '' }, lifeTime: undefined }
  expect(await check(clear)).toBe('将提交对陈丁的1处纠正：出生日期。')
  expect(await check({ original, birthData: undefined, lifeTime: undefined })).toMatchObject({ msg: 0 })
  as(STRANGER)

  for (const name of ['叮叮', '叮'])
    await api.saveCorrection({ ...proposed, id: 0, status: 0, ...changes, name })
  expect((await api.getCorrection(idOf('丁'))).data).toMatchObject({
    ...changes,
    education: '私塾',
    status: 0,
  })
  expect(member('丁').realName).toBe('阿丁')
  as(2)
  expect((await api.getCorrection(idOf('丁'))).data).toBeNull()
})

test('a member is found by any name, and jumped to from its marks', async () => {
  member('庚').realName = '阿祖'
  member('丁').otherName = 'John Smith'
  await api.favorite(idOf('戊'))
  const search = async (name: string) => {
    const query = { name, showWomen: true }
    const found = await client().get<ApiReply<MemberSearchPage>>('/clan-member/v2/search', query)
    return found.data?.list!.map(({ fullName, generation }) => fullName + generation)
  }
  expect(await search('祖')).toEqual(['陈祖1', '陈庚6'])
  expect(await search('陈 祖')).toEqual(['陈祖1', '陈庚6'])
  expect(await search('\u202d陈　祖\u202c')).toEqual(['陈祖1', '陈庚6'])
  expect(await search('john smith')).toEqual(['陈丁3'])
  db(lineages).get(small.clanId)!.settings.languageConvert = 1
  expect(await search('陳庚')).toEqual(['陳庚6'])
  const groups = async (kind: string) => {
    const reply = await client().get<ApiReply<MemberGroup[]>>(`/clan-member/groups/${kind}`)
    return reply.data![0]!.list!.map(({ memberName, branchName = '' }) => memberName + branchName)
  }
  expect(await groups('favorite')).toEqual(['陈戊'])
  expect(await groups('branch')).toEqual(['陈祖', '陈甲长房', '陈乙二房'])
})

test('the text runs branch by branch or generation by generation, ten entries at a time', async () => {
  for (const name of ['辛', '壬', '癸'])
    await send('save/v2/child', { name, fatherId: idOf('乙'), ranking: 9 })
  const text = async (query: object) => {
    const reply = await client().post<ApiReply<LineageTextWindow>>('/clan-member/v3/preview/list', query)
    const data = reply.data!
    return [data.startIndex, data.endIndex, data.list!.map(({ name }) => name.slice(1)).join('')]
  }
  expect(await text({ type: 0, index: 0 })).toEqual([0, 9, '祖甲丁戊己庚丙乙辛壬'])
  expect(await text({ type: 1, index: 0 })).toEqual([0, 9, '祖甲丙乙丁辛壬癸戊己'])
  expect(await text({ type: 1, index: 10 })).toEqual([10, 10, '庚'])
  expect(await text({ type: 0, memberId: idOf('乙') })).toEqual([7, 10, '乙辛壬癸'])
})

test('a call that names its lineage does the same as one that comes from it', async () => {
  const { clanId } = small
  const found = await api.search('丁', clanId)
  expect(found.data?.list).toMatchObject([{ id: idOf('丁'), fullName: '陈丁' }])
  const query = { clanId, type: 0, index: 0, memberId: null, refresh: false }
  // Positions run up to the last one here.
  expect((await api.previewList2(query)).data).toMatchObject({ startIndex: 0, endIndex: 7, total: 7 })

  const { data: record } = await api.editData(idOf('丁'))
  await api.save({ ...record!, realName: '阿丁' }, 'child')
  expect(member('丁').realName).toBe('阿丁')
  await api.save({ ...record!, id: 0, name: '妻', sex: '女', husbandId: idOf('丁') }, 'wife')
  expect(member('妻')).toMatchObject({ isWife: 1, husbandId: idOf('丁') })
  as(STRANGER)
  expect((await api.save({ ...record!, realName: '客' }, 'child')).msg).toBe(405)
})

test('the family’s log tells who changed whom, and marks what collaborators did', async () => {
  await send('save/v2/child', { name: '新', fatherId: idOf('祖') })
  db(places).add({
    projectId: small.projectId,
    userId: STRANGER,
    role: 4,
    permissions: ['projectEditMember'],
    scopes: null,
  })
  as(STRANGER)
  await api.setChildRanking(idOf('乙'), 1, idOf('祖'), 2)
  expect((await api.remove(idOf('祖'))).msg).toBe(0)
  expect(db(operationLog).where(row => row.projectId === small.projectId)).toMatchObject([
    { userId: 2, title: '新增族员', content: '陈新', isTeam: false },
    { userId: STRANGER, title: '调整排行', content: '陈乙', isTeam: true },
  ])
})

test('the creator hears once of a correction, by the name that the member has now', async () => {
  const memberId = idOf('庚')
  const messages = async () => {
    as(family().userId)
    const { data } = await user.message(10, null, null, 1, 100)
    return data!.list!.filter(({ projectId }) => projectId === small.projectId)
  }
  as(STRANGER)
  const { data } = await api.editData(memberId)
  const correction = { ...data!, id: 0, memberId, content: '', memberStatus: 0 as const, status: 0 as const }
  await api.saveCorrection(correction)
  // Somebody thinks again before the family has decided.
  await api.saveCorrection({ ...correction, name: '赓' })
  member('庚').name = '更'
  expect(await messages()).toMatchObject([
    { operate: { nickName: '李思源' }, content: '对《漳州支谱》中陈更的资料提出纠正' },
  ])
  await api.remove(memberId)
  expect(await messages()).toEqual([])
})

test('whoever never chose a nickname is known by the name in the tree', async () => {
  const { id } = addAccount(db, '13700000002')
  db(bindings).add({ userId: id, projectId: small.projectId, clanId: small.clanId, memberId: idOf('甲') })
  as(id)
  const { data } = await api.editData(idOf('庚'))
  await api.saveCorrection({
    ...data!,
    id: 0,
    memberId: idOf('庚'),
    content: '',
    memberStatus: 0,
    status: 0,
  })
  family().appConfig.memberEditType = 1
  await send('save/v2/child', { id: idOf('甲'), name: '甲' })
  as(family().userId)
  const query = { pageIndex: 1, pageSize: 10 }
  const rows = await client().get<ApiReply<PageReply<CorrectionRow>>>(
    '/clan-member/admin/correction/v2/list',
    query,
  )
  const log = await client().post<ApiReply<PageReply<{ nickName: string }>>>('/log/v2/list', query)
  expect([rows.data!.list![0]!.userName, log.data!.list![0]!.nickName]).toEqual(['陈甲', '陈甲'])
})

test('who proposed a correction is told once that it was decided', async () => {
  const unread = async () => (await user.messageCount()).data!.find(({ type }) => type === 10)!.unread
  const memberId = idOf('庚')
  as(STRANGER)
  const { data } = await api.editData(memberId)
  await api.saveCorrection({ ...data!, id: 0, memberId, content: '', memberStatus: 0, status: 0 })
  const before = await unread()
  as(family().userId)
  await api.correctionReject(db(corrections).all.at(-1)!.id)
  as(STRANGER)
  expect([before, await unread()]).toEqual([0, 1])
  await api.correctionMessage(STRANGER, 1, 10)
  expect(await unread()).toBe(0)
})
