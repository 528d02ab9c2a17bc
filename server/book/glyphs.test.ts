// @vitest-environment node
import { expect, test } from 'vitest'
import { findBookFont } from './glyphs'

const font = findBookFont()

// Not every machine has such a font.
test.skipIf(!font).each([3000, 15_000])('a book may have %i different characters', count => {
  const characters = Array.from({ length: count }, (_, i) => String.fromCodePoint(0x4e00 + i))
  const ids = characters.flatMap(character => font!.glyph(character, false)?.id ?? [])
  // The first version of the format begins with these numbers.
  expect([...font!.subset(ids).subarray(0, 2)]).toEqual([1, 0])
})
