import { createRequire } from 'node:module'
import type { ClanSettings } from '@/types/clan'
import { surnameOf } from '../base/surnames'
import words from './old-words.txt?raw'

type Write = (text: string) => string
const NAMES_ONLY = 2

/** Simplified signs; traditional ones as books have them today, such as 群 and 為; or as the old dictionaries do: 羣 and 爲. */
type Form = 'simplified' | 'printed' | 'old'

/** The scripts that a lineage can choose. */
const forms: Record<number, Form | undefined> = { 1: 'printed', 2: 'simplified' }

const loaded = new Map<Form, Write>()

/** The dictionaries are large, and few lineages ask for them. */
function converter(form: Form): Write {
  if (!loaded.has(form)) loaded.set(form, load(form))
  return loaded.get(form)!
}

function load(form: Form): Write {
  const require = createRequire(import.meta.url)
  if (form === 'simplified') {
    const { Converter } = require('opencc-js/t2cn') as typeof import('opencc-js/t2cn')
    return Converter({ from: 't', to: 'cn' })
  }
  const { ConverterFactory, Locale } = require('opencc-js/cn2t') as typeof import('opencc-js/cn2t')
  // The dictionary knows modern words. Genealogies tell of 丑 hours, 里 where people live and 余, who writes: such words, each with
  // its old form, come first.
  const dictionary = [words.trim().replaceAll('\n', '|'), ...Locale.from.cn!.flat()]
  return ConverterFactory(dictionary, ['孃 娘'], ...(form === 'printed' ? Locale.to.tw! : []))
}

/** Surnames that were always written so, though as words these signs have another traditional form. */
const OLD_SURNAMES = '于余范涂郁岳游朴云干党种后丑斗里适咸占采秘'
/** 岳 in places, names and relatives. After 湖南 or 其中 the dictionary would see a mountain: 南岳, 中岳. */
const OLD_YUE = '岳(?=[阳州池飞父母丈翁家])'
const oldSign = new RegExp(`([${OLD_SURNAMES}](?=氏|..?派下)|${OLD_YUE})`)

/** Signs that the dictionary takes for other words than given names mean: 里 as in 万里, 采 as in 文采. */
const OLD_GIVEN = new Map([...'于采征丑斗里咸郁岳占游'].map(sign => [sign, sign]))
  .set('冲', '沖')
  .set('艳', '艷')
  .set('余', '餘')
  .set('准', '準')

const asIs: Write = text => text

/** How texts, surnames and given names are written in a form. */
function writing(form: Form) {
  const convert = converter(form)
  if (form === 'simplified') return { text: convert, surname: convert, given: convert }
  return {
    text: (text: string) =>
      text
        .split(oldSign)
        .map((part, i) => (i % 2 ? part : convert(part)))
        .join(''),
    surname: (text: string) => (OLD_SURNAMES.includes(text) ? text : convert(text)),
    given: (text: string) => {
      const signs = [...text]
      return [...convert(text)].map((sign, i) => OLD_GIVEN.get(signs[i]!) ?? sign).join('')
    },
  }
}

/** Whole names whose surname does not stand apart are written like the others. */
const withFullName = <T extends Record<'surname' | 'given', Write>>(written: T) => ({
  ...written,
  fullName: (text: string) => {
    const surname = surnameOf(text)
    return written.surname(surname) + written.given(text.slice(surname.length))
  },
})

/** How a lineage writes its texts and names: as they were entered, or in the script that it has chosen. */
export function scriptOf({
  languageConvert,
  languageConvertTarget,
}: Pick<ClanSettings, 'languageConvert' | 'languageConvertTarget'>) {
  const form = forms[languageConvert]
  const written = form ? writing(form) : { text: asIs, surname: asIs, given: asIs }
  return withFullName(languageConvertTarget === NAMES_ONLY ? { ...written, text: asIs } : written)
}

/** The script of old prints, by which the strokes of a name are counted, too. */
export const oldScript = () => withFullName(writing('old'))
