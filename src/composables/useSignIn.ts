import type { ApiRefusal } from '@/types/common'
import type { UserRecord } from '@/types/user'
import { wouldLoseText } from '@/platform/leaving'
import { pages, stackDepth, useShown } from '@/platform/pages'
import { $auth, $cache, $navigate, $prompt } from '@/utils'
import { dataOf, refuse } from '@/utils/reply'
import { toBackHome } from './actions'

/** What follows the answer to a sign-in: the same on every page that signs in. */
export function useSignIn() {
  const shown = useShown()

  /** Holds the account that the server answered, and returns the user to what she was doing, or takes her home. */
  async function complete(reply: UserRecord | ApiRefusal, phone: string, text: string, mayGoBack = false) {
    const user = dataOf(reply)
    // What stands between the phone and the server may answer with a page of its own.
    if (!user?.id || !user.token) refuse('登录失败，请重试')
    $prompt.toast(text)
    $cache.set('phone', phone)
    await $auth.setUserInfo(user)
    // Whoever has left the page meanwhile stays where she is.
    await shown()
    const path = $cache.get<string>('jumpUrl')
    // A session may end while somebody writes: the page that lies below still has the text.
    const place = pages.findLastIndex(page => page.fullPath === path && wouldLoseText(page))
    if (place >= 0) return $navigate.back(pages.length - 1 - place)
    if (path) return $navigate.launch(path)
    if (mayGoBack && $cache.get('login-back', true) && stackDepth() > 1) return $navigate.back()
    toBackHome()
  }

  return { complete }
}
