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

/** The picker says itself that it loads, and can be closed meanwhile. */
const shown = { loading: false }

/** Historical calendars. */
export default {
  dynasty: () => call('GET /date/dynasty', {}, shown),
  year: (query: DateYearQuery) => call('GET /date/year', query, shown),
  yearInfo: (year: number) => call('GET /date/year/:year', { year }, {}, shown),
  month: (query: DateMonthQuery) => call('GET /date/month', query, shown),
  current: (query: DateQuery) => call('GET /date/current', query, shown),
}
