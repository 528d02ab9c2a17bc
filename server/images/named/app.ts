/*
 * Builds a table from picture names to functions that draw SVG, covering log-in, sharing, forms,
 * personal pages and memorials. An entry draws nothing until its function is called, and most
 * entries compose fragments from the shape helpers inside one svg call. Later fragments paint over
 * earlier ones, so the order of the joined strings is the stacking order. The loops at the end add
 * the numbered and memorial names while the module loads, so an importer receives the table
 * already filled. Pictures is imported as a type alone and leaves no run-time import of the
 * folder's index.
 */
import type { Pictures } from '.'
import encodeQR from 'qr'
import { BuildConfig } from '../../../src/config'
import { disc, glyphs, icon, tile, type Glyph } from '../glyphs'
import { head, panel, still, vista } from '../grounds'
import { badge } from '../ornaments'
import { cloth } from '../papers'
import { placeholder, portrait } from '../people'
import {
  at,
  book,
  branches,
  circle,
  cloud,
  gradient,
  label,
  lines,
  logo,
  path,
  rect,
  STRETCH,
  svg,
  tone,
} from '../shapes'

/**
 * These colours must be set before the memorials below, whose strings are built at load and
 * already contain gold. The functions read their colours later, when they are called. Colours not
 * taken out here, such as tone.page, are read from tone directly.
 */
const { brand, strong, seal, ink, line, gold } = tone

/** A large icon on a light disc, over a form. */
const medallion = (name: Glyph) =>
  svg(
    140,
    140,
    circle(70, 70, 68, '#fff0e0') +
      circle(70, 70, 54, '#ffe2c2') +
      at(35, 35, 1.1, lines(strong, 4, glyphs[name])),
  )

/** One part of the strip behind a level's name. */
const strip = (d: string) => svg(50, 64, path(d, '#ffe9c4'), `${STRETCH} shape-rendering="crispEdges"`)

/** The sheet of a collection of family data; the app writes the last day at its foot. */
const form = (more = '') =>
  svg(
    206,
    266,
    rect(6, 8, 196, 256, 'rgb(120 80 30 / 12%)', 12) +
      rect(3, 3, 196, 256, '#fffdf8', 12, `stroke="${line}" stroke-width="2"`) +
      path('M3 58V15A12 12 0 0 1 15 3h172a12 12 0 0 1 12 12v43Z', 'url(#g)') +
      label(101, 41, 27, '#fff', '采丁表单', 'font-weight="700"') +
      [0, 1, 2]
        .map(
          i =>
            circle(38, 92 + i * 40, 12, '#ffe2c2') +
            lines(line, 5, `M64 ${88 + i * 40}h104M64 ${99 + i * 40}h64`),
        )
        .join('') +
      more,
    STRETCH,
  )

/**
 * Returns a fragment without an svg element, so the caller has to wrap it in a 500 by 400 picture,
 * the size of the rect. The gradient and the rect are tied together by the id b: renaming one
 * alone leaves the ground unfilled. Both callers put it first, because anything joined before it
 * would be hidden under the full-size rect.
 */
const shareGround = (tree: string) =>
  gradient('b', '#ffe3c2', '#fdf3e4', true) + rect(0, 0, 500, 400, 'url(#b)') + branches(250, 16, 360, tree)

