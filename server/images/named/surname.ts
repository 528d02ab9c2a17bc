/*
 * Builds the table of pictures for surnames and old genealogies, from path to drawing function.
 * Single pictures stand in the literal; the loops after it add the icons in two states, the round
 * signs and the numbered backgrounds and cards. The lists deep and pale are shared by these loops,
 * and one index picks from both, so pictures with the same position have matching colours.
 */
import type { Pictures } from '.'
import { glyphs, icon, type Glyph } from '../glyphs'
import { migration } from '../migration'
import { head, notice, panel, ribbon, vista, wall, words } from '../grounds'
import { at, book, branches, circle, gradient, label, lines, rect, STRETCH, svg, tone } from '../shapes'

const { seal, gold, strong } = tone

/** A tall card for a chapter; its title runs down the middle. */
const chapter = (from: string, to: string, name: Glyph) =>
  svg(
    160,
    257,
    gradient('b', from, to) +
      rect(2, 2, 156, 253, 'url(#b)', 14) +
      rect(9, 9, 142, 239, 'none', 9, 'stroke="#ffffff88" stroke-width="2"') +
      at(42, 164, 1.2, lines('#ffffff66', 3, glyphs[name])),
    STRETCH,
  )

/** The four chapters of a surname's culture, each with a colour of its own. */
const deep = ['#8a4a32', '#4a6a68', '#5b5478', '#7a6434']
/**
 * Light partners of deep: entry i here belongs to entry i there, and the loops below read indexes
 * 0 to 3 of both.
 */
const pale = ['#f6e3d3', '#dfeae6', '#e8e3f0', '#f3ead2']

/**
 * The imported migration is stored directly, being a drawing function itself. In xing_hengzhou the
 * two rollers are 24 wide and start at 28 and 548, which leaves 28 free at either side of the 600.
 */
const pictures: Pictures = {
  // The library of old genealogies and the search for one's roots
  'app2/xungen/publish_top_img': () =>
    svg(
      240,
      200,
      book(40, 30, 104, '#7b2a22') +
        circle(164, 116, 42, '#fffaf0', `stroke="${strong}" stroke-width="9"`) +
        at(138, 90, 0.8, lines(strong, 4, glyphs.tree)) +
        lines(strong, 13, 'M196 148l30 32'),
    ),
  'app2/xungen/img_osg_wh': () => notice('gear', '#5b8fc4', '#7a5a2c'),
  'app2/xungen/img_osg_qs': () => notice('redraw', strong, '#7a5a2c'),

  // Surnames
  'app2/mobrin/chen-migration': migration,
  'app2/mobrin/xingshiguan_top_bg': () => vista('#b8583c', '#7b2a22', 420),
  'app2/mobrin/xingshiguan_top_title': () => words(360, 110, '#ffe9c4', '姓氏馆'),
  'app2/mobrin/xingshiguan_logo_bg': () =>
    svg(
      110,
      110,
      circle(55, 55, 53, '#b5543a') + circle(55, 55, 45, 'none', 'stroke="#ffe2b8" stroke-width="2"'),
    ),
  'app2/mobrin/xing_hengzhou': () =>
    svg(
      600,
      150,
      rect(40, 30, 520, 90, tone.paper, 0, 'stroke="#dcc49a" stroke-width="3"') +
        [28, 548]
          .map(
            x =>
              rect(x, 14, 24, 122, '#7a4a2a', 10) +
              circle(x + 12, 12, 9, gold) +
              circle(x + 12, 138, 9, gold),
          )
          .join('') +
        label(300, 94, 50, seal, '百 家 姓'),
    ),
  'app2/mobrin/v2/index_bg': () => vista('#7a3424', '#c9824c', 1624, '#fff3d6'),
  'app2/mobrin/v2/index_xiantiao': () => svg(709, 569, branches(110, 20, 480, '#ffe9c455')),
  'app2/mobrin/v2/yl_bg': () => wall('#fbeedb', tone.page),
  'app2/mobrin/v2/renwu_bg': () => wall('#f3e3cc', tone.page),
  'app2/mobrin/v2/dxsx_bg': () => wall('#f8efdf', '#f8efdf'),
  'app2/mobrin/v2/jlgc_top_bg': () => vista('#c9703a', '#a8532c', 420),
  'app2/mobrin/v2/shixi_popup_bg': () => head('#ffe0b8', '#fffaf2', 420),
  'app2/mobrin/v2/renwen_ft_bg': () => panel(750, 520, '#fffaf0', '#ecd6b2', 28),
  'app2/mobrin/v2/renwe_btn_bg': () => svg(400, 90, ribbon(400, 90, '#a8422c'), STRETCH),
  'app2/mobrin/v2/basic_title_mark': () =>
    svg(
      36,
      36,
      rect(9, 9, 18, 18, '#b5543a', 3, 'transform="rotate(45 18 18)"') +
        rect(14, 14, 8, 8, '#fff3d6', 1, 'transform="rotate(45 18 18)"'),
    ),
  'app2/mobrin/v2/tree_bg_nor': () => panel(66, 140, '#fffaf0', '#e2c9a0', 8),
  'app2/mobrin/v2/tree_bg_sel': () => panel(66, 140, '#fff0dc', strong, 8),
}

const people: Record<string, Glyph> = { dwzx: 'crown', mjms: 'sword', wwzy: 'medal', wxys: 'brush' }
// Every name gets two keys, one ending in _nor drawn in grey and one ending in _sel in the seal
// colour, with the same glyph.
for (const [name, glyph] of Object.entries(people)) {
  pictures[`app2/mobrin/v2/icon_${name}_nor`] = () => icon(glyph, '#a39680')
  pictures[`app2/mobrin/v2/icon_${name}_sel`] = () => icon(glyph, seal)
}
const places: Record<string, Glyph> = { jbpx: 'tree', jwth: 'temple', bwct: 'hall', zgzb: 'scroll' }
// The row's position picks the colours, so reordering places recolours the signs. An offset of 23
// on both sides centres a glyph of 64 in the 110.
for (const [i, [name, glyph]] of Object.entries(places).entries())
  pictures[`app2/mobrin/v2/renwen_${name}`] = () =>
    svg(110, 110, circle(55, 55, 53, pale[i]!) + at(23, 23, 1, lines(deep[i]!, 3.6, glyphs[glyph])))
// Backgrounds count from 0 but the article icons from 1, so basic_top_bg_0 and
// index_article_icon_1 share a colour. Adding "cc" to a six-digit colour makes it 80% opaque (204
// of 255); a short or named colour in deep would break this.
for (let i = 0; i < 4; i++) {
  pictures[`app2/mobrin/v2/basic_top_bg_${i}`] = () => vista(deep[i]!, `${deep[i]}cc`, 420)
  pictures[`app2/mobrin/v2/basic_bg_${i}`] = () => wall(pale[i]!, tone.page)
  pictures[`app2/mobrin/v2/index_article_icon_${i + 1}`] = () =>
    chapter(`${deep[i]}cc`, deep[i]!, (['leaf', 'scroll', 'people', 'bound'] as const)[i]!)
}

export default pictures
