import type { ApiRefusal } from '@/types/common'
import type { UserRecord } from '@/types/user'
import { isWriting } from '@/platform/leaving'
import { pages, stackDepth } from '@/platform/pages'
import { $auth, $cache, $navigate, $prompt } from '@/utils'
import { dataOf, refuse } from '@/utils/reply'
import { session } from '@/utils/session'
import { SIGN_IN_PAGES } from '@/utils/sign-in'
import { toBackHome } from './actions'
import { useShown } from './useShown'

/** Ends a sign-in, in the same way on every page that has one. */
export function useSignIn() {
  const shown = useShown()

  /** Holds the account that the server answered, and returns the user to what she was doing, or takes her home. */
  async function complete(reply: UserRecord | ApiRefusal, phone: string, text: string, mayGoBack = false) {
    const user = dataOf(reply)
    // A hotel's network may answer in the server's place, with a page of its own.
    if (!user?.id || !user.token) refuse('登录失败，请重试')
    $prompt.toast(text)
    $cache.set('phone', phone)
    const isOthers = session.isOthers(user)
    await $auth.setUserInfo(user)
    // A user who has left the page meanwhile stays where she is.
    await shown()
    const path = $cache.get<string>('jumpUrl')
    // The open pages, and the text on them, may be another user's.
    if (isOthers) return toBackHome()
    // A session may end while somebody writes: the pages below still have the text.
    if (isWriting()) {
      const below = pages.findLastIndex(page => !SIGN_IN_PAGES.test(page.path))
      return $navigate.back(pages.length - 1 - below)
    }
    if (path) return $navigate.launch(path)
    if (mayGoBack && $cache.get('login-back', true) && stackDepth() > 1) return $navigate.back()
    toBackHome()
  }

  /** Opens another page that signs in, in place of this one. */
  const change = (path: string) => (isWriting() ? $navigate.redirect(path) : $navigate.launch(path))

  return { complete, change }
}
