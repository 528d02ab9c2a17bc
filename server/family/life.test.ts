import { beforeEach, expect, test } from 'vitest'
import { api } from '@/api'
import user from '@/api/user'
import { childrenSentence } from '@/family/children-sentence'
import type { ApiReply } from '@/types/common'
import type { LineageTextWindow } from '@/types/member'
import { households, persons } from '../areas/clan/collect/records'
import { editions } from '../book/editions'
import { dateOf } from '../sample/lineage'
import { useSmallFamily } from './fixture'
import { questionsFor } from './kinship'
import { wholeName } from './life'
import { lineages, members, type Member } from './records'
import { Tree } from './tree'

const small = useSmallFamily()
const { db } = small

/** Everything that the form asks for. */
const everything: Partial<Member> = {
  preface: '开基之祖',
  bei: '德',
  nameRemark: '原名德昌',
  realName: '阿德',
  otherName: '字文德',
  titles: '乡贤',
  identity: '里正',
  sideRemark: '迁漳',
  school: '龙溪师范',
  education: '本科',
  major: '县中学',
  job: '校长',
  hometown: '南安',
  birthPlace: '芗城',
  habitationDetail: '石码',
  married: 2,
  status: 1,
  birthData: dateOf(1898, 11, 27),
  deathKey: '故于',
  deathData: dateOf(1979, 3, 2),
  lifeTime: 82,
  grave: '天宝山',
  remark: '有传',
  introduction: '好读书。',
  remark2: '子孙多从教',
  song: '温良恭俭',
}
const life =
  '开基之祖，德字辈，原名德昌，名阿德，字文德，乡贤，里正，迁漳，' +
  '生于清光绪二十四年冬月二十七，出生地芗城，祖居南安，龙溪师范本科，县中学校长，居石码，招赘，故于1979年3月2日，享年82岁，葬天宝山。' +
  '有传。好读书。子孙多从教。赞曰：温良恭俭。'

/** A father with all that can be known of him, his wife and their children, among the members or in a household. */
function settle(add: (fields: Partial<Member>) => Member, fatherId: number) {
  const father = add({ name: '德', fatherId, rankingText: '三子', ...everything })
  const place = { firstName: '林', name: '氏', sex: '女', isWife: 1, husbandId: father.id } as const
  const { id: motherId } = add({ ...place, relation: '配', fatherName: '于大山', rankingText: '次女' })
  const child = { fatherId: father.id, motherId }
  add({ ...child, name: '大', relation: '出嗣' })
  add({ ...child, name: '小宝', firstName: '吴', relation: '承嗣', ranking: 2 })
  add({ ...child, name: '', relation: '抚', ranking: 3 })
  add({ ...child, name: '芳', sex: '女', relation: '兼祧', ranking: 4 })
  return father
}

const someone = { firstName: '陈', sex: '男', status: 0, isWife: 0, ranking: 1, rankingText: '长子' } as const
const nobody = { name: '', relation: '生', fatherId: 0, motherId: 0, husbandId: 0 }
const addMember = (fields: Partial<Member>) =>
  db(members).add({ clanId: small.clanId, ...someone, ...nobody, ...fields })

beforeEach(() => {
  Object.assign(db(lineages).get(small.clanId)!.settings, {
    realNameKey: '名',
    showChineseNovember: true,
    showChineseTwenty: false,
  })
})

async function lineageText(memberId: number) {
  const query = { type: 0, index: null, memberId }
  const { data } = await small
    .client()
    .post<ApiReply<LineageTextWindow>>('/clan-member/v3/preview/list', query)
  const entry = data!.list!.find(({ id }) => id === memberId)!
  return [entry, ...entry.wife!].map(({ lifeTimeText, boy, girl }) =>
    childrenSentence(lifeTimeText, boy, girl)
      .map(({ text }) => text)
      .join(''),
  )
}

const popupText = async (memberId: number) =>
  (await user.userAndMemberDetails(small.projectId, null, memberId)).data!.member!.lifeTimeText

/** All pages of a book that is read from left to right. */
async function bookText(formatId = 3) {
  const plan = (await api.clanPrint.plan({ projectId: small.projectId })).data!
  plan.config.format = { formatId, binding: 2, direction: 0, pageSize: 1 }
  await api.clanPrint.make({ projectId: small.projectId }, plan)
  const edition = db(editions).all.at(-1)!
  edition.readyAt = 0
  const { images } = (await api.clanPrint.detail(edition.id)).data!
  const pages = await Promise.all(images!.map(async address => (await fetch(address)).text()))
  return pages.join('').replace(/<[^>]+>/g, '')
}

