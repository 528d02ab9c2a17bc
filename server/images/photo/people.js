/*
 * Draws a person as SVG markup from one object of options. person settles the defaults, builds
 * legs, arms and torso around the hips, takes the head from the function for the chosen view and
 * sets the whole at its place and size. kin makes such options from a number, and a caller can
 * spread them and override fields. What is joined later covers what came before, so the order of
 * the pieces is part of the drawing.
 */
import { at, dot, line, mix, oval, path, r1, rect } from './kit.js'

const skins = ['#f5d0ae', '#efc39c', '#f8dac0', '#e6b48a']
const INK = '#33261f'

/** A limb's bone: thick at one end, thin at the other. */
function bone([ax, ay], [bx, by], a, b) {
  // The fallback to 1 avoids a division by zero when both joints coincide; the normal is then zero
  // and the outline shrinks to a point instead of holding NaN.
  const d = Math.hypot(bx - ax, by - ay) || 1
  const nx = -(by - ay) / d
  const ny = (bx - ax) / d
  const p = (x, y) => `${r1(x)} ${r1(y)}`
  // The outline goes down one side, round the far end and back up the other. Ends are half circles
  // that reach past the joint by their radius, so two bones with the same radius at a shared
  // joint, such as 17 at the knee of the trousers, join without a notch.
  return `M${p(ax + nx * a, ay + ny * a)}L${p(bx + nx * b, by + ny * b)}A${b} ${b} 0 0 0 ${p(bx - nx * b, by - ny * b)}L${p(ax - nx * a, ay - ny * a)}A${a} ${a} 0 0 0 ${p(ax + nx * a, ay + ny * a)}Z`
}

/** A hand whose wrist is at 0 and whose fingers reach to the right; `way` is the thumb's side. */
function hand(skin, kind, way) {
  const shade = mix(skin, '#8a4a2a', 0.3)
  // Reach of the four fingers from the thumb's side on. A kind that is not listed gives undefined
  // and makes the map below throw.
  const long = { open: [25, 27, 26, 22], point: [30, 17, 16, 15], grip: [16, 17, 17, 15] }[kind]
  // Fingers lie 4.7 apart from -7, and the creases at -4.7, 0 and 4.7 fall between them. A crease
  // stops 4 short of the shorter neighbour: for point, the first ends at min(30, 17) - 4 = 13, so
  // it does not run beside the long finger alone.
  return (
    `<g transform="scale(1 ${way})">` +
    line('M4-7 15-15', skin, 6.4) +
    long.map((l, i) => line(`M10 ${-7 + i * 4.7}H${l - 3}`, skin, 5.6)).join('') +
    path('M-6-8Q4-12 14-9L15 9Q4 12-6 8Z', skin) +
    line(
      `M12-4.700H${Math.min(long[0], long[1]) - 4}M12 0H${Math.min(long[1], long[2]) - 4}M12 4.700H${Math.min(long[2], long[3]) - 4}`,
      shade,
      1,
      'opacity=".6"',
    ) +
    '</g>'
  )
}

/** Hair before the face, by style; the head stands around (100, 90). */
const fronts = {
  short: 'M65 90C58 50 82 39 103 39c24 0 39 17 33 51-3-10-5-17-9-23-14 4-33 2-46-8-4 9-11 16-16 31Z',
  crop: 'M66 86C60 52 80 40 100 40s40 12 34 46c-2-12-6-20-12-25-12-5-32-5-44 0-6 5-10 13-12 25Z',
  side: 'M65 88C56 48 86 34 109 39c20 2 33 20 27 49-3-10-7-17-12-23-7 9-30 13-52 8-3 4-5 9-7 15Z',
  part: 'M65 92c-5-34 13-48 35-46 22-2 40 12 35 46-4-20-17-32-33-40-16 10-33 20-37 40Z',
  fringe: 'M65 86c-2-32 15-46 35-46s37 14 35 46c-6-9-10-12-16-13-12 3-28 3-38 0-6 1-10 4-16 13Z',
  sweep: 'M65 90c-5-34 13-50 37-50s38 16 33 50c-4-16-14-27-26-36-10 14-30 20-44 36Z',
  bald: 'M66 98c-7-18-4-34 7-42-1 10-3 24-3 40ZM134 98c7-18 4-34-7-42 1 10 3 24 3 40Z',
}
/**
 * Hair of the front view that hangs behind neck and shoulders. person paints it before the torso,
 * whereas the bits in fronts go over the face.
 */
