import { marriedList, rankingLabel, relationWords } from '@/family/member-words'
import type { Sex } from '@/types/user'
import { $utils } from '@/utils'

/** The words that the form of a household's member has beside those of the lineage's members. */

/** How a spouse stands to the member, with the two words that only households use. */
export const spouseWords = relationWords(true).flatMap(word =>
  word === '招婿' ? [word, '招配', '招夫'] : word,
)

/** 长子 and so on; past the words of the list the place is told in numerals. */
export const proposedRanking = (ranking: number, sex: Sex) =>
  rankingLabel(ranking, sex) || $utils.toChinesNum(ranking) + (sex === '女' ? '女' : '子')

/** The word for a marriage, also one that the form does not offer for that sex: a man's record may say 招赘. Unknown is empty. */
export const marriedWords = (married?: number) =>
  marriedList('女').find(({ value }) => value === married)?.label ?? ''
