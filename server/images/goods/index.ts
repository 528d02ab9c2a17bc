/*
 * Composes whole SVG pictures and offers them as a table of functions, so a picture is drawn only
 * when its entry is called. Records in shop pass through still, which takes size and drawing
 * function from goods and adds shadow and prop; hand-set compositions in scenes skip that step.
 * Both begin with stage, which paints wall and table and defines the filters and gradients that
 * later fragments use by id. From there the order of strings is the order of depth: later
 * fragments cover earlier ones.
 */
import { goods } from './goods'
import { ORANGE, at, cloths, oval, path, rect, shadow, stage, walls } from './kit'
import {
  book,
  brush,
  casing,
  censer,
  cup,
  glasses,
  narcissus,
  spread,
  stick,
  tangerine,
  tube,
} from './things'

/** What may stand beside the thing; it brings the orange when the thing has none. */
const props = {
  // x is the middle of the prop, while shadow wants a left edge, hence the offset. Height 0 makes
  // shadow leave out the part on the wall and pick the round foot.
  tangerine: x => shadow(x - 17, 336, 36, 0) + at(x, 338, tangerine(19)),
  cup: x => shadow(x - 20, 334, 40, 0) + at(x, 336, cup(58, '#e2e6da')),
  narcissus: x => shadow(x - 40, 324, 84, 0) + at(x, 326, narcissus(), 0.92),
  // Drawn from x - 30 and not centred: the tip reaches about x - 70 and the loop about x + 104,
  // which is why still places it by a distance of its own on the right.
  brush: x => shadow(x - 40, 346, 120, 0) + at(x - 30, 345, brush(110), 1, -3),
  glasses: x => shadow(x - 36, 350, 70, 0) + at(x, 346, glasses),
} satisfies Record<string, (x: number) => string>

/** What hangs, and how large. */
const HUNG: Partial<Record<keyof typeof goods, number>> = { scroll: 0.86, couplet: 0.9, lantern: 1 }
const ROUND = new Set<keyof typeof goods>(['tube', 'pot', 'jar', 'brushes', 'fan'])
function footOf(thing: keyof typeof goods) {
  // 'own' meets neither test at the end of shadow, so candles keep the soft cast shadow but get no
  // contact mark.
  if (thing === 'candles') return 'own'
  // Zero height means round, as in shadow's own default; it is decided again here because still
  // passes the foot explicitly.
  return !goods[thing][1] || ROUND.has(thing) ? 'round' : 'flat'
}

interface StillLife {
  thing: keyof typeof goods
  colour?: string
  /** What is written on it. */
  text?: string
  wall?: string
  wood?: string
  /** What stands beside it, and where. */
  prop?: keyof typeof props
  /**
   * Has no effect without a prop.
   */
  side?: 'left' | 'right'
}

function still({
  thing,
  colour = cloths.indigo,
  text = '',
  wall = walls.rice,
  wood = '#d3ad80',
  prop,
  side = 'left',
}: StillLife) {
  const [w, h, draw] = goods[thing]
  // Undefined for whatever stands on the table; otherwise the scale, which must not be 0, since
  // the tests below would take that for standing.
  const hung = HUNG[thing]
  // Measured from the edge of the thing, whose middle is at 300. With w = 160 a prop lands at 158
  // on the left or 446 on the right, a brush on the right at 404.
  const beside = prop
    ? props[prop](side === 'left' ? 300 - w / 2 - 62 : 300 + w / 2 + (prop === 'brush' ? 24 : 66))
    : ''
  // Hung things skip shadow and get one blurred shape on the wall, moved right because the light
  // comes from the left. The rectangle is scaled like the thing itself: w = 100 at 0.86 gives a
  // width of 86 starting at 273.
  return (
    stage(wall, wood) +
    (!hung
      ? shadow(300 - w / 2, 318, w, h, 14, footOf(thing))
      : `<g fill="#4a2f1a" opacity=".24" filter="url(#blur)">${thing === 'lantern' ? oval(336, 196, 70, 56, '#4a2f1a') : rect(300 - (w * hung) / 2 + 16, 64, w * hung, (h - 18) * hung, '#4a2f1a')}</g>`) +
    at(300, hung ? 284 : 318, draw(colour, text), hung || 1) +
    beside
  )
}

