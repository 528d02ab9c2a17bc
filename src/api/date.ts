import type { ApiReply } from '@/types/common'
import type {
  DateConversion,
  DateMonth,
  DateMonthQuery,
  DateQuery,
  DateYear,
  DateYearQuery,
  Dynasty,
  YearEra,
} from '@/types/date'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /date/dynasty': ApiReply<Dynasty[]>
  'GET /date/year': ApiReply<DateYear[]>
  'GET /date/year/:year': ApiReply<YearEra | null>
  'GET /date/month': ApiReply<DateMonth[]>
  'GET /date/current': ApiReply<DateConversion | null>
}

const call = caller<Replies>()

/** Historical calendars. */
export default {
  dynasty: () => call('GET /date/dynasty'),
  year: (query: DateYearQuery) => call('GET /date/year', query),
  yearInfo: (year: number) => call('GET /date/year/:year', { year }),
  month: (query: DateMonthQuery) => call('GET /date/month', query),
  current: (query: DateQuery) => call('GET /date/current', query),
}
