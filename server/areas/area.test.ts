import { beforeAll, expect, test } from 'vitest'
import area from '@/api/area'
import data from '@/api/data'
import type { Id } from '@/types/common'
import { signInSample, useLocalServer } from '../../tests/local'

const server = useLocalServer()
beforeAll(() => void signInSample(server))

test('regions are found level by level', async () => {
  let parent: Id = 0
  for (const [level, name] of ['福建省', '漳州市', '龙海区', '石桥镇', '溪头村'].entries()) {
    const { data: regions } = await area.list(level, parent)
    const region = regions?.find(({ label }) => label === name)
    expect(region, name).toBeDefined()
    parent = region!.value
  }
  expect((await area.list(1, 110000)).data).toEqual([{ value: 110100, label: '北京市' }])
})

test.each([
  [24.45, 118.08, '漳州市'],
  [31.3, 120.6, '上海市'],
])('the place at %f, %f lies in or near %s', async (latitude, longitude, city) => {
  expect((await data.address(latitude, longitude)).data).toMatchObject({ city })
})
