/*
 * Fills one table that maps a picture's path to a function returning its SVG text. The object
 * literal holds the pictures with a drawing of their own; the statements after it add families of
 * similar pictures, building each key from a list entry and its position. All of them write into
 * the same object while the module loads, so a key assigned twice keeps the later function.
 * Drawing waits until a stored function is called.
 */
import type { Pictures } from '.'
import { entries } from '../entries'
import { glyphs, icon } from '../glyphs'
import { stillLifes } from '../goods'
import { head, notice, panel, still, words } from '../grounds'
import { format } from '../papers'
import { photo, type SceneName } from '../photo'
import {
  at,
  book,
  branches,
  circle,
  cloud,
  column,
  gradient,
  hills,
  label,
  lines,
  path,
  rect,
  STRETCH,
  svg,
  tone,
} from '../shapes'

const { seal, strong } = tone

/**
 * Where a drawing has a gradient of its own, the id given to gradient must match the fill: 'b' is
 * defined first and then used as url(#b). Pieces are joined as text, so what stands later in a sum
 * is painted over what stands before it.
 */
const pictures: Pictures = {
  'app2/find/find_home_top_bg': () => head('#ffc88a', tone.page, 460),
  'app2/find/find_home_top_title_bg': () =>
    svg(700, 80, gradient('b', '#cf9a5c', '#cf9a5c00', true) + rect(190, 39, 510, 2, 'url(#b)'), STRETCH),
  'app2/osg_top_bg': () =>
    svg(
      180,
      180,
      gradient('b', '#ffe0b8', '#ffb96e', true) +
        rect(0, 0, 180, 180, 'url(#b)', 16) +
        book(46, 24, 88, '#7b2a22'),
    ),
  'app2/find/img_chenggong': () => notice('check', '#4f9a62'),
  'app2/find/fav_empty': () =>
    still(at(104, 36, 1.8, lines('#e8b983', 3, glyphs.heart)) + cloud(30, 40, 0.6, '#ecd6b2')),
  'app2/find/gouwuche': () =>
    still(at(100, 44, 2, lines('#e8a25c', 3, glyphs.cart)) + cloud(30, 40, 0.6, '#ecd6b2')),
  'app2/find/icon_close': () => svg(64, 64, circle(32, 32, 30, '#00000066') + lines('#fff', 5, glyphs.close)),
  'app2/find/kufu_bg_btn': () =>
    svg(
      150,
      150,
      circle(75, 75, 72, '#fff') +
        circle(75, 75, 64, 'url(#g)') +
        at(
          46,
          24,
          0.9,
          lines('#fff', 5, 'M10 36V30a22 22 0 0 1 44 0v6M8 34h8v14H8ZM48 34h8v14h-8ZM52 48q-2 8-14 8'),
        ) +
        `<text x="75" y="110" font-size="22" fill="#fff" text-anchor="middle" font-family="sans-serif">人工客服</text>`,
    ),
  'app2/find/xunzhang': () => icon('medal', '#d8913c'),
  'app2/find/miaosha_bg': () =>
    svg(
      750,
      110,
      gradient('b', '#ff7a4c', '#e2402f', true) +
        rect(0, 0, 750, 110, 'url(#b)') +
        path('M430 0h60l-40 110h-60ZM520 0h24l-40 110h-24Z', '#ffffff1c'),
      STRETCH,
    ),
  'app2/find/miaosha_title': () => words(200, 60, '#fff', '限时秒杀'),
  'app2/find/rexiao_bg': () =>
    svg(750, 300, gradient('b', '#ffe3d0', '#fff8f2') + rect(0, 0, 750, 300, 'url(#b)', 16), STRETCH),
  'app2/find/rexiao_title': () => words(200, 60, '#d0442c', '热销榜单'),

  'app2/find/banner_1': () =>
    svg(
      750,
      900,
      gradient('b', '#ffbe78', '#fff1de') +
        rect(0, 0, 750, 900, 'url(#b)') +
        branches(180, 30, 640, '#ffffff66') +
        label(375, 170, 76, seal, '专业修谱', 'font-weight="700"') +
        label(375, 242, 36, '#8a4a1c', '一站式家谱族谱编修印谱') +
        rect(30, 320, 690, 460, '#fffaf0', 20) +
        at(50, 335, 1.083, stillLifes.blank!()),
    ),
  'app2/find/banner_2': () =>
    svg(
      750,
      320,
      gradient('b', '#ffd9a8', '#ffb96e', true) +
        rect(0, 0, 750, 320, 'url(#b)') +
        `<g opacity=".3">${hills(750, 320, 160, '#c9743c')}</g>` +
        label(375, 130, 56, seal, '为子孙留一部家谱', 'font-weight="700"'),
    ),
  'app2/find/xiangyun2': () => svg(110, 56, cloud(4, 4, 1, '#e8a25c', 3)),
  'app2/find/xuanfu': () => panel(130, 380, '#fff', '#f3c58d', 30),
}

pictures['app2/find/form_title'] = () => words(400, 90, seal, '报名修谱')
pictures['app2/find/bs_title'] = () => words(400, 90, seal, '样书展示')

