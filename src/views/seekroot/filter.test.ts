import { expect, test } from 'vitest'
import { filterOf, filterPath, searchQuery } from './filter'

test('a filter reaches the other page as it was, whatever it holds', () => {
  const filter = { kw: '100% & 颍川', firstName: '欧阳', province: '全部', period: '' }
  const data = new URLSearchParams(filterPath(filter).split('?')[1]).get('data')!
  expect(filterOf(data)).toEqual(filter)
  expect(filterOf(encodeURIComponent(data))).toEqual(filter)
  expect(searchQuery(filter)).toMatchObject({
    kw: '100% & 颍川',
    firstName: '欧阳',
    province: '',
    period: '',
  })
})

test.each([undefined, '', '%', 'null', '"陈"'])('%s is no filter', text => {
  expect(filterOf(text)).toEqual({})
})
