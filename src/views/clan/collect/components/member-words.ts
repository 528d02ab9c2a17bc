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

/** What a record says that its own sex could not choose keeps its words; what nobody knows has none. */
export const marriedWords = (married?: number) =>
  marriedList('女').find(({ value }) => value === married)?.label ?? ''
