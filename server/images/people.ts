import { circle, dice, path, pick, rect, svg } from './shapes'

const grounds = ['#e6edf7', '#f7ebe0', '#e9f1e6', '#f3e9ee', '#efeadf', '#e4eef0']
const skins = ['#f3cfae', '#eec19c', '#f6d8bd', '#e5b48c']
const hairs = ['#2b2422', '#3a2c25', '#1f1c1c', '#4a3a30']
const greys = ['#b9b5b0', '#d4d0ca', '#9c9792']
const cloths = ['#3e5a80', '#7b3b32', '#4e6b53', '#8a6a3a', '#5b5468', '#a0503f', '#4a6f7c']

/** A calm head-and-shoulders picture, another one for every number. */
export function portrait(sex: 'm' | 'f', n: number) {
  const roll = dice(n * 2 + (sex === 'f' ? 1 : 0))
  const ground = pick(grounds, n + (sex === 'f' ? 3 : 0))
  const old = roll(3) === 0
  const skin = pick(skins, roll(4))
  const hair = old ? pick(greys, roll(3)) : pick(hairs, roll(4))
  const cloth = pick(cloths, n * 3 + roll(3))
  const style = roll(3)

  const behind =
    sex === 'f'
      ? [
          path('M62 92c0-52 20-66 38-66s38 14 38 66c0 26 4 40 4 46H58c0-6 4-20 4-46Z', hair),
          circle(100, 30, 17, hair) + path('M64 86c0-44 18-56 36-56s36 12 36 56v16H64Z', hair),
          path('M64 96c-2-50 18-66 36-66s38 16 36 66c0 12-6 18-6 18H70s-6-6-6-18Z', hair),
        ][style]!
      : path('M65 88c-2-44 16-58 35-58s37 14 35 58Z', hair)
  const fringe =
    sex === 'f'
      ? path(
          [
            'M68 84c4-30 20-38 32-38s28 8 32 38c-12-8-18-20-22-28-8 14-24 22-42 28Z',
            'M68 82c2-28 18-36 32-36s30 8 32 36c-20-2-36-10-42-22-4 10-12 18-22 22Z',
            'M68 80c2-26 16-34 32-34s30 8 32 34c-8-6-50-6-64 0Z',
          ][style]!,
          hair,
        )
      : path(
          [
            'M66 78c0-30 18-42 34-42 18 0 34 10 34 42-6-10-8-16-10-20-18 2-36 0-46-6-4 8-8 16-12 26Z',
            'M66 76c2-28 16-40 34-40s32 12 34 40c-8-14-14-18-34-18s-26 4-34 18Z',
            'M66 74c4-26 18-38 36-38 16 0 30 12 32 40-10-8-16-20-20-24-10 10-30 18-48 22Z',
          ][style]!,
          hair,
        )
  const collar = path('M80 150 100 172 120 150l8 6-28 40-28-40Z', sex === 'f' ? '#fff6ee' : '#f4efe6')
  const lines = old
    ? path('M82 100q-4 2-6 6M118 100q4 2 6 6', 'none', 'stroke="#c79a76" stroke-width="1.6"')
    : ''
  const glasses =
    roll(4) === 0
      ? `<g fill="none" stroke="#5b4a3c" stroke-width="2"><circle cx="86" cy="92" r="9"/><circle cx="114" cy="92" r="9"/><path d="M95 92h10"/></g>`
      : ''
  return svg(
    200,
    200,
    rect(0, 0, 200, 200, ground) +
      behind +
      path('M36 200c0-36 26-52 64-52s64 16 64 52Z', cloth) +
      rect(88, 122, 24, 36, skin, 10) +
      collar +
      `<ellipse cx="100" cy="92" rx="32" ry="38" fill="${skin}"/>` +
      fringe +
      circle(86, 92, 2.8, '#3a2c25') +
      circle(114, 92, 2.8, '#3a2c25') +
      path('M90 110q10 8 20 0', 'none', 'stroke="#a8604a" stroke-width="2.6" stroke-linecap="round"') +
      lines +
      glasses,
  )
}

/** Nobody's picture. */
export const placeholder = (ground = '#efe9df', figure = '#cdbfa9') =>
  svg(
    200,
    200,
    rect(0, 0, 200, 200, ground) +
      circle(100, 78, 34, figure) +
      path('M36 200c0-46 28-66 64-66s64 20 64 66Z', figure),
  )
