/*
 * Keeps each icon as a single path string on a square of 64 and dresses it in four ways: plain
 * lines, white lines on a rounded ground, white lines on a disc, or lines over a faint fill of the
 * same path. Colour and line width are not part of a glyph, so one drawing serves all four. Names
 * are the keys of `glyphs`, and the wrappers look the path up there.
 */
import { at, circle, lines, path, rect, svg, tone } from './shapes'

/**
 * Two half circles, because an arc whose ends meet is not drawn at all. It starts with its own M
 * and can follow any path, but it ends at the left edge of the circle, so what comes next should
 * start with M too. It runs against the direction of `box` and of the outline of `pin`; when
 * `duotone` fills `pin`, the ring inside therefore stays open.
 */
const ring = (x: number, y: number, r: number) =>
  `M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0 ${r} ${r} 0 1 0-${2 * r} 0`
/**
 * Clockwise from the end of the top left corner. `box(14, 12, 30, 42)` has straight sides of 30 -
 * 8 = 22 and 42 - 8 = 34. r must be less than half the shorter side, because the minus signs
 * before the lengths are written into the text and a negative length would double them.
 */
const box = (x: number, y: number, w: number, h: number, r = 4) =>
  `M${x + r} ${y}h${w - 2 * r}a${r} ${r} 0 0 1 ${r} ${r}v${h - 2 * r}a${r} ${r} 0 0 1-${r} ${r}h-${w - 2 * r}a${r} ${r} 0 0 1-${r}-${r}v-${h - 2 * r}a${r} ${r} 0 0 1 ${r}-${r}Z`

