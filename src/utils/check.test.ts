import { expect, test } from 'vitest'
import { plainPhone } from './check'

test.each([
  ['+86 138 0000 0001', '13800000001'],
  ['138-0000-0001 ', '13800000001'],
  // Copied from a phone's contacts, such a number is wrapped in signs that nobody sees.
  ['\u202D13800000001\u202C', '13800000001'],
  // A keyboard for Chinese types wide digits.
  ['１３８０００００００１', '13800000001'],
  ['（＋８６）138 0000 0001', '13800000001'],
  ['0086 13800000001', '13800000001'],
  ['86 138 0000 0001', '13800000001'],
  ['0596-8600000', '05968600000'],
  ['8613', '8613'],
  ['+8', '+8'],
  ['', ''],
])('a phone number that was typed as "%s" is %s', (typed, phone) => {
  expect(plainPhone(typed)).toBe(phone)
})