test('the text, the popup, a household and the book tell the same life', async () => {
  const father = settle(addMember, small.ids['祖']!)
  const children = '生子大，嗣子吴小宝，抚子未名，祧女芳。'
  const whole = `祖三子，${life}配林氏，于大山次女。${children}`

  expect(await lineageText(father.id)).toEqual([
    life,
    '于大山次女。生子陈大，嗣子吴小宝，抚子陈未名，祧女陈芳',
  ])
  expect(await popupText(father.id)).toBe(whole)
  const book = await bookText()
  expect(book).toContain(`德${whole}`)
  expect(book).toContain('大德长子，出嗣。吴小宝德嗣子。')

  const { id: _, ...household } = structuredClone(db(households).get(1)!)
  const { projectId, clanId } = small
  const familyId = db(households).add({ ...household, projectId, clanId, createUserId: 2 }).id
  const addPerson = (fields: Partial<Member>) =>
    db(persons).add({
      clanId: 0,
      familyId,
      generation: 2,
      isMain: 0,
      remarkText: '',
      ...someone,
      ...nobody,
      ...fields,
    })
  settle(addPerson, addPerson({ name: '祖' }).id)
  const groups = (await api.clanCollect.member.list(familyId)).data!
  const entries = groups.flatMap(({ list }) => list!)
  expect(entries.map(({ fullName }) => fullName)).toEqual(expect.arrayContaining(['林氏', '陈未名']))
  const texts = entries.map(({ showText }) => showText)
  expect(texts).toEqual(expect.arrayContaining([`祖三子，${life}`, `于大山次女。${children}`]))
})

test('a text that brings its own word needs none in front; a place that has the sign of one does', async () => {
  const cases: [keyof Member, string[], string, string[]][] = [
    [
      'grave',
      [
        '与夫合葬凤凰山',
        '與夫同穴',
        '合葬祖茔',
        '火葬',
        '归葬后山',
        '墓在凤凰山',
        '坟山在石家冲',
        '坟地位于村东',
        '骨灰撒入赣江',
        '位于后龙山',
        '夫妇合墓',
      ],
      '葬',
      ['墓塘山', '坟前村', '乱葬岗', '厝后山', '凤凰山公墓', '于都县城南', '凤凰山，与夫合葬', '骨灰堂'],
    ],
    [
      'realName',
      ['乳名兰妹', '学名志远', '派名守信', '曾用名阿兰', '讳文光', '号文山'],
      '又名',
      ['兰妹', '名扬', '小名'],
    ],
    [
      'habitationDetail',
      ['定居南昌', '现定居南昌', '居住在南昌', '在南昌工作', '随子居南昌', '迁往南昌', '外迁江西'],
      '现居',
      ['仙居县', '迁安市', '随州市', '新居村'],
    ],
    [
      'hometown',
      ['祖籍永丰', '吉安人', '原籍吉安', '世居永丰', '先世居固始', '由江西迁来', '江西迁来'],
      '祖居',
      ['永丰', '自贡', '安居镇'],
    ],
    ['birthPlace', ['生于永丰', '在永丰出生'], '出生地', ['永丰']],
  ]
  for (const [key, whole, word, bare] of cases) {
    const { id } = addMember({ status: key === 'grave' ? 1 : 0, fatherId: small.ids['祖']! })
    db(lineages).get(small.clanId)!.settings.realNameKey = '又名'
    const told = async (text: string) => {
      Object.assign(db(members).get(id)!, { [key]: text })
      return (await lineageText(id))[0]
    }
    for (const text of whole) expect(await told(text)).toBe(`${text}。`)
    for (const text of bare) expect(await told(text)).toBe(`${word}${text}。`)
  }
})

test('dates that nobody knows, and ages of children, are told as genealogies tell them', async () => {
  const date = (value: string) => ({ type: 0, value }) as never
  const dates = { birthData: date('清末'), deathData: date('失考') }
  const told = async (fields: Partial<Member>) =>
    (await lineageText(addMember({ status: 1, ...fields }).id))[0]
  expect(await told(dates)).toBe('生于清末，卒失考。')
  expect(await told({ lifeTime: 3 })).toBe('年仅3岁。')
})

