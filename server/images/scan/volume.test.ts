import { expect, test } from 'vitest'
import { volumes } from '../../areas/seekroot/catalogue'
import { cycleName } from '../../base/calendar'
import { eraOf, eraYearName } from '../../base/eras'
import { digitByDigit, numeral } from '../../base/numerals'
import { oldScript } from '../../family/script'
import { printPage, yearOf } from './volume'

test.each([
  ['光绪癸巳重修', 1893],
  ['嘉靖壬寅初修', 1542],
  ['民国丙子重修', 1936],
  ['丙子年续修', 1996],
])('%s means %i', (editDate, year) => {
  expect(yearOf({ editDate })).toBe(year)
})

test('whoever an old volume tells of was born and has died in years that there were, before it was made', () => {
  const years = new Map<string, number>()
  for (let year = 600; year < 2010; year++) {
    const era = eraOf(year)
    const name = oldScript().text(era ? eraYearName(era, year) : `公元${digitByDigit(year)}年`)
    years.set(name + cycleName(year), year)
  }
  let count = 0
  for (const volume of volumes)
    for (const page of [5, 6, 59]) {
      const texts = printPage(volume, page).marks.flatMap(mark => ('text' in mark ? [mark] : []))
      const notes = texts.filter(({ size }) => size === 27.5).map(({ text }) => text)
      for (const [, born, died, age] of notes
        .join('')
        .matchAll(/(?<=^|生子.)生(.+?年..)卒(.+?年..)壽(.+?)配/g)) {
        const [from, to] = [born!, died!].map(name => years.get(name)) as [number, number]
        expect(numeral(to - from + 1)).toBe(age)
        expect(to).toBeLessThanOrEqual(yearOf(volume))
        count++
      }
    }
  expect(count).toBeGreaterThan(volumes.length * 9)
})

test('a bought file shows the hall and the lines of the families', () => {
  const shapes = (page: number) => printPage(volumes[0]!, page).marks.filter(mark => 'path' in mark)
  expect(shapes(3).length).toBeGreaterThan(200)
  expect(shapes(4).filter(({ stroke }) => stroke === '#b0331f').length).toBeGreaterThan(10)
})
