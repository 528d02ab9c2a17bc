/*
 * Only plain positive digits become an id; everything else, even a number too long, gives 0.
 */
import { expect, test } from 'vitest'
import { queryId } from './query'

test.each([
  ['12', 12],
  ['999999999999999', 999999999999999],
  [undefined, 0],
  ['', 0],
  ['0', 0],
  ['-3', 0],
  ['1.5', 0],
  ['1e3', 0],
  [' 7', 0],
  ['7&x=1', 0],
  ['undefined', 0],
  ['12345678901234567', 0],
])('%j is %d', (text, id) => expect(queryId(text)).toBe(id))
