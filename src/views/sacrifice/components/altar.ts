import type { PlacedOffering } from '@/types/sacrifice'
import { rpx } from '@/utils/rpx'

type Edge = 'left' | 'right' | 'middle' | 'both'

interface Slot {
  width: number
  height: number
  /** Which edge of the altar it is measured from, and how far; "both" stands twice, facing itself. */
  edge: Edge
  inset: number
  /** From the altar's lower edge, unless the scene says so. */
  bottom: number
}

const slot = (edge: Edge, inset: number, bottom: number, width: number, height: number): Slot => ({
  edge,
  inset,
  bottom,
  width,
  height,
})

export const INCENSE = 1
export const CANDLES = 2
const FLOWERS = 4

/** Where an offering stands, by its `line`; lengths in rpx. */
const slots: Record<number, Slot> = {
  [INCENSE]: slot('middle', 0, 120, 85, 156),
  [CANDLES]: slot('both', 223, 120, 66, 223),
  3: slot('both', 10, 70, 147, 157),
  [FLOWERS]: slot('both', -58, 20, 121, 215),
  5: slot('left', 80, 50, 255, 148),
  6: slot('right', 70, 60, 336, 128),
  7: slot('left', 150, 0, 216, 138),
  8: slot('right', 100, -20, 180, 180),
}

export interface Standing {
  key: string
  offering: PlacedOffering
  style: Record<string, string>
}

interface Options {
  /** How high incense and candles stand. */
  raised?: Partial<Record<number, number>>
  /** Makes everything smaller, towards the middle of the altar. */
  scale?: number
}

const HALF = 375

/** Where the offerings stand, in the order in which they are drawn. */
export function standing(offerings: PlacedOffering[], { raised = {}, scale = 1 }: Options = {}): Standing[] {
  return offerings.flatMap(offering => {
    const found = slots[offering.line]
    if (!found) return []
    const { edge } = found
    const width = found.width * scale
    const height = found.height * scale
    const inset = found.inset * scale + HALF * (1 - scale)
    const box = {
      bottom: rpx((raised[offering.line] ?? found.bottom) * scale),
      width: rpx(width),
      height: rpx(height),
    }
    const middle = { left: `calc(50% - ${rpx(width / 2)})` }
    const sides: Record<string, string>[] =
      edge === 'both'
        ? [
            { left: rpx(inset) },
            { right: rpx(inset), ...(offering.line === FLOWERS && { transform: 'scaleX(-1)' }) },
          ]
        : [edge === 'middle' ? middle : { [edge]: rpx(inset) }]
    return sides.map((side, i) => ({ key: `${offering.id} ${i}`, offering, style: { ...box, ...side } }))
  })
}
