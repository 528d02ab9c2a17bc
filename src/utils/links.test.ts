import { expect, test } from 'vitest'
import { BuildConfig } from '@/config'
import { openablePath, webAddress, withToken } from './links'
import { session } from './session'

BuildConfig.baseUrl = 'https://api.example.com'
BuildConfig.trustedHosts = ['vr.example.com', 'http://127.0.0.1:8080']

test.each([
  ['/clan/index?id=7', '/clan/index?id=7'],
  ['clan/index', '/clan/index'],
  [' //clan/index ', '/clan/index'],
  [
    '/pages/other/webview?url=https%3A%2F%2Fexample.org',
    '/pages/other/webview?url=https%3A%2F%2Fexample.org',
  ],
  ['/pages/account/h5-auto?token=stolen', null],
  ['pages/account/debug#x', null],
  ['/pages/account/%68%35-auto', null],
  ['/clan/index/../../pages/account/debug', null],
  ['/no/such/page', null],
  ['//example.org/clan/index', null],
  ['javascript:alert(1)', null],
  ['', null],
])('text from outside opens a page of the app only: %j', (text, path) => {
  expect(openablePath(text)).toBe(path)
})

test.each([
  ['https://api.example.com/privacy.html', true],
  ['https://vr.example.com/hall?id=1', true],
  ['http://127.0.0.1:8080/', true],
  ['https://example.org/', false],
  ['http://api.example.com/', false],
  ['https://api.example.com@example.org/', false],
  ['https://api.example.com.example.org/', false],
  ['javascript:alert(document.cookie)', null],
  [' java\nscript:alert(1)', null],
  ['data:text/html,x', null],
  ['/privacy.html', null],
])('only the product’s own web pages may be embedded: %j', (text, embed) => {
  expect(webAddress(text)?.embed ?? null).toBe(embed)
})

test('the token rides on links to the product’s own pages and on no others', () => {
  const own = 'https://api.example.com/m/'
  expect(withToken(`${own}?id=3`)).toBe(`${own}?id=3`)
  session.hold({ id: 7, token: 'a&b' })
  expect(withToken(`${own}?id=3`)).toBe(`${own}?id=3#/?token=a%26b`)
  expect(withToken(`${own}?token=old&id=3#/editor?id=4`)).toBe(
    `${own}?token=old&id=3#/editor?id=4&token=a%26b`,
  )
  expect(withToken(`${own}#/editor`)).toBe(`${own}#/editor?token=a%26b`)
  expect(withToken('https://example.org/?id=3')).toBe('https://example.org/?id=3')
  expect(withToken('javascript:alert(1)')).toBe('javascript:alert(1)')
})
