import { expect, test } from 'vitest'
import { drawTextVertical } from './poster'

test('characters stand upright below each other, and letters lie along the column', () => {
  const drawn: [string, number, number, boolean][] = []
  let at: [number, number] = [0, 0]
  let turned = false
  const pen = {
    textAlign: 'center',
    textBaseline: 'middle',
    save() {},
    restore: () => (turned = false),
    translate: (x: number, y: number) => (at = [x, y]),
    rotate: () => (turned = true),
    fillText: (text: string) => drawn.push([text, ...at, turned]),
  } as unknown as CanvasRenderingContext2D
  drawTextVertical(pen, 'AB陈氏2', 222, 110)
  expect(drawn).toEqual([
    ['A', 222, 110, true],
    ['B', 222, 125, true],
    ['陈', 222, 147.5, false],
    ['氏', 222, 162.5, false],
    ['2', 222, 177.5, true],
  ])
  pen.textAlign = 'left'
  pen.textBaseline = 'top'
  drawTextVertical(pen, '谱', 0, 0)
  expect(drawn.at(-1)).toEqual(['谱', 7.5, 7.5, false])
  expect(pen).toMatchObject({ textAlign: 'left', textBaseline: 'top' })
})
