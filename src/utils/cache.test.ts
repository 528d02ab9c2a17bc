import { beforeEach, expect, test, vi } from 'vitest'
import { storage } from '@/platform/storage'
import { $cache } from './cache'

beforeEach(() => $cache.clear())

test('a read-once value is gone after its first read, whoever marked it so', () => {
  $cache.set('a', 'x', true)
  expect([$cache.get('a'), $cache.get('a')]).toEqual(['x', undefined])
  $cache.set('a', 'x')
  expect([$cache.get('a'), $cache.get('a', true), $cache.get('a')]).toEqual(['x', 'x', undefined])
})

test('0, false and the empty text are values, and only the boolean true means once', () => {
  for (const value of [0, false, '', null, [1]]) {
    $cache.set('a', value, 1 as unknown as boolean)
    expect([$cache.get('a'), $cache.get('a')]).toEqual([value, value])
  }
})

test('survives what it cannot read and a storage that is full', () => {
  storage.set('a', '{broken')
  expect($cache.get('a')).toBeUndefined()
  $cache.set('a', 'old')
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new Error('full')
  })
  $cache.set('a', 'kept')
  expect($cache.get('a')).toBe('kept')
  // The next start must not find the value before.
  expect(localStorage.getItem('a')).toBeNull()
})
