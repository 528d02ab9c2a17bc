import { expect, test } from 'vitest'
import { dynasties, eraOf, eraYearName } from './eras'

test('every year from the first emperor to 1949 has an era', () => {
  for (let year = -221; year <= 1949; year++) if (year) expect(eraOf(year), `${year}`).not.toBeNull()
  expect([eraOf(-222), eraOf(0), eraOf(1950)]).toEqual([null, null, null])
})

test('the eras of a dynasty follow each other without a gap, each under a name of its own', () => {
  // Used beside the era before them.
  const allowed = ['隋 义宁', '后晋 开运']
  for (const { name, eras } of dynasties) {
    expect(new Set(eras.map(era => era.name)).size, name).toBe(eras.length)
    eras.slice(1).forEach((era, i) => {
      const before = eras[i]!.end
      const next = before === -1 ? 1 : before + 1
      if (!allowed.includes(`${name} ${era.name}`))
        expect([before, next], `${name} ${era.name}`).toContain(era.start)
      expect(era.end).toBeGreaterThanOrEqual(era.start)
    })
  }
})

test.each([
  [-221, '秦', '始皇二十六年'],
  [-140, '西汉', '建元元年'],
  [755, '唐', '天宝十四年'],
  [761, '唐', '肃宗上元二年'],
  [947, '后晋', '天福十二年'],
  [1127, '宋', '建炎元年'],
  [1340, '元', '顺帝至元六年'],
  // Begun in the eighth month; the year had been 万历四十八年.
  [1620, '明', '泰昌元年'],
  [1643, '明', '崇祯十六年'],
  [1644, '清', '顺治元年'],
  [1722, '清', '康熙六十一年'],
  [1911, '清', '宣统三年'],
  [1931, '民国', '民国二十年'],
])('%i is %s %s', (year, dynasty, name) => {
  const era = eraOf(year)
  expect(era?.dynasty).toBe(dynasty)
  expect(era && eraYearName(era, year)).toBe(name)
})
