import { expect, test } from 'vitest'
import { api } from '@/api'
import { signInSample, useLocalServer } from '../../../tests/local'
import { testAgain } from './forms'
import { animalPicture, gridColumn, gridRows, hexagramText, soundText } from './report'

const server = useLocalServer()

const test1990 = async (familyName: string, name: string) => {
  const form = testAgain({ familyName, name, sex: '女性', cityId: 350602 }, [1990, 5, 3, 8, 0, 0])
  const reply = await api.named.postTestName({ ...form, isFromRecord: false })
  if (reply.msg !== 1) throw new Error(reply.msbox)
  return reply.data
}

test('a name is told in whole sentences, and its grids in rows by its length', async () => {
  signInSample(server)
  const result = await test1990('陈', '雅涵')
  expect(result.baziDetails.bazi).toEqual(['庚午', '庚辰', '戊辰', '丙辰'])
  expect(soundText(result)).toBe('陈雅涵读音是 chén yǎ hán，声调为：2-3-2，音律自然，读音流畅，适合起名。')
  expect(hexagramText(result)).toMatch(
    /^陈雅涵的姓名本卦为周易卦象.+卦（.{3,4}），体卦..，用卦..，体卦.+用卦。$/,
  )
  expect(gridColumn(result)).toEqual([
    '1',
    '陈 16',
    expect.stringMatching(/^雅 /),
    expect.stringMatching(/^涵 /),
  ])
  expect(gridRows(result)).toHaveLength(5)
  expect(animalPicture(result.baziDetails.shengxiao.shengxiao)).toMatch(/img_ma/)
  expect(gridColumn(await test1990('欧阳', '雅')).at(-1)).toBe('1')
  expect(gridColumn(await test1990('陈', '雅'))).toHaveLength(4)
})
