import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { HOUR } from '@/utils/time'
import { dateOf } from '../sample/lineage'
import { Exactly, rebased, refuseOnce, TICKS, withOriginal, type Labels } from './edits'
import { valuesOf, type Call } from './operations'
import { openDatabase, type Database } from './records'

let db: Database
beforeEach(() => ({ db } = openDatabase()))
afterEach(() => void vi.useRealTimers())

const ANNA = 1
const BEN = 2

const labels: Labels<Record<string, unknown>> = {
  name: '名称',
  text: '简介',
  birth: '出生日期',
  province: '地区',
  city: '地区',
  scope: '范围',
  rights: TICKS,
  branches: new Exactly('负责的谱系'),
  options: { audience: '谁可以看', isOpen: '公开' },
}

/** Reads a form as an operation does, while the record says `now`. The operation may refuse after that. */
function save(body: object, now?: object, userId = ANNA, isRefused = false) {
  const afterwards: Call['afterwards'] = []
  const values = valuesOf({ place: '7', ...body })
  const call = { db, body, user: { id: userId }, afterwards, ...values } as unknown as Call
  const { input, body: record, text } = rebased(call, now, labels)
  expect(input).toEqual({ ...Object(record), place: '7' })
  expect(text('original')).toBe('')
  if (!isRefused) for (const follow of afterwards) follow()
  return record
}

test.each<[what: string, seen: object, sent: object, now: object, saved: object]>([
  [
    'one field, and another that somebody else wrote',
    { name: '甲', text: '旧' },
    { text: '新' },
    { name: '乙', text: '旧' },
    { name: '乙', text: '新' },
  ],
  ['nothing, while all was changed', { name: '甲', text: '旧' }, {}, { name: '乙' }, { name: '乙' }],
  [
    'blanks that the form spells otherwise',
    { name: null, text: '', count: 0, isOn: false, rights: [], birth: null },
    {
      name: '',
      text: undefined,
      count: '',
      isOn: undefined,
      rights: null,
      birth: { ...dateOf(1, 1, 1), value: '' },
    },
    { name: '乙', text: '新', count: 3, isOn: true, rights: [1], birth: dateOf(1950, 1, 2) },
    { name: '乙', text: '新', count: 3, isOn: true, rights: [1], birth: dateOf(1950, 1, 2) },
  ],
  [
    'a cleared text',
    { name: '甲', text: '旧' },
    { text: undefined },
    { name: '甲', text: '旧' },
    { name: '甲' },
  ],
  [
    'a part of a region, with all of it',
    { province: '福建', city: '漳州', name: '甲' },
    { city: '泉州' },
    { province: '福建', city: '漳州', name: '乙' },
    { province: '福建', city: '泉州', name: '乙' },
  ],
  [
    'each tick of a list',
    { rights: ['a', 'b', 'c'] },
    { rights: ['a', 'c', 'd'] },
    { rights: ['a', 'b', 'e'] },
    { rights: ['a', 'd', 'e'] },
  ],
  [
    'nothing in place of everything',
    { branches: null },
    { branches: [] },
    { branches: null },
    { branches: [] },
  ],
  [
    'one option of a record within the record',
    { options: { audience: 1, isOpen: 1 } },
    { options: { audience: 2, isOpen: 1 } },
    { options: { audience: 1, isOpen: 0 } },
    { options: { audience: 2, isOpen: 0 } },
  ],
  [
    'nothing of a list that travels as text',
    { scope: [{ id: 1 }], text: '旧' },
    { scope: '[{"id":1}]', text: '新' },
    { scope: [{ id: 2 }], text: '旧' },
    { scope: '[{"id":2}]', text: '新' },
  ],
])('a save takes %s', (_, seen, sent, now, saved) =>
  expect(save({ ...withOriginal(seen), ...sent }, now)).toEqual(saved),
)

