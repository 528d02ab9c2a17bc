import { expect, test } from 'vitest'
import { pullOf } from './pull'

const top = { prev: true, next: false }
const bottom = { prev: false, next: true }
const middle = { prev: false, next: false }
const both = { prev: true, next: true }
test.each([
  ['a short pull', 150, top, both, 75, '下拉返回上一页~', false],
  ['a long pull', 160, top, both, 80, '松开返回上一页~', true],
  ['a long pull upwards', -300, bottom, both, 80, '松开加载下一页~', true],
  ['the first page', 300, top, bottom, 80, '已经是第一页了~', false],
  ['the last page', -300, bottom, top, 80, '已经是最后一页了~', false],
])('%s', (_, distance, edges, pages, pullHeight, pullText, armed) => {
  expect(pullOf(distance, edges, pages)).toMatchObject({ pullHeight, pullText, armed })
})

test.each([
  ['scrolling in the middle', 300, middle],
  ['scrolling away from the top', -300, top],
  ['a tap', 3, top],
])('%s turns no page', (_, distance, edges) => expect(pullOf(distance, edges, both)).toBeNull())
