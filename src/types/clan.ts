import type { SentList } from './common'

/** A lineage of a family: one tree of members. */
export interface ClanRecord {
  id: number
  name: string
  firstName: string
  ancestor: string
  hall: string
  /** Its region in one text, as lists show it. */
  address?: string
  /** The user may not change or delete it. */
  isFixed?: boolean
}

/** A lineage as its editor loads and saves it, whole. */
export interface ClanForm extends Omit<ClanRecord, 'id' | 'address' | 'isFixed'> {
  /** Missing for a new lineage. */
  id?: number
  province: string
  city: string
  district: string
}

/** An optional text that the member forms can show; "education" stands for school, education, unit and position. */
export type MemberTextKey =
  | 'education'
  | 'hometown'
  | 'birthPlace'
  | 'habitationDetail'
  | 'sideRemark'
  | 'preface'
  | 'titles'
  | 'identity'
  | 'remark'
  | 'remark2'
  | 'song'
  | 'nameRemark'
  | 'bei'

/** Children are ranked all together, or sons and daughters apart. */
export const RankingType = { together: 1, apart: 2 } as const

/** How a lineage records and writes its members. */
export interface ClanSettings {
  /** Optional texts that the forms of members and of spouses show. */
  showFields: SentList<MemberTextKey>
  showWifeFields: SentList<MemberTextKey>
  /** Text with tokens in braces for the parts of a date; empty shows dates as they were entered. */
  dateFormat: string
  /** Write 正月, 冬月, 腊月 and 廿. */
  showChineseJanuary: boolean
  showChineseNovember: boolean
  showChineseDecember: boolean
  showChineseTwenty: boolean
  deathWord: string
  /** Relation words of a newly added wife and husband. */
  defaultWifeRelation: string
  defaultHusbandRelation: string
  /** The word before a member's common name. */
  realNameKey: string
  /** A `RankingType`. */
  rankingType: number
  /** Conversion between scripts: 0 none, 1 to traditional, 2 to simplified. */
  languageConvert: number
  /** 1 of everything, 2 of the genealogy's names. */
  languageConvertTarget: number
}
