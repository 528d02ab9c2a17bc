import { expect, test } from 'vitest'
import { api } from '@/api'
import type { NameTestForm } from '@/types/named'
import { data, signInSample, useLocalServer } from '../../tests/local'

const server = useLocalServer()
signInSample(server)

const BEIJING = 110101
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
  ['辰时', 7, '庚子 庚辰 丙午 壬辰'],
  ['子时', 23, '庚子 庚辰 丙午 庚子'],
  ['no period, which counts as noon', 0, '庚子 庚辰 丙午 甲午'],
])('a name is judged by the picked day and its %s', async (_, hour, bazi) => {
  const { baziDetails } = await report({ hour })
  expect(baziDetails.bazi.join(' ')).toBe(bazi)
  expect(baziDetails.trueSolarDate).toEqual([2020, 5, 3, hour || 12])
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
  const surnames = [...'曾贾解任查仇区翟华陆']
  const said = await Promise.all(surnames.map(async one => (await readings(one, '明')).split(' ')[0]))
  expect(said.join(' ')).toBe('zēng jiǎ xiè rén zhā qiú ōu zhái huà lù')
})