const behind = {
  long: 'M58 152c-6-70 2-114 42-114s48 44 42 114q-20 8-42 8t-42-8Z',
  bob: 'M60 116c-8-54 8-80 40-80s48 26 40 80c-1 10-14 12-18 2H78c-4 10-17 8-18-2Z',
  none: '',
}

function frontHead(k, o) {
  const {
    skin,
    hair,
    look = 0,
    down = 0,
    eyes = 'open',
    mouth = 'smile',
    front = 'short',
    child,
    old,
    glasses,
  } = o
  // Parts slide by different shares of dx so that the head seems to turn. With look = 1 the eyes
  // and mouth move 9, ears and front hair 2.7, and the cheeks 9 - 4.95 = 4.05, because their inner
  // group takes back 0.55 of it.
  const dx = look * 9
  const g = k.lit(skin, 0.6)
  const brow = old ? '#8f877f' : hair
  // The literal builds its variants first and then one is picked by name. The name must be a key
  // here and in lips, or the word undefined would be joined into the markup; the side view has
  // looser tests instead.
  const eye = {
    open: dot(87, 93, 3.4, INK) + dot(113, 93, 3.4, INK),
    happy: line('M81.5 94.500q5.5-6 11 0M107.5 94.500q5.5-6 11 0', INK, 3),
    shut: line('M81.5 92.500q5.5 4.5 11 0M107.5 92.500q5.5 4.5 11 0', INK, 2.8),
  }[eyes]
  const lips = {
    smile: line('M91 110q9 8 18 0', '#a6523e', 2.8),
    laugh: path('M88 108h24c0 10-5 15-12 15s-12-5-12-15Z', '#8f3b30') + path('M90 108h20v3.500H90Z', '#fff'),
    calm: line('M94 112q6 2 12 0', '#a6523e', 2.6),
    oh: oval(100, 113, 4.5, 5.5, '#8f3b30'),
  }[mouth]
  // A hat's own colour option applies to the cap alone. The hat does not slide with look or down,
  // unlike the hair beneath it.
  const hat = {
    none: '',
    cap:
      path('M63 72c0-26 16-38 37-38s37 12 37 38q-37-9-74 0Z', k.lit(o.hatColour ?? '#d86b3c')) +
      path('M61 74q39-14 78 0-3 7-8 7-31-8-62 0-5 0-8-7Z', mix(o.hatColour ?? '#d86b3c', '#3a2033', 0.3)),
    straw:
      path('M38 78Q100 44 162 78 142 92 100 92T38 78Z', k.lit('#dcb877')) +
      path('M72 64c0-22 10-32 28-32s28 10 28 32q-28 9-56 0Z', k.lit('#e7c88c')) +
      line('M72 65q28 9 56 0', '#a3503a', 5),
    douli:
      path('M100 22 168 80Q100 100 32 80Z', k.lit('#d8b069')) +
      line(
        'M100 24 62 86M100 24 100 92M100 24 138 86M52 66q48 14 96 0M72 48q28 8 56 0',
        '#a97c3c',
        1.6,
        'opacity=".6"',
      ),
  }[o.hat ?? 'none']
  // Bun, tails and knots come first so that the face covers their roots; front hair follows the
  // features, and the hat closes over all of it. A child whose eyes are not open gets no brows.
  return (
    (o.bun ? dot(100, 33, 17, k.lit(hair, 0.6)) : '') +
    (o.tails
      ? path(
          'M66 82c-26 0-30 32-20 50 13-8 18-24 20-44ZM134 82c26 0 30 32 20 50-13-8-18-24-20-44Z',
          k.lit(hair, 0.6),
        ) +
        dot(62, 88, 6, o.bow ?? '#e8603c') +
        dot(138, 88, 6, o.bow ?? '#e8603c')
      : '') +
    (o.knots ? dot(64, 44, 15, k.lit(hair, 0.6)) + dot(136, 44, 15, k.lit(hair, 0.6)) : '') +
    dot(67 + dx * 0.3, 94, 7.5, g) +
    dot(133 + dx * 0.3, 94, 7.5, g) +
    path('M67 84c0-26 14-36 33-36s33 10 33 36c0 30-16 46-33 46S67 114 67 84Z', g) +
    `<g transform="translate(${r1(dx)} ${down * 8})">` +
    (eyes === 'open' || !child ? line('M79 81q7-4 13-1M108 80q6-3 13 1', brow, old ? 3.4 : 2.6) : '') +
    eye +
    lips +
    `<g transform="translate(${r1(-dx * 0.55)} 0)">` +
    (old ? line('M78 103q-3 4-2 9M122 103q3 4 2 9', '#a86a4a', 1.8, 'opacity=".6"') : '') +
    (child || o.blush
      ? oval(77, 105, 7.5, 5, '#f0806a', 'opacity=".36"') + oval(123, 105, 7.5, 5, '#f0806a', 'opacity=".36"')
      : '') +
    '</g>' +
    (glasses
      ? line(
          'M76.5 93a10.5 10.5 0 1 0 21 0 10.5 10.5 0 1 0-21 0M102.5 93a10.5 10.5 0 1 0 21 0 10.5 10.5 0 1 0-21 0M97.5 91q2.5-2 5 0',
          '#4a382c',
          2.4,
        )
      : '') +
    '</g>' +
    `<g transform="translate(${r1(dx * 0.3)} ${r1(down * 5)})">${path(fronts[front], k.lit(hair, 0.6))}</g>` +
    hat
  )
}

