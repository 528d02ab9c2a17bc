/*
 * Serves village scenes and one captioned placeholder as drawing functions.
 */
import type { Pictures } from '.'
import { at, label, lines, rect, svg } from '../shapes'
import { village } from '../village'

/**
 * Both gutang pictures share scene, number and place name, so they differ only in the moving
 * option.
 */
const gutang = (moving: boolean) => village('bananas', 28, { moving, names: [[640, 34, '天宝山']] })

export default {
  'village/gutang': () => gutang(false),
  'village/gutang-moving': () => gutang(true),
  // Of villages that have no pictures of their own yet.
  'app2/zhaungzhi-banner': () => village('rice', 3),
  'app2/zhuangzhi-wuzhaopian': () =>
    svg(
      750,
      422,
      rect(0, 0, 750, 422, '#f2ece0') +
        at(327, 120, 1, lines('#c9b595', 5, 'M6 12h84v66H6ZM6 66 32 42l18 16 14-12 26 22M66 26h.1')) +
        label(375, 260, 30, '#8a7a62', '暂无照片'),
    ),
} satisfies Pictures
