import { at, circle, lines, path, rect, svg } from './shapes'

type Place = [longitude: number, latitude: number]

/** Where the places of old lie. */
const places: Record<string, Place> = {
  宛丘: [114.9, 33.7],
  颍川: [113.8, 34.1],
  临淄: [118.3, 36.8],
  建康: [118.8, 32.05],
  光州: [115.5, 32.15],
  漳州: [117.65, 24.5],
  鹿港: [120.4, 24.06],
  德安: [115.75, 29.3],
  莆田: [119, 25.45],
  黄国: [115.05, 32.15],
  江夏: [114.3, 30.5],
  邵武: [117.5, 27.3],
  商丘: [115.65, 34.4],
  曲阜: [117, 35.6],
  衢州: [118.87, 28.95],
  陇西: [104.6, 35],
  赵郡: [114.8, 37.75],
  上杭: [116.4, 25.05],
  嘉应: [116.1, 24.3],
  卫辉: [114.05, 35.4],
  晋安: [119.3, 26.1],
  湄洲: [119.1, 25.05],
  雍城: [107.4, 34.5],
  丰邑: [116.6, 34.7],
  长沙: [113, 28.2],
  中山: [115, 38.5],
  彭城: [117.2, 34.25],
  庐陵: [115, 27.1],
  琅琊: [118.35, 35.05],
  太原: [112.5, 37.8],
  福州: [119.3, 26.1],
  岐山: [107.6, 34.4],
  梅里: [120.4, 31.55],
  延陵: [119.9, 31.8],
  徐国: [118.2, 33.45],
  洪洞: [111.7, 36.25],
  华阴: [110.1, 34.55],
  濮阳: [115, 35.7],
  清河: [115.6, 37],
  洛邑: [112.45, 34.65],
  汝南: [114.35, 33],
}

/** Longitudes and latitudes in turn. */
const points = (text: string) =>
  (text.match(/[\d.]+ [\d.]+/g) ?? []).map(pair => pair.split(' ').map(Number) as Place)

const mainland = points(
  '124 39.9, 122.9 39.6, 121.5 38.8, 121.5 39.5, 122.2 40.5, 121.2 40.9, 119.8 40, 118.9 39.1, 117.8 39, 117.7 38.4, 118.9 37.9, 119.1 37.2, 119.9 37.3, 120.8 37.8, 122.5 37.4, 122.2 36.8, 120.3 36, 119.4 35.2, 119.2 34.8, 120.3 34.2, 120.9 33, 121.8 32, 121.9 31, 120.9 30.3, 121.9 29.8, 121.8 28.9, 121 28, 120.3 27, 119.8 26.3, 119.6 25.6, 118.9 24.9, 118.1 24.4, 117.6 23.8, 116.6 23.2, 114.8 22.6, 113.6 22.3, 112 21.7, 110.5 21.2, 110.2 20.3, 109.7 21.5, 108 21.5, 106.5 20',
)
const taiwan = points(
  '121.5 25.3, 122 25, 121.6 24, 121.2 22.8, 120.9 21.9, 120.3 22.6, 120.1 23.3, 120.3 24, 120.8 24.8',
)
const rivers: [width: number, course: Place[]][] = [
  [
    6,
    points(
      '101 36, 103.8 36.1, 105.2 37.5, 106.6 38.8, 107.2 40.3, 109.8 40.6, 111.2 40, 110.5 38, 110.4 36, 110.4 34.7, 112.4 34.9, 114.3 34.9, 115.8 35.8, 117 36.7, 119 37.7',
    ),
  ],
  [
    6,
    points(
      '104.6 28.8, 106.6 29.6, 108.4 30.8, 110.4 31, 111.6 30.3, 113.1 29.5, 114.3 30.6, 116 29.8, 117 30.6, 118.4 31.4, 119 32.2, 120.5 32, 121.9 31.5',
    ),
  ],
  [4, points('113.4 32.4, 115.2 32.5, 117.3 32.9, 118.6 33.2, 120.3 34.1')],
  [3, points('113 34.4, 114.1 33.8, 115.6 33, 116.5 32.6')],
  [4, points('107 33.1, 109 32.7, 111.5 32.6, 112.5 31, 114.3 30.6')],
  [4, points('104.6 34.9, 107.2 34.3, 109 34.4, 110.4 34.7')],
  [4, points('114.9 25.8, 115 27.1, 115.9 28.7, 116 29.8')],
  [3, points('116.8 27.3, 118.2 26.6, 119.4 26, 119.8 25.9')],
  [3, points('116.8 25.3, 117.5 24.6, 118.1 24.4')],
  [4, points('107 22.9, 109.5 23.2, 111.3 23.5, 113.5 22.6')],
]
const hills = points(
  '117.1 36.3, 113.6 37, 110 34.2, 107.8 33.8, 115.8 31.1, 117.6 27.9, 113.2 25.2, 106.3 35.6, 119.6 28, 112 29.4, 116.4 26, 115.4 24.6, 118.2 36',
)