function backHead(k, o) {
  const { skin, hair, back = 'none' } = o
  const h = k.lit(hair, 0.6)
  // No hat, or one without an entry, falls back to an empty piece, so the name none needs no entry
  // here.
  const hat =
    {
      cap: path('M62 76c0-28 16-42 38-42s38 14 38 42q-38 10-76 0Z', k.lit(o.hatColour ?? '#d86b3c')),
      straw:
        path('M38 76Q100 56 162 76 142 94 100 94T38 76Z', k.lit('#dcb877')) +
        path('M72 68c0-24 10-36 28-36s28 12 28 36q-28 9-56 0Z', k.lit('#e7c88c')) +
        line('M72 67q28 9 56 0', '#a3503a', 5),
      douli:
        path('M100 20 168 84Q100 108 32 84Z', k.lit('#d8b069')) +
        line(
          'M100 22 62 92M100 22 100 99M100 22 138 92M52 68q48 16 96 0M72 48q28 8 56 0',
          '#a97c3c',
          1.6,
          'opacity=".6"',
        ),
    }[o.hat] ?? ''
  // Hair is painted over the inner halves of the ears. For a bald head a patch of skin goes on top
  // of the hair and leaves a ring round it. Only long changes the shape of the hair: bob is drawn
  // like none.
  return (
    dot(66, 94, 7, skin) +
    dot(134, 94, 7, skin) +
    (back === 'long'
      ? path('M60 92C54 54 74 38 100 38s46 16 40 54c2 22 4 40 2 60q-42 12-84 0 0-38 2-60Z', h)
      : path('M65 92C58 54 76 39 100 39s42 15 35 53c-2 16-6 24-12 28-12 5-34 5-46 0-6-4-10-12-12-28Z', h)) +
    (o.bald
      ? path('M72 86c0-24 10-42 28-42s28 18 28 42c0 14-56 14-56 0Z', skin)
      : line('M78 60q8-12 24-12M74 76q2-6 6-10', mix(hair, '#fff3d6', 0.4), 3, 'opacity=".7"') +
        line('M86 112q14 6 28 0M80 100q20 8 40 0', mix(hair, '#1c1418', 0.25), 2, 'opacity=".35"')) +
    (o.bun
      ? dot(100, 76, 20, k.lit(mix(hair, '#ffffff', 0.08), 0.6)) + line('M84 70 118 82', '#b98a48', 3)
      : '') +
    (o.tails
      ? path('M66 96c-22 2-26 30-16 46 12-8 16-22 18-38ZM134 96c22 2 26 30 16 46-12-8-16-22-18-38Z', h) +
        dot(64, 100, 6, o.bow ?? '#e8603c') +
        dot(136, 100, 6, o.bow ?? '#e8603c')
      : '') +
    (o.knots ? dot(64, 46, 15, h) + dot(136, 46, 15, h) : '') +
    hat
  )
}

