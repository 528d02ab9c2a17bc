import { path, rect } from './shapes'

const roof = (x: number, y: number, w: number, colour = '#54433a') =>
  path(
    `M${x - w * 0.1} ${y}q${w * 0.14}-2 ${w * 0.2}-${w * 0.17}h${w * 0.8}q${w * 0.06} ${w * 0.15} ${w * 0.2} ${w * 0.17}-${w * 0.1} ${w * 0.03}-${w * 0.6} ${w * 0.02}t-${w * 0.6}-${w * 0.02}Z`,
    colour,
  ) + rect(x + w * 0.08, y - w * 0.19, w * 0.84, w * 0.03, '#3a2c25', 2)

export const house = (x: number, y: number, w: number, wall = '#f8eedd') =>
  rect(x, y, w, w * 0.44, wall) +
  rect(x + w * 0.41, y + w * 0.15, w * 0.18, w * 0.29, '#8a3b2a') +
  rect(x + w * 0.12, y + w * 0.14, w * 0.16, w * 0.14, '#b89461', 1) +
  rect(x + w * 0.72, y + w * 0.14, w * 0.16, w * 0.14, '#b89461', 1) +
  roof(x, y, w)
