import { reactive } from 'vue'
import area from '@/api/area'
import type { Choice } from '@/types/common'
import { listOf } from '@/utils/reply'

export interface RegionEntry extends Choice {
  /** Ids are only unique within a level. */
  key: string
  /** The regions below it; missing where there are none, and on the last level. */
  children?: RegionEntry[]
  state?: 'loading' | 'failed'
}

/**
 * The regions of the country down to a number of levels, each fetched when it is first looked at. A late reply lands under the
 * region that it was asked for, never under another.
 */
export function useRegions(levels: number) {
  const country = reactive<RegionEntry>({ value: 0, label: '', key: '', children: [] })
  const loads = new Map<string, Promise<void>>()

  async function fetchBelow(parent: RegionEntry, level: number) {
    parent.state = 'loading'
    const reply = await area.list(level, parent.value).catch(() => undefined)
    if (reply?.msg !== 1) {
      parent.state = 'failed'
      loads.delete(parent.key)
      return
    }
    parent.state = undefined
    const children = listOf(reply).map(({ value, label }) => ({
      value,
      label,
      key: `${level}-${value}`,
      children: level + 1 < levels ? [] : undefined,
    }))
    parent.children = children.length || !level ? children : undefined
  }

  /** Fetches the regions within another one, once; after a failure again. */
  function load(parent: RegionEntry, level: number) {
    let running = loads.get(parent.key)
    if (!running) loads.set(parent.key, (running = fetchBelow(parent, level)))
    return running
  }

  /** Follows names from the province down, as far as they lead, and fetches the level after the last. */
  async function find(labels: string[]): Promise<RegionEntry[]> {
    const path: RegionEntry[] = []
    let parent = country
    for (const label of [...labels.slice(0, levels), '']) {
      if (parent.children) await load(parent, path.length)
      const found = label && parent.children?.find(region => region.label === label)
      if (!found) break
      path.push((parent = found))
    }
    return path
  }

  return { country, load, find }
}