/** Seen from the side, looking to the right. */
function sideHead(k, o) {
  // look and down are not read here. Eyes are either open or a curved line, so happy and shut look
  // the same, and any mouth but laugh becomes the same small line.
  const { skin, hair, eyes = 'open', mouth = 'smile', child, old, glasses, back = 'none' } = o
  const h = k.lit(hair, 0.6)
  const hat =
    {
      cap:
        path('M60 74c-2-28 16-42 38-42 24 0 36 14 38 36q-38 10-76 6Z', k.lit(o.hatColour ?? '#d86b3c')) +
        path('M118 64q26-4 42 10-18 4-44 2Z', mix(o.hatColour ?? '#d86b3c', '#3a2033', 0.3)),
      straw:
        path('M34 76Q100 48 168 74 146 90 100 90T34 76Z', k.lit('#dcb877')) +
        path('M70 64c0-22 10-32 28-32s30 10 30 32q-28 9-58 0Z', k.lit('#e7c88c')) +
        line('M70 65q28 9 58 0', '#a3503a', 5),
      douli:
        path('M100 20 170 78Q100 100 32 82Z', k.lit('#d8b069')) +
        line(
          'M100 22 62 88M100 22 102 92M100 22 140 84M52 66q48 14 96-2M72 48q28 8 56 0',
          '#a97c3c',
          1.6,
          'opacity=".6"',
        ),
    }[o.hat] ?? ''
  // The profile is fixed to face right; person mirrors the finished figure for flip. Long hair and
  // the bun lie behind the face, while the main hair is painted after it and leaves the ear to the
  // bald variant's gap or its own cut.
  return (
    (back === 'long' ? path('M62 80C50 110 46 140 58 158q22 4 34-6 0-40 6-66Z', h) : '') +
    (o.bun ? dot(58, 62, 17, h) : '') +
    path(
      'M64 88C60 58 80 44 102 44c22 0 32 14 32 32 0 6 2 10 7 18 2 4-2 6-6 6 2 4 2 7 0 9 1 3 1 6-1 8-1 9-8 14-18 14C92 132 70 116 64 88Z',
      k.lit(skin, 0.6),
    ) +
    dot(94, 94, 7.5, mix(skin, '#8a4a2a', 0.12)) +
    (eyes === 'open' ? oval(123, 87, 2.8, 3.6, INK) : line('M117 87.500q5 4 10 .5', INK, 2.8)) +
    line('M115 76q6-4 13-1', old ? '#8f877f' : hair, 2.8) +
    (mouth === 'laugh'
      ? path('M134 107q-8 1-13 0 2 9 12 9Z', '#8f3b30')
      : line('M134 109q-6 4-11 0', '#a6523e', 2.6)) +
    (child || o.blush ? oval(113, 102, 7, 5, '#f0806a', 'opacity=".34"') : '') +
    (glasses ? line('M113 88a9.5 9.5 0 1 0 19 0 9.5 9.5 0 1 0-19 0M113 87 94 86', '#4a382c', 2.4) : '') +
    (o.bald
      ? path('M64 92C58 78 62 62 74 56c-2 16 4 28 14 32-2 12-8 24-12 24-6-4-10-12-12-20Z', h)
      : path(
          'M136 68C134 44 116 34 96 36 68 38 54 62 60 90c2 14 10 26 20 30 4-8 4-14 6-22-2-12 8-16 16-14 2-8 6-14 12-16q12 2 22 0Z',
          h,
        )) +
    (o.tails
      ? path('M74 84c-26 4-32 34-22 50 14-6 22-24 26-42Z', h) + dot(74, 88, 6, o.bow ?? '#e8603c')
      : '') +
    hat
  )
}

