import { expect, test, vi } from 'vitest'
import { $prompt } from './prompt'
import { accepted, bareList, dataOf, dataOr, listOf, messageOf, withLists } from './reply'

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

test('an empty list may be left out, but no refusal is one', () => {
  for (const data of [null, undefined, []]) {
    const reply = { msg: 1, data } as const
    expect([listOf(reply), listOf(bareList(data)), dataOr(reply, [1])]).toEqual([[], [], []])
    expect(withLists({ id: 1, children: data }, 'children')).toEqual({ id: 1, children: [] })
  }
  expect(() => listOf({ msg: 0, msbox: '维护中' })).toThrow('维护中')
})

test('a page goes on without a part that was refused, and its user knows why', () => {
  const toast = vi.spyOn($prompt, 'toast').mockImplementation(() => {})
  expect(dataOr({ msg: 1, data: [1] }, [])).toEqual([1])
  expect(toast).not.toHaveBeenCalled()
  expect(dataOr({ msg: 0, msbox: '维护中' }, [])).toEqual([])
  expect(toast).toHaveBeenCalledWith('维护中')
})
