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
import { httpWrapper as http, path } from '@/utils/request'

/** Historical calendars. */
export default {
  dynasty: () => http.get<ApiReply<Dynasty[]>>('/date/dynasty'),
  year: (query: DateYearQuery) => http.get<ApiReply<DateYear[]>>('/date/year', query),
  yearInfo: (year: number) => http.get<ApiReply<YearEra | null>>(path`/date/year/${year}`),
  month: (query: DateMonthQuery) => http.get<ApiReply<DateMonth[]>>('/date/month', query),
  current: (query: DateQuery) => http.get<ApiReply<DateConversion | null>>('/date/current', query),
}