/**
 * Marks that go over the torso in front view, by the name in wear, in torso coordinates with the
 * hips at 0 and the neck near -124. The functions take the cloth colour, the painter and the
 * person's options; a name without an entry makes the call in person throw. They are scaled with
 * the torso, so they stay within a slim body.
 */
const dress = {
  plain: c => path('M-17-122Q0-108 17-122L20-117Q0-98-20-117Z', mix(c, '#ffffff', 0.36)),
  shirt: c =>
    path('M-15-124 0-100 15-124 24-117 8-88 0-100-8-88-24-117Z', mix(c, '#ffffff', 0.5)) +
    line('M0-96V6', mix(c, '#3a2033', 0.28), 1.8),
  jacket: c =>
    path('M-20-125Q0-114 20-125L23-112Q0-98-23-112Z', mix(c, '#3a2033', 0.3)) +
    line('M0-105V8', mix(c, '#fff0cf', 0.5), 2.4) +
    line('M-32-28l16 4M32-28l-16 4', mix(c, '#3a2033', 0.35), 2.4),
  open: (c, k, o) =>
    path('M-16-124H16L14 8H-14Z', o.inner ?? '#f4ead8') +
    line('M-16-122-13 8M16-122 13 8', mix(c, '#3a2033', 0.3), 3),
  tang: c =>
    path('M-16-125Q0-116 16-125L18-112Q0-102-18-112Z', mix(c, '#ffffff', 0.2)) +
    line('M0-108V8', mix(c, '#3a2033', 0.35), 1.8) +
    line('M-8-88H8M-8-64H8M-8-40H8M-8-16H8', mix(c, '#ffe6b0', 0.62), 3.4),
  apron: (c, k, o) =>
    path('M-26-104H26L32 8Q0 16-32 8Z', k.lit(o.inner ?? '#e9dcc2')) +
    line('M-26-104-20-122M26-104 20-122', o.inner ?? '#e9dcc2', 5) +
    line('M-16-44h32v18q-16 6-32 0Z', mix(o.inner ?? '#e9dcc2', '#3a2033', 0.25), 2),
  // The bands end at most 42 from the middle, inside the torso, whose sides are 45 or more away at
  // these heights.
  stripes: c =>
    line('M-42-82H42M-41-62H41M-40-42H40M-39-22H39', mix(c, '#ffffff', 0.62), 6) +
    path('M-17-122Q0-108 17-122L20-117Q0-98-20-117Z', mix(c, '#ffffff', 0.5)),
  // person also calls this in back view, with the colour of pack in place of the cloth.
  bag: c =>
    path('M-30-100q30-14 60 0l6 84q-36 12-72 0Z', mix(c, '#3a2033', 0.05)) +
    line('M-26-40h52v24q-26 8-52 0Z', mix(c, '#3a2033', 0.35), 2.4) +
    line('M-4-112h8', mix(c, '#3a2033', 0.3), 5),
}

/** Limbs of usual postures: knee and foot, elbow and hand, the viewer's left first. */
export const postures = {
  stand: {
    legs: [
      [-19, -84, -20, -8],
      [19, -84, 20, -8],
    ],
    arms: [
      [-53, -58, -50, -10],
      [53, -58, 50, -10],
    ],
  },
  fold: {
    arms: [
      [-56, -58, -12, -34],
      [56, -58, 12, -34],
    ],
  },
  pray: {
    arms: [
      [-54, -62, -5, -84],
      [54, -62, 5, -84],
    ],
  },
  behind: {
    arms: [
      [-57, -62, -36, -20],
      [57, -62, 36, -20],
    ],
  },
  sit: {
    hip: -98,
    legs: [
      [-30, -84, -27, -8],
      [30, -84, 27, -8],
    ],
    arms: [
      [-55, -54, -30, 4],
      [55, -54, 30, 4],
    ],
  },
  squat: {
    hip: -52,
    legs: [
      [-46, -74, -28, -8],
      [46, -74, 28, -8],
    ],
    arms: [
      [-54, -52, -34, -18],
      [54, -52, 34, -18],
    ],
  },
  kneel: {
    hip: -64,
    legs: [
      [30, -16, -44, -14],
      [34, -14, -40, -12],
    ],
  },
  walk: {
    legs: [
      [-16, -88, -30, -14],
      [22, -90, 24, -4],
    ],
  },
}

