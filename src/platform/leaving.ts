import { inject, onScopeDispose, watch } from 'vue'
import { keepInApp } from './history'
import { PAGE, pages, topPage, type Page } from './pages'

/**
 * The way back, the same for the arrow, the phone's key and the browser's button: first goes what lies on top, then,
 * after a question when something would be lost, the page.
 */

interface Layer {
  /** The page that it lies over; one without lies over all. */
  page: Page | null
  close: () => unknown
}

/** The open layers, the latest last. */
const layers: Layer[] = []

/** Lays something over the app, or over one page, that the way back closes first. Call the result once it is gone. */
export function addLayer(close: () => unknown, page: Page | null = null): () => void {
  const layer = { page, close }
  layers.push(layer)
  void keepInApp()
  return () => {
    if (layers.includes(layer)) layers.splice(layers.indexOf(layer), 1)
  }
}

/**
 * Lets the way back close what a control lays over the page. Vant's popups do this by themselves. When `close` leaves
 * the layer open, the user stays where they are.
 */
export function useLayer(isOpen: () => boolean, close: () => unknown) {
  const page = inject(PAGE, null)
  let remove = () => {}
  watch(
    isOpen,
    open => {
      remove()
      remove = open ? addLayer(close, page) : () => {}
    },
    { immediate: true, flush: 'sync' },
  )
  onScopeDispose(() => remove())
}

/** Asks before the user leaves the page while `changed` says that typed text would be lost. */
export function useUnsaved(changed: () => boolean) {
  const page = inject(PAGE, null)
  page?.unsaved.add(changed)
  const warn = (event: Event) => page?.unsaved.has(changed) && changed() && event.preventDefault()
  window.addEventListener('beforeunload', warn)
  onScopeDispose(() => {
    page?.unsaved.delete(changed)
    window.removeEventListener('beforeunload', warn)
  })
}

const layerOnTop = () => layers.findLast(({ page }) => !page || page === topPage())
/** Something was typed on the page that is not saved yet. */
export const wouldLoseText = (page = topPage()) => [...(page?.unsaved ?? [])].some(changed => changed())

/** Something was typed on any of the open pages that is not saved yet. */
export const isWriting = () => pages.some(page => wouldLoseText(page))

/** The user has agreed to lose all that was typed. */
export const forgetTyped = () => pages.forEach(({ unsaved }) => unsaved.clear())

/** Closes what lies on top, and never the page. */
export const closeLayer = () => void layerOnTop()?.close()

/** Something has to go, or to be asked, before the page does. */
export const isHeld = () => !!layerOnTop() || wouldLoseText()

async function ask(closePage: () => void) {
  const page = topPage()
  const answer = await page?.modal?.showModal({
    content: '填写的内容还没有保存，确定离开吗？',
    showCancel: true,
    cancelText: '继续填写',
    confirmText: '离开',
    // Saving may end meanwhile and open what follows.
    untilHidden: true,
  })
  if (!answer?.confirm || page !== topPage()) return
  page?.unsaved.clear()
  closePage()
}

/** One step of the way back, which closes the page only when nothing holds it. */
export function leave(closePage: () => void) {
  const layer = layerOnTop()
  if (layer) layer.close()
  else if (wouldLoseText()) void ask(closePage)
  else closePage()
}
