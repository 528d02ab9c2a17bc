import { nextTick, type ComponentPublicInstance } from 'vue'
import { topPage } from './pages'

/** The elements that a component draws; a component may have several at its root. */
function rootsOf(component: ComponentPublicInstance | Element): Element[] {
  if (component instanceof Element) return [component]
  let tree = component.$.subTree
  while (tree.component) tree = tree.component.subTree
  const last = (tree.anchor ?? tree.el) as Node | null
  const roots: Element[] = []
  for (let node = tree.el as Node | null; node; node = node === last ? null : node.nextSibling)
    if (node instanceof Element) roots.push(node)
  return roots
}

/**
 * Where the elements that match a selector are drawn, in px of the window, once what has just changed is on the screen.
 * Without a component, the whole shown page is searched.
 */
export async function measure(
  selector: string,
  component?: ComponentPublicInstance | Element | null,
): Promise<DOMRect[]> {
  const page = topPage()
  await nextTick()
  const roots = component ? rootsOf(component) : page?.element ? [page.element] : []
  return roots
    .flatMap(root => [...(root.matches(selector) ? [root] : []), ...root.querySelectorAll(selector)])
    .map(element => element.getBoundingClientRect())
}

/** Brings an item into the middle of the list that holds it. Nothing around the list moves. */
export function revealInList(item: Element) {
  const list = item.parentElement
  if (!list) return
  const inner = item.getBoundingClientRect()
  const outer = list.getBoundingClientRect()
  list.scrollTop += inner.top - outer.top - (outer.height - inner.height) / 2
}

/** How much of another button of its page something would cover at this place, from 0 to 1. Sheets over the page don't count. */
export function coverOf(place: DOMRect, own: Element) {
  const page = own.closest('main')
  const parts = [0.1, 0.5, 0.9]
  const below = parts
    .flatMap(x => parts.map(y => [place.left + place.width * x, place.top + place.height * y] as const))
    .flatMap(([x, y]) => document.elementsFromPoint(x, y))
    .map(part => part.closest('button, a'))
  const shares = [...new Set(below)].map(button => {
    if (!button || own.contains(button) || !page?.contains(button)) return 0
    const { left, right, top, bottom, width, height } = button.getBoundingClientRect()
    const across = Math.min(right, place.right) - Math.max(left, place.left)
    const down = Math.min(bottom, place.bottom) - Math.max(top, place.top)
    return (across * down) / (width * height)
  })
  return Math.max(0, ...shares)
}

/** The size of the column that the app is drawn in, in px. */
export const frameSize = () => ({ width: Math.min(window.innerWidth, 480), height: window.innerHeight })

/** Remembers what has the focus. Call the result to give it back. */
export function keepFocus() {
  const before = document.activeElement
  return () => {
    // A field would open the phone's keyboard.
    if (before instanceof HTMLElement && !before.matches(':read-write')) before.focus({ preventScroll: true })
  }
}

/** Brings the focus into a page or a sheet, unless one of its parts has it already. */
export function focusInside(element: HTMLElement) {
  if (!element.contains(document.activeElement)) element.focus({ preventScroll: true })
}

/** The words of a drawing. */
export async function drawnText(address: string) {
  const drawing = await (await fetch(address)).text()
  const lines = new DOMParser().parseFromString(drawing, 'image/svg+xml').querySelectorAll('text')
  return [...lines].map(line => line.textContent).join(' ')
}