/**
 * Somebody. Stands on (x, y); an adult is 380 high. `view`: front, back or side (looking right; `flip` turns it).
 * `lean` bends the upper body from the hips, whose height is `hip`; hands are told from there.
 */
export function person(k, o) {
  const n = o.n ?? 0
  const child = o.age === 'child'
  const old = o.age === 'old'
  // Stepping by 3 through four tones visits them all: n = 0, 1, 2, 3 takes entries 0, 3, 2, 1. n
  // must be a whole number from 0 up, since a negative index finds nothing.
  const skin = o.skin ?? skins[(n * 3) % 4]
  const hair =
    o.hair ?? (old ? ['#c9c4bc', '#b1aaa2', '#dedad3'][n % 3] : ['#2d2422', '#3a2b25', '#241f20'][n % 3])
  const cloth = o.cloth ?? '#5b7a9a'
  const trousers = o.trousers ?? '#4a4a58'
  const view = o.view ?? 'front'
  const side = view === 'side'
  // The merge is shallow, so a posture replaces whole lists and inherits the rest: pray keeps the
  // standing legs, walk the standing arms. An unknown pose leaves the person standing.
  const pose = { ...postures.stand, ...(postures[o.pose] ?? {}) }
  // Nullish fallbacks let a hip of 0 count. Scenes use that for people who are cut off at the
  // waist, so that their y is the waist and not the ground.
  const hip = o.hip ?? pose.hip ?? -168
  const legs = o.legs ?? pose.legs
  const arms = o.arms ?? pose.arms
  const slim = o.slim ?? (o.sex === 'f' ? 0.9 : 1)
  const c = k.lit(cloth)
  const w = side ? 0.62 : slim

  // Knee and foot are measured from the ground, unlike elbow and hand, which are measured from the
  // hips. The sole lies 8 below the foot's point, so a foot at -8 stands on the ground at 0.
  const leg = ([kx, ky, fx, fy], i) => {
    // The thigh starts 4 below the hips, where the torso's hem hides its round top. In side view
    // the legs start just 5.1 to either side.
    const from = [(i ? 17 : -17) * (side ? 0.3 : slim), hip + 4]
    const skirt = o.skirt
    const tone = i && side ? mix(trousers, '#3a2033', 0.25) : trousers
    const shoe = o.shoes ?? '#3b3030'
    const toe = side
      ? path(`M${fx - 13} ${fy + 8}v-14q13-6 17 2 16 2 17 12Z`, shoe)
      : path(`M${fx - 13} ${fy + 8}q-3-20 13-20t13 20Z`, shoe)
    // The shoe comes before the trousers so that the cuff covers its top. With bare set, trousers
    // stop at the knee and skin shows below; a skirt replaces them altogether.
    return (
      (o.bare || skirt
        ? path(bone(from, [kx, ky], 17, 12) + bone([kx, ky], [fx, fy - 6], 12, 8), skin)
        : '') +
      toe +
      (skirt
        ? ''
        : path(
            bone(from, [kx, ky], 22, 17) + (o.bare ? '' : bone([kx, ky], [fx, fy - 10], 17, 13.5)),
            k.lit(tone, 0.7),
          ))
    )
  }
  // Call this through a wrapper, as below: a plain arms.map(arm) would pass the array as the third
  // argument, and under would count as true and darken the sleeves.
  const arm = ([ex, ey, hx, hy], i, under) => {
    const from = side ? [i ? 4 : -6, -102] : [(i ? 37 : -37) * slim, -101]
    const tone = mix(cloth, '#3a2033', under ? 0.28 : 0.08)
    const d = Math.hypot(hx - ex, hy - ey) || 1
    // The wrist lies 9 back from the hand's point towards the elbow. For elbow (53, -58) and hand
    // (50, -10) that is about (50.6, -19); the sleeve ends there and the hand fills the rest.
    const wrist = [hx - ((hx - ex) / d) * 9, hy - ((hy - ey) / d) * 9]
    const short = o.sleeves === 'short'
    const turn = r1((Math.atan2(hy - ey, hx - ex) * 180) / Math.PI)
    // fingers may be one kind or a list, and the remainder lets a single kind serve both hands.
    // The thumb's side is mirrored for the second arm, and palm = -1 swaps it. A short sleeve ends
    // two thirds of the way to the elbow: from (37, -101) to (53, -58) that is about (47.7,
    // -72.3).
    return (
      (o.fingers
        ? at(
            wrist[0],
            wrist[1],
            1,
            hand(skin, [].concat(o.fingers)[i % [].concat(o.fingers).length], (i ? -1 : 1) * (o.palm ?? 1)),
            turn,
          )
        : dot(hx, hy, 10.5, skin)) +
      (short
        ? path(bone([ex, ey], wrist, 10, 8) + bone(from, [ex, ey], 12, 10), skin) +
          path(bone(from, [(from[0] + ex * 2) / 3, (from[1] + ey * 2) / 3], 14.5, 15.5), k.lit(tone, 0.7))
        : path(bone(from, [ex, ey], 14.5, 12.5) + bone([ex, ey], wrist, 12.5, 10), k.lit(tone, 0.7)))
    )
  }
  const torso = side
    ? `M-14-122C-32-116-36-96-35-70L-30 10Q4 18 32 10L34-60C36-92 30-116 12-123Z`
    : `M-16-124C-32-119-48-116-53-97L-46-50-45 10Q0 20 45 10L46-50 53-97C48-116 32-119 16-124Z`
  // The skirt is measured from the hips and so leans with the body. At the usual hip of -168 the
  // hem's corners are at -84, the height of the standing knees.
  const skirtShape =
    o.skirt &&
    path(side ? 'M-32-4Q0 4 34-4L46 84Q0 98-44 84Z' : 'M-44-4Q0 6 44-4L60 84Q0 100-60 84Z', k.lit(o.skirt))
  // Settled values come after the spread so that the head sees the defaults chosen here and not
  // the gaps in the caller's options.
  const head = { front: frontHead, back: backHead, side: sideHead }[view](k, { ...o, skin, hair, child, old })
  const headSize = (o.head ?? (child ? 1.5 : 1.04)) * 1
  const size = r1((o.s ?? 1) * (child ? 62 : old ? 95 : 100)) / 100
  // whole means that the body is drawn from the ground, with hips and lean already inside it.
  // Otherwise this adds them, so arms drawn alone land where they would on the full figure. For
  // hip -168, size 1 and y 650 the origin moves to 482.
  const place = (body, whole) =>
    `<g transform="translate(${r1(o.x)} ${r1(o.y + (whole ? 0 : hip * size))}) scale(${o.flip ? -size : size} ${size})${!whole && o.lean ? ` rotate(${o.lean})` : ''}">${body}</g>`
  // Transforms apply from right to left: the point (100, 136), just under the chin, goes to the
  // origin, so size and tilt work round the neck before the head is lifted onto the shoulders.
  // Hair behind the head uses the same helper and therefore tilts with it.
  const headAt = body =>
    `<g transform="translate(${side ? 4 : 0} -126)${o.tilt ? ` rotate(${o.tilt})` : ''} scale(${headSize}) translate(-100 -136)">${body}</g>`
  const neck = rect(-12, -146, 24, 36, mix(skin, '#8a4a2a', 0.16), 9)
  const front = i => (o.under ?? []).includes(i)
  // Arms listed in under go behind the torso, the others over the head and body, with the held
  // thing last. before lies between the rear arms and the body. hold is in hip coordinates and
  // shares the lean, so its points can be matched to the hands.
  const upper =
    `<g transform="translate(0 ${hip})${o.lean ? ` rotate(${o.lean})` : ''}">` +
    [0, 1]
      .filter(front)
      .map(i => arm(arms[i], i, true))
      .join('') +
    (o.before ?? '') +
    (view === 'front' && behind[o.back ?? 'none']
      ? headAt(path(behind[o.back], k.lit(mix(hair, '#3a2033', 0.2), 0.6)))
      : '') +
    (o.skirt ? skirtShape : '') +
    neck +
    `<g${w === 1 || side ? '' : ` transform="scale(${w} 1)"`}>${path(torso, c)}${side ? (o.wear === 'bag' || o.pack ? path('M-34-104q-30 0-34 30l2 50q4 18 34 14Z', k.lit(o.pack ?? '#a3503a')) : '') : view === 'back' ? (o.pack ? dress.bag(o.pack, k, o) : line('M-30-96q30 8 60 0', mix(cloth, '#3a2033', 0.16), 2)) : dress[o.wear ?? 'plain'](cloth, k, o)}</g>` +
    headAt(head) +
    (o.only === 'body'
      ? ''
      : [0, 1]
          .filter(i => !front(i))
          .map(i => arm(arms[i], i, false))
          .join('') + (o.hold ?? '')) +
    '</g>'
  // The values body and arms split a figure in two, which lets a caller paint something between
  // the body and the hands. This half has the held thing too.
  if (o.only === 'arms') return place([0, 1].map(i => arm(arms[i], i, false)).join('') + (o.hold ?? ''))
  const all = (o.seated ? '' : legs.map(leg).join('')) + upper
  return place(all, true)
}

