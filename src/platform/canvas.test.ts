import { expect, test } from 'vitest'
import { linesOf } from './canvas'

test('a text is cut where its lines end, and never within an emoji', () => {
  const pen = { measureText: (text: string) => ({ width: [...text].length }) as TextMetrics }
  expect(linesOf(pen, '谢谢合作\n回家', 3)).toEqual(['谢谢合', '作', '回家'])
  expect(linesOf(pen, '谢谢合作🙏🙏🙏', 3, 2)).toEqual(['谢谢合', '作🙏...'])
})
