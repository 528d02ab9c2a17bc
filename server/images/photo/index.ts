/*
 * Turns a named scene into a finished SVG photo, 600 wide and cropped to one of four heights. The
 * scene draws into a Sheet, which gathers gradients and filters while the markup is returned. A
 * light is laid over it, the crop is worked out, and toned recolours the whole string last.
 */
import { own, rect, Sheet } from './kit.js'
import { moods, toned } from './moods.js'
import * as feasts from './scenes-feasts.js'
import * as halls from './scenes-hall.js'
import * as indoors from './scenes-indoors.js'
import * as outdoors from './scenes-outdoors.js'

export type Mood = keyof typeof moods

interface Scene {
  label: string
  draw: (sheet: Sheet, mood: (typeof moods)[Mood]) => string
  /** The hour and weather that it usually has. */
  mood: Mood
  /** The height around which it is cropped, and that of a wide photo where it differs. */
  middle: number
  wide?: number
}

/**
 * "satisfies" checks every entry but keeps the exact keys, from which SceneName is made.
 */
const scenes = {
  climb: { label: '上山祭祖', draw: outdoors.climb, mood: 'day', middle: 330, wide: 350 },
  sweep: { label: '扫墓压纸', draw: outdoors.sweep, mood: 'day', middle: 380 },
  altar: { label: '祠堂上香', draw: halls.altar, mood: 'gold', middle: 240, wide: 250 },
  group: { label: '家庙前合影', draw: halls.group, mood: 'day', middle: 330 },
  read: { label: '翻看族谱', draw: indoors.read, mood: 'gold', middle: 452, wide: 374 },
  wrap: { label: '包润饼', draw: indoors.wrap, mood: 'day', middle: 430, wide: 356 },
  feast: { label: '祠堂宴席', draw: halls.feast, mood: 'day', middle: 330 },
  couplets: { label: '写春联', draw: indoors.couplets, mood: 'day', middle: 420, wide: 352 },
  lion: { label: '舞狮', draw: feasts.lion, mood: 'day', middle: 380, wide: 400 },
  lanterns: { label: '元宵提灯', draw: feasts.lanterns, mood: 'night', middle: 360, wide: 420 },
  boat: { label: '赛龙舟', draw: feasts.boat, mood: 'day', middle: 350 },
  puppets: { label: '布袋戏', draw: feasts.puppets, mood: 'night', middle: 330, wide: 250 },
  kite: { label: '放纸鸢', draw: outdoors.kite, mood: 'day', middle: 290, wide: 330 },
  harvest: { label: '收晚稻', draw: outdoors.harvest, mood: 'gold', middle: 400 },
  tea: { label: '榕树下', draw: outdoors.tea, mood: 'day', middle: 470 },
  sea: { label: '老码头', draw: outdoors.sea, mood: 'dusk', middle: 330 },
} satisfies Record<string, Scene>

/** Heights for a width of 600. */
const shapes = { tall: 1300, portrait: 800, square: 600, wide: 450 }

export type SceneName = keyof typeof scenes
export type Shape = keyof typeof shapes

export const sceneNames = Object.keys(scenes) as SceneName[]
export const shapeNames = Object.keys(shapes) as Shape[]

/** A photo of clan life as SVG. The same words always give the same picture. */
export function photo(name: SceneName, { mood, shape = 'square' }: { mood?: Mood; shape?: Shape } = {}) {
  // The wider type lets wide be read, which not every entry has.
  const scene: Scene = scenes[name]
  const hour = mood ?? scene.mood
  // The key starts every id, so different scenes or hours on one page do not share definitions.
  const sheet = new Sheet(`p-${name}-${hour}`)
  // Written with own, these colours escape toned, except in a mood without colour.
  const lens = [
    [0, own('#fff3d0'), 0.16],
    [0.5, own('#fff3d0'), 0.03],
    [1, own('#1c1420'), 0.15],
  ]
  const light = sheet.halo('lens', lens, 'cx=".3" cy=".3" r=".85"')
  const body = scene.draw(sheet, moods[hour]) + rect(-10, -360, 620, 1320, light)
  const height = shapes[shape]
  const middle = (shape === 'wide' && scene.wide) || scene.middle
  // Keeps the crop between -350 and 950, the area the light covers. A wide climb starts at 350 -
  // 225 = 125; a tall one, 1300 high, fits only at -350.
  const top = Math.min(950 - height, Math.max(-350, middle - height / 2))
  // Read only now, because drawing and halo fill the map.
  const defs = [...sheet.defs.values()].join('')
  return toned(
    `<svg xmlns="http://www.w3.org/2000/svg" width="600" height="${height}" viewBox="0 ${top} 600 ${height}" preserveAspectRatio="xMidYMid slice" role="img" aria-label="${scene.label}"><defs>${defs}</defs>${body}</svg>`,
    hour,
  )
}
