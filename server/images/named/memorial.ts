/*
 * Collects the pictures of the altar modules in one table and adds backgrounds, notices, leaves,
 * crowns and rank ribbons drawn here. The table is built in two steps: the literal spreads the
 * imported sets and adds its own entries, then the statements below it assign the paired and
 * numbered ones. Its values are functions, so most SVG text is composed when a picture is asked
 * for.
 */
import type { Pictures } from '.'
import { dawnPictures } from '../altar/dawn-hill'
import { duskPictures } from '../altar/dusk-room'
import { offeringPictures } from '../altar/goods'
import { lantern } from '../altar/lantern'
import { lookPictures } from '../altar/looks'
import { nightPictures } from '../altar/night-river'
import { noonPictures } from '../altar/noon-room'
import { portraitPictures } from '../altar/portraits'
import { shrinePictures } from '../altar/shrine'
import { smokePictures } from '../altar/smoke'
import { head, notice, still, vista } from '../grounds'
import { house } from '../scenes'
import {
  around,
  at,
  branches,
  circle,
  cloud,
  gradient,
  label,
  lines,
  oval,
  path,
  rect,
  STRETCH,
  spots,
  svg,
  tone,
} from '../shapes'

const { gold } = tone

const metals = ['#f0b93c', '#b4bcc6', '#d08a56']
/**
 * The spreads come first, so an entry written out below them would replace an imported one with
 * the same key, and among the spreads the later wins. In ancestor_rank_bg each block's height is
 * 480 - y, which makes all three stand on the bottom edge: 100, 150 and 80 tall.
 */
const pictures: Pictures = {
  ...duskPictures,
  ...noonPictures,
  ...nightPictures,
  ...dawnPictures,
  ...smokePictures,
  ...lookPictures,
  ...offeringPictures,
  ...portraitPictures,
  ...shrinePictures,
  'app2/sacrifice/gongfeng_bg': () => lantern,
  'app2/sacrifice/guang': () =>
    svg(
      200,
      200,
      around(16, path('M100 100 90 2h20Z', '#ffd27a', 'opacity=".55"')) +
        circle(100, 100, 30, '#ffe9b0', 'opacity=".6"'),
    ),
  'app2/sacrifice/star': () =>
    svg(50, 50, path('M25 2q3 20 23 23-20 3-23 23-3-20-23-23 20-3 23-23Z', '#ffe08a')),
  'app2/sacrifice/jng_top_bg': () => vista('#8a9a92', '#c8cbb8', 420, '#3f5a50'),
  'app2/zi_game_jbxq_title_bg': () =>
    svg(
      690,
      260,
      gradient('b', '#fbe3c0', '#fdf3e4') +
        rect(0, 0, 690, 260, 'url(#b)', 16) +
        cloud(30, 40, 1.5, '#ecc894') +
        cloud(510, 150, 1.4, '#ecc894'),
      STRETCH,
    ),

  'app2/ancestor_rank_bg': () =>
    svg(
      750,
      480,
      gradient('b', '#ffcf96', '#fff1de') +
        rect(0, 0, 750, 480, 'url(#b)') +
        branches(255, 10, 240, '#ffffff66') +
        spots(
          '40 380 0, 270 330 1, 500 400 0',
          (x, y, first) =>
            rect(x, y, 210, 480 - y, first ? '#f8a24c' : '#fbc286', 14) +
            rect(x + 8, y + 8, 194, 6, '#ffffff88', 3),
        ),
      STRETCH,
    ),
  'app2/empty/hall_empty': () =>
    still(
      at(98, 52, 1, house(0, 60, 180, '#fffaf0')) +
        cloud(20, 30, 0.7, '#ecd6b2') +
        cloud(284, 50, 0.7, '#ecd6b2'),
      375,
      213,
    ),
  'app2/sacrifice/hall_top_bg': () => head('#f8c48a', '#f7f5f2', 420, '#ffffff00'),
  'app2/sacrifice/hall_top_wd': () => svg(420, 200, at(60, 84, 1, house(0, 20, 300, '#fbefdc'))),
  'app2/img_guanli': () => notice('gear', '#5b8fc4', '#7b2a22'),

  'app2/zi_gl_title_bg_l': () => svg(80, 60, cloud(0, 8, 0.8, gold, 4)),
  'app2/zi_gl_title_bg_r': () =>
    svg(80, 60, `<g transform="translate(80 0) scale(-1 1)">${cloud(0, 8, 0.8, gold, 4)}</g>`),
  'app2/zi_game_zhiyin': () => guide(750, 1624, ['左右箭头切换厅堂', '点击供桌祭拜先人', '搜索可找到灵位']),
  'app2/zi_gl_tips': () => guide(542, 774, ['点空位，添加族员', '点编辑，移除灵位', '点加页，增设一页']),
}

