import { expect, test } from 'vitest'
import type { GenerationMember } from '@/types/member'
import type { AppConfig } from '@/types/project'
import { turn } from './access-options'
import { joinPages } from './generations'

const group = (groupName: string, ...ids: number[]) => ({
  groupName,
  list: ids.map(id => ({ id }) as GenerationMember),
})

test('a generation that goes on in the next page stays one; equal names within a page stay apart', () => {
  const joined = joinPages([[group('一', 1), group('二', 2)], [group('二', 3), group('二', 4)], []])
  expect(joined.map(({ groupName, list }) => [groupName, ...list!.map(({ id }) => id)])).toEqual([
    ['一', 1],
    ['二', 2, 3],
    ['二', 4],
  ])
})

test('a way into the family takes along that it makes members, and comes back without', () => {
  const config = { isPassword: 1, isAutoJoinForPassword: 1, isScan: 1 } as AppConfig
  turn(config, 'isPassword', false)
  turn(config, 'isPassword', true)
  expect(config).toEqual({ isPassword: 1, isAutoJoinForPassword: 0, isScan: 1 })
})
