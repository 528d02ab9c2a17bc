import {
  hideLoading,
  showLoading,
  showSheet,
  showToast,
  type LoadingOptions,
  type ToastOptions,
} from '@/platform/feedback'
import { pageModal, type ModalOptions, type ModalResult } from '@/platform/pages'
import { $navigate } from './navigate'

export type { ModalOptions, ModalResult }

function loading(options?: string | LoadingOptions | null) {
  const given: LoadingOptions = typeof options === 'object' && options ? options : { title: options || '' }
  showLoading({ ...given, mask: given.mask ?? true })
}

/** A server's answer may lack its text; then nothing is shown. */
type Toast = string | ToastOptions | null | undefined

/** Long texts take longer to read. */
const timeToRead = (text: string) => Math.max(1500, text.length * 150)

function toast(options: Toast, icon: ToastOptions['icon'] = 'none') {
  if (!options) return
  const given: ToastOptions =
    typeof options === 'string' ? { title: options, icon, duration: timeToRead(options) } : options
  showToast({ ...given, mask: given.mask ?? true })
}

const success = (options: Toast) => toast(options, 'success')

/** Where the question is whether to 取消 something, a button of that name would seem to do so. */
const clearButtons = (options: ModalOptions): ModalOptions =>
  options.content?.includes('取消') ? { cancelText: '不取消', ...options } : options

/** Asks on the current page. Text form: content, title, whether it can be cancelled; the title may be left out. */
function modal(options: ModalOptions): Promise<ModalResult>
function modal(content: string | null, showCancel: boolean): Promise<ModalResult>
function modal(
  content: string | null,
  title?: string | null,
  showCancel?: boolean | null,
): Promise<ModalResult>
async function modal(
  content: string | ModalOptions | null,
  title?: string | boolean | null,
  showCancel?: boolean | null,
): Promise<ModalResult> {
  const page = await pageModal()
  if (content && typeof content === 'object') return page.showModal(clearButtons(content))
  const short = typeof title === 'boolean'
  const options = {
    content: content || '',
    title: (!short && title) || '提示',
    showCancel: (short ? title : showCancel) ?? true,
  }
  return page.showModal(clearButtons(options))
}

/** Tells that the page cannot go on, and leaves it. */
async function error(text?: string) {
  await modal(text || '您访问的页面发生错误，请重试', '提示', false)
  await $navigate.back()
}

export const $prompt = { loading, hideLoading, toast, success, modal, sheet: showSheet, error }