test.each([
  ['李长根', '次女', '李长根次女。'],
  ['李长根之女', '之女', '李长根之女。'],
  ['李长根次女', '之女', '李长根次女。'],
])('a wife whose father is %s, and rank %s, is %s', async (fatherName, rankingText, text) => {
  const husbandId = small.ids['庚']!
  addMember({ firstName: '李', sex: '女', isWife: 1, husbandId, relation: '配', fatherName, rankingText })
  expect((await lineageText(husbandId))[1]).toBe(text)
})

test('brothers stand together where not all name the only wife, and with their mothers where there are two', async () => {
  const fatherId = small.ids['庚']!
  const marry = (firstName: string) =>
    addMember({ firstName, name: '氏', sex: '女', isWife: 1, husbandId: fatherId, relation: '配' }).id
  const motherId = marry('林')
  addMember({ name: '辛', fatherId })
  addMember({ name: '壬', fatherId, motherId, ranking: 2 })
  expect(await lineageText(fatherId)).toEqual(['生子陈辛、陈壬', ''])
  marry('王')
  expect(await lineageText(fatherId)).toEqual(['生子陈辛', '生子陈壬', ''])
})

test('who has no relation to the father above is no child of his, nor asked for him', async () => {
  const fatherId = small.ids['祖']!
  const { id } = addMember({ name: '壬', fatherId, relation: '无', ranking: 4, rankingText: '三子' })
  expect((await lineageText(fatherId))[0]).toBe('生子陈甲、陈乙，生女陈丙')
  expect(await popupText(fatherId)).toBe('生子甲、乙，生女丙。')
  expect(await bookText()).toContain('祖生子甲、乙，生女丙。')
  expect(await bookText(1)).not.toContain('三房')
  expect((await api.clanMember.find(small, '壬')).data!.list).toMatchObject([{ id, fatherName: '' }])
  const tree = new Tree(db(members).where(({ clanId }) => clanId === small.clanId))
  expect(questionsFor(tree, [tree.get(id)!])).toEqual([])
})

test('the book marks the branches that the tree knows, also where the first ancestor had one son', async () => {
  db(members).remove(row => row === small.member('乙'))
  for (let i = 2; i < 22; i++) addMember({ name: `第${i}`, fatherId: small.ids['甲']!, ranking: i })
  const houses = [...new Set((await bookText(1)).match(/[长二三四五六七八九十一]+房/g))]
  expect([houses.length, houses[0], houses[1], houses[20]]).toEqual([21, '长房', '二房', '二十一房'])
  // A founder keeps his branches where nobody knows how he comes from the ancestor.
  for (const relation of ['生', '无']) {
    small.member('甲').relation = relation
    const { data } = await user.userAndMemberDetails(small.projectId, null, small.member('第21').id)
    expect(data!.member!.houseName).toBe('二十一房')
  }
})

test('a son who died as a child heads a branch for his heirs alone', async () => {
  Object.assign(small.member('乙'), { status: 1, lifeTime: 3 })
  const houseOf = async (name: string) =>
    (await user.userAndMemberDetails(small.projectId, null, small.member(name).id)).data!.member!.houseName
  expect([await houseOf('甲'), await houseOf('乙')]).toEqual([undefined, undefined])
  addMember({ name: '继', fatherId: small.ids['乙']!, relation: '承嗣' })
  expect([await houseOf('甲'), await houseOf('乙')]).toEqual(['长房', '二房'])
})

test('a daughter stays when she marries, and a son goes; a marriage that ended is told once', async () => {
  const add = (fields: Partial<Member>) =>
    addMember({ fatherId: small.ids['祖']!, relation: '赘', ...fields })
  const texts = [{}, { sex: '女' }, { sex: '女', married: 2 }] as const
  const told = await Promise.all(texts.map(fields => lineageText(add(fields).id)))
  expect(told).toEqual([['入赘。'], ['招赘。'], ['招赘。']])
  const former = { firstName: '林', name: '芳', sex: '女', isWife: 1, relation: '离异', married: 3 } as const
  const { id } = add({ relation: '生', married: 3 })
  addMember({ ...former, husbandId: id })
  expect(await popupText(id)).toMatch(/长子，离婚。离异林芳。$/)
})

test('a note that says more takes the place of how somebody belongs to the family, but not one about others', async () => {
  const told = async (relation: string, remark: string) =>
    (await lineageText(addMember({ fatherId: small.ids['祖']!, relation, remark }).id))[0]
  expect(await told('出嗣', '出嗣叔父文远')).toBe('出嗣叔父文远。')
  expect(await told('养', '收养孤儿三人')).toBe('收养。收养孤儿三人。')
})

