import { useUnsaved } from '@/platform/leaving'
import { $prompt } from '@/utils/prompt'

/** A field gives back an empty text for null, and numbers as text, as soon as it is drawn: nobody has typed that, nor its key. */
const asTyped = (name: string, value: unknown) => {
  if (name === 'formKey') return undefined
  if (typeof value === 'number') return String(value)
  return value === '' || value === null ? undefined : value
}

/**
 * Asks before the user leaves the page while a form is not what it was: what was typed or uploaded would be lost. `form`
 * gives nothing while there is none to fill in.
 *
 *     const { begin } = useUnsavedForm(() => form)
 */
export function useUnsavedForm(form: () => unknown) {
  const text = () => JSON.stringify(form(), asTyped)
  let begun = text()
  const isChanged = () => !!form() && text() !== begun
  useUnsaved(isChanged)

  /** Counts from here: the form was read, or sent on a page that stays open. */
  function begin() {
    begun = text()
  }

  /** The same question for a sheet, as its `beforeClose`. */
  async function mayClose() {
    if (!isChanged()) return true
    const { confirm } = await $prompt.modal({
      content: '填写的内容还没有提交，确定放弃吗？',
      showCancel: true,
      cancelText: '继续填写',
      confirmText: '放弃',
    })
    if (confirm) begin()
    return confirm
  }

  return { begin, mayClose }
}
