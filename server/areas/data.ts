import type { Replies } from '@/api/data'
import type { VersionRecord } from '@/types/user'
import { ok, paged, type Operations } from '../base/operations'
import { regionOf } from '../base/regions'

/** A district in the middle of each province's main city, with where it lies. */
const places: [district: number, latitude: number, longitude: number][] = [
  [110101, 39.93, 116.42],
  [120101, 39.12, 117.21],
  [130102, 38.04, 114.54],
  [140106, 37.86, 112.56],
  [150105, 40.79, 111.7],
  [210103, 41.8, 123.46],
  [220104, 43.83, 125.29],
  [230103, 45.76, 126.67],
  [310101, 31.23, 121.48],
  [320106, 32.07, 118.77],
  [330106, 30.26, 120.13],
  [340103, 31.88, 117.26],
  [350102, 26.08, 119.3],
  [350602, 24.51, 117.65],
  [360102, 28.69, 115.9],
  [370102, 36.67, 117.08],
  [410105, 34.8, 113.66],
  [420102, 30.6, 114.31],
  [430104, 28.24, 112.93],
  [440104, 23.13, 113.27],
  [450103, 22.79, 108.49],
  [460106, 20.01, 110.33],
  [500103, 29.55, 106.57],
  [510104, 30.65, 104.08],
  [520102, 26.57, 106.71],
  [530102, 25.04, 102.71],
  [540102, 29.65, 91.14],
  [610103, 34.26, 108.96],
  [620102, 36.06, 103.83],
  [630103, 36.62, 101.78],
  [640104, 38.47, 106.29],
  [650102, 43.79, 87.63],
  [710101, 25.03, 121.52],
  [810101, 22.29, 114.15],
  [820104, 22.19, 113.55],
]

const versions: VersionRecord[] = [
  { name: '3.5.11', createTime: '2025-06-18', info: '- 谱书支持竖排打印\\n- 修复已知问题' },
  { name: '3.5.0', createTime: '2025-03-02', info: '- 新增村志\\n- 世系图更流畅' },
  { name: '3.4.2', createTime: '2024-11-20', info: '' },
]

export default {
  // This server never has a newer app than the one that asks.
  'GET /data/version': () => ok(null),
  'GET /data/version/list': call => paged(call, versions),

  /** The nearest place that this server knows. */
  'GET /data/address': call => {
    const latitude = Number(call.text('latitude'))
    const longitude = Number(call.text('longitude'))
    const away = ([, north, east]: (typeof places)[number]) =>
      Math.hypot(north - latitude, (east - longitude) * Math.cos((latitude * Math.PI) / 180))
    return ok(regionOf(places.reduce((best, place) => (away(place) < away(best) ? place : best))[0]))
  },
} satisfies Operations<Replies, 'GET /data/version'>
