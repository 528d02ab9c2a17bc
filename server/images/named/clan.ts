/*
 * Builds a table from picture names to drawing functions for clan pages, poster grounds, stamps,
 * notices and icons. Larger pictures are joined from shape fragments, while plain backgrounds and
 * notices go straight to a helper with their colours. Two small lists hold the icons that differ
 * only in glyph and colour, and the loops at the end turn them into entries of the same table.
 * Those loops run at load, but the drawing itself waits until an entry is called.
 */
import type { Pictures } from '.'
import { hallAtDusk } from '../dusk'
import { duotone, glyphs, icon, type Glyph } from '../glyphs'
import { head, notice, panel, stamp, still, vista, wall } from '../grounds'
import { at, branches, circle, cloud, gradient, label, lines, path, rect, spots, svg, tone } from '../shapes'

/**
 * Must stand above the icon list, which reads strong while the module loads. Brand, paper and page
 * are read from tone where they are needed.
 */
const { strong, seal, line } = tone

/** A wide button that shows where it leads. */
const entry = (name: Glyph, text: string, colour: string, from: string, to: string) =>
  svg(
    335,
    150,
    gradient('b', from, to, true) +
      rect(0, 0, 335, 150, 'url(#b)', 16) +
      at(214, 34, 1.7, lines('#ffffff', 4, glyphs[name])) +
      `<text x="28" y="84" font-size="34" font-weight="700" fill="${colour}" font-family="sans-serif">${text}</text>` +
      rect(28, 104, 44, 6, colour, 3),
  )

/**
 * Gives a fragment for the caller to wrap in an svg of the same w and h. The tree is placed and
 * sized from the width alone: at 750 its numbers are 420 and 375, at 690 they are 386.4 and 345.
 * The height affects only the rect, so a taller poster does not get a larger tree. Join it first,
 * since the rect covers the whole area.
 */
const posterGround = (w: number, h: number) =>
  gradient('b', '#ffcb8f', '#fff3e2') +
  rect(0, 0, w, h, 'url(#b)') +
  branches(w * 0.56, -20, w * 0.5, '#ffffff66')

/**
 * The key is the middle of the icon's name and the pair is its glyph and colour. The key goes into
 * the name unchanged, so item-dowm has to keep its spelling. Most icons share strong; only delete
 * and shenhe bring a colour of their own.
 */
const colours: Record<string, [Glyph, string]> = {
  delete: ['bin', '#e0563a'],
  edit: ['pen', strong],
  'item-up': ['up', strong],
  'item-dowm': ['down', strong],
  dongtai: ['chat', strong],
  shupu: ['tree', strong],
  hangchuan: ['column', strong],
  zupu: ['bound', strong],
  zhuijia: ['coin', strong],
  shenhe: ['audit', '#5b8fc4'],
}
/**
 * These icons need only a glyph, as the loop below gives them all the same grey. The glyph type
 * lets the compiler reject a name that has no drawing.
 */
const plain: Record<string, Glyph> = {
  fabupushu: 'send',
  print: 'printer',
  pie: 'chart',
  loading: 'redraw',
  jiarushujia: 'bookIn',
  yichushujia: 'bookOut',
}

/**
 * Pictures without parameters of their own, such as hallAtDusk, are entered directly; the others
 * are wrapped so that their arguments are applied on call. In add_puxipeitu the connecting lines
 * come first and the boxes cover their ends: the upper box spans y 20 to 78 over a line that
 * starts at 66, and the lower ones start at 126 over lines that reach 128. Index 0 is the upper
 * box, and its being falsy is what swaps the colours, so the parent must stay first in the list of
 * spots.
 */
