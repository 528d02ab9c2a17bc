import { expect, test } from 'vitest'
import { events } from '@/utils/events'
import { inTestPage } from '../../tests/page'
import { useChoice } from './useEvent'

test('what is chosen for one form reaches none further below', () => {
  const heard: string[] = []
  for (const family of ['陈', '林'])
    inTestPage(() => useChoice('select-category', name => heard.push(family + name)))
  inTestPage(() => {})
  events.emit('select-category', '家训')
  expect(heard).toEqual(['林家训'])
})
