import { expect, test } from 'vitest'
import { plainName } from './forms'

test.each([
  ['晓　枫', '晓枫'],
  ['陈 晓\t枫\u200b ', '陈晓枫'],
  ['\ufeff\u202a𣎴\u2060\u3000〇\u202c\u0002', '𣎴〇'],
  ['阿卜杜拉 · 买买提', '阿卜杜拉·买买提'],
  ['Mary Ann', 'Mary Ann'],
  ['陈 Mary', '陈 Mary'],
  ['　', ''],
])('the name %j is %j', (typed, name) => expect(plainName(typed)).toBe(name))
