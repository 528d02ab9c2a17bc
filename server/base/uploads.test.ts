import { expect, test } from 'vitest'
import { sentFile } from './uploads'

const HERE = 'https://qarvel.test'
const ELSEWHERE = 'https://elsewhere.test/1.png'

test.each([
  ['/uploads/1.png', '/uploads/1.png'],
  [`${HERE}/images/app2/1.png`, '/images/app2/1.png'],
  ['', ''],
  [undefined, ''],
  [ELSEWHERE, ELSEWHERE, [ELSEWHERE]],
])('the picture %s is kept as "%s"', (sent, kept, known: string[] = []) => {
  expect(sentFile({ origin: HERE }, sent, known)).toBe(kept)
})

test.each([
  ELSEWHERE,
  '//elsewhere.test/uploads/1.png',
  `${HERE}.elsewhere.test/uploads/1.png`,
  'data:image/svg+xml,<svg/>',
  '/app/api/content/del/1',
  '/uploads/../app/api/content/del/1',
  '/uploads/%2e./app/api/content/del/1',
  '/uploads/1.png); position: fixed',
])('the picture %s is refused', sent => {
  expect(() => sentFile({ origin: HERE }, sent, ['/uploads/1.png'])).toThrow('图片地址无效')
})
