import { expect, test } from 'vitest'
import { routesOf } from './routes'

const answers = () => null

test('two operations for the same calls are named and refused, wherever they stand', () => {
  const files = {
    'areas/book.ts': { default: { 'GET /book/:id': answers, 'GET /book/list': answers } },
    'areas/book/records.ts': {},
  }
  expect(routesOf(files).map(({ names }) => names)).toEqual([[], ['id']])
  expect(() =>
    routesOf({ ...files, 'areas/shop/index.ts': { default: { 'GET /book/:bookId': answers } } }),
  ).toThrow('GET /book/:bookId is declared twice: in areas/book.ts and in areas/shop/index.ts')
})
