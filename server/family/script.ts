import { createRequire } from 'node:module'
import type { ClanSettings } from '@/types/clan'

type Write = (text: string) => string
const TRADITIONAL = 1
const NAMES_ONLY = 2

const dictionaries = {
  1: { file: 'opencc-js/cn2t', way: { from: 'cn', to: 't' } },
  2: { file: 'opencc-js/t2cn', way: { from: 't', to: 'cn' } },
} as const

const loaded = new Map<number, Write>()

/** The dictionaries are large, and few lineages ask for them. */
function converter(to: keyof typeof dictionaries): Write {
  if (!loaded.has(to)) {
    const { file, way } = dictionaries[to]
    const { Converter } = createRequire(import.meta.url)(file) as { Converter: (way: object) => Write }
    loaded.set(to, Converter(way))
  }
  return loaded.get(to)!
}

/** Surnames that were always written so, though as words these signs have another traditional form. */
const OLD_SURNAMES = '于余范涂郁岳游朴云干党种后丑斗里适咸占采秘'
const oldSurname = new RegExp(`([${OLD_SURNAMES}])(?=氏|..?派下)`)

/** What these signs mean in given names, where the dictionary takes them for other words: 里 as in 万里, 采 as in 文采. */
const OLD_GIVEN = new Map([...'于采征丑斗里咸郁岳占游'].map(sign => [sign, sign]))
  .set('冲', '沖')
  .set('艳', '艷')

const asIs: Write = text => text

/** How a lineage writes its texts, surnames and given names: as they were entered, or in the script that it has chosen. */
export function scriptOf({
  languageConvert,
  languageConvertTarget,
}: Pick<ClanSettings, 'languageConvert' | 'languageConvertTarget'>) {
  if (languageConvert !== 1 && languageConvert !== 2)
    return { text: asIs, surname: asIs, given: asIs, fullName: asIs }
  const convert = converter(languageConvert)
  const isOld = (text: string) => languageConvert === TRADITIONAL && OLD_SURNAMES.includes(text)
  const surname = (text: string) => (isOld(text) ? text : convert(text))
  const given = (text: string) => {
    if (languageConvert !== TRADITIONAL) return convert(text)
    const signs = [...text]
    return [...convert(text)].map((sign, i) => OLD_GIVEN.get(signs[i]!) ?? sign).join('')
  }
  return {
    text:
      languageConvertTarget === NAMES_ONLY
        ? asIs
        : (text: string) =>
            text
              .split(oldSurname)
              .map((part, i) => (i % 2 ? part : convert(part)))
              .join(''),
    surname,
    given,
    /** For a whole name whose surname does not stand apart. */
    fullName: (text: string) => surname(text.slice(0, 1)) + given(text.slice(1)),
  }
}

/** As old prints write texts and names, and as the strokes of a name are counted. */
export const oldScript = () => scriptOf({ languageConvert: TRADITIONAL, languageConvertTarget: 1 })
