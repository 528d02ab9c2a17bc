import { expect, test } from 'vitest'
import { marriedWords, proposedRanking, spouseWords } from './member-words'

test('places past the list are told in numerals, and what nobody knows is not guessed', () => {
  expect([proposedRanking(2, '女'), proposedRanking(21, '男')]).toEqual(['次女', '二十一子'])
  // A man's record may say 招赘 although his form does not offer it.
  expect([marriedWords(2), marriedWords(7), marriedWords()]).toEqual(['招赘', '', ''])
  expect(spouseWords.join()).toContain('招婿,招配,招夫,孀赘')
})
