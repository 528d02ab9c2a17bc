// @vitest-environment node
import { createHash } from 'node:crypto'
import { writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import type { BookPlan } from '@/types/book'
import { temporaryFolder } from '../../tests/disk'
import { openUploads } from '../base/storage'
import { atOnce } from '../base/turns'
import { createLocalServer } from '../index'
import type { Chapter, Person } from './contents'
import { members } from '../family/records'
import {
  bookOf,
  editions,
  makeFiles,
  pageCount,
  plans,
  PRESS,
  removeEditions,
  storedContents,
} from './editions'
import { layOut } from './pages'

const folder = temporaryFolder('editions')

/** What a small book looks like, by the number of the press. Whoever changes the layout adds a line here, and changes none. */
const looks: Record<number, string> = {
  5: '177037ba0b857942',
  6: '99955759fb89037a',
  // Only names in letters look otherwise.
  7: '99955759fb89037a',
  // Only addresses, codes and some years look otherwise.
  8: '99955759fb89037a',
  9: '226b297dac325b4d',
  10: 'edf2c7d4f75fd63d',
  // Only long names below portraits look otherwise.
  11: 'edf2c7d4f75fd63d',
  // Only phone numbers, and names in wide charts look otherwise.
  12: 'edf2c7d4f75fd63d',
  // Only numbers in titles look otherwise.
  13: 'edf2c7d4f75fd63d',
  // Only dates behind the name of a calendar look otherwise.
  14: 'edf2c7d4f75fd63d',
}

test('books that look otherwise have another number of the press', () => {
  const person = (name: string, ...children: Person[]): Person => {
    const life = ['字仲文，生于', { date: '1767年3月8日', audience: 1 as const }, '。“耕读传家”，里人称善。']
    return { name, sex: '男', house: '', lifeTime: 70, life, children }
  }
  const sons = ['国源', '国梁', '国栋'].map(name => person(name, person('晓辉'), person('晓峰')))
  const root = person('建业', ...sons, person('国柱'))
  const portraits = [{ picture: 'a.jpg', name: '建业', generation: 1 }]
  const texts = { title: '族谱', volume: '卷一', hall: '颍川堂', innerTitle: '族谱', mainEditor: '陈文渊' }
  const pages = [1, 3, 5, 8, 9].flatMap(formatId =>
    ([0, 1] as const).flatMap(direction => {
      const text = '主编　陈文渊　陈立\n捐款 500 元　New York。『1912-1949』'.repeat(20)
      const chapters: Chapter[] = [
        { kind: 'essay', title: '名录', text, upright: direction === 1 },
        { kind: 'lineage', title: '建业派下', first: 1, last: 3, root, portraits },
      ]
      const plan = {
        header: '族谱',
        volume: '卷一',
        hall: '颍川堂',
        config: { format: { formatId, direction, binding: 1, pageSize: 0 } },
        cover: { type: 1, innerType: 1, showCover: 1, showInnerPage: 1, ...texts },
      } as BookPlan
      const { pageCount, page } = atOnce(layOut(plan, chapters, 'all'))
      return Array.from({ length: pageCount }, (_, n) => page(n))
    }),
  )
  const look = createHash('sha256').update(JSON.stringify(pages)).digest('hex').slice(0, 16)
  expect({ [PRESS]: look }).toEqual({ [PRESS]: looks[PRESS] })
})

test('a plan of an older version takes in who was put above its first ancestor', () => {
  const { db, close } = createLocalServer()
  const [plan] = db(plans).all
  const [sample] = db(editions).all
  const founder = db(members).find(({ clanId, fatherId, isWife }) => clanId === 1 && !fatherId && !isWife)!
  const son = db(members).find(({ fatherId }) => fatherId === founder.id)!
  close()
  // When the edition was made, the son was the first ancestor.
  const section = { ...plan!.details.at(-1)!, firstMemberId: son.id, takeGeneration: '4' }
  const details = [section, { ...section, takeGeneration: '0' }]
  const chapters = details.map(() => ({ kind: 'lineage', first: 1 }))
  const tables = {
    bookPlans: [{ ...plan, details }],
    bookEditions: [{ ...sample, id: 9, planId: plan!.id, plan: { ...plan, details }, chapters }],
  }
  writeFileSync(join(folder, 'older.json'), JSON.stringify({ tables, lastIds: {} }))
  const next = createLocalServer({ file: join(folder, 'older.db') })
  const moved = next.db(plans).all[0]!.details
  next.close()
  expect(moved.map(({ firstMemberId, takeGeneration }) => [firstMemberId, takeGeneration])).toEqual([
    [founder.id, '5'],
    [founder.id, '0'],
  ])
})

test('an edition of an older version stays as it was made, until it is deleted', async () => {
  const { db, close } = createLocalServer()
  const [sample] = db(editions).all
  close()
  const chapters = [{ kind: 'essay', title: '旧序', text: '当年所写', upright: false }]
  const tables = { bookEditions: [{ ...sample, chapters }] }
  writeFileSync(join(folder, 'records.json'), JSON.stringify({ tables, lastIds: {} }))

  const file = join(folder, 'records.db')
  createLocalServer({ file }).close()
  const next = createLocalServer({ file })
  const edition = next.db(editions).get(sample!.id)!
  const count = (await bookOf(next.db, edition, 'all')).pageCount
  expect(count).toBeGreaterThan(0)
  // Prices go by the number of pages, which another press may have changed.
  edition.pages = { press: PRESS - 1, count: 999 }
  expect(await pageCount(next.db, edition)).toBe(count)
  expect(storedContents(next.db, edition)).toMatchObject({ chapters })
  expect(edition).not.toHaveProperty('chapters')
  removeEditions(next.db, [edition])
  expect(storedContents(next.db, edition)).toBeUndefined()
  next.close()
})

test('a book that is deleted while its files are written leaves none behind', async () => {
  const { db, close } = createLocalServer()
  const edition = db(editions).all[0]!
  edition.plan.details.length = 1
  const uploads = openUploads()
  const { receive } = uploads
  uploads.receive = async (...file) => {
    removeEditions(db, [edition])
    await receive(...file)
  }
  await makeFiles({ db, uploads, log: line => console.error(line) }, edition)
  expect(uploads.names()).toEqual([])
  close()
})