const pick = (list, n) => list[n % list.length]
/** Clothes, hair and face of somebody of the family; the same number always gives the same person. */
export function kin(n, age = 'adult', sex = n % 2 ? 'f' : 'm') {
  // The sex follows the parity of n by default, so adult hair uses n >> 1: with n itself, women,
  // being odd, would always get the second of two styles. Women 1, 3, 5 get part, sweep, part,
  // with hair long, bob and none, and the bun falls on the same third turn as none. Girls have
  // knots when n % 3 is 1 and tails otherwise, so not both.
  const look = {
    child: {
      cloth: pick(['#e2623c', '#f0b23e', '#4f8fb8', '#7fae5a', '#e58a9a', '#d98a3c', '#5aa39a'], n),
      wear: pick(['stripes', 'plain', 'open'], n),
      eyes: pick(['happy', 'open', 'happy'], n),
      mouth: pick(['laugh', 'smile', 'laugh'], n + 1),
      front: sex === 'f' ? 'fringe' : pick(['fringe', 'crop', 'short'], n),
      tails: sex === 'f' && n % 3 !== 1,
      knots: sex === 'f' && n % 3 === 1,
    },
    adult: {
      cloth: pick(
        ['#3e5a80', '#a4503f', '#4e6b53', '#c0883a', '#6b5a78', '#46717f', '#8f5468', '#d8c6a4'],
        n,
      ),
      wear: sex === 'f' ? pick(['open', 'plain', 'shirt'], n) : pick(['jacket', 'shirt', 'plain'], n),
      front: sex === 'f' ? pick(['part', 'sweep'], n >> 1) : pick(['short', 'side', 'crop'], n >> 1),
      back: sex === 'f' ? pick(['long', 'bob', 'none'], n >> 1) : 'none',
      bun: sex === 'f' && (n >> 1) % 3 === 2,
      glasses: n % 5 === 2,
      blush: sex === 'f',
      mouth: pick(['smile', 'smile', 'laugh'], n),
      eyes: n % 4 === 3 ? 'happy' : 'open',
    },
    old: {
      cloth: pick(['#6b4a44', '#4a5f78', '#55705a', '#7a5a74', '#8a6a42', '#3f5a5c'], n),
      wear: pick(['tang', 'shirt', 'open'], n),
      front: sex === 'f' ? 'part' : pick(['crop', 'bald', 'side'], n),
      bun: sex === 'f',
      glasses: n % 3 === 1,
      eyes: pick(['open', 'happy'], n),
      blush: sex === 'f',
    },
  }[age]
  // An age without a table spreads undefined, which adds nothing; person would then dress an adult
  // in its own defaults.
  return { n, age, sex, trousers: pick(['#4a4a58', '#5a5048', '#3f4a5c'], n), ...look }
}
