import { expect, test } from 'vitest'
import { accepted, dataOf, messageOf } from './reply'

test.each([
  [{ msg: 1, data: null }, true, ''],
  [{ msg: 1, msbox: '已保存' }, true, '已保存'],
  [{ msg: 0, msbox: '手机号错误' }, false, '手机号错误'],
  [{ msg: -1, msbox: '' }, false, '操作失败，请重试'],
  [{ id: 1, token: 't' }, true, ''],
  [[], true, ''],
  [0, true, ''],
  ['确认修改？', true, ''],
  [true, true, ''],
  [false, false, '操作失败，请重试'],
  [null, false, '操作失败，请重试'],
  [undefined, false, '操作失败，请重试'],
  ['', false, '操作失败，请重试'],
])('%j', (reply, ok, text) => {
  expect(accepted(reply)).toBe(ok)
  expect(messageOf(reply)).toBe(text)
})

test('an operation that answers nothing has done its work, one that answers false has not', () => {
  expect([null, undefined, '', 0, []].map(dataOf)).toEqual([null, undefined, '', 0, []])
  expect(() => dataOf(false)).toThrow('操作失败，请重试')
})
