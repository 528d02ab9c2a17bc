/*
 * Checks with a clock set to 2031 that the samples move along with the years, then tests
 * yearsSince around its turning points.
 */
import { expect, test, vi } from 'vitest'

// Set before anything is loaded: some samples are dated as soon as their file is read.
vi.hoisted(() => vi.useFakeTimers({ toFake: ['Date'], now: new Date(2031, 2, 1, 8) }))

/**
 * These are awaited here so that they load under the clock set above.
 */
const { useLocalServer } = await import('../../tests/local')
const { tables } = await import('../base/records')
const { activities } = await import('../areas/clan/activity/records')
const { contents } = await import('../areas/content/records')
const { yearsSince } = await import('./years')
const { db } = useLocalServer()

test('a new installation in 2031 shows nothing that lies ahead, and of each kind something of the last year', () => {
  // The latest time of each table. Rows without a time add nothing, and tables without any drop
  // out.
  const latest = tables.flatMap(table => {
    const times = db(table).all.flatMap(row => {
      const { createTime, date } = row as { createTime?: string; date?: string }
      return createTime || date || []
    })
    return times.length ? [{ name: table.name, time: times.sort().at(-1)! }] : []
  })
  // Times are compared as text, so a bare "2031-03-01" sorts before the same day with an hour and
  // passes.
  expect(latest.filter(({ time }) => time > '2031-03-01 08:00:00')).toEqual([])
  // Families were founded when their history says so.
  expect(latest.filter(({ time }) => time < '2030-03-01').map(({ name }) => name)).toEqual(['families'])
})

test('a gathering took place in the same year wherever it is told of', () => {
  const post = db(contents).find(({ content }) => content.startsWith('清明，'))!
  expect(db(activities).get(1)).toMatchObject({
    title: '庚戌清明 天宝山祭祖',
    date: post.createTime.slice(0, 10),
  })
})

// In the last row two calendar years have begun, but April 5 of 2028 is still ahead, so one
// counts.
test.each([
  ['the second before', '2027-04-05T18:19:59', 0],
  ['a year later to the minute', '2027-04-05T18:20:00', 1],
  ['on a leap day', '2028-02-29T08:00:00', 1],
])('%s, at %s, what happened on an evening is moved by %i years', (_, now, years) => {
  vi.setSystemTime(new Date(now))
  expect(yearsSince('2026-04-05 18:20')).toBe(years)
})
