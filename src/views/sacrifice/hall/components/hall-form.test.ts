/*
 * Walks a hall form through the states a user can bring it into and checks the fault, the tablets
 * and the type after each. The helpers change the form in place, so every step builds on the ones
 * before.
 */
import { expect, test } from 'vitest'
import type { GenerationMember } from '@/types/member'
import { fault, newHall, setPerson, setType, withBoth, type HallForm } from './hall-form'

const member = { id: 7, fullName: '陈启明', birthDate: '康熙四十年', deathDate: '' } as GenerationMember

test('a hall says what it still lacks, one thing after the other', () => {
  const hall = newHall('陈')
  const faults: (string | undefined)[] = [fault(hall)]
  // '𠅤思堂' passes as three signs although its `length` is 4, because the name is counted by code
  // points.
  for (const change of [{ image: '/a.png' }, { name: '思堂' }, { name: '𠅤思堂' }]) {
    Object.assign(hall, change)
    faults.push(fault(hall))
  }
  setPerson(hall.tablets[0]!, member)
  faults.push(fault(hall))
  // Type 2 adds an empty second tablet, so the person is asked for again.
  setType(hall, 2)
  faults.push(fault(hall))
  expect(faults).toEqual([
    '请上传宗祠封面',
    '请输入宗祠名称',
    '宗祠名称3~5个字',
    '请选择宗祠人物',
    undefined,
    '请选择宗祠人物',
  ])
  expect(fault({ ...hall, id: 5 })).toBeUndefined()
  expect(hall.tablets[0]).toMatchObject({
    name: '陈启明',
    birthData: { type: 0, value: '康熙四十年' },
    deathData: null,
  })
})

test('going back to one person drops the second; a saved hall keeps its type', () => {
  const hall = newHall('陈')
  setType(hall, 2)
  setType(hall, 1)
  expect(hall.tablets).toHaveLength(1)
  hall.id = 5
  setType(hall, 3)
  expect(hall.type).toBe(1)
})

test('only a hall for two asks for a person who is missing', () => {
  // The type is set directly, as `setType` ignores a hall that has an id.
  const persons = [1, 2, 3].map(
    type => withBoth({ ...newHall('陈'), id: 5, type } as HallForm).tablets.length,
  )
  expect(persons).toEqual([1, 2, 1])
})