/** The looks that a memorial can have, as small screens: 300 by 600. */
const memorials: Record<string, string> = {
  chouxiang:
    gradient('n', '#0e1420', '#2b3346') +
    rect(0, 0, 300, 600, 'url(#n)') +
    circle(150, 190, 92, '#f6dfae', 'opacity=".14"') +
    circle(150, 190, 64, '#f6dfae', 'opacity=".9"') +
    path('M0 330q70-70 150-20t150-30v320H0Z', '#1b2231') +
    path('M0 380q90-50 170-10t130-20v250H0Z', '#141a27') +
    lines('#e8d9b8', 5, 'M96 430h108M118 456h64'),
  xiandai1:
    rect(0, 0, 300, 600, '#5e2c20') +
    rect(0, 0, 34, 600, '#8a4430') +
    rect(266, 0, 34, 600, '#8a4430') +
    rect(90, 110, 120, 150, '#f3e6d0', 4, `stroke="${gold}" stroke-width="8"`) +
    circle(150, 168, 24, '#b08a63') +
    path('M108 256q0-50 42-50t42 50Z', '#b08a63') +
    rect(40, 400, 220, 22, '#8a5a34', 4) +
    rect(56, 422, 188, 110, '#6f4426') +
    lines('#f0a05a', 5, 'M140 398v-40M150 398v-48M160 398v-40M86 398v-56M214 398v-56'),
  xiandai2:
    rect(0, 0, 300, 600, '#efe6d8') +
    rect(0, 430, 300, 170, '#cdb799') +
    path('M0 0h300v60q-50 50-100 10-50 40-100 0-50 40-100-10Z', '#c9d3cf') +
    path('M0 0h46v360q-30-80-46-60ZM300 0h-46v360q30-80 46-60Z', '#b7c4bf') +
    rect(92, 130, 116, 146, '#fff', 3, 'stroke="#8a6a42" stroke-width="7"') +
    circle(150, 186, 24, '#84986f') +
    path('M108 272q0-50 42-50t42 50Z', '#84986f') +
    rect(40, 390, 220, 18, '#a9835a', 4) +
    rect(52, 408, 196, 70, '#c29a6d') +
    [80, 110, 190, 220]
      .map((x, i) => lines('#6f9a58', 4, `M${x} 388v-34`) + circle(x, 346, 12, i % 2 ? '#fff' : '#f3d27c'))
      .join(''),
}
/**
 * Cuts a square out of the tall screen. The inner viewBox starts at y 90 and is 300 high, so only
 * y 90 to 390 shows, at its original scale. In xiandai1 the portrait frame at 110 to 260 stays in
 * view while the table top at 400 falls outside. Keep the main motif of a new look within that
 * band. An unknown look would put the word undefined into the markup, so pass only keys of
 * memorials.
 */
const memorial = (look: string) =>
  svg(300, 300, `<svg viewBox="0 90 300 300" width="300" height="300">${memorials[look]}</svg>`)
/**
 * Shows the same drawing uncut at its full 300 by 600. The exclamation mark only quiets the type
 * check and tests nothing at run time, so here too the look must be a key of memorials.
 */
const memorialScreen = (look: string) => svg(300, 600, memorials[look]!)

/** Scanned with a phone, it calls the customer service. */
function qrcode() {
  // The raw form gives rows of booleans, not finished markup, so the code can be drawn in the ink
  // colour here. The tel: prefix is what makes a phone treat the content as a number to dial.
  const cells = encodeQR(`tel:${BuildConfig.servicePhone}`, 'raw')
  // Turns each dark cell into a closed square of one unit; light cells return an empty list, which
  // flatMap drops. A dark cell in column 3 of row 2 becomes M3 2h1v1h-1Z. All squares end up in
  // one path, which keeps the markup smaller than one element for each cell.
  const dots = cells.flatMap((row, y) => row.flatMap((on, x) => (on ? `M${x} ${y}h1v1h-1Z` : [])))
  // The white rect comes first so that the light cells have a ground to contrast with. The scale
  // fits the cells to the picture whatever the length of the code: 29 rows would give 220 / 29,
  // about 7.59 units a cell. Dividing by the row count is enough because a QR code is square.
  // Crisp edges prevent pale seams between neighbouring cells.
  return svg(
    220,
    220,
    rect(0, 0, 220, 220, '#fff') +
      at(0, 0, 220 / cells.length, path(dots.join(''), ink, 'shape-rendering="crispEdges"')),
  )
}

