import type { ProposedName } from '@/types/named'
import type { Element } from './characters'
import { BAD, reportOf } from './report'

const pools = {
  0: {
    first: '文志明建国书承思嘉景云子德立远',
    last: '轩宇浩然博涛峰林安杰辰哲勋毅航',
  },
  1: {
    first: '雅淑秀若思嘉诗慧语书婉心清月依',
    last: '兰芳琳怡宁涵萱雯琪颖婷禾瑶妍溪',
  },
} as const

const COUNT = 12

interface Wish {
  familyName: string
  sex: number
  isSingleCharacter: boolean
  /** Stands in the middle; empty for none. */
  designatedName: string
  ignore: string[]
}

/** The names that fit best, without twins: no character leads more than two of them. */
export function propose(
  { familyName, sex, isSingleCharacter, designatedName, ignore }: Wish,
  lacks: Element[],
) {
  const { first, last } = pools[sex ? 1 : 0]
  const starts = isSingleCharacter ? [''] : designatedName ? [designatedName] : [...first]
  const ends = isSingleCharacter || designatedName ? last + first : last
  const names = starts
    .flatMap(start => [...ends].map(end => start + end))
    .filter(
      name =>
        new Set(name).size === name.length && ![...familyName, ...ignore].some(sign => name.includes(sign)),
    )
  const rated = names
    .map((name): ProposedName => {
      const { characters, details } = reportOf(familyName, name, lacks)
      const { tiangeWuxing, rengeWuxing, digeWuxing, jixiong } = details.sancai
      return {
        name,
        namePinyin: characters.slice([...familyName].length).map(({ pinyin }) => pinyin),
        status: 1,
        score: details.score,
        sancai: { tiangeWuxing, rengeWuxing, digeWuxing, jixiong },
      }
    })
    .filter(({ sancai }) => sancai?.jixiong !== BAD)
    .sort((a, b) => b.score.score - a.score.score)
  const used = new Map<string, number>()
  const isFresh = ({ name }: ProposedName) => {
    const sign = isSingleCharacter || designatedName ? name : name[0]!
    used.set(sign, (used.get(sign) ?? 0) + 1)
    return used.get(sign)! < 3
  }
  return rated.filter(isFresh).slice(0, COUNT)
}
