import type { ProposedName } from '@/types/named'
import type { Destiny } from './birth'
import { BAD, reportOf } from './report'

const pools = {
  0: {
    first: '文志明建国书承思嘉景云子德立远君俊天宇昊逸世正允永元弘启维绍一',
    last: '轩宇浩然博涛峰林安杰辰哲勋毅航瑞睿翰钧成霖铭阳平恒宁晖鹏凯森泽祺源川尧岳昂凡',
  },
  1: {
    first: '雅淑秀若思嘉诗慧语书婉心清月依静欣佳美乐子安晓紫雨梓佩艺可芷沐映文采',
    last: '兰芳琳怡宁涵萱雯琪颖婷禾瑶妍溪悦然彤雪娴玉珍珊韵熙瑜璇蓉莹霏筠昕馨楠桐云',
  },
} as const

const COUNT = 12

const scoreOf = ({ details }: ReturnType<typeof reportOf>) => details.score.score

interface Wish {
  familyName: string
  sex: number
  isSingleCharacter: boolean
  /** Stands in the middle; empty for none. */
  designatedName: string
  ignore: string[]
}

/** A name as it is proposed, with the scores of its report. */
export function proposal(familyName: string, name: string, destiny: Destiny): ProposedName {
  const { characters, details } = reportOf(familyName, name, destiny)
  const { tiangeWuxing, rengeWuxing, digeWuxing, jixiong } = details.sancai
  return {
    name,
    namePinyin: characters.slice([...familyName].length).map(({ pinyin }) => pinyin),
    status: 1,
    score: details.score,
    sancai: { tiangeWuxing, rengeWuxing, digeWuxing, jixiong },
  }
}

/**
 * The names that fit best, without twins: no character stands in more than two of them, but for the designated one.
 * Names that their own report advises against are only taken where others are missing, those with a radical that the
 * year's animal dislikes last of all.
 */
export function propose(
  { familyName, sex, isSingleCharacter, designatedName, ignore }: Wish,
  destiny: Destiny,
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
    .map(name => ({ name, ...reportOf(familyName, name, destiny) }))
    .filter(({ details }) => details.sancai.jixiong !== BAD)
    .sort((a, b) => a.disliked - b.disliked || a.doubts - b.doubts || scoreOf(b) - scoreOf(a))
  const chosen: typeof rated = []
  for (const report of rated) {
    const isTwin = [...report.name].some(
      sign => sign !== designatedName && chosen.filter(({ name }) => name.includes(sign)).length > 1,
    )
    if (!isTwin && chosen.length < COUNT) chosen.push(report)
  }
  return chosen.sort((a, b) => scoreOf(b) - scoreOf(a)).map(({ name }) => proposal(familyName, name, destiny))
}
