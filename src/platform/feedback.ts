import { shallowReactive } from 'vue'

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

/** What lies over the whole app, whichever page is shown. The app root draws it. */
export const feedback = shallowReactive<{
  loading: LoadingOptions | null
  toast: ToastOptions | null
  sheet: { items: string[]; answer: (index: number | null) => void } | null
  update: UpdateOffer | null
  /** Set while the app cannot start; calling it tries again. */
  launchFailed: (() => void) | null
  /** Why the server does not let the app start; nothing while it does not answer. */
  launchFault: { text: string; signOut?: () => void } | null
}>({ loading: null, toast: null, sheet: null, update: null, launchFailed: null, launchFault: null })

let toastTimer: ReturnType<typeof setTimeout> | undefined

export function showLoading(options: LoadingOptions) {
  feedback.loading = options
}

export function hideLoading() {
  feedback.loading = null
}

export function showToast(options: ToastOptions) {
  clearTimeout(toastTimer)
  feedback.toast = options
  toastTimer = setTimeout(() => (feedback.toast = null), options.duration ?? 1500)
}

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
