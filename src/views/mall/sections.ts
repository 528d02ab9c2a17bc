import { nextTick, ref, type Ref } from 'vue'

/**
 * Follows which of several sections is being read while their page scrolls, and scrolls to one that was chosen.
 * `edge` is where the reading begins on the screen. Call `follow` on every scroll and `release` when a finger or a wheel takes over:
 * until then a chosen section stays the current one, also where the end of the page keeps it from the edge.
 */
export function useSections(sections: () => HTMLElement[], edge: () => number) {
  const current: Ref<number> = ref(0)
  let isChosen = false

  return {
    current,
    follow() {
      if (isChosen) return
      const reached = sections().findLastIndex(section => section.getBoundingClientRect().top <= edge() + 2)
      current.value = Math.max(reached, 0)
    },
    release: () => void (isChosen = false),
    async choose(index: number) {
      isChosen = true
      current.value = index
      await nextTick()
      sections()[index]?.scrollIntoView({ behavior: 'smooth', block: 'start' })
    },
  }
}
