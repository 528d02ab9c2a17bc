import { expect, onTestFinished, test, vi } from 'vitest'
import clanMember from '@/api/clanMember'
import api from '@/api/project/projectBind'
import project from '@/api/project/project'
import user from '@/api/user'
import type { MemberCheck } from '@/types/project'
import { HOUR } from '@/utils/time'
import { groupBy } from '../../base/groups'
import { STRANGER, useSmallFamily } from '../../family/fixture'
import { isBornOn, questionsFor, quizOf } from '../../family/kinship'
import { bindings, councilRoles, lineages, members, places, type Member } from '../../family/records'
import { Tree } from '../../family/tree'
import { fullName } from '../../family/views'
import { dateOf } from '../../sample/lineage'
import { people } from '../../sample/people'

const small = useSmallFamily()
const { db, as, family, member } = small
const OTHER = people.huangMeiling.id

const check = (fields: Partial<MemberCheck>): MemberCheck => ({
  type: 0,
  clanId: small.clanId,
  firstName: '陈',
  phone: '',
  birthday: '',
  memberId: '',
  name: '',
  ...fields,
})
const home = async () => (await project.home(small)).msg

test('who points out the relative enters a closed family, and only by a question that was put to them', async () => {
  Object.assign(family().appConfig, { privacyType: 0, isVerifyByRelative: 1, isVerifyByBirth: 0 })
  // Others whom a stranger could take for the father and for the son.
  const { id: _, ...cousin } = member('丁')
  const fatherId = db(members).add({ ...cousin, name: '辛', fatherId: small.ids['乙']! }).id
  db(members).add({ ...cousin, name: '壬', fatherId })
  as(STRANGER)
  expect((await project.lineages(small)).data).toHaveLength(1)
  const memberId = small.ids['丁']!
  const answer = (answer?: string) => api.verify(small, check({ name: '陈丁', memberId, answer }))
  expect(await answer('陈甲')).toMatchObject({ msg: 0 })

  expect(await api.relative(small, check({ name: '陈无' }))).toMatchObject({ msg: 0 })
  const { data: quiz } = await api.relative(small, check({ name: '陈丁' }))
  expect(quiz).toMatchObject({ memberId, relation: '父亲', isMulti: true })
  expect(quiz!.list!.map(({ fullName }) => fullName)).toContain('陈甲')
  const { data: next } = await api.relative(small, check({ name: '陈丁', memberId }))
  expect(next!.relation).toBe('儿子')

  as(OTHER)
  expect(await answer('陈戊')).toMatchObject({ msg: 0 })
  as(STRANGER)
  expect(await home()).toBe(0)
  expect(await answer('陈戊')).toMatchObject({ msg: 1 })
  expect(await home()).toBe(1)
  expect(db(places).find(row => row.userId === STRANGER && row.projectId === small.projectId)).toBeUndefined()

  const birth = check({ type: 1, name: '陈丁', birthday: '1968-05-12' })
  expect(await api.verify(small, birth)).toMatchObject({ msg: 0, msbox: '该家族未开放此验证方式' })
})

test('nobody enters by trying one relative after the other', async () => {
  Object.assign(family().appConfig, { privacyType: 0, isVerifyByRelative: 1 })
  as(STRANGER)
  const { memberId, list } = (await api.relative(small, check({ name: '陈丁' }))).data!
  expect(new Set(list!.flatMap(Object.keys))).toEqual(new Set(['photo', 'fullName']))
  const answer = (send: typeof api.verify, answer?: string) =>
    send(small, check({ name: '陈丁', memberId, answer }))
  expect(await answer(api.verify)).toMatchObject({ msg: -1 })
  expect(await answer(api.bind, '陈乙')).toMatchObject({ msg: -1 })

  const paused = (time: string) => ({ msg: 0, msbox: `错误次数过多，请${time}后再试` })
  for (const send of [api.verify, api.bind]) expect(await answer(send, '陈甲')).toEqual(paused('60分钟'))
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + HOUR })
  onTestFinished(() => void vi.useRealTimers())
  expect(await answer(api.verify, '陈祖')).toMatchObject({ msg: -1 })
  expect(await answer(api.verify, '陈甲')).toEqual(paused('2小时'))
  expect(await home()).toBe(0)
  vi.setSystemTime(Date.now() + 2 * HOUR)
  expect(await answer(api.verify, '陈甲')).toMatchObject({ msg: 1 })
})

