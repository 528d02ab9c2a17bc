import type { Id, ValueOf } from './common'

/** The calendar of a date; `custom` is free text. */
export const CalendarType = { custom: 0, solar: 1, lunar: 2, reign: 3 } as const
export type CalendarType = ValueOf<typeof CalendarType>

/** The date of a person or an event, as the date picker gives it. */
export interface DatePickerValue {
  type: CalendarType
  /** The date as it is shown; the typed text for free text. */
  value: string
  /** Year of the common era, negative before it. 0 for none, as `month` and `day`. */
  year: number
  month: number
  day: number
  /** One of the twelve two-hour periods, or empty. */
  time: string
  /** Reign eras only. */
  dynasty: string
  monarch: string
  /** The parts that the shown text spells out: the era's name, the dynasty, the sexagenary year, the year's number. */
  showEra: boolean
  showYear: boolean
  showCycle: boolean
  showNumber: boolean
}

export interface Dynasty {
  name: string
  /** Its reigns with their first and last year. */
  monarchList: { name: string; start: number; end: number }[]
}

export interface DateYearQuery {
  start: number
  end: number
  dynasty?: string | null
  monarch?: string | null
}

export interface DateYear extends YearEra {
  year: number
  name: string
  /** The year's sexagenary name. */
  cycleName: string
}

/** The dynasty and the reign that a year belongs to. */
export interface YearEra {
  dynasty: string
  monarch: string
}

export interface DateMonthQuery {
  type: number
  year: number
  clanId?: Id | null
}

export interface DateDay {
  value: number
  name: string
  type?: number
}

export interface DateMonth extends DateDay {
  dayList: DateDay[]
}

export interface DateQuery {
  type: number
  year: number
  month: number
  day: number
}

/** A date in the solar and in the lunar calendar. */
export interface DateConversion {
  year: number
  month: number
  day: number
  /** 0 or less when the server cannot convert the date. */
  cnYear: number
  cnMonth: number
  cnDay: number
}
