import type { SentList } from '@/types/common'

/** Puts groups together that go on in a later page. */
export function joinGroups<G extends { list: SentList<unknown> }>(
  pages: G[],
  keyOf: (group: G) => unknown,
): G[] {
  const groups = new Map<unknown, G>()
  for (const group of pages) {
    const known = groups.get(keyOf(group))
    groups.set(
      keyOf(group),
      known ? { ...known, list: [...(known.list ?? []), ...(group.list ?? [])] } : group,
    )
  }
  return [...groups.values()]
}