test('a daughter’s child is asked for the mother', async () => {
  Object.assign(family().appConfig, { privacyType: 0, isVerifyByRelative: 1 })
  member('甲').sex = '女'
  as(STRANGER)
  const { memberId, relation } = (await api.relative(small, check({ name: '陈丁' }))).data!
  expect(relation).toBe('母亲')
  expect(await api.verify(small, check({ name: '陈丁', memberId, answer: '陈甲' }))).toMatchObject({ msg: 1 })
})

test('a closed family tells strangers no names, and binds whom a manager has invited to that member alone', async () => {
  Object.assign(family().appConfig, { privacyType: 0, isVerifyByRelative: 0, isVerifyByBirth: 1 })
  for (const name of ['丁', '戊'])
    member(name).birthData = { type: 1, year: 1968, month: 5, day: 12 } as Member['birthData']
  const keyOf = async (name: string) =>
    (await user.userAndMemberDetails(small.projectId, null, small.ids[name]!)).data?.member?.inviteKey
  const key = await keyOf('丁')
  const closed = { msg: 0, msbox: expect.stringContaining('该家族未开放此验证方式') }
  const refused = async (fields: Partial<MemberCheck>) => {
    expect(await api.relative(small, check(fields))).toMatchObject(closed)
    expect(await api.bind(small, check(fields))).toMatchObject(closed)
  }
  as(STRANGER)
  expect(await keyOf('丁')).toBeUndefined()
  await refused({ name: '陈丁' })
  await refused({ name: '陈丁', key: 'guessed' })
  // Another way that is open does not open this one.
  expect(await api.relative(small, check({ name: '陈丁', type: 1 }))).toMatchObject(closed)
  family().appConfig.isVerifyByBirth = 0
  expect(await api.bind(small, check({ name: '陈丁', type: 1, birthday: '1968-05-12' }))).toMatchObject(
    closed,
  )

  expect(await api.relative(small, check({ name: '陈戊', key }))).toMatchObject({ msg: 0 })
  const { data: quiz } = await api.relative(small, check({ name: '陈丁', key }))
  const { memberId } = quiz!
  expect(await api.verify(small, check({ name: '陈丁', memberId, key }))).toMatchObject(closed)
  expect(await api.bind(small, check({ name: '陈丁', memberId }))).toMatchObject(closed)
  expect(await api.bind(small, check({ name: '陈丁', memberId, key, answer: '陈甲' }))).toMatchObject({
    msg: 1,
  })
  expect(await home()).toBe(1)

  // It served once: a user who is unbound again needs another.
  await api.unbind(small, STRANGER, memberId)
  as(OTHER)
  await refused({ name: '陈丁', key })
})

test('an invitation means its own member, whatever lineage is chosen, and nobody else to whom it was passed on', async () => {
  const { id: _, ...lineage } = db(lineages).get(small.clanId)!
  const clanId = db(lineages).add(structuredClone(lineage)).id
  const copy = (name: string, fatherId: number) => {
    const { id: _, ...namesake } = member(name)
    return db(members).add({ ...namesake, clanId, fatherId }).id
  }
  const father = copy('甲', 0)
  const invited = copy('丁', father)
  copy('戊', father)
  // The link has the name as the tree writes it.
  db(lineages).get(clanId)!.settings.languageConvert = 1
  const { inviteKey: key, fullName: name } = (await user.userAndMemberDetails(small.projectId, null, invited))
    .data!.member!
  expect(name).toBe('陳丁')
  family().appConfig.isVerifyByRelative = 1
  as(STRANGER)
  const ask = async (name: string) => (await api.relative(small, check({ name, key }))).data!.memberId
  expect([await ask('陈戊'), await ask(name)]).toEqual([small.ids['戊'], invited])
  const right = { name, key, memberId: invited, answer: '陈甲' }
  expect(await api.bind(small, check(right))).toMatchObject({ msg: 1 })

  // The user's tree begins with the lineage of that member.
  const opened = async (chosen?: number) =>
    (await clanMember.context({ projectId: small.projectId, clanId: chosen })).data!.clan.id
  expect([await opened(), await opened(small.clanId)]).toEqual([clanId, small.clanId])
})