const W = 200
const H = 150
/** A degree of longitude is shorter than one of latitude. */
const NARROW = 0.85

/** A map of the way from place to place, in few strokes and large words, since lists show it small. */
export function journey(names: string[]) {
  const stops = names.map(name => places[name]!)
  const [xs, ys] = [stops.map(([x]) => x), stops.map(([, y]) => y)]
  const [west, east, south, north] = [Math.min(...xs), Math.max(...xs), Math.min(...ys), Math.max(...ys)]
  const scale = stops.length > 1 ? Math.min(60, 110 / ((east - west) * NARROW), 62 / (north - south)) : 22
  /** Rivers and hills are thinner where more land is shown. */
  const size = Math.min(1, Math.max(0.45, scale / 18))
  const on = ([x, y]: Place): Place => [
    Math.round(W / 2 + (x - (west + east) / 2) * NARROW * scale),
    Math.round(H / 2 - (y - (north + south) / 2) * scale),
  ]
  /** A smooth line that passes between the points. */
  const along = (course: Place[]) => {
    const [first, ...rest] = course.map(on)
    return `M${first!.join(' ')}${rest
      .map(([x, y], i) => {
        const [nextX, nextY] = rest[i + 1] ?? [x, y]
        return `Q${x} ${y} ${(x + nextX) / 2} ${(y + nextY) / 2}`
      })
      .join('')}`
  }
  const sea = `${along(mainland)}L${on([106, 5]).join(' ')} ${on([150, 5]).join(' ')} ${on([150, 42]).join(' ')}Z`
  const [from, to] = [on(stops[0]!), on(stops.at(-1)!)]
  // The way bends a little, and ends before the ring.
  const bend = [
    (from[0] + to[0]) / 2 + (to[1] - from[1]) * 0.22,
    (from[1] + to[1]) / 2 - (to[0] - from[0]) * 0.22,
  ]
  const label = (name: string, i: number) => {
    const [x, y] = on(stops[i]!)
    const isAbove = stops.length > 1 && stops[i]![1] === north
    return `<text x="${Math.min(W - 32, Math.max(32, x))}" y="${isAbove ? y - 13 : y + 33}">${name}</text>`
  }
  return svg(
    W,
    H,
    rect(0, 0, W, H, '#f8efdc') +
      path(sea, '#dbe6e3', 'stroke="#b9cfc9" stroke-width="2"') +
      path(`${along(taiwan)}Z`, '#f8efdc', 'stroke="#b9cfc9" stroke-width="2"') +
      rivers.map(([width, course]) => lines('#a9c6bf', width * size, along(course))).join('') +
      hills
        .map(on)
        .map(([x, y]) => at(x, y, size, lines('#c4a974', 2.5, 'M-14 6-4-10 3 0 8-6 17 6')))
        .join('') +
      (stops.length > 1
        ? `<path d="M${from.join(' ')}Q${bend.join(' ')} ${to.join(' ')}" fill="none" stroke="#a8502f" stroke-width="4" stroke-dasharray="9 6"/>`
        : '') +
      circle(...from, 7, '#a8502f') +
      circle(...to, 7, '#fff', 'stroke="#a8502f" stroke-width="4"') +
      `<g font-family="Songti SC, Noto Serif CJK SC, serif" font-size="27" font-weight="700" text-anchor="middle" fill="#33271e" stroke="#f8efdc" stroke-width="5" stroke-linejoin="round" paint-order="stroke">${names.map(label).join('')}</g>`,
  )
}