/** What the icons show, as strokes on a square of 64. */
export const glyphs = {
  add: 'M32 14v36M14 32h36',
  audit: `${box(14, 12, 30, 42)}M22 24h14M22 33h8M34 44l7 7 13-14`,
  bag: 'M14 21h36l-4 31H18ZM23 27v-8a9 9 0 0 1 18 0v8',
  bin: 'M12 19h40M24 19v-7h16v7M17 19l3 34h24l3-34M27 28v16M37 28v16',
  book: 'M32 18c-5-5-13-6-21-5v34c8-1 16 0 21 5 5-5 13-6 21-5V13c-8-1-16 0-21 5v34',
  bookIn: `${box(13, 10, 28, 44)}M20 10v44M48 26v20M38 36h20`,
  bookOut: `${box(13, 10, 28, 44)}M20 10v44M38 36h20`,
  bound: `${box(15, 9, 34, 46, 3)}M42 9v46M21 16h10v22H21Z`,
  brush: 'M50 10 30 34M30 34c-8-2-12 4-12 10 0 4-3 7-7 8 12 3 24 0 25-12M30 34l6 6',
  calendar: `${box(10, 14, 44, 40, 6)}M10 26h44M22 9v10M42 9v10`,
  cart: `M8 13h7l6 28h26l6-20H17${ring(25, 50, 3)}${ring(43, 50, 3)}`,
  chart: 'M32 10a22 22 0 1 0 22 22H32ZM39 8v17h17A18 18 0 0 0 39 8Z',
  chat: 'M10 14h44v30H30L19 54V44h-9ZM21 29h.1M32 29h.1M43 29h.1',
  check: 'm18 33 10 10 18-21',
  circle: `${ring(32, 32, 7)}M32 11a21 21 0 0 1 18 11M53 32a21 21 0 0 1-12 19M32 53a21 21 0 0 1-19-12M11 32a21 21 0 0 1 11-18`,
  close: 'M18 18l28 28M46 18 18 46',
  coin: `${ring(32, 32, 22)}M25 25h14v14H25Z`,
  column: 'M16 12v40M27 12v28M38 12v40M49 12v20',
  crown: 'M12 46 9 20l13 10L32 14l10 16 13-10-3 26ZM14 53h36',
  doc: 'M16 8h24l10 10v38H16ZM40 8v10h10M24 30h18M24 39h18',
  down: 'M32 12v38M18 37l14 14 14-14',
  flame: 'M32 55V33M24 55h16M32 31c-8-6-8-13 0-22 8 9 8 16 0 22Z',
  game: `${box(11, 11, 17, 17)}${box(36, 11, 17, 17)}${box(11, 36, 17, 17)}${box(36, 36, 17, 17)}`,
  gear: `${ring(32, 32, 6)}${ring(32, 32, 15)}M32 9v8M32 47v8M9 32h8M47 32h8M16 16l5 5M43 43l5 5M48 16l-5 5M21 43l-5 5`,
  hall: 'M8 24c8 0 12-4 14-12h20c2 8 6 12 14 12M14 25v28M50 25v28M8 53h48M26 53V37h12v16M14 31h36',
  heart: 'M32 52C16 41 9 33 9 24a11 11 0 0 1 23-5 11 11 0 0 1 23 5c0 9-7 17-23 28Z',
  horn: 'M12 26v13h9l21 12V14L21 26ZM49 25q6 7 0 15',
  key: `${ring(21, 42, 9)}M28 35l24-24M44 19l7 7`,
  leaf: 'M32 55V30M32 38c-13 0-18-8-18-18 11 0 18 7 18 18Zm0-5c0-10 7-18 19-18 0 10-7 18-19 18Z',
  lock: `${box(14, 28, 36, 27, 5)}M22 28v-7a10 10 0 0 1 20 0v7M32 38v7`,
  medal: `${ring(32, 39, 14)}M24 28 16 9h12l4 9 4-9h12l-8 19M32 34v10`,
  message: `${box(9, 15, 46, 34, 5)}M12 19l20 16 20-16`,
  open: `${box(14, 28, 36, 27, 5)}M22 28v-8a10 10 0 0 1 19-4M32 38v7`,
  pavilion: 'M10 24 32 10l22 14ZM17 24v26M32 24v26M47 24v26M9 53h46',
  pen: 'M12 52l3-12L42 13l9 9-27 27ZM36 19l9 9',
  people: `${ring(24, 22, 8)}M9 50c1-10 7-15 15-15s14 5 15 15M41 15a8 8 0 0 1 0 15M46 36c5 2 8 7 9 14`,
  phone: `${box(19, 8, 26, 48, 5)}M29 48h6`,
  pin: `M32 55C19 42 14 35 14 26a18 18 0 0 1 36 0c0 9-5 16-18 29Z${ring(32, 26, 6)}`,
  play: 'M24 16v32l26-16Z',
  printer: 'M19 22V9h26v13M19 46h-8V22h42v24h-8M19 37h26v18H19Z',
  receiver: 'M20 10l8 12-6 6c3 7 7 11 14 14l6-6 12 8c0 8-5 11-10 10C27 51 13 37 10 20c-1-5 2-10 10-10Z',
  redraw: 'M13 32a19 19 0 0 1 33-13l5 5M51 12v12H39M51 32a19 19 0 0 1-33 13l-5-5M13 52V40h12',
  scroll: 'M18 12h32v34a7 7 0 0 1-14 0v-3H12v3a7 7 0 0 0 7 7h24M18 12v31M26 22h16M26 31h16',
  send: 'M9 31 55 10 45 54 29 41ZM29 41l26-31M29 41v12l7-7',
  sword: 'M52 12 25 39M17 32l15 15M22 42l-10 10M52 12l-9 2-24 24',
  temple: 'M9 22h46M14 22l6-11h24l6 11M17 22v31M47 22v31M27 53V35h10v18M9 53h46',
  tree: `${ring(32, 15, 6)}${ring(15, 47, 6)}${ring(49, 47, 6)}M32 21v10M15 41V31h34v10`,
  up: 'M32 52V14M18 27l14-14 14 14',
  user: `${ring(32, 22, 10)}M12 53c1-11 9-17 20-17s19 6 20 17`,
  wallet: `${box(9, 17, 46, 34, 6)}M55 28H43a6 6 0 0 0 0 12h12M15 17l26-8v8`,
}

/**
 * Taken from the object, so a new glyph can be used at once and a misspelt name does not compile.
 * A glyph should keep clear of the edges of its square, as strokes reach half their width beyond
 * the path. The numbers in `tile` belong together: 9.6 + 0.7 × 64 + 9.6 = 64, and a width of 5.4 ×
 * 0.7 comes close to the usual 4.
 */
export type Glyph = keyof typeof glyphs

/** A line icon. */
export const icon = (name: Glyph, colour: string = tone.strong, width = 4) =>
  svg(64, 64, lines(colour, width, glyphs[name]))

/** An icon on a coloured ground, as the tools of the user's own page have. */
export const tile = (ground: string, name: Glyph) =>
  svg(64, 64, rect(2, 2, 60, 60, ground, 18) + at(9.6, 9.6, 0.7, lines('#fff', 5.4, glyphs[name])))

/** An icon in a circle, as the ways to share have. */
export const disc = (ground: string, name: Glyph, size = 64) =>
  svg(
    size,
    size,
    at(0, 0, size / 64, circle(32, 32, 31, ground) + at(14, 14, 0.56, lines('#fff', 6, glyphs[name]))),
  )

/** An icon that leads, in its own two colours. */
export const duotone = (name: Glyph, colour: string = tone.strong) =>
  svg(64, 64, path(glyphs[name], colour, 'opacity=".18"') + lines(colour, 4, glyphs[name]))
