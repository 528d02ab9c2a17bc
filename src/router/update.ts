import { feedback } from '@/platform/feedback'
import { isReplaced } from '@/platform/web'

let looking: Promise<boolean> | undefined

/** Finds out whether a file is missing since the app was updated, and then offers to start the new version. */
export const offerRestart = () =>
  (looking ??= isReplaced()
    .then(replaced => (feedback.isReplaced ||= replaced))
    .finally(() => (looking = undefined)))
