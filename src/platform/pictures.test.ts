import { expect, test, vi } from 'vitest'
import { hideTornPictures } from './pictures'

test('a picture that did not come is marked, and fetched again with the next network', () => {
  hideTornPictures()
  document.body.innerHTML = '<img src="/photo.png" alt="" />'
  const picture = document.querySelector('img')!
  const fetched = vi.spyOn(picture, 'src', 'set')
  picture.dispatchEvent(new Event('error'))
  expect(picture.matches('[data-torn]')).toBe(true)
  window.dispatchEvent(new Event('online'))
  expect(fetched).toHaveBeenCalledExactlyOnceWith(expect.stringMatching(/\/photo\.png$/))
  picture.dispatchEvent(new Event('load'))
  expect(picture.matches('[data-torn]')).toBe(false)
})
