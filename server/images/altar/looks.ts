/*
 * Lays several finished pictures into one, so that a whole memorial page can be shown as a single
 * image. Each entry of `looks` strings together nested SVGs through `put`, and their order is the
 * order of painting: background first, offerings last. Nothing is drawn on import, because the
 * exported map holds functions that run the entry and wrap its result in a `sheet`.
 */
import { duskPictures } from './dusk-room'
import { offeringPictures } from './goods'
import { nightPictures } from './night-river'
import { noonPictures } from './noon-room'
import { sheet } from './pen'
import { portraitPictures } from './portraits'

/** The styles of a memorial as they look when they are chosen: what their pages put together, in one picture. */

/** Puts a picture into another one. */
const put = (draw: (() => string) | undefined, x = 0, y = 0, width?: number, height?: number) => {
  // A string pattern replaces its first match only, so just the outermost tag gets the position,
  // not SVGs nested deeper. A key that its map lacks throws here, when the picture is drawn, not
  // on import.
  const picture = draw!().replace('<svg ', `<svg x="${x}" y="${y}" `)
  // Only the size changes and the viewBox stays, so the drawing scales: a 184 × 262 portrait put
  // into 242 × 346 grows by 1.32, the larger of the two ratios, and loses about one unit of width.
  // A size of 0 counts as none.
  return width && height
    ? picture.replace(/ width="[\d.]+" height="[\d.]+"/, ` width="${width}" height="${height}"`)
    : picture
}
const offering = (name: string, x: number, y: number, width: number, height: number) =>
  put(offeringPictures[`app2/offering/altar-${name}`], x, y, width, height)

/**
 * The candles stand as mirror images around x = 375: they cover 223 to 289 and 461 to 527.
 */
const altar = (fruit: string) =>
  offering('candle', 223, 801, 66, 223) +
  offering('candle', 461, 801, 66, 223) +
  offering('incense', 332, 878, 85, 156) +
  offering(fruit, 470, 1054, 180, 180)

const looks = {
  xiandai1: () =>
    put(duskPictures['app2/sacrifice-a']) +
    put(duskPictures['app2/sacrifice/a-frame'], 125, 150) +
    put(portraitPictures['sample/grandfather'], 254, 250, 242, 346) +
    put(duskPictures['app2/sacrifice/a-table'], 0, 984) +
    altar('ponkan'),
  // The frame goes to 162, -200 because its own viewBox starts there; its drawing so keeps screen
  // units, and the portrait fits the opening at 268, 256.
  xiandai2: () =>
    put(noonPictures['app2/sacrifice/xd_diban']) +
    put(noonPictures['app2/sacrifice/xd_lianzi']) +
    put(noonPictures['app2/sacrifice/xd_xiangkuang'], 162, -200) +
    put(portraitPictures['sample/grandmother'], 268, 256, 214, 306) +
    put(noonPictures['app2/sacrifice/xd_zhuomian'], 0, 984) +
    altar('pomelo'),
  // The lotus shrinks from 100 × 190 to 80 × 152, a factor of 0.8 on both sides.
  chouxiang: () =>
    put(nightPictures['app2/sacrifice-b']) +
    put(nightPictures['app2/sacrifice/b-river']) +
    put(nightPictures['app2/sacrifice/b-light-1'], 0, 924) +
    put(nightPictures['app2/sacrifice/b-lotus'], 174, 1073, 80, 152),
}

/**
 * The short form shows y from 180 to 1240, the full one all 1624 units.
 */
export const lookPictures = Object.fromEntries(
  Object.entries(looks).flatMap(([name, draw]) => [
    [`app2/sacrifice/img_${name}`, () => sheet(draw(), { top: 180, height: 1060 })],
    [`app2/sacrifice/img_${name}_full`, () => sheet(draw())],
  ]),
)
