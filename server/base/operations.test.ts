import { expect, test } from 'vitest'
import { limitedText, needShortTexts } from './operations'

test('a text keeps as many signs as its form takes, each emoji and rare character whole', () => {
  expect(limitedText(' 福泽子孙🙏🙏𠮷🙏 ', 7)).toBe('福泽子孙🙏🙏𠮷')
  expect(limitedText('族🙏🙏🙏🙏🙏', 3)).toBe('族🙏🙏')
  expect(() => needShortTexts(['𠮷'.repeat(100)])).not.toThrow()
  expect(() => needShortTexts(['𠮷'.repeat(101)])).toThrow('最多100个字')
})
