import { areaList } from '@vant/area-data'
import { Solar } from 'lunar-typescript'
import { expect, test } from 'vitest'
import { api } from '@/api'
import type { NameTestForm, NamingForm } from '@/types/named'
import { data, signInSample, useLocalServer } from '../../tests/local'

import { destinyOf } from './birth'
import { hasRadical } from './characters'
import { longitudeOf } from './longitudes'
import { inquiries } from './records'

const server = useLocalServer()
signInSample(server)

const BEIJING = 110101
const URUMQI = 650102
const SHANGHAI = 310101
const form: NameTestForm = {
  familyName: '陈',
  name: '思语',
  calendarType: 0,
  year: 2020,
  month: 5,
  day: 3,
  hour: 7,
  minute: 0,
  second: 0,
  city: BEIJING,
  sex: 1,
}
const report = (changes: Partial<NameTestForm>) => data(api.named.postTestName({ ...form, ...changes }))

test.each([
  ['辰时 in Beijing', 7, BEIJING, [3, 7], '庚子 庚辰 丙午 壬辰'],
  ['巳时 in Urumqi, two hours behind', 9, URUMQI, [3, 7], '庚子 庚辰 丙午 壬辰'],
  ['丑时 in Urumqi, late on the day before', 1, URUMQI, [2, 23], '庚子 庚辰 乙巳 戊子'],
  ['子时, which stays on its day also in the east', 23, SHANGHAI, [3, 23], '庚子 庚辰 丙午 庚子'],
])('a name is judged by the sun of its place: %s', async (_, hour, city, [day, sun], bazi) => {
  const { baziDetails } = await report({ hour, city })
  expect(baziDetails.trueSolarDate).toEqual([2020, 5, day, sun])
  expect(baziDetails.bazi.join(' ')).toBe(bazi)
})

test('of an unknown hour nothing is made up', async () => {
  const { baziDetails } = await report({ hour: 0, city: URUMQI })
  expect(baziDetails.trueSolarDate).toEqual([2020, 5, 3, '未知'])
  expect(baziDetails.trueLunarDate.at(-1)).toBe('未知')
  expect(baziDetails.bazi).toEqual(['庚子', '庚辰', '丙午'])
  expect(baziDetails.wuxing.join('')).toBe('金水金土火火')
})

test('every place knows how far east it lies', () => {
  for (const district of Object.keys(areaList.county_list))
    expect(longitudeOf(Number(district)), district).not.toBe(undefined)
})

test.each([
  ['周', '志', [8, 7]],
  ['范', '里', [11, 7]],
  ['后', '云', [6, 12]],
  ['种', '种', [9, 14]],
  ['诸葛', '松', [16, 15, 8]],
  ['陈', '泽远', [16, 17, 17]],
  ['王', '文采', [4, 4, 8]],
])('the strokes of %s%s are those of the same words in old prints', async (familyName, name, strokes) => {
  expect((await report({ familyName, name })).fullNameStrokes).toEqual(strokes)
})

test('surnames are read as surnames, and given names as they are elsewhere', async () => {
  const readings = async (familyName: string, name: string) =>
    (await report({ familyName, name })).fullNamePinyin.join(' ')
  expect(await readings('单', '思语')).toBe('shàn sī yǔ')
  expect(await readings('陈', '单')).toBe('chén dān')
  expect(await readings('尉迟', '恭')).toBe('yù chí gōng')
  expect(await readings('万俟', '华')).toBe('mò qí huá')
  expect(await readings('单于', '淏')).toBe('chán yú hào')
  expect(await readings('王', '少嫄')).toBe('wáng shào yuán')
  const surnames = [...'曾贾解任查仇区翟华陆']
  const said = await Promise.all(surnames.map(async one => (await readings(one, '明')).split(' ')[0]))
  expect(said.join(' ')).toBe('zēng jiǎ xiè rén zhā qiú ōu zhái huà lù')
})

test('names for sale and their scores keep to what the reports say', async () => {
  const birth = { ...form, year: 2026, name: '' }
  // The year of the horse dislikes 氵 and 心, also as 水 and 忄.
  const disliked = /[心思慧志恒涵清淑浩泽涛溪沐源泉永]/
  const wish = { isSingleCharacter: false, isDesignated: false, designatedName: '', ignore: [] }
  for (const [familyName, sex] of [
    ['沈', 1],
    ['欧阳', 0],
    ['丁', 1],
  ] as const) {
    const { recordId } = await data(api.named.postCalcName({ ...birth, ...wish, familyName, sex }))
    const naming = server.db(inquiries).get(recordId)!
    naming.isUnlocked = true
    const { name: names } = await data(api.named.getCalcNameDetails(recordId))
    expect(names!.map(({ name }) => name).join('')).not.toMatch(disliked)
    for (const { name, score } of names!) {
      const { details } = await report({ ...birth, familyName, sex, name })
      expect(details.score).toEqual(score)
      expect(details.tone.level + details.wuge.zonggeJixiong).not.toMatch(/差|凶/)
    }

    // A naming of last year's app, with a name that it rated too high.
    naming.names![0]!.name = '心涵'
    const [old] = (await data(api.named.getCalcNameDetails(recordId))).name!
    const { score } = (await report({ ...birth, familyName, sex, name: '心涵' })).details
    expect(old).toMatchObject({ name: '心涵', score })
    expect(score!.radical).toBeLessThan(names![0]!.score.radical - 30)
  }
  // Whatever the parents chose themselves stays.
  const own = { ...wish, isDesignated: true, designatedName: '心' }
  const { name: chosen } = await data(api.named.postCalcName({ ...birth, ...own, familyName: '沈' }))
  expect(chosen!.slice(0, 3).map(({ name }) => name[0])).toEqual(['心', '心', '心'])
})

test('the signs of every radical that an animal dislikes are known', () => {
  for (let year = 2020; year < 2032; year++)
    for (const radical of destinyOf(Solar.fromYmd(year, 5, 3), BEIJING).shengxiao.radicalJi)
      expect(hasRadical(radical, [radical]), radical).toBe(true)
})

test('names for sale bring luck, and stay as they were when they are paid', async () => {
  const { name: _, ...birth } = form
  const wish = { isSingleCharacter: false, isDesignated: false, designatedName: '', ignore: [] }
  const propose = (changes: Partial<NamingForm>) => api.named.postCalcName({ ...birth, ...wish, ...changes })

  for (const changes of [{}, { isSingleCharacter: true }, { isDesignated: true, designatedName: '一' }]) {
    const { name } = await data(propose(changes))
    expect(name).toHaveLength(12)
    for (const { sancai } of name!) expect(sancai!.jixiong).toMatch(/吉/)
  }
  expect(await propose({ isDesignated: true, designatedName: '陈' })).toMatchObject({ msg: 0 })

  const { recordId } = await data(propose({}))
  const naming = server.db(inquiries).get(recordId)!
  naming.isUnlocked = true
  naming.names!.splice(1)
  expect((await data(api.named.getCalcNameDetails(recordId))).name).toEqual(naming.names)
})
