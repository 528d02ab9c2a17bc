import { expect, test } from 'vitest'
import { limitedText, needShortTexts, valuesOf } from './operations'

test('a long list in place of an id is read once, however many rows ask for it', () => {
  let reads = 0
  const part = { toString: () => String(++reads) }
  const input: Record<string, unknown> = { id: [part] }
  const { int } = valuesOf(input)
  expect([int('id'), int('id')]).toEqual([1, 1])
  input.id = 7
  expect(int('id')).toBe(7)
})

test('a text keeps as many signs as its form takes, each emoji and rare character whole', () => {
  expect(limitedText(' 福泽子孙🙏🙏𠮷🙏 ', 7)).toBe('福泽子孙🙏🙏𠮷')
  expect(limitedText('族🙏🙏🙏🙏🙏', 3)).toBe('族🙏🙏')
  expect(() => needShortTexts(['𠮷'.repeat(100)])).not.toThrow()
  expect(() => needShortTexts(['𠮷'.repeat(101)])).toThrow('最多100个字')
})