const pictures: Pictures = {
  'app2/clan/hall-at-dusk': hallAtDusk,
  'app2/clan/jzxq_bg': () => vista('#d07a40', '#8f4a2c', 460),
  'app2/team/img_beijing': () => head('#ffc88a', tone.page, 320),
  'app2/caiding_chuangjian_bg': () => head('#ffc88a', tone.page, 620),
  'app2/member_bg': () => head('#ffd9a8', tone.page, 420),
  'app2/img_biaodan_beijing': () => wall('#ffe3c2', tone.page),
  'app2/audio_page_bg': () => wall('#fff0dc', '#f3e3ea', '#e8b98344'),
  'app2/img_book_info_bg': () => panel(690, 300, '#fffaf0', '#ecd6b2'),

  'app2/img_weikaifang': () => notice('lock'),
  'app2/img_mimacuowu': () => notice('key', '#e0563a'),
  'app2/team/icon_qiyong': () => stamp('已启用', '#4f9a62'),
  'app2/team/icon_yijinzhi': () => stamp('已禁止', '#b0463a'),
  'app2/add_puxipeitu': () =>
    svg(
      240,
      200,
      lines('#e39a52', 4, 'M120 66v30M50 128V96h140v32M120 96v32') +
        spots(
          '120 20, 50 126, 120 126, 190 126',
          (x, y, _, i) =>
            rect(x - 26, y, 52, 58, i ? '#fff' : strong, 8, `stroke="${strong}" stroke-width="3"`) +
            circle(x, y + 21, 8, i ? strong : '#fff') +
            path(`M${x - 15} ${y + 50}q0-17 15-17t15 17Z`, i ? strong : '#fff'),
        ),
    ),
  'app2/collect-tutorials': () => entry('book', '采丁教程', '#7a4a1c', '#ffe2b8', '#ffc27a'),
  'app2/collect-assist': () => entry('people', '采丁员', '#28506e', '#d6e8f4', '#9cc4e0'),
  'app2/collect-share': () => entry('send', '分享采丁', '#35603c', '#dcedd6', '#a5cf9c'),
  // The text of the poster stands between 130 and 500
  'app2/share/caiding_bg': () =>
    svg(
      750,
      600,
      posterGround(750, 600) +
        label(375, 78, 50, seal, '家谱采丁 · 诚邀登记', 'font-weight="700"') +
        rect(16, 110, 718, 400, '#fffdf8', 16, `stroke="#f0cf9c" stroke-width="3"`) +
        rect(255, 528, 240, 54, 'url(#g)', 27) +
        `<text x="375" y="564" font-size="26" fill="#fff" text-anchor="middle" font-family="sans-serif">点击填写资料</text>`,
    ),
  'app2/share/bg': () =>
    svg(
      690,
      1022,
      posterGround(690, 1022) + rect(36, 150, 618, 840, '#fff', 24) + cloud(40, 40, 1.4, '#ffffffaa'),
    ),
  'app2/share/code_kuang': () =>
    svg(
      200,
      200,
      rect(4, 4, 192, 192, '#fff', 10) +
        lines(
          strong,
          6,
          'M6 46V14a8 8 0 0 1 8-8h32M154 6h32a8 8 0 0 1 8 8v32M194 154v32a8 8 0 0 1-8 8h-32M46 194H14a8 8 0 0 1-8-8v-32',
        ),
    ),
  // A book stands in the middle; its title slip is around 444, from 200 to 430
  'app2/share/img_book_share_bg': () =>
    svg(
      750,
      600,
      posterGround(750, 600) +
        rect(262, 178, 236, 340, 'rgb(80 50 20 / 16%)', 8) +
        rect(250, 166, 236, 340, '#2f4a73', 8) +
        rect(250, 166, 18, 340, '#1c2f50', 6) +
        lines('#ffffff99', 2.5, '<path d="M284 182v308" stroke-dasharray="12 7"/>') +
        rect(418, 186, 52, 246, tone.paper, 2, 'stroke="#c8a968" stroke-width="2"') +
        rect(0, 560, 750, 40, '#e8c698'),
    ),

  'app2/clan/xiangyun': () => svg(150, 60, cloud(0, 2, 1.1, '#f3c58d', 3)),
  'app2/clan/jinian_empty': () =>
    still(
      rect(78, 34, 132, 100, '#fff', 6, `stroke="${line}" stroke-width="4" transform="rotate(-6 144 84)"`) +
        rect(112, 46, 140, 108, '#fff', 6, `stroke="#f3b26b" stroke-width="4"`) +
        rect(124, 58, 116, 72, '#fdebd2', 3) +
        path('M124 130l36-40 24 24 16-14 40 30Z', '#f3b26b') +
        circle(210, 78, 9, tone.brand),
    ),
  'app2/audio_bg': () =>
    svg(
      400,
      400,
      gradient('b', '#f3b98a', '#c9687a', true) +
        rect(0, 0, 400, 400, 'url(#b)') +
        [60, 110, 160, 210]
          .map(r => circle(200, 200, r, 'none', 'stroke="#fff" stroke-width="3" opacity=".3"'))
          .join(''),
    ),
  'app2/find/play': () =>
    svg(
      160,
      160,
      circle(80, 80, 74, '#00000055', 'stroke="#fff" stroke-width="6"') +
        path('M62 44v72l58-36Z', '#fff', 'stroke="#fff" stroke-width="6" stroke-linejoin="round"'),
    ),
  'app2/print/icons/img_biaoing': () =>
    svg(
      96,
      96,
      path('M18 4h42l20 20v68H18Z', '#fff', `stroke="${line}" stroke-width="3"`) +
        path('M60 4v20h20Z', '#f3e6d0') +
        lines('#cdb894', 4, 'M30 38h36M30 50h36') +
        rect(8, 60, 62, 26, '#5b8fc4', 6) +
        `<text x="39" y="79" font-size="18" fill="#fff" text-anchor="middle" font-family="sans-serif">标清</text>`,
    ),
  'app2/print/icons/icon_lock': () => icon('lock', '#999'),
  'app2/print/icons/icon_open': () => icon('open', '#4f9a62'),

  'app2/clan/img_juankuan': () =>
    svg(
      240,
      200,
      path(
        'M120 182C44 132 20 98 20 66a50 50 0 0 1 100-18 50 50 0 0 1 100 18c0 32-24 66-100 116Z',
        '#ff9f6b',
      ) +
        circle(120, 92, 40, '#ffd56b', 'stroke="#e39a2a" stroke-width="5"') +
        rect(107, 79, 26, 26, '#ff9f6b', 2, 'stroke="#e39a2a" stroke-width="4"'),
    ),
  'app2/gongdebang': () =>
    svg(
      360,
      110,
      path('M0 26h52l-14 32 14 32H0l14-32ZM360 26h-52l14 32-14 32h52l-14-32Z', '#a8321f') +
        rect(34, 10, 292, 84, '#c8402a', 8, 'stroke="#f3d27c" stroke-width="4"') +
        label(180, 72, 52, '#ffe9b0', '功德榜', 'font-weight="700"'),
    ),
  'app2/gonggaoliebiao-img': () =>
    svg(
      690,
      300,
      gradient('b', '#ffd9a8', '#f6a45c', true) +
        rect(0, 0, 690, 300, 'url(#b)', 12) +
        at(420, 40, 3.4, lines('#ffffffcc', 3.4, glyphs.horn)) +
        label(190, 170, 64, '#fff', '家族公告', 'font-weight="700"'),
    ),
  'app2/zhuangzhi-wuzhaopian': () =>
    svg(
      750,
      420,
      rect(0, 0, 750, 420, '#efe9df') +
        at(
          311,
          110,
          2,
          lines('#c3b49c', 3, 'M8 18h14l5-8h18l5 8h14v36H8Z') +
            circle(36, 35, 10, 'none', 'stroke="#c3b49c" stroke-width="3"'),
        ) +
        `<text x="375" y="300" font-size="30" fill="#a39680" text-anchor="middle" font-family="sans-serif">暂无照片</text>`,
    ),
}

// The entry delete becomes app2/icon/h-icon-delete-colours, drawn in two tones from '#e0563a'. An
// assignment here would silently replace an entry of the same name in the table above, so a name
// belongs in one place only.
for (const [name, [glyph, colour]] of Object.entries(colours))
  pictures[`app2/icon/h-icon-${name}-colours`] = () => duotone(glyph, colour)
// These names carry no -colours ending, so one word could stand in both lists without a clash:
// print gives app2/icon/h-icon-print. The destructured constants are new in every round, so each
// function keeps its own glyph.
for (const [name, glyph] of Object.entries(plain))
  pictures[`app2/icon/h-icon-${name}`] = () => icon(glyph, '#666')

export default pictures