/** What the poster of the compiling service tells, on a slip of paper each. */
const slips: Record<string, [title: string, ...lines: string[]]> = {
  plant_1: ['查得清', '一支一支对，一代一代问', '史料、墓碑、旧谱互相印证'],
  plant_2: ['排得好', '欧式、苏式、宝塔、叠记', '按您家的人口和习惯选体例'],
  way_1: ['先整理', '一、您提供老谱和口述', '二、修谱师整理世系'],
  way_2: ['再成书', '三、排版，请长辈校对', '四、印刷装订，送到家里'],
  why_1: ['为谁修', '老人记得的名字', '写下来，才不会断'],
  why_2: ['给谁看', '孩子翻开第一页', '就知道自己从哪里来'],
}
// The first string becomes the title, set in a column on the dark block, and the rest become lines
// with baselines 62 apart: 128, then 190. A third line would fall at 252, just inside the frame,
// which ends at 266; a fourth would leave it.
for (const [name, [title, ...text]] of Object.entries(slips))
  pictures[`app2/find/${name}`] = () =>
    svg(
      690,
      280,
      rect(0, 0, 690, 280, '#fffaf0', 20) +
        rect(14, 14, 662, 252, 'none', 12, 'stroke="#e3c391" stroke-width="2"') +
        rect(44, 44, 84, 192, '#8a3a26', 6) +
        column(86, 52, 46, '#fff3d6', title, 'font-weight="700"') +
        text.map((line, i) => label(408, 128 + i * 62, 36, '#5c3a1c', line)).join(''),
    )

/**
 * The order counts: a scene's place in this list gives its key, so putting a row in the middle
 * moves every later picture to another number.
 */
const cases: [SceneName, string][] = [
  ['read', '爷爷口述，孙女记名字'],
  ['group', '四房合谱，六百人回家'],
  ['couplets', '字辈续写二十代'],
  ['altar', '新谱供上祠堂'],
  ['sweep', '循着墓碑找到始祖'],
  ['feast', '圆谱那天，摆了十二桌'],
]
// Keys count from 1, so 'read' becomes case_1 and 'feast' case_6. At a scale of 1.15, 600 units of
// the photo span the card's 690.
for (const [i, [name, text]] of cases.entries())
  pictures[`app2/find/case_${i + 1}`] = () =>
    svg(
      690,
      606,
      rect(0, 0, 690, 606, '#fffaf0') +
        at(0, 0, 1.15, photo(name, { shape: 'wide' })) +
        label(345, 575, 36, '#5c3a1c', text, 'font-weight="700"'),
    )

/**
 * The value goes to format as its first argument and the row's position as its second, so
 * '4bs_su_1' calls format(9, 3) and '5bs_su_head' calls format(9, 4). Names that share a value
 * still differ by position, and moving a row changes the call for the rows it passes.
 */
const samples = {
  '1bs_ou_1': 1,
  '2bs_ou_2': 1,
  '3bs_ou_head': 1,
  '4bs_su_1': 9,
  '5bs_su_head': 9,
  '6bs_dieji_1': 3,
  '7bs_dieji_head': 3,
  '8bs_xiandai_1': 8,
  '9bs_xiandai_2': 8,
  '10bs_baota': 5,
  '11baota_big': 5,
}
for (const [i, [name, id]] of Object.entries(samples).entries())
  pictures[`app2/find/${name}`] = () => format(id, i)

// The functions of entries are stored as they are, with only a prefix put before their names.
for (const [name, draw] of Object.entries(entries)) pictures[`app2/find/find_home_icon_${name}`] = draw

for (const [name, text] of Object.entries({ shop: '商城', car: '购物车', order: '订单' }))
  pictures[`app2/find/icon_nav_${name}`] = () => words(140, 56, strong, text)

/** Coupons: the amount stands at the left, the rest at the right of the dotted line. */
const coupons = ['#fff0e0', '#e6eff8', '#f3e9f6', '#ffe9e4']
/**
 * Runs parallel to coupons: the same index picks the paper and its edge, so both lists need a
 * colour for each of the loop's four turns.
 */
const edges = ['#f0a25c', '#7aa6cc', '#b08bc0', '#e8806c']
// One function is stored under two keys, so both paths show the same coupon. The outline is cut by
// half circles of radius 16 at top and bottom, from x 194 to 226. Their centre is x 210, where the
// dashed line runs, so a change to one needs the same change to the other.
for (let i = 0; i < 4; i++)
  pictures[`app2/pushu_yhq_${i + 1}`] = pictures[`app2/mine/img_yhq_${i + 1}`] = () =>
    svg(
      690,
      200,
      path(
        'M16 2h178a16 16 0 0 0 32 0h448a14 14 0 0 1 14 14v168a14 14 0 0 1-14 14H226a16 16 0 0 0-32 0H16a14 14 0 0 1-14-14V16A14 14 0 0 1 16 2Z',
        coupons[i],
        `stroke="${edges[i]}" stroke-width="2"`,
      ) + lines(edges[i]!, 2, '<path d="M210 30v140" stroke-dasharray="7 7"/>'),
      STRETCH,
    )

const animals = {
  shu: '鼠',
  niu: '牛',
  hu: '虎',
  tu: '兔',
  long: '龙',
  she: '蛇',
  ma: '马',
  yang: '羊',
  hou: '猴',
  ji: '鸡',
  gou: '狗',
  zhu: '猪',
}
// The character's baseline lies 30 below the centre of the disc, which sets a glyph of size 84
// about in the middle.
for (const [name, sign] of Object.entries(animals))
  pictures[`app2/luck/img_${name}`] = () =>
    svg(
      160,
      160,
      circle(80, 80, 76, '#b8402c') +
        circle(80, 80, 66, 'none', 'stroke="#ffe2b8" stroke-width="3"') +
        label(80, 110, 84, '#fff3d6', sign, 'font-weight="700"'),
    )

export default pictures
