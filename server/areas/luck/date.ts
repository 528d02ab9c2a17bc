import type { Replies } from '@/api/date'
import type { DateYear, Dynasty } from '@/types/date'
import { convert, cycleName, monthsOf } from '../../base/calendar'
import { dynasties, eraOf, eraYearName } from '../../base/eras'
import { ok, type Operations } from '../../base/operations'
import { lineages } from '../../family/records'

export default {
  // The newest first: most families look for 清 and 明.
  'GET /date/dynasty': () =>
    ok(dynasties.map(({ name, eras }): Dynasty => ({ name, monarchList: eras })).toReversed()),

  'GET /date/year': call => {
    const start = call.int('start')
    const end = call.int('end')
    const dynasty = call.text('dynasty')
    const monarch = call.text('monarch')
    const years: DateYear[] = []
    for (let year = start; year <= end && years.length < 200; year++) {
      if (!year) continue
      const era = dynasty && monarch ? { dynasty, monarch } : eraOf(year)
      years.push({
        year,
        name: era ? eraYearName(era, year) : `${year}年`,
        cycleName: cycleName(year),
        dynasty: era?.dynasty ?? '',
        monarch: era?.monarch ?? '',
      })
    }
    return ok(years)
  },

  'GET /date/year/:year': call => ok(eraOf(call.int('year'))),

  'GET /date/month': call =>
    ok(monthsOf(call.int('type'), call.int('year'), call.db(lineages).get(call.int('clanId'))?.settings)),

  'GET /date/current': call =>
    ok(convert(call.int('type'), call.int('year'), call.int('month'), call.int('day'))),
} satisfies Operations<Replies>