test('a lineage writes all it tells in the script that it has chosen, or names alone; surnames keep their own form', async () => {
  const { settings } = db(lineages).get(small.clanId)!
  const { id } = addMember({
    name: '后发',
    fatherId: small.ids['祖']!,
    firstName: '范',
    introduction: '葬于祠后。',
  })
  Object.assign(settings, { languageConvert: 1, languageConvertTarget: 2 })
  expect(await lineageText(id)).toEqual(['葬于祠后。'])
  expect(await bookText()).toMatch(/范後發祖长子。葬于祠后。/)
  settings.languageConvertTarget = 1
  expect(await lineageText(id)).toEqual(['葬於祠後。'])
  expect(await bookText()).toMatch(/目　錄.*陳祖派下.*范後發祖長子。葬於祠後。/)
})

test('how people belong to each other is written in the lineage’s script, too', async () => {
  Object.assign(db(lineages).get(small.clanId)!.settings, { languageConvert: 1, languageConvertTarget: 1 })
  const { id } = addMember({ name: '芳', sex: '女', fatherId: small.ids['祖']!, rankingText: '长女' })
  addMember({ firstName: '萧', name: '国栋', isWife: 1, husbandId: id, relation: '适' })
  addMember({ name: '抱', fatherId: id, relation: '抚' })
  const query = { type: 0, index: null, memberId: id }
  const { data } = await small
    .client()
    .post<ApiReply<LineageTextWindow>>('/clan-member/v3/preview/list', query)
  const entry = data!.list!.find(one => one.id === id)!
  expect([entry.rankingText, entry.wife![0]!.relation, await lineageText(id)]).toEqual([
    '長女',
    '適',
    ['撫子陳抱', ''],
  ])
  expect(await bookText()).toContain('芳祖長女。適蕭國棟。撫子抱')
  expect(await bookText(1)).toContain('撫子')
})

test('spouses of whom only the surname is known are called by it, in the text, the book and the forms', async () => {
  const husband = addMember({ name: '德明', fatherId: small.ids['祖']! })
  const wife = { husbandId: husband.id, sex: '女', isWife: 1, relation: '配' } as const
  for (const firstName of ['刘', '司马', '周氏', '氏', '张晓雯', 'Dupont']) addMember({ ...wife, firstName })
  expect(await popupText(husband.id)).toMatch(/配刘氏。配司马氏。配周氏。配氏。配张晓雯。配Dupont/)
  expect(await bookText()).toContain('配刘氏。配司马氏。配周氏。配氏。配张晓雯。')
  const child = addMember({ name: '子', fatherId: husband.id })
  const { motherList } = (await api.clanMember.editData(child.id)).data!
  expect(motherList?.map(({ value }) => value).slice(1, 4)).toEqual([
    '陈德明&刘氏',
    '陈德明&司马氏',
    '陈德明&周氏',
  ])
})

test('an unnamed child is called alike in the text and in the book, and never lost while it lives', async () => {
  const father = addMember({ name: '德明', fatherId: small.ids['祖']! })
  for (const child of [
    { status: 1 },
    { sex: '女', status: 1 },
    { status: 0 },
    { sex: '女', name: '氏' },
    { sex: '女', firstName: '陈氏' },
    { sex: '女', firstName: '李' },
    { firstName: '王小宝' },
  ] as const)
    addMember({ name: '', ...child, fatherId: father.id })
  expect((await lineageText(father.id))[0]).toBe('生子陈失名、陈未名、王小宝，生女陈失名、陈氏、陈氏、李未名')
  expect(await bookText()).toContain('生子失名、未名、王小宝，生女失名、陈氏、陈氏、李未名。')
  const { data } = await api.clanMember.find(small, '未名')
  expect(data!.list!.map(({ fullName, fatherName }) => fatherName + fullName)).toEqual([
    '陈德明陈未名',
    '陈德明李未名',
  ])
})

test('only a name in letters has a gap, and none where an older record has cut its first word', () => {
  const names = [
    ['Tan', 'Wei Ming'],
    ['Tan', 'wei ming'],
    ['T', 'an Wei Ming'],
    ['陈', 'Christopher'],
    ['林', '氏'],
  ] as const
  expect(names.map(([surname, given]) => wholeName(surname, given))).toEqual([
    'Tan Wei Ming',
    'Tan wei ming',
    'Tan Wei Ming',
    '陈Christopher',
    '林氏',
  ])
})
