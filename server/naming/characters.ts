import { oldScript } from '../family/script'
import { givenNameReadings, surnameReadings } from './readings'
import signsByRadical from './radicals.txt?raw'
import counts from './strokes.txt?raw'

/** The lines of a table: what its signs share, and the signs. */
function rowsOf(table: string) {
  return table
    .trim()
    .split('\n')
    .map(line => line.split(' ') as [shared: string, signs: string])
}

/**
 * The strokes of signs by the old dictionaries, from the Unicode database of Han signs. There parts of a sign count as the words
 * that they stand for: 氵 as 水, 艹 as 艸.
 */
const strokesOf = new Map(
  rowsOf(counts).flatMap(([strokes, signs]) => [...signs].map(sign => [sign, Number(strokes)] as const)),
)

/** The signs that stand below a radical in dictionaries: 涵 and 泉 below 氵. Only those that some year's animal dislikes. */
const radicals = new Map(rowsOf(signsByRadical))

/** True if a sign of a name, as it is written, belongs to one of these radicals. */
export const hasRadical = (sign: string, wanted: string[]) =>
  wanted.some(radical => radicals.get(radical)?.includes(sign))

/** A character of a name, with what the old rules count by: the strokes of its traditional form. */
export interface Character {
  text: string
  pinyin: string
  /** 1 to 4; 0 for the neutral one. */
  tone: number
  strokes: number
  element: Element
}

export type Element = (typeof elements)[number]
/** Each brings forth the next and masters the one after that. */
export const elements = ['木', '火', '土', '金', '水'] as const

/** The element of a number, by its last digit. */
export const elementOf = (number: number): Element => elements[Math.floor(((number + 9) % 10) / 2)]!

/** The relation of one element to another: 木 生 火. */
export function relation(one: Element, other: Element) {
  const steps = (elements.indexOf(other) - elements.indexOf(one) + 5) % 5
  return (['同于', '生', '克', '受制于', '受生于'] as const)[steps]!
}

/** The three talents in which an element stands between its neighbours, so that each helps the next. */
export function talentsAround(element: Element) {
  const place = elements.indexOf(element)
  return [place + 4, place, place + 1].map(i => elements[i % 5]).join('-')
}

const TONES = ['āēīōūǖ', 'áéíóúǘ', 'ǎěǐǒǔǚ', 'àèìòùǜ']

function character(text: string, form: string, pinyin: string): Character {
  const strokes = strokesOf.get(form) ?? 8
  const tone = TONES.findIndex(marks => [...marks].some(mark => pinyin.includes(mark))) + 1
  return { text, pinyin, tone, strokes, element: elementOf(strokes) }
}

const characters = (name: string, forms: string, readings: string[]) =>
  [...name].map((sign, i) => character(sign, [...forms][i]!, readings[i]!))

export const surnameOf = (name: string) => characters(name, oldScript().surname(name), surnameReadings(name))
export const givenNameOf = (name: string) =>
  characters(name, oldScript().given(name), givenNameReadings(name))