test('a wife of whom only the surname is known can be invited, and is 刘氏 to everybody', async () => {
  const { id: _, ...wife } = { ...member('丙'), firstName: '刘', name: '', isWife: 1 as const, fatherId: 0 }
  const { id } = db(members).add({ ...wife, husbandId: small.ids['甲']! })
  const { inviteKey: key, fullName: name } = (await user.userAndMemberDetails(small.projectId, null, id))
    .data!.member!
  expect(await clanMember.find(small, '刘')).toMatchObject({
    data: { list: [{ fullName: name }] },
  })
  as(STRANGER)
  expect(await api.relative(small, check({ name, key }))).toMatchObject({ data: { memberId: id } })
  expect(name).toBe('刘氏')
})

test('no wrong answer is called as a right one is', async () => {
  const { id: _, ...wife } = { ...member('丙'), name: '', isWife: 1 as const, fatherId: 0 }
  const add = (husband: string, firstName: string) =>
    db(members).add({ ...wife, firstName, husbandId: small.ids[husband]! }).id
  member('丁').motherId = add('甲', '萧')
  for (const firstName of '萧王') add('乙', firstName)
  family().appConfig.isVerifyByRelative = 1
  as(STRANGER)
  const first = (await api.relative(small, check({ name: '陈丁' }))).data!
  const { relation, list } = (await api.relative(small, check({ name: '陈丁', memberId: first.memberId })))
    .data!
  expect(relation).toBe('母亲')
  expect(list!.map(({ fullName }) => fullName)).toEqual(['陈丙', '王氏', '萧氏'])
})

test('no wrong answer is somebody whom a user of that name may also call so', () => {
  const { id: _, ...man } = member('庚')
  const add = (fields: Partial<Member>) => db(members).add({ ...man, fatherId: 0, ...fields }).id
  const marry = (husbandId: number, name: string) =>
    add({ firstName: '林', name, sex: '女', isWife: 1, husbandId })
  const fatherId = small.ids['庚']!
  marry(fatherId, '娥')
  add({ name: '辛', fatherId, motherId: marry(fatherId, '英') })
  // From the father's card, children are entered without a mother.
  add({ name: '壬', fatherId })
  add({ name: '子', fatherId, relation: '无' })
  const otherId = add({ name: '癸', fatherId: small.ids['己']! })
  marry(otherId, '华')
  add({ name: '辛', fatherId: otherId })
  const tree = new Tree(db(members).where(({ clanId }) => clanId === small.clanId))
  const asked = (name: string) =>
    questionsFor(
      tree,
      tree.members.filter(one => one.name === name),
    ).flatMap(question => {
      const { relation, list } = quizOf(tree, question)
      const right = fullName(question.right)
      return list!.map(one => ({ answer: relation + one.fullName, isRight: one.fullName === right }))
    })
  const wrong = (name: string) => asked(name).flatMap(({ answer, isRight }) => (isRight ? [] : answer))
  expect(wrong('英')).not.toContain('儿子陈壬')
  expect(wrong('壬')).not.toContain('兄弟陈子')
  const parents = ['父亲陈庚', '父亲陈癸', '母亲林娥', '母亲林华']
  expect(wrong('辛').filter(one => parents.includes(one))).toEqual([])
  // Whoever stood in the questions about both would be wrong, and a stranger who looks at both would know the fathers.
  const answers = asked('辛').map(({ answer }) => answer)
  expect(answers).toEqual(expect.arrayContaining(['父亲陈庚', '父亲陈癸']))
  expect(answers).toHaveLength(new Set(answers).size)
})

test('nobody is asked for a relative without a name, whom a stranger would find among the others', () => {
  const { id: _, ...brother } = member('丁')
  for (const name of ['', '辛', '壬']) db(members).add({ ...brother, name, ranking: 2 })
  for (const name of ['癸', '']) db(members).add({ ...brother, name, fatherId: small.ids['乙']! })
  const tree = new Tree(db(members).where(({ clanId }) => clanId === small.clanId))
  const asked = questionsFor(tree, [member('丁')])
  expect(asked.map(({ relation, right }) => relation + right.name)).toContain('兄弟辛')
  expect(asked.flatMap(question => quizOf(tree, question).list!.map(one => one.fullName))).not.toContain('陈')
})

/** What is asked of everybody who lives. */
const allQuestions = (tree: Tree) =>
  groupBy(
    tree.members.filter(({ status }) => !status),
    fullName,
  ).flatMap(([, people]) => questionsFor(tree, people))