test('what comes without a copy, or for a new record, counts as it was sent', () => {
  expect(save(withOriginal({ name: '甲' }))).toEqual({ name: '甲' })
  expect(save({ name: '甲' }, { name: '乙', text: '新' })).toEqual({ name: '甲' })
})

test('who would replace what others have written is told once, by its label', () => {
  const form = withOriginal({
    name: '甲',
    text: '旧',
    province: '福建',
    city: '漳州',
    birth: dateOf(1950, 1, 2),
  })
  const mine = { name: '乙', text: '新', province: '广东', city: '', birth: dateOf(1951, 1, 2) }
  const now = {
    name: '丙',
    text: '很长的一段文字，说的是别的事情',
    province: '福建',
    city: '泉州',
    birth: dateOf(1952, 1, 2),
  }
  const warning =
    '名称（现为“丙”）、简介、地区（现为“福建泉州”）、出生日期（现为“1952年1月2日”）刚被他人修改，再次保存将以您填写的为准'
  const sent = { ...form, ...mine }
  expect(() => save(sent, now)).toThrow(warning)
  // Another user was not warned yet, and this one not of a later change.
  expect(() => save(sent, now, BEN)).toThrow(warning)
  expect(() => save(sent, { ...now, name: '丁' })).toThrow(/^名称（现为“丁”）刚被/)
  expect(save(sent, { ...now, name: '丁' })).toEqual(mine)
})

test('who got no answer goes on from what she has saved, and nobody else does', () => {
  const [mine, phone] = [withOriginal({ name: '甲', text: '旧' }), withOriginal({ name: '甲', text: '旧' })]
  const now = { name: '乙', text: '新' }
  save({ ...mine, name: '乙' }, { name: '甲', text: '新' })
  expect(save({ ...mine, name: '乙' }, now)).toEqual(now)
  expect(save({ ...mine, name: '丙' }, now)).toEqual({ name: '丙', text: '新' })
  expect(save(mine, { name: '丙', text: '新' })).toEqual({ name: '甲', text: '新' })
  expect(save(phone, now)).toEqual(now)
})

test('nobody is warned of her own words, whatever was refused after them', () => {
  const form = withOriginal({ name: '甲', text: '旧' })
  save({ ...form, name: '乙' }, { name: '甲', text: '旧' })
  const now = { name: '乙', text: '新' }
  expect(() => save({ ...form, name: '丙', text: '我' }, now)).toThrow(/^简介（现为“新”）刚被/)
  save({ ...form, name: '' }, now, ANNA, true)
  expect(save({ ...form, name: '丁' }, now)).toEqual({ name: '丁', text: '新' })
})

test('who got no answer may change or take back also what was stored without the space around it', () => {
  const seen = { name: '甲', text: '旧', branches: null }
  const lost = { ...withOriginal(seen), name: '乙 ', text: '一\n', branches: [] }
  const now = { name: '乙', text: '一', branches: [] }
  save(lost, seen)
  expect(save({ ...lost, name: '甲', text: '一\n二', branches: null }, now)).toMatchObject({
    name: '甲',
    text: '一\n二',
    branches: null,
  })
})

test('a deed is refused once, and again after it was done, after an hour, for another reason and to somebody else', () => {
  vi.useFakeTimers()
  const reason = '有1笔捐款'
  const remove = (text = reason, id = ANNA) => {
    const afterwards: Call['afterwards'] = []
    refuseOnce({ db, user: { id }, afterwards } as unknown as Call, 'delete', text)
    return () => afterwards.forEach(follow => follow())
  }
  expect(remove).toThrow(reason)
  // Something else refuses it at the second try.
  remove()
  remove()
  expect(() => remove('有2笔捐款')).toThrow('有2笔捐款')
  expect(() => remove(reason, BEN)).toThrow(reason)
  remove()()
  expect(remove).toThrow(reason)
  vi.advanceTimersByTime(HOUR + 1)
  expect(remove).toThrow(reason)
})
