/*
 * Checks which buttons waysInto offers and how wide they are, each written as its label, its width
 * and a mark when outlined.
 */
import { expect, test } from 'vitest'
import type { FamilyDetails } from '@/types/project'
import { waysInto } from './entry-ways'

const family = (ways: string, isCanView = false, projectTranEdit = false) => {
  // Each letter switches on one flag. Both b and r lead to the same verify button, so 'pjr' gives
  // three: 180 and 180 outlined, then 270 for the last.
  const on = (way: string) => (ways.includes(way) ? 1 : 0)
  return {
    isCanView,
    permissions: { projectTranEdit },
    appConfig: {
      isPassword: on('p'),
      isJoinRequest: on('j'),
      isVerifyByBirth: on('b'),
      isVerifyByRelative: on('r'),
    },
  } as FamilyDetails
}

// In the first row all the flags from 'pjb' are ignored, because isCanView is decided before them.
test.each([
  ['who may look enters, whatever else is open', family('pjb', true), ['进入家族 690']],
  ['who may also edit does either', family('', true, true), ['编辑信息 335 outlined', '进入家族 335']],
  ['a single way takes the whole width', family('b'), ['族员验证 690']],
  ['two ways', family('pj'), ['密码访问 180 outlined', '申请加入 490']],
  ['three ways', family('pjr'), ['密码访问 180 outlined', '申请加入 180 outlined', '族员验证 270']],
  ['a closed family offers an editor nothing', family('', false, true), []],
])('%s', (_, details, expected) => {
  const shown = waysInto(details).map(
    ({ label, width, isOutlined }) => `${label} ${width}${isOutlined ? ' outlined' : ''}`,
  )
  expect(shown).toEqual(expected)
})
