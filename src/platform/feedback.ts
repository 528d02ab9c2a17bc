import { shallowReactive, watch } from 'vue'
import { topPage, type Page } from './pages'

export interface LoadingOptions {
  title?: string
  /** Blocks touches while shown. */
  mask?: boolean
}

export interface ToastOptions extends LoadingOptions {
  icon?: 'none' | 'success' | 'error'
  duration?: number
}

/** A newer version that the user may install. */
export interface UpdateOffer {
  url: string
  name?: string
  note?: string
}

interface Loading extends LoadingOptions {
  /** The page that caused it: it is seen only there, and ends with it. */
  page?: Page
  /** Left out while the page shows by itself that it loads. */
  yields?: boolean
}

const loadings = shallowReactive<Loading[]>([])

/** None may keep taps from a question, such as whether to leave. */
function isSeen({ page, yields }: Loading) {
  const shown = topPage()
  return (!page || page === shown) && !shown?.asks && !(yields && shown?.spinners)
}

/** Toasts, spinners and sheets that lie over the whole app, whichever page is shown. The app root draws them. */
export const feedback = shallowReactive<{
  readonly loading: LoadingOptions | null
  toast: ToastOptions | null
  sheet: { items: string[]; answer: (index: number | null) => void } | null
  update: UpdateOffer | null
  /** The server has another version of the app by now, and may no longer have the files of this one. */
  isReplaced: boolean
  /** Set while the app cannot start; calling it tries again. */
  launchFailed: (() => void) | null
  /** Why the server does not let the app start; nothing while it does not answer. */
  launchFault: { text: string; signOut?: () => void } | null
}>({
  get loading() {
    const seen = loadings.filter(isSeen)
    // One that lets taps through must not do so for another that does not.
    return seen.findLast(({ mask }) => mask) ?? seen.at(-1) ?? null
  },
  toast: null,
  sheet: null,
  update: null,
  isReplaced: false,
  launchFailed: null,
  launchFault: null,
})

let toastTimer: ReturnType<typeof setTimeout> | undefined

/** Shows an indicator of its own until the function that it gives is called. */
export function indicate(loading: Loading) {
  loadings.push(loading)
  return () => {
    if (loadings.includes(loading)) loadings.splice(loadings.indexOf(loading), 1)
  }
}

let stopLoading = () => {}
export const hideLoading = () => stopLoading()

export function showLoading(options: LoadingOptions) {
  stopLoading()
  stopLoading = indicate({ ...options, page: topPage() })
}

/**
 * For what may take long: tells so after half a second, until the function that it gives is called. A call that `reads` leaves
 * this to the part of the page that shows by itself that it loads. Without the `mask` the page can be used meanwhile.
 */
export function startWaiting(title: string, reads: boolean, mask = true) {
  const page = topPage()
  let stop = () => {}
  const timer = setTimeout(() => {
    // With that part closed, the user waits for nothing any more.
    if (!reads || !page?.spinners) stop = indicate({ title, mask, page, yields: true })
  }, 500)
  return () => {
    clearTimeout(timer)
    stop()
  }
}

export function showToast(options: ToastOptions) {
  clearTimeout(toastTimer)
  feedback.toast = options
  toastTimer = setTimeout(() => (feedback.toast = null), options.duration ?? 1500)
}

// A page that a message opens must not lie below choices about another.
watch(topPage, () => feedback.sheet?.answer(null))

/** Resolves with the tapped item's index, or null when the sheet was dismissed. */
export function showSheet(items: string[]): Promise<number | null> {
  feedback.sheet?.answer(null)
  return new Promise(resolve => {
    feedback.sheet = {
      items,
      answer(index) {
        feedback.sheet = null
        resolve(index)
      },
    }
  })
}
