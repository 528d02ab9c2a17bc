import type { Pictures } from '.'
import { stillLifes } from '../goods'

/** The shop's goods: "sample/goods-1" to "sample/goods-40", and groups such as "sample/goods-incense". */
export default Object.fromEntries(
  Object.entries(stillLifes).map(([name, draw]) => [`sample/goods-${name}`, draw]),
) satisfies Pictures
