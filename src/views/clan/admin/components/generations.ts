import type { GenerationGroup } from '@/types/member'

/** Puts pages together. A generation that goes on in the next page stays one group. */
export function joinPages(pages: GenerationGroup[][]): GenerationGroup[] {
  const joined: GenerationGroup[] = []
  for (const [first, ...others] of pages) {
    const last = joined.at(-1)
    if (first && first.groupName === last?.groupName)
      joined[joined.length - 1] = { ...last, list: [...(last.list ?? []), ...(first.list ?? [])] }
    else if (first) joined.push(first)
    joined.push(...others)
  }
  return joined
}
