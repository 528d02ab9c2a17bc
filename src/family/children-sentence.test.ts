/*
 * Joins the parts of each sentence and compares the whole text, then checks that the children's
 * names are among the parts that carry an id.
 */
import { expect, test } from 'vitest'
import type { ChildMention } from '@/types/member'
import { childrenSentence } from './children-sentence'

/**
 * The first sign is the name and the rest the kind: `B嗣` is B, an heir by adoption, while a bare
 * `B` has no kind and counts as born.
 */
const children = (...words: string[]): ChildMention[] =>
  words.map((word, id) => ({ id, name: word.charAt(0), value: word.slice(1) }))

test.each([
  ['born sons', 'L', children('A生', 'B'), [], 'L，生子A、B'],
  ['heirs by adoption', 'L', children('A', 'B嗣', 'C嗣'), [], 'L，生子A，嗣子B、C'],
  ['sons and daughters', 'L', children('A祧'), children('D'), 'L，祧子A，生女D'],
  ['daughters alone', '', undefined, children('D养', 'E抚'), '生女D，抚女E'],
  ['in traditional signs', '', children('A撫', 'B'), [], '生子B，撫子A'],
  ['groups in their own order', 'L', children('A抚', 'B', 'C祧'), [], 'L，生子B，祧子C，抚子A'],
  ['a life of several sentences', 'L。L。', children('A'), children('B'), 'L。L。生子A，生女B'],
  ['a life that ends with a saying', '人称“善人。”', children('A'), [], '人称“善人。”生子A'],
  ['no children', 'L', [], [], 'L'],
  ['nothing at all', undefined, undefined, undefined, ''],
])('%s', (_name, life, boy, girl, sentence) => {
  const parts = childrenSentence(life, boy, girl)
  expect(parts.map(({ text }) => text).join('')).toBe(sentence)
  const named = [...(boy ?? []), ...(girl ?? [])].map(({ name }) => name)
  // The first child's id is 0, so the test is for undefined and not for a falsy id.
  expect(parts.filter(({ id }) => id !== undefined).map(({ text }) => text)).toEqual(
    expect.arrayContaining(named),
  )
})
