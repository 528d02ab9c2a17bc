import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { h, shallowReactive } from 'vue'
import { pages, type Page } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { $utils, parseDate } from './util'

test.each([
  ['1.2.10', '1.2.9', 1],
  ['2.0', '10.0', -1],
  ['1.0', '1.0.0', 0],
  ['1.2.3beta', '1.2.3', 0],
])('compareVersion %s with %s', (a, b, result) => {
  expect($utils.compareVersion(a, b)).toBe(result)
})

test.each([
  [0, ''],
  [7, '七'],
  [10, '一十'],
  ['20', '二十'],
  [101, '一百零一'],
  [1010, '一千零一十'],
  [10_000, '一万'],
  [10_005, '一万零五'],
  [10_100, '一万零一百'],
  [11_000, '一万一千'],
  [100_000, '一十万'],
  [123_456, '一十二万三千四百五十六'],
  [100_000_000, '一万万'],
  [1_000_050_000, '一十亿零五万'],
  [-3, '负三'],
  ['世', ''],
])('toChinesNum of %s', (value, text) => {
  expect($utils.toChinesNum(value)).toBe(text)
})

test('arithmetic is decimal', () => {
  expect($utils.addition(0.1, '0.2')).toBe(0.3)
  expect($utils.subtraction(1.1, 0.9)).toBe(0.2)
  expect($utils.multiplication(0.07, 100)).toBe(7)
  expect($utils.division(0.3, 0.1)).toBe(3)
  expect($utils.division(1, 3)).toBe(1 / 3)
  expect($utils.addition(1e-7, 2e-7)).toBe(3e-7)
  expect($utils.division(1, 0)).toBe(Infinity)
  expect($utils.subtraction('免费', 1)).toBeNaN()
})

test('sizes and texts', () => {
  const bytes = [0, 0.5, 1000, 1024, 1536, 1_048_575, 123_456_789].map(size => $utils.formatBytes(size))
  expect(bytes).toEqual(['0 Bytes', '0.50 Bytes', '1000 Bytes', '1 KB', '1.5 KB', '1024 KB', '117.74 MB'])
  expect($utils.formatBytes(1536, 0)).toBe('2 KB')
  expect([3, '2.5', 0.125, 1.005].map($utils.floatTwoOffset)).toEqual(['3.00', '2.50', '0.13', '1.01'])
  expect($utils.floatTwoOffset('无')).toBe(0)
  expect($utils.getFileName('https://h/a/b.pdf')).toBe('b.pdf')
  expect($utils.getFileName('b.pdf')).toBe('b.pdf')
  expect($utils.getImgSize(`data:image/png;base64,${'A'.repeat(4096)}`)).toBe(3)
  expect($utils.getImgSize('https://h/a.png')).toBe(-1)
})

test('server times are local times', () => {
  const noon = new Date(2024, 0, 2, 12, 4, 5).getTime()
  for (const text of ['2024-01-02 12:04:05', '2024/1/2 12:04:05', '2024-01-02T12:04:05.000'])
    expect(parseDate(text).getTime()).toBe(noon)
  expect(parseDate('2024-01-02').getTime()).toBe(new Date(2024, 0, 2).getTime())
  expect(parseDate('2024-01-02T12:04:05Z').getTime()).toBe(Date.UTC(2024, 0, 2, 12, 4, 5))
  expect(parseDate('昨天').getTime()).toBeNaN()
})

describe('element rectangles', () => {
  afterEach(() => {
    pages.length = 0
  })

  test('come from the shown page or from the component alone', async () => {
    vi.spyOn(Element.prototype, 'getBoundingClientRect').mockImplementation(function (this: Element) {
      return { width: Number(this.textContent) } as DOMRect
    })
    const Several = { render: () => [h('i', 3), h('p', [h('i', 4)])] }
    const Inner = { render: () => h(Several) }
    const page = mount({ render: () => h('div', [h('i', 2), h(Inner), h('i', 5)]) })
    const below = mount({ render: () => h('i', 1) })
    const entry = (element: Element) => shallowReactive({ element }) as unknown as Page
    pages.push(entry(below.element), entry(page.element))

    const widths = vi.fn()
    const list = (rects: DOMRect[]) => widths(rects.map(rect => rect.width))
    const first = (rect: DOMRect | null) => widths(rect && rect.width)
    const inner = page.findComponent(Inner).vm
    await $utils.getDomListInfo('i', list)
    await $utils.getDomInfo('i', first)
    await $utils.getDomInfo('b', first)
    await $utils.getComponentDomListInfo('i', inner, list)
    await $utils.getComponentDomInfo('i', inner, first)
    await $utils.getComponentDomInfo('i', null, first)
    expect(widths.mock.calls.flat()).toEqual([[2, 3, 4, 5], 2, null, [3, 4], 3, null])
  })
})

describe('fonts', () => {
  const files = new Map<string, Response>()
  const shown: string[] = []
  const download = vi.fn<(address: string) => Promise<Response>>()

  class Face {
    constructor(
      readonly family: string,
      readonly data: ArrayBuffer,
    ) {}
    async load() {
      if (!this.data.byteLength) throw new Error('no font')
    }
  }

  beforeEach(() => {
    files.clear()
    shown.length = 0
    storage.clear()
    download.mockReset().mockImplementation(async () => new Response('font'))
    vi.stubGlobal('fetch', download)
    vi.stubGlobal('FontFace', Face)
    vi.stubGlobal('caches', {
      open: async () => ({
        match: async (key: string) => files.get(key)?.clone(),
        put: async (key: string, file: Response) => void files.set(key, file),
        delete: async (key: string) => files.delete(key),
      }),
    })
    Object.defineProperty(document, 'fonts', {
      configurable: true,
      value: { add: (face: Face) => shown.push(face.family) },
    })
    vi.spyOn(console, 'log').mockImplementation(() => {})
  })
  afterEach(() => {
    vi.unstubAllGlobals()
    Reflect.deleteProperty(document, 'fonts')
  })

  /** The app as it starts anew, with what the phone has kept. */
  async function started() {
    vi.resetModules()
    return (await import('./util')).$utils
  }

  test('are fetched once and then read from their saved file', async () => {
    const first = await started()
    await Promise.all([first.loadFontCache('Song', '/song.ttf'), first.loadFontCache('Song', '/song.ttf')])
    await (await started()).loadFontCache('Song', '/song.ttf')
    expect(download).toHaveBeenCalledTimes(1)
    expect(shown).toEqual(['Song', 'Song'])

    files.clear()
    await (await started()).loadFontCache('Song', '/song.ttf')
    expect(download).toHaveBeenCalledTimes(2)
  })

  test.each([
    ['refused', async () => new Response('no', { status: 404 })],
    ['empty', async () => new Response('')],
    ['failed', () => Promise.reject(new Error('offline'))],
  ])('that are %s leave the default font, and can be asked for again', async (_, answer) => {
    const utils = await started()
    download.mockImplementationOnce(answer)
    await utils.loadFontCache('Song', '/song.ttf')
    expect([shown, files.size]).toEqual([[], 0])
    await utils.loadFontCache('Song', '/song.ttf')
    expect(shown).toEqual(['Song'])
  })
})
