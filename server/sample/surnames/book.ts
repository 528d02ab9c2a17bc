/** The picture of somebody, in the dress of their time. */
export type Look =
  | 'lord'
  | 'sage'
  | 'scholar'
  | 'emperor'
  | 'official'
  | 'gentleman'
  | 'lady'
  | 'poetess'
  | 'mandarin'
  | 'townsman'
  | 'teacher'
  | 'merchant'
  | 'modern'

/** The subject of an article, as the app numbers it. */
export const kind = {
  origins: 3,
  branches: 4,
  halls: 5,
  temples: 6,
  rules: 7,
  rulers: 8,
  generals: 9,
  laureates: 10,
  writers: 11,
} as const
export type Kind = (typeof kind)[keyof typeof kind]

/** The times that people are filed under, the earliest first. Some writers stand under what they wrote instead. */
export const times = '春秋 战国 西汉 东汉 三国 东晋 南朝 隋 唐 北宋 南宋 元 明 明末清初 清 近代 现代'.split(
  ' ',
)

/** Paragraphs stand on lines of their own; one that begins with 【a heading】 begins a section. */
type Text = string

/**
 * The group "字辈" of the rules has a page of its own, and so has "家风". The picture is drawn from a few words: the places
 * of a journey, a plaque, a saying for a seal, the names of generations, or a temple's name, building and surroundings. It
 * may also be any other by its whole path.
 */
export type Article = [kind: Kind, group: string, title: string, text: Text, picture?: string]
/** The portrait's number gives the age, where it matters: 2 is young, 4 old. */
export type Famous = [
  kind: Kind,
  time: string,
  name: string,
  look: Look,
  tag: string,
  text: Text,
  portrait?: number,
]

/**
 * A family through its generations. Each line is a person, two spaces further in than the father: the whole name, then the life.
 * "*" marks a woman of the family, "+" somebody who married the person above. People with a look after "@" float above the
 * surname's emblem.
 */
export interface Pedigree {
  title: string
  description: string
  tree: string
}

/** Everything told of a surname. Articles and people are known by their place here: new ones go to the end. */
export interface SurnameBook {
  name: string
  introduction: string
  totem: Text
  /** The portrait is one of a dozen lords, which differ in age and hat: no two founders share one. */
  founder: { name: string; portrait: number; summary: string; text: Text }
  articles: Article[]
  people: Famous[]
  /** Surnames with pedigrees have an explorer. They are kept in a lineage of this family, which is made when nobody has. */
  family?: { name: string; hall: string; region: [province: string, city: string, district: string] }
  pedigrees?: Pedigree[]
}