test('nobody can tell a relative from the others by surname, sex or generation alone', () => {
  const told = db(lineages).all.flatMap(({ id, firstName }) => {
    const tree = new Tree(db(members).where(({ clanId }) => clanId === id))
    return allQuestions(tree).flatMap(question => {
      const { member, relation, right, others } = question
      const names = quizOf(tree, question).list!.map(({ fullName }) => fullName)
      const shown = [right, ...tree.members.filter(one => one !== right && names.includes(fullName(one)))]
      const signs: ((one: Member) => unknown)[] = [
        one => one.firstName === member.firstName,
        one => one.firstName === firstName,
        one => one.sex,
        one => tree.generation(one),
      ]
      const isAlone = signs.some(sign => shown.every((one, i) => !i || sign(one) !== sign(right)))
      // In a small lineage there may be nobody else of a kind.
      return isAlone && others.length ? [`${fullName(member)}: ${relation}`] : []
    })
  })
  expect(told).toEqual([])
  const sample = new Tree(db(members).where(({ clanId }) => clanId === 1))
  const few = allQuestions(sample).filter(({ others }) => others.length < 5)
  // Two cousins have this name, and share the others between them.
  expect(new Set(few.map(({ member }) => fullName(member)))).toEqual(new Set(['陈子薇']))
})

test('whoever begins anew is asked for another relative, and waits after six questions', async () => {
  family().appConfig.isVerifyByRelative = 1
  as(STRANGER)
  const ask = () => api.relative(small, check({ name: '陈甲' }))
  const relations = []
  for (let i = 0; i < 6; i++) relations.push((await ask()).data!.relation)
  expect(new Set(relations.slice(0, 2)).size).toBe(2)
  expect(await ask()).toMatchObject({ msg: 0, msbox: expect.stringContaining('分钟后再试') })
  // The last question can still be answered.
  const answer = { 父亲: '陈祖', 儿子: '陈丁', 兄弟: '陈乙', 姐妹: '陈丙' }[relations.at(-1)!]
  expect(await api.verify(small, check({ name: '陈甲', memberId: small.ids['甲']!, answer }))).toMatchObject({
    msg: 1,
  })
})

test('a question with a single answer proves nothing, and is put to whom a manager invited alone', async () => {
  family().appConfig.isVerifyByRelative = 1
  db(members).remove(({ clanId, name }) => clanId === small.clanId && !['祖', '丙'].includes(name))
  const { data } = await user.userAndMemberDetails(small.projectId, null, small.ids['祖']!)
  as(STRANGER)
  const ask = async (key?: string) =>
    (await api.relative(small, check({ name: '陈祖', key }))).data?.list?.length
  expect([await ask(), await ask(data!.member!.inviteKey)]).toEqual([undefined, 1])
  // Her surname tells the wife from a daughter.
  const { id: _, ...daughter } = member('丙')
  const wife = { ...daughter, firstName: '林', fatherId: 0, isWife: 1 as const, husbandId: small.ids['祖']! }
  db(members).add(wife)
  expect([await ask(), await ask(data!.member!.inviteKey)]).toEqual([undefined, 2])
})

test('an office of the council comes with a manager’s invitation, not with a relative’s name', async () => {
  const memberId = small.ids['丁']!
  db(councilRoles).add({ ...small, roleName: '会长', rights: ['projectEditMember'], memberIds: [memberId] })
  const key = (await user.userAndMemberDetails(small.projectId, null, memberId)).data?.member?.inviteKey
  family().appConfig.isVerifyByRelative = 1
  as(STRANGER)
  await api.relative(small, check({ name: '陈丁' }))
  const right = { name: '陈丁', memberId, answer: '陈甲' }
  expect(await api.bind(small, check(right))).toMatchObject({ msbox: expect.stringContaining('理事会') })
  expect(await api.bind(small, check({ ...right, key }))).toMatchObject({ msg: 1 })
})

test('namesakes are asked about one after the other, and the dead not at all', async () => {
  const { id: _, ...twin } = member('丁')
  const other = db(members).add({ ...twin, fatherId: small.ids['乙']! }).id
  family().appConfig.isVerifyByRelative = 1
  as(STRANGER)
  const ask = async (memberId: number | '') =>
    (await api.relative(small, check({ name: '陈丁', memberId }))).data?.memberId
  const first = await ask('')
  expect(first).toBe(small.ids['丁'])
  expect(await ask(first!)).toBe(other)
  db(members).get(other)!.status = 1
  expect([await ask(''), await ask(first!)]).toEqual([first, first])
})