/**
 * Each key is the exact name by which a picture is found, so spellings such as icon_date_defalut
 * must stay as they are. The three dengji_title_bg strips join along their flat sides: the left
 * one ends flat at x 50, the right one begins flat at 0, and all are 64 high, so change their
 * heights together. In order_line the marks stand 60 apart; the last begins at 12 * 60 + 8 = 728
 * and runs to 754, so the picture's edge at 750 trims it. Pictures that fill with url(#g) do not
 * call gradient for it, so give a new gradient another id.
 */
const pictures: Pictures = {
  'app2/login_bg': () => head('#ffd3a0', tone.page, 640),
  'app2/login_logo': () =>
    svg(220, 220, logo(44, 14, 132) + label(110, 200, 38, ink, 'Qarvel', 'font-weight="700"')),
  'app2/login_iphone': () => icon('phone', '#c98a4a'),
  'app2/login_pw': () => icon('lock', '#c98a4a'),
  'app2/login_sms': () => icon('message', '#c98a4a'),
  'app2/download_logo': () => svg(100, 100, logo(0, 0, 100)),
  '100x100': () => svg(100, 100, logo(0, 0, 100)),
  'app2/qrcode': qrcode,
  'app2/scan_banner': () =>
    svg(
      690,
      400,
      gradient('b', '#ffe3c2', '#fdf3e4', true) +
        rect(0, 0, 690, 400, 'url(#b)', 24) +
        cloud(40, 60, 1.4, '#f0c48c') +
        cloud(520, 30, 1.1, '#f0c48c') +
        rect(170, 80, 290, 190, '#5b4a3c', 14) +
        rect(182, 92, 266, 166, '#fffdf8', 6) +
        at(270, 128, 1.4, lines(strong, 4, glyphs.tree)) +
        path('M284 270h62l8 44h-78Z', '#7a6654') +
        rect(244, 312, 142, 12, '#5b4a3c', 6) +
        rect(430, 150, 104, 190, '#33291f', 18) +
        rect(438, 166, 88, 158, '#fff', 6) +
        at(450, 210, 1, circle(32, 32, 31, 'url(#g)') + lines('#fff', 6, glyphs.check)),
    ),
  'app2/icon_phone2': () =>
    svg(
      240,
      240,
      circle(120, 120, 104, '#fff0e0') +
        circle(120, 120, 74, 'url(#g)') +
        at(56, 56, 2, lines('#fff', 5, glyphs.check)),
    ),
  'app2/mine/icon_gaihaoma': () => medallion('phone'),
  'app2/mine/icon_mima': () => medallion('lock'),

  'app2/share/icon_weixinhaoyou': () => disc('#4cb86b', 'chat', 100),
  'app2/share/icon_pengyouquan': () => disc('#e9a13b', 'circle', 100),
  'app2/share/icon_xiaochengxu': () => disc('#7a86d8', 'game', 100),
  'app2/share/icon_qq': () => disc('#4b9be0', 'people', 100),
  'app2/share/icon_weibo': () => disc('#e2573f', 'horn', 100),
  'app2/icon_weixinzhifu': () => tile('#2aae67', 'wallet'),
  'app2/icon_zhifubaozhifu': () => tile('#2f86e0', 'coin'),
  'app2/share-cover': () => svg(500, 400, shareGround('#f4c995') + book(78, 70, 176)),
  'app2/share_clan': () =>
    svg(
      500,
      400,
      shareGround('#fadfba') +
        book(52, 96, 140, '#7b2a22') +
        label(346, 186, 52, seal, '一起修谱', 'font-weight="700"') +
        label(346, 238, 28, '#8a5a34', '邀您同编族谱'),
    ),
  'app2/find/kefu_bg': () => vista('#ff9d42', '#ffb869', 324),
  'app2/find/icon_phone': () => icon('receiver', '#fff', 5),

  'app2/icon_date_birth': () => icon('leaf', '#6f9a57'),
  'app2/icon_date_death': () => icon('flame', '#8b8178'),
  'app2/icon_date_defalut': () => icon('calendar', '#c98a4a'),
  'app2/photo_long': () =>
    svg(200, 280, rect(0, 0, 200, 280, '#e0edee') + at(0, 80, 1, portrait('m', 5, 'adult'))),
  'app2/photo_party': () => portrait('f', 11, 'adult'),
  'app2/up-img': () =>
    svg(
      200,
      200,
      rect(3, 3, 194, 194, '#fffaf2cc', 14, `stroke="#d9c3a0" stroke-width="4" stroke-dasharray="11 9"`) +
        at(52, 52, 1.5, lines('#c9a877', 4, glyphs.add)),
    ),
  'default/photo-round': () => placeholder(),
  'app2/people/woman-1': () => portrait('f', 10, 'adult'),
  'app2/people/man-1': () => portrait('m', 3, 'elder'),
  'app2/xingshi_bg': () =>
    svg(
      200,
      200,
      gradient('s', '#c8644a', '#96352a', true) +
        rect(0, 0, 200, 200, 'url(#s)') +
        circle(100, 100, 86, 'none', 'stroke="#ffe2b8" stroke-width="3" opacity=".6"') +
        circle(100, 100, 78, 'none', 'stroke="#ffe2b8" opacity=".5"'),
    ),

  'app2/clan/home_top_bg_1': () => head('#ffd3a0'),
  'app2/clan/home_top_bg_2': () => head('#f8cfb4'),
  'app2/clan/clan_create_family_top_bg': () => head('#ffc88a'),
  'app2/clan/home_add_family_btn': () =>
    svg(540, 100, rect(14, 10, 512, 88, '#f86e0433', 44) + rect(4, 2, 532, 90, 'url(#g)', 45), STRETCH),
  // The bubble ends above the button, which begins at 170.
  'app2/clan/home_add_family_guide': () =>
    svg(
      272,
      278,
      `<g>${
        path(
          'M30 14h212a20 20 0 0 1 20 20v80a20 20 0 0 1-20 20h-32l-18 24-18-24H30a20 20 0 0 1-20-20V34a20 20 0 0 1 20-20Z',
          '#fff',
          `stroke="${brand}" stroke-width="3"`,
        ) +
        label(136, 66, 28, ink, '还没有家谱？') +
        label(136, 106, 28, strong, '点这里创建', 'font-weight="700"')
      }<animateTransform attributeName="transform" type="translate" values="0 0;0 8;0 0" dur="1.2s" repeatCount="indefinite"/></g>`,
    ),
  'app2/clan/caidingbiaodan': () => form(),
  'app2/clan/collect_end_img': () =>
    form(
      `<g transform="rotate(-14 130 160)" opacity=".85">${rect(72, 132, 116, 50, '#fffdf8', 8, `stroke="${seal}" stroke-width="5"`)}${label(130, 168, 32, seal, '已结束', 'font-weight="700"')}</g>`,
    ),
  'app2/index_swiper_bg': () =>
    svg(
      550,
      740,
      `<linearGradient id="p" x2="0" y2="1"><stop stop-color="#fbe9cd"/><stop offset=".5" stop-color="#fbe9cd" stop-opacity=".8"/><stop offset=".72" stop-color="#fff"/></linearGradient>` +
        rect(0, 0, 550, 740, '#fff', 24) +
        branches(250, 30, 440, '#eebd80') +
        rect(0, 0, 550, 740, 'url(#p)', 24),
      STRETCH,
    ),

  'app2/mine/my_top_bg': () => head('#ffc88a', '#fdeedb', 360),
  'app2/mine/basic_info_top_bg': () => vista('#a8623c', '#7a4a2a', 460),
  'app2/mine/version_bg': () => vista('#ffb25c', '#f08526', 900),
  'app2/mine/about_logo': () => svg(160, 160, logo(10, 10, 140)),
  'app2/mine/dengji_title_bg_l': () => strip('M50 0H4l14 32L4 64h46Z'),
  'app2/mine/dengji_title_bg_m': () => strip('M0 0h50v64H0Z'),
  'app2/mine/dengji_title_bg_r': () => strip('M0 0h46L32 32l14 32H0Z'),
  'app2/mine/hongbao': () =>
    svg(
      64,
      64,
      rect(11, 5, 42, 54, '#ffd24d', 7) +
        path('M11 22q21 16 42 0V12a7 7 0 0 0-7-7H18a7 7 0 0 0-7 7Z', '#ffe9a6') +
        circle(32, 30, 8, '#e0442a'),
    ),
  'app2/mine/loading': () =>
    svg(
      64,
      64,
      lines('#eadfce', 7, '<circle cx="32" cy="32" r="24"/>') + lines(strong, 7, 'M32 8a24 24 0 0 1 24 24'),
    ),

  'app2/icon/h-icon-shangcheng-colours': () => tile('#f0835a', 'bag'),
  'app2/icon/h-icon-dianji': () => tile('#8a6a4a', 'book'),
  'app2/icon/h-icon-dizhi-colours': () => tile('#5b8fc4', 'pin'),
  'app2/icon/h-icon-renwu': () => tile('#e0a13c', 'audit'),
  'app2/icon/h-icon-gerenxinxi-colours': () => tile('#6f9a6a', 'user'),
  'app2/icon/h-icon-set-colours': () => tile('#8f86a8', 'gear'),

  'app2/print/icons/img_gaoqing': () =>
    svg(
      96,
      96,
      path('M18 4h42l20 20v68H18Z', '#fff', `stroke="${line}" stroke-width="3" stroke-linejoin="round"`) +
        path('M60 4v20h20Z', '#f3e6d0', `stroke="${line}" stroke-width="3" stroke-linejoin="round"`) +
        rect(8, 48, 62, 30, '#e0563a', 6) +
        `<text x="39" y="71" font-size="22" font-weight="700" fill="#fff" text-anchor="middle" font-family="sans-serif">PDF</text>`,
    ),
  'app2/xungen/book_bg': () => cloth('#a8844f', ''),

  'app2/order_line': () =>
    svg(
      750,
      8,
      Array.from({ length: 13 }, (_, i) =>
        path(`M${i * 60 + 8} 0h26l-8 8h-26Z`, i % 2 ? '#5b8fc4' : strong),
      ).join(''),
      STRETCH,
    ),
  'app2/img_kong_beijing': () =>
    still(
      cloud(20, 50, 0.8, '#ecd6b2') + cloud(216, 26, 0.9, '#ecd6b2') + cloud(232, 130, 0.6, '#ecd6b2'),
      320,
      300,
    ),
  'app2/clan/zhizuo_ps_bg': () => panel(690, 260, '#fff6e8', '#f0d9b4'),
}

// Every look gets two names from its key alone: chouxiang yields app2/sacrifice/img_chouxiang, the
// square, and the same name with _full, the whole screen. A look added to memorials therefore
// needs no entry in the table above.
for (const look of Object.keys(memorials)) {
  pictures[`app2/sacrifice/img_${look}`] = () => memorial(look)
  pictures[`app2/sacrifice/img_${look}_full`] = () => memorialScreen(look)
}
// A let in the loop head gives every round its own n, so level-3 still draws badge(3) when it is
// called long after the loop has ended. One shared variable would leave all eight at 9.
for (let n = 1; n <= 8; n++) pictures[`app2/mine/level-${n}`] = () => badge(n)
// Names count from 1 and the colours from 0, hence n - 1: jiapu-01 takes '#2f4a73' and jiapu-05
// takes '#4b4453'. The loop's limit must match the number of colours, since a sixth round would
// hand undefined to cloth. The 0 in the name is fixed text, so a tenth would be called 010.
for (let n = 1; n <= 5; n++)
  pictures[`app2/jiapu-0${n}`] = () =>
    cloth(['#2f4a73', '#7b2a22', '#3d5a46', '#7a5a2c', '#4b4453'][n - 1]!, '')

export default pictures
