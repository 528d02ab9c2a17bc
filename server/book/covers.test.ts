import { expect, test } from 'vitest'
import { cover, titlePage } from './covers'
import { lengthOf, type Letters, type Shape } from './drawing'
import { WIDTH } from './layout'

const NAMES = [
  '陈文渊',
  '陈志明',
  '陈建国',
  '陈晓岚',
  '陈子轩',
  '林秀英',
  '吴丽华',
  '陈晓峰',
  '黄朝阳',
  '郑玉叶',
]

test('a sewn cover has its stitches at the back of the book, and its slip at the other side', () => {
  const shown = { type: 1, innerType: 1, showCover: 1, showInnerPage: 1, title: '族谱' } as const
  for (const leftBound of [true, false]) {
    const { marks } = cover(shown, 560, leftBound)
    const thread = marks.find(mark => 'stroke' in mark && mark.width === 3) as Shape
    const xs = [...thread.path.matchAll(/[ML]([\d.]+) /g)].map(([, x]) => Number(x))
    expect([Math.min(...xs), Math.max(...xs)]).toEqual(leftBound ? [0, 48] : [WIDTH - 48, WIDTH])
    expect((marks.find(mark => 'text' in mark) as Letters).x > WIDTH / 2).toBe(leftBound)
  }
})

test.each([1, 101])('cover %i names its volume below the title, in letters that can be read', type => {
  const shown = { type, innerType: 1, showCover: 1, showInnerPage: 1, title: '颍川陈氏族谱' } as const
  for (const volume of ['卷二', '第十二卷', '卷二十三下册', '第十二卷 长房世系']) {
    const { marks } = cover({ ...shown, volume }, 560)
    const [title, ...below] = marks.flatMap(mark => ('text' in mark ? [mark] : [])) as [Letters, ...Letters[]]
    expect(below.map(({ text }) => text).join(' ')).toBe(volume)
    for (const { y, size, step } of below) {
      expect(size).toBeGreaterThan(12)
      expect(step ? y : y - size).toBeGreaterThan(title.y + 5 * title.step! + title.size)
    }
  }
})

test.each([1, 2])(
  'title page %i names all editors within its frame, in letters that can be read',
  innerType => {
    for (let count = 1; count <= NAMES.length; count++)
      for (const between of [' ', '、']) {
        const editors = NAMES.slice(0, count)
        const texts = {
          innerTitle: '颍川陈氏族谱',
          innerHall: '颍川堂',
          innerVolume: '卷一',
          innerEditDate: '丙午年冬至',
        }
        const shown = { type: 1, innerType, showCover: 1, showInnerPage: 1 } as const
        const { marks } = titlePage({ ...shown, ...texts, mainEditor: editors.join(between) }, 560)
        const written = marks.flatMap(mark => ('text' in mark ? [mark] : []))
        for (const { text, x, y, size, step } of written) {
          const [wide, end] = step ? [size, y + [...text].length * step] : [lengthOf(text, size), y]
          expect(Math.min(x - wide / 2, WIDTH - x - wide / 2)).toBeGreaterThan(43)
          expect(end).toBeLessThan(560 - 43)
          expect(size).toBeGreaterThan(12)
        }
        const all = written.map(({ text }) => text).join()
        expect(editors.filter(name => !all.includes(name))).toEqual([])
      }
  },
)

test.each([
  ['李淑芬', '画荻堂', '李淑芬　编　画荻堂　藏板'],
  ['李淑芬主编', '画荻堂藏板', '李淑芬主编　画荻堂藏板'],
  ['李淑芬主修', '', '李淑芬主修'],
  ['欧阳修', '宝藏堂', '欧阳修　编　宝藏堂　藏板'],
  ['陈氏族谱编委会', '', '陈氏族谱编委会　编'],
])('the title page says once what %s and %s have done', (mainEditor, innerHall, text) => {
  const shown = { type: 1, innerType: 2, showCover: 1, showInnerPage: 1 } as const
  const { marks } = titlePage({ ...shown, mainEditor, innerHall }, 560)
  expect(marks.flatMap(mark => ('text' in mark ? [mark.text] : []))).toEqual([text])
})

test('the columns of the covers write dates and volumes as the book’s other columns do', () => {
  const shown = { type: 1, innerType: 1, showCover: 1, showInnerPage: 1 } as const
  const texts = { innerEditDate: '2026年冬', innerVolume: '第12卷', volume: '第12卷' }
  const written = [titlePage, cover].map(draw =>
    draw({ ...shown, ...texts }, 560).marks.flatMap(mark => ('text' in mark ? [mark.text] : [])),
  )
  expect(written).toEqual([['二〇二六年冬', '第十二卷'], ['第十二卷']])
})