const scenes = {
  blank: () =>
    stage(walls.apricot, '#d9b58a') +
    shadow(214, 314, 164, 224) +
    at(214, 314, book(164, 224, 16, cloths.indigo, '氏族谱', { blank: true })) +
    shadow(412, 322, 90, 0) +
    at(458, 324, narcissus()) +
    shadow(142, 336, 36, 0) +
    at(160, 338, tangerine(19)) +
    shadow(250, 346, 150, 0) +
    at(258, 345, brush(150), 1, -3),
  // The stick's foot at 274 is tied to the censer: its opening lies 59.4 above 332, at about 273.
  // Move one and the other must follow.
  incense: () =>
    stage('#93a08a', '#c3a07a') +
    shadow(206, 312, 46, 130) +
    at(229, 314, tube(130, '檀香')) +
    shadow(322, 334, 76, 0) +
    at(360, 332, censer('#d3ddd0')) +
    at(360, 274, stick(56)),
  // The orange ribbon is drawn in picture coordinates, not inside the book, so it stays behind if
  // the book is moved.
  classic: () =>
    stage(walls.sky, '#cdb08a') +
    shadow(372, 312, 62, 206) +
    at(372, 312, casing(62, 206, 34, cloths.indigo, '颜氏家训')) +
    shadow(206, 320, 146, 200) +
    at(206, 320, book(146, 200, 12, cloths.tea, '颜氏家训')) +
    path('M314 319h6.500l3 17-3.600-2-3.400 3.600Z', ORANGE) +
    path('M314 319h6.500l.5 3h-6.600Z', '#c7631a') +
    shadow(116, 336, 40, 0) +
    at(136, 338, cup(58, '#dfe6dc')) +
    shadow(400, 352, 70, 0) +
    at(436, 348, glasses),
  open: () =>
    stage(walls.lotus, '#c79f74') +
    shadow(176, 318, 248, 200) +
    at(300, 312, spread(124, 196)) +
    shadow(440, 342, 40, 0) +
    at(466, 342, tangerine(19)),
  written: () =>
    stage(walls.bamboo, '#a9794e') +
    shadow(214, 318, 172, 236) +
    at(214, 318, book(172, 236, 16, cloths.indigo, '陈氏族谱')) +
    at(438, 332, cup(64, '#e6e2d2')),
  // The nearer book comes second: its front ends at 316, over the other's left edge at 306.
  pair: () =>
    stage(walls.mist, '#d8bb92') +
    shadow(300, 306, 140, 190) +
    at(306, 306, book(140, 190, 14, cloths.madder, '氏族谱', { blank: true })) +
    shadow(176, 322, 140, 190) +
    at(176, 322, book(140, 190, 14, cloths.indigo, '氏族谱', { blank: true })),
  // Each case is 60 wide plus 12 of visible depth, so a step of 74 leaves a gap of 2.
  shelf: () =>
    stage(walls.rice, '#b98d5f') +
    shadow(210, 314, 60, 200) +
    [cloths.indigo, cloths.moss, cloths.ochre]
      .map((c, i) => at(188 + i * 74, 314, casing(60, 206, 24, c, '族谱')))
      .join('') +
    at(462, 326, narcissus()),
}

