/** What the drawings of memorials share. Lengths are layout units: 750 span the screen. */

export type Point = [x: number, y: number]

export const n1 = (n: number) => Math.round(n * 10) / 10

/** The same run of numbers from 0 to 1 for the same seed. */
export const rolls = (seed: number) => () => {
  seed = (seed * 1_664_525 + 1_013_904_223) >>> 0
  return seed / 4_294_967_296
}

/** A soft line through points. */
export function smooth(points: Point[]) {
  const [first, ...others] = points
  let d = `M${first!.map(n1).join(' ')}`
  others.slice(0, -1).forEach(([x, y], i) => {
    const [nextX, nextY] = others[i + 1]!
    d += `Q${n1(x)} ${n1(y)} ${n1((x + nextX) / 2)} ${n1((y + nextY) / 2)}`
  })
  return `${d}L${others.at(-1)!.map(n1).join(' ')}`
}

/** A part of the screen as a picture. What is wider or higher than its box is cut, from the named side last. */
export const sheet = (
  body: string,
  { top = 0, height = 1624, left = 0, width = 750, keep = 'xMidYMin' } = {},
) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="${left} ${top} ${width} ${height}" width="${width}" height="${height}" preserveAspectRatio="${keep} slice">${body}</svg>`

export const blur = (id: string, deviation: number | string, room = 40) =>
  `<filter id="${id}" x="-${room}%" y="-${room}%" width="${100 + 2 * room}%" height="${100 + 2 * room}%"><feGaussianBlur stdDeviation="${deviation}"/></filter>`
