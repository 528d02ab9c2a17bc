import type { ChildMention } from '@/types/member'

/** A piece of the sentence; a child's name carries the child's id and is a link. */
export interface SentencePart {
  text: string
  id?: number
}

/** Children by how they came to the family, in the order in which they are named. Any other word means a born child. */
const kinds = ['生', '嗣', '祧', '抚', '撫']

const kindOf = ({ value = '' }: ChildMention) => (kinds.includes(value) ? value : '生')

function childrenOf(children: ChildMention[], suffix: '子' | '女'): SentencePart[] {
  const groups = kinds
    .map(kind => ({ word: kind + suffix, list: children.filter(child => kindOf(child) === kind) }))
    .filter(({ list }) => list.length)
  return groups.flatMap(({ word, list }, i) => [
    { text: (i ? '，' : '') + word },
    ...list.flatMap(({ id, name }, j) => [...(j ? [{ text: '、' }] : []), { text: name, id }]),
  ])
}

/** Ends a paragraph of the lineage text: somebody's life, then the sons, then the daughters. */
export function childrenSentence(
  lifeTimeText: string | null | undefined,
  boy: ChildMention[] | null | undefined,
  girl: ChildMention[] | null | undefined,
): SentencePart[] {
  return [
    lifeTimeText ? [{ text: lifeTimeText }] : [],
    childrenOf(boy ?? [], '子'),
    childrenOf(girl ?? [], '女'),
  ]
    .filter(part => part.length)
    .flatMap((part, i, parts) =>
      // A life may end with a whole sentence, also a quoted one.
      i && !/[。！？][”’」』）]*$/.test(parts[i - 1]!.at(-1)!.text) ? [{ text: '，' }, ...part] : part,
    )
}
