import type { Pictures } from '.'
import { photo, sceneNames, shapeNames } from '../photo'

/** Photos of clan life: "sample/photo-climb-wide", and "sample/photo-climb-wide-old" as an old print. */
export default Object.fromEntries(
  sceneNames.flatMap(name =>
    shapeNames.flatMap(shape =>
      ([undefined, 'old'] as const).map(mood => [
        `sample/photo-${[name, shape, mood].filter(Boolean).join('-')}`,
        () => photo(name, { shape, mood }),
      ]),
    ),
  ),
) satisfies Pictures