/** The first steps, told over the darkened screen. */
function guide(w: number, h: number, steps: string[]) {
  const body = steps
    .map((text, i) => {
      // Pills are 96 tall and 130 apart, leaving gaps of 34. With h = 1624 they start at 487.2,
      // 617.2 and 747.2.
      const y = h * 0.3 + i * 130
      return (
        rect(w / 2 - 230, y, 460, 96, '#fffaf0', 48) +
        circle(w / 2 - 182, y + 48, 32, 'url(#g)') +
        label(w / 2 - 182, y + 61, 36, '#fff', String(i + 1), 'font-weight="700"') +
        `<text x="${w / 2 - 132}" y="${y + 60}" font-size="34" fill="#33261f" font-family="sans-serif">${text}</text>`
      )
    })
    .join('')
  // The button's place is fixed for three steps: the third pill ends 356 below the first one's top
  // and the button starts at 430, while a fourth pill would reach 486 and run into it. The button
  // ends at h * 0.3 + 510, so a picture lower than about 729 would cut it off.
  const button = rect(w / 2 - 120, h * 0.3 + 430, 240, 80, 'none', 40, 'stroke="#fff" stroke-width="3"')
  return svg(
    w,
    h,
    body +
      button +
      `<text x="${w / 2}" y="${h * 0.3 + 482}" font-size="34" fill="#fff" text-anchor="middle" font-family="sans-serif">我知道了</text>`,
  )
}

/**
 * Each point on the stem carries two leaves, one above and one below, both turned about that point
 * so that they stay attached to it. The text is built once and used by both pictures.
 */
const leaves =
  lines('#c98a4a', 4, 'M0 10q90 10 150 90') +
  spots(
    '40 18, 70 30, 98 48, 122 72',
    (x, y) =>
      oval(x, y - 14, 9, 18, '#e8a24c', `transform="rotate(40 ${x} ${y})"`) +
      oval(x, y + 16, 9, 18, '#f0b968', `transform="rotate(-30 ${x} ${y})"`),
  )
pictures['app2/sacrifice/hall_top_leaf_left'] = () => svg(180, 130, leaves)
// The scale turns x into -x, which alone would put the branch outside the view; the shift of 180,
// the picture's width, brings it back, so x 0 lands on 180.
pictures['app2/sacrifice/hall_top_leaf_right'] = () =>
  svg(180, 130, `<g transform="translate(180 0) scale(-1 1)">${leaves}</g>`)

for (const [i, metal] of metals.entries()) {
  // The balls sit at the crown's three tips, the middle one higher, at y 8 instead of 18.
  pictures[`app2/huangguan_${i + 1}`] = () =>
    svg(
      100,
      76,
      path(
        'M14 64 6 18l22 18L50 6l22 30 22-18-8 46Z',
        metal,
        'stroke="#fff" stroke-width="4" stroke-linejoin="round"',
      ) + [6, 50, 94].map((x, k) => circle(x, k === 1 ? 8 : 18, 6, metal)).join(''),
    )
  // The words are picked by the same index as the metal, so a further metal needs a further word
  // here.
  pictures[`app2/ancestor_rank_${i + 1}`] = () =>
    svg(
      100,
      44,
      path('M0 0h100l-12 22 12 22H0l12-22Z', metal) +
        `<text x="50" y="31" font-size="26" font-weight="700" fill="#fff" text-anchor="middle" font-family="sans-serif">${['第一', '第二', '第三'][i]}</text>`,
    )
}
export default pictures
