import { expect, test } from 'vitest'
import { cleanHtml } from './html'

test.each([
  ['<p>文<script>alert(1)</script>字</p>', '<p>文字</p>'],
  ['<img src="x" onerror="alert(1)">', '<img>'],
  ['<a href="javascript:alert(1)">a</a>', '<a>a</a>'],
  ['<a href="//elsewhere.example">a</a>', '<a>a</a>'],
  ['<a href="/clan/index?id=5">a</a>', '<a href="/clan/index?id=5">a</a>'],
  ['<iframe src="https://a.example"></iframe><form><input></form>', ''],
  ['<p style="position: fixed; top: 0">a</p>', '<p>a</p>'],
  ['<p style="text-align: center">a</p>', '<p style="text-align: center">a</p>'],
  ['<p align="right">a</p>', '<p align="right">a</p>'],
  ['<img src="/a.png" width="200">', '<img src="/a.png" width="200">'],
])('%s', (given, clean) => expect(cleanHtml(given)).toBe(clean))
