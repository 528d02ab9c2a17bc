import { $prompt } from '@/utils/prompt'
import { useShown } from './useShown'

/** Says why the page cannot go on, as soon as it is seen, and closes it. */
export function useErrorTips() {
  const shown = useShown()
  return (text?: string) => void shown().then(() => $prompt.error(text))
}
