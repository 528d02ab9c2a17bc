import { expect, test } from 'vitest'
import { cssOf, defaultStyle, readStyle, writeStyle } from './paragraph'

const usual =
  'font-weight:initial;font-style:normal;text-decoration:initial;font-size:36rpx;color:#444444;text-align:left;text-indent:2em;line-height:1.5;'

test('a style comes back as it was written, in one order, with what it says beside', () => {
  expect(writeStyle(defaultStyle)).toBe(usual)
  expect(writeStyle(readStyle(usual))).toBe(usual)
  expect(writeStyle(readStyle('letter-spacing:1px;color: #222222 ;'))).toBe(
    `${usual.replace('#444444', '#222222')}letter-spacing:1px;`,
  )
})

test('only plain looks are drawn', () => {
  expect(cssOf('font-weight:bold;position:fixed;color:url(//a.example)')).toMatchObject({
    'font-weight': 'bold',
    color: '#444444',
    'text-indent': '2em',
  })
  expect(cssOf('position:fixed')).not.toHaveProperty('position')
  expect(cssOf('text-decoration:;')).toHaveProperty('text-decoration', '')
})
