import { mkdtempSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { temporaryFolder } from '../../tests/disk'
import { households, persons } from '../areas/clan/collect/records'
import { entries } from '../areas/village/records'
import { notices } from '../base/notify'
import type { Row, Table } from '../base/records'
import { createLocalServer } from '../index'
import { people } from '../sample/people'
import { sampleMember } from '../sample/members'
import { corrections, families, lineages, members, type Member } from './records'
import { fullName } from './views'

/** Records that were stored before what a family keeps had its present form. */

const folders = temporaryFolder('older')

/** Opens records in which the samples of some tables were stored otherwise. */
function openStored(...tables: [Table<Row>, (row: Row) => object][]) {
  const { db, close } = createLocalServer()
  const stored = tables.map(([table, older]) => [table.name, db(table).all.map(older)])
  close()
  const folder = mkdtempSync(`${folders}/`)
  const content = { tables: Object.fromEntries(stored), lastIds: {} }
  writeFileSync(join(folder, 'records.json'), JSON.stringify(content))
  return createLocalServer({ file: join(folder, 'records.db') })
}

test('a village that named the head of its branch knows them after a correction of that name', () => {
  const { db, close } = openStored(
    [entries, ({ headId: _, ...village }: Row & { headId?: number }) => ({ ...village, branch: '启贤' })],
    [members, row => row],
  )
  expect(db(entries).get(2)).toMatchObject({ headId: sampleMember(db, '陈启贤') })
  expect(db(entries).get(2)).not.toHaveProperty('branch')
  close()
})

test('a lineage whose surname was entered as 陈氏 has the surname 陈, and so has everybody in it', () => {
  const { db, close } = openStored(
    [families, row => ({ ...row, firstName: '陈氏' })],
    [lineages, row => ({ ...row, firstName: '陈氏' })],
    [
      members,
      (row: Row & Partial<Member>) => ({
        ...row,
        firstName: '陈氏',
        name: row.isWife ? '文远' : row.fatherId ? '陈立' : '陈大山',
      }),
    ],
  )
  const names = db(members).where(({ clanId }) => clanId === 1)
  expect([db(families).get(1)!.firstName, db(lineages).get(1)!.firstName]).toEqual(['陈', '陈'])
  expect(new Set(names.map(fullName))).toEqual(new Set(['陈大山', '陈立', '陈氏文远']))
  close()
})

test('members whose surname alone an earlier version has corrected lose it from their given names', () => {
  const names = ['陈建军', '陈伟', '陈立']
  const { db, close } = openStored([
    members,
    (row: Row & Partial<Member>) => (row.fatherId && !row.isWife ? { ...row, name: names[row.id % 3] } : row),
  ])
  const own = db(members).where(({ clanId, isWife, fatherId }) => clanId === 1 && !isWife && !!fatherId)
  expect(new Set(own.map(fullName))).toEqual(new Set(names))
  close()
})

test('a daughter whose given name begins with the surname keeps it where others were not entered whole', () => {
  const surnames = (row: Row) => ({ ...row, firstName: '金氏' })
  const { db, close } = openStored(
    [lineages, surnames],
    [
      members,
      (row: Row & Partial<Member>) => ({ ...surnames(row), name: row.sex === '女' ? '金花' : '秀山' }),
    ],
  )
  const own = db(members).where(({ clanId, isWife }) => clanId === 1 && !isWife)
  expect(new Set(own.map(fullName))).toEqual(new Set(['金金花', '金秀山']))
  close()
})

test('names that were pasted with gaps are stored without them', () => {
  const spaced = (row: Row & { name?: string }) => ({ ...row, name: [...row.name!].join('　') + '\u200b' })
  const { db, close } = openStored([members, spaced], [persons, spaced], [households, spaced])
  expect(db(members).get(sampleMember(db, '陈启贤'))!.name).toBe('启贤')
  for (const table of [members, persons, households] as Table<Row & { name: string }>[])
    expect(db(table).all.filter(({ name }) => /[\s\u200b]/.test(name))).toEqual([])
  close()
})

test('a family’s creator is told what became of corrections in another one while nobody told it', () => {
  const { linGuohua, chenZixuan } = people
  const { db, close } = openStored([
    corrections,
    row => ({ ...row, userId: row.id === 1 ? linGuohua.id : chenZixuan.id, status: 1, feedback: '属实' }),
  ])
  const told = db(notices).where(({ title }) => title === '纠正已通过')
  expect(told).toEqual([
    expect.objectContaining({ userId: linGuohua.id, content: expect.stringContaining('属实') }),
  ])
  close()
})