/** Forty goods of the shop: what stands there, in which colour, with which words, before which wall. */
const shop: StillLife[] = [
  { thing: 'book', colour: cloths.indigo, text: '氏族谱', wall: walls.apricot, prop: 'brush' },
  { thing: 'book', colour: cloths.madder, text: '家训', wall: walls.mist, prop: 'cup' },
  { thing: 'book', colour: cloths.ochre, text: '礼簿', wall: walls.sky, prop: 'tangerine' },
  { thing: 'book', colour: cloths.moss, text: '祭仪', wall: walls.rice, prop: 'glasses', side: 'right' },
  {
    thing: 'casing',
    colour: cloths.indigo,
    text: '族谱',
    wall: walls.lotus,
    prop: 'narcissus',
    side: 'right',
  },
  { thing: 'volumes', colour: cloths.tea, text: '世系', wall: walls.bamboo },
  { thing: 'spread', wall: walls.lotus, prop: 'tangerine', side: 'right' },
  { thing: 'box', colour: cloths.lake, text: '家档', wall: walls.apricot, prop: 'tangerine' },
  { thing: 'box', colour: cloths.plum, text: '旧影', wall: walls.rice, prop: 'glasses', side: 'right' },
  { thing: 'frame', colour: '#a9774a', wall: walls.sky, prop: 'narcissus', side: 'right' },
  { thing: 'frame', colour: '#7d4f33', text: '福', wall: walls.apricot, prop: 'tangerine' },
  { thing: 'frame', colour: '#6b5a4a', text: '和', wall: walls.bamboo, prop: 'cup' },
  { thing: 'plaque', colour: '#5b3626', text: '颍川堂', wall: walls.rice, wood: '#b98d5f' },
  { thing: 'plaque', colour: '#2f3d36', text: '德泽绵长', wall: walls.mist, wood: '#b98d5f' },
  {
    thing: 'tablet',
    colour: '#6d3326',
    text: '历代祖先',
    wall: walls.apricot,
    wood: '#a9794e',
    prop: 'tangerine',
  },
  { thing: 'scroll', colour: '#8fa39a', wall: walls.rice },
  { thing: 'scroll', colour: '#b59a72', text: '孝友传家', wall: walls.sky },
  { thing: 'couplet', colour: '#c05a42', text: '祖德流芳远家声继世长', wall: walls.rice },
  { thing: 'couplet', colour: '#ece4d2', text: '耕读传家久诗书继世长', wall: '#b4bcb6' },
  { thing: 'tube', text: '檀香', wall: '#9aa68f', prop: 'tangerine', side: 'right' },
  { thing: 'tube', text: '沉香', wall: walls.lotus, prop: 'cup' },
  { thing: 'censer', colour: '#bcd0c4', wall: '#93a08a', wood: '#c3a07a' },
  { thing: 'censer', colour: '#b98d45', wall: '#8f8a80', wood: '#a9794e' },
  { thing: 'pot', colour: '#8a5540', wall: walls.mist, prop: 'cup' },
  { thing: 'pot', colour: '#9dbcae', wall: walls.apricot, prop: 'tangerine', side: 'right' },
  { thing: 'jar', colour: '#5d6f66', text: '岩茶', wall: walls.rice, prop: 'cup' },
  { thing: 'jar', colour: '#8e4a34', text: '黄酒', wall: walls.sky },
  { thing: 'lantern', colour: '#bf5138', text: '陈', wall: '#a9a08f' },
  { thing: 'lantern', colour: '#d58a4a', text: '林', wall: '#8e9b96' },
  { thing: 'candles', colour: '#b5432c', wall: '#a39a88', wood: '#a9794e' },
  { thing: 'candles', colour: '#efe6d2', wall: '#98a39c' },
  { thing: 'seal', colour: '#d9bd8c', text: '陈印', wall: walls.lotus, prop: 'brush', side: 'right' },
  { thing: 'brushes', colour: '#b6c7bd', text: '修谱', wall: walls.apricot, prop: 'tangerine' },
  { thing: 'inkstone', colour: '#5a5660', wall: walls.bamboo, prop: 'brush' },
  { thing: 'narcissus', wall: walls.sky },
  { thing: 'cushion', colour: '#c9a766', wall: walls.mist, prop: 'tangerine', side: 'right' },
  { thing: 'fan', text: '耕读传家', wall: walls.lotus },
  { thing: 'letters', colour: '#c46a4a', text: '家书', wall: walls.rice, prop: 'brush', side: 'right' },
  { thing: 'letters', colour: '#6f8795', text: '侨批', wall: walls.apricot, prop: 'glasses', side: 'right' },
  { thing: 'plate', colour: '#dfe6dc', wall: walls.bamboo },
]

/**
 * The ids set by stage are the same in each picture while their colours differ, so every body
 * needs an svg document to itself.
 */
const picture = (body: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 600 400" width="600" height="400">${body}</svg>`

/** Goods before a wall in window light, by number and, where several stand together, by name. */
export const stillLifes: Record<string, () => string> = Object.fromEntries([
  ...shop.map((record, i) => [String(i + 1), () => picture(still(record))] as const),
  ...Object.entries(scenes).map(([name, draw]) => [name, () => picture(draw())] as const),
])
