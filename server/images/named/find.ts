import type { Pictures } from '.'
import { entries } from '../entries'
import { glyphs, icon } from '../glyphs'
import { head, notice, panel, still, words } from '../grounds'
import { format } from '../papers'
import { scene } from '../scenes'
import {
  at,
  book,
  branches,
  circle,
  cloud,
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
        label(375, 190, 76, seal, '专业修谱', 'font-weight="700"') +
        label(375, 262, 36, '#8a4a1c', '一站式家谱族谱编修印谱') +
        book(255, 340, 250, '#7b2a22'),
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

const titles: Record<string, string> = {
  form_title: '报名修谱',
  bs_title: '样书展示',
  plant_1: '专业团队 · 史料考证',
  plant_2: '编修排版 · 一谱一案',
  way_1: '一、提供资料 二、整理世系',
  way_2: '三、排版校对 四、印刷装订',
  why_1: '为何修谱：敬宗收族',
  why_2: '为何修谱：教化后人',
}
for (const [name, text] of Object.entries(titles))
  pictures[`app2/find/${name}`] = () =>
    name.endsWith('title')
      ? words(400, 90, seal, text)
      : svg(
          690,
          260,
          rect(0, 0, 690, 260, '#fff6e8', 20) +
            cloud(30, 40, 1.3, '#f0cf9c') +
            cloud(530, 170, 1.2, '#f0cf9c') +
            label(345, 146, 44, '#7a4a1c', text),
        )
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
for (let n = 1; n <= 6; n++) pictures[`app2/find/case_${n}`] = () => scene(n)

for (const [name, draw] of Object.entries(entries)) pictures[`app2/find/find_home_icon_${name}`] = draw

for (const [name, text] of Object.entries({ shop: '商城', car: '购物车', order: '订单' }))
  pictures[`app2/find/icon_nav_${name}`] = () => words(140, 56, strong, text)

/** Coupons: the amount stands at the left, the rest at the right of the dotted line. */
const coupons = ['#fff0e0', '#e6eff8', '#f3e9f6', '#ffe9e4']
const edges = ['#f0a25c', '#7aa6cc', '#b08bc0', '#e8806c']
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
