import type { Region } from '@/types/area'

/**
 * A region as people write it: 福建省漳州市龙海区, 北京市东城区, 广东省东莞市. Counties that belong to no city lie below another word in
 * its place.
 */
export const wholeRegion = ({ province, city, district }: Partial<Region>) =>
  [...new Set([province, city, district])]
    .filter(name => name && !/^(县|省直辖县|自治区直辖县)/.test(name))
    .join('')