test('a relative abroad is found however the name is typed', async () => {
  Object.assign(member('丁'), { firstName: 'Tan', name: 'Wei Ming' })
  family().appConfig.isVerifyByRelative = 1
  as(STRANGER)
  expect((await api.relative(small, check({ name: 'tan weiming' }))).data?.memberId).toBe(small.ids['丁'])
})

test('an account stands for one member, and a member for one account', async () => {
  for (const name of ['丁', '戊'])
    member(name).birthData = { type: 1, year: 1968, month: 5, day: 12 } as Member['birthData']
  const twin = member('丁')
  const bind = (name: string, birthday = '1968-05-12') => api.bind(small, check({ type: 1, name, birthday }))
  // A stranger who may look at an open family is no relative yet.
  as(STRANGER)
  expect(await bind('陈丁')).toMatchObject({ msg: 0, msbox: expect.stringContaining('申请加入') })
  expect(await api.relative(small, check({ name: '陈丁' }))).toMatchObject({ msg: 0 })
  db(places).add({ projectId: small.projectId, userId: STRANGER, role: 8 })
  family().appConfig.isVerifyByBirth = 1
  expect(await bind('陈丁', '1968-05-13')).toMatchObject({ msg: 0, msbox: '名字与生日不相符' })
  expect(await bind('陈丁')).toMatchObject({ msg: 1 })
  expect(await bind('陈戊')).toMatchObject({ msg: 0, msbox: '您在该家族已绑定族员' })
  as(OTHER)
  expect(await bind('陈丁')).toMatchObject({ msg: 0, msbox: '该族员已绑定其他用户' })
  expect(db(bindings).where(row => row.projectId === small.projectId)).toMatchObject([
    { userId: STRANGER, memberId: twin.id },
  ])
  expect(db(places).find(row => row.userId === STRANGER && row.projectId === small.projectId)?.role).toBe(8)
})

test('who was given to another house is bound where the own children stand', async () => {
  const born = Object.assign(member('丁'), { relation: '出嗣', birthData: dateOf(1968, 5, 12) })
  const { id: _, ...copy } = born
  const heir = db(members).add({ ...copy, fatherId: small.ids['乙']!, relation: '承嗣' })
  for (const id of [STRANGER, OTHER]) db(places).add({ projectId: small.projectId, userId: id, role: 8 })
  const bind = () => api.bind(small, check({ type: 1, name: '陈丁', birthday: '1968-05-12' }))
  const bound = () => db(bindings).find(row => row.projectId === small.projectId)!
  as(STRANGER)
  const { birthData } = born
  for (const { id } of [born, heir])
    for (const unknown of [heir, born, undefined]) {
      member('戊').fatherId = id
      for (const one of [born, heir]) one.birthData = one === unknown ? null : birthData
      expect(await bind()).toMatchObject({ msg: 1 })
      expect(bound()).toMatchObject({ memberId: id })
      await api.unbind(small, STRANGER, id)
    }
  await bind()
  // Whom an earlier version has bound in the other house is taken, too.
  bound().memberId = born.id
  as(OTHER)
  expect(await bind()).toMatchObject({ msbox: '该族员已绑定其他用户' })
})

test('whoever was given to another house finds one father alone among the answers, also when invited', async () => {
  const { id: _, ...born } = Object.assign(member('丁'), { relation: '出嗣' })
  const heir = db(members).add({ ...born, fatherId: small.ids['乙']!, relation: '承嗣' })
  const { data } = await user.userAndMemberDetails(small.projectId, null, heir.id)
  as(STRANGER)
  const { memberId, list } = (
    await api.relative(small, check({ name: '陈丁', key: data!.member!.inviteKey }))
  ).data!
  const fathers = list!.map(({ fullName }) => fullName).filter(name => ['陈甲', '陈乙'].includes(name))
  expect([memberId, fathers]).toEqual([heir.id, ['陈乙']])
})

test.each([
  [1, 5, '1968-05-12', true],
  [2, 5, '1968-06-07', true],
  [3, 5, '1968-06-07', true],
  [2, 5, '1968-05-12', false],
  [2, 99, '1968-05-12', false],
])('a birthday of calendar %i in month %i is the day %s: %s', (type, month, day, expected) => {
  const birthData = { type, year: 1968, month, day: 12 }
  expect(isBornOn({ birthData } as Parameters<typeof isBornOn>[0], day)).toBe(expected)
})
