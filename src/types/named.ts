import type { Id, PageReply, SentList } from './common'
import type { PayType } from './wallet'

/** A moment of birth, in the solar (0) or the lunar calendar (1). */
export interface BirthMoment {
  calendarType: number
  year: number
  month: number
  day: number
  hour: number
  minute: number
  second: number
}

export interface NameTestForm extends BirthMoment {
  familyName: string
  name: string
  /** Id of the district of birth. */
  city: number
  /** 0 male, 1 female. */
  sex: number
  /** Rebuilt from a record, which the report then does not count again. */
  isFromRecord?: boolean
}

export interface NamingForm extends BirthMoment {
  familyName: string
  isSingleCharacter: boolean
  /** `designatedName` is wanted in the middle. */
  isDesignated: boolean
  designatedName: string
  city: number
  /** Characters to avoid. */
  ignore: string[]
  sex: number
}

/** A line of the ticker: another user's latest use of the tools. */
export interface NamingNotice {
  nickname: string
  createTime: string
  content: string
}

export interface PartScores {
  score: number
  wuxing: number
  zhouyi: number
  yinlv: number
  sancai: number
  radical: number
}

interface GridElements {
  tiangeWuxing: string
  rengeWuxing: string
  digeWuxing: string
  jixiong: string
}

type Grid = 'tiange' | 'renge' | 'dige' | 'waige' | 'zongge'

export interface NameTestResult {
  /** The name's characters, with the pinyin and the strokes of each. */
  fullName: string[]
  fullNamePinyin: string[]
  fullNameStrokes: number[]
  familyName: string
  /** The text begins with a quotation mark, which the page closes. */
  sancaiRecommend: string
  details: {
    score: PartScores
    gua: {
      shanggua: { name: string; wuxing: string }
      xiagua: { name: string; wuxing: string }
      /** The lines in `code` run from top to bottom, 0 for a broken one. */
      gua: { name: string; anotherName: string; code: string }
      guaShengke: string
    }
    tone: { tone: number[]; level: '优' | '中' | '差' }
    wuge: Record<Grid, number> & Record<`${Grid}Jixiong` | `${Grid}Significance`, string>
    sancai: GridElements & { tezheng: string; yunhanXinxi: string }
  }
  baziDetails: {
    /** Year, month, day and hour. */
    trueSolarDate: (number | string)[]
    trueLunarDate: (number | string)[]
    bazi: string[]
    wuxing: string[]
    shenduan: string
    shengxiao: { shengxiao: string; radicalYi: string[]; radicalJi: string[] }
  }
}

export interface ProposedName {
  name: string
  namePinyin: string[]
  /** 0 while locked. */
  status: 0 | 1
  score: PartScores
  sancai?: GridElements | null
}

export interface NamingResult {
  recordId: number
  /** Price of unlocking every name, in yuan. */
  amount: number
  /** 0 while locked. */
  status: number
  familyName: string
  familyNamePinyin: string[]
  sex: string
  isSingle: boolean
  isDesignated: boolean
  designatedName: string
  calendarType: number
  baziDetails: {
    /** Year, month, day, hour, minute and second of the birth. */
    beijingSolarDate: number[]
    city: Place
    cityFullName: string
  }
  name: SentList<ProposedName>
}

/** A past name test or naming. */
export interface NameRecord {
  id: number
  familyName: string
  /** Tests only. */
  name?: string
  sex: string
  /** Solar date and time, as in "1990-05-03 08:00:00". */
  birthday: string
  calendarType: { value: number; label: string }
  city: string
  cityId: number
  recordTime: string
  /** Namings only. */
  isSingle?: boolean
  designatedName?: string
}

export type NameRecordPage = PageReply<NameRecord> & { total: number }

export interface Place {
  id: number
  name: string
}

export interface NamingOrder {
  /** The naming to unlock. */
  id: Id
  payType: PayType
}
