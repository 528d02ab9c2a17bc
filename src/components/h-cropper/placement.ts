export interface Size {
  width: number
  height: number
}

export interface Frame extends Size {
  x: number
  y: number
}

/** How a picture lies under the crop frame: its centre in px, its scale and its turns by 90°. */
export interface Placement {
  x: number
  y: number
  scale: number
  turns: number
}

export const turned = ({ width, height }: Size, turns: number): Size =>
  turns % 2 ? { width: height, height: width } : { width, height }

/** The largest frame of these proportions that leaves some room around it. */
export function frameIn(stage: Size, proportions: Size): Frame {
  const scale = Math.min((stage.width * 0.9) / proportions.width, (stage.height * 0.86) / proportions.height)
  const width = proportions.width * scale
  const height = proportions.height * scale
  return { x: (stage.width - width) / 2, y: (stage.height - height) / 2, width, height }
}

/** The nearest placement that leaves no empty place in the frame. */
export function cover(picture: Size, frame: Frame, { x, y, scale, turns }: Placement): Placement {
  const size = turned(picture, turns)
  const used = Math.max(scale, frame.width / size.width, frame.height / size.height)
  const near = (centre: number, start: number, length: number, side: number) =>
    Math.min(Math.max(centre, start + length - (side * used) / 2), start + (side * used) / 2)
  return {
    x: near(x, frame.x, frame.width, size.width),
    y: near(y, frame.y, frame.height, size.height),
    scale: used,
    turns,
  }
}

/** The same part of the picture around the middle of another frame. */
export function follow(placement: Placement, from: Frame, to: Frame): Placement {
  const ratio = to.width / from.width
  return {
    ...placement,
    x: to.x + to.width / 2 + (placement.x - from.x - from.width / 2) * ratio,
    y: to.y + to.height / 2 + (placement.y - from.y - from.height / 2) * ratio,
    scale: placement.scale * ratio,
  }
}
