import type { ApiRefusal } from '@/types/common'
import type { UserRecord } from '@/types/user'
import { wouldLoseText } from '@/platform/leaving'
import { pages, stackDepth, useShown } from '@/platform/pages'
import { $auth, $cache, $navigate, $prompt } from '@/utils'
import { messageOf } from '@/utils/reply'
import { toBackHome } from './actions'

/** What follows the answer to a sign-in: the same on every page that signs in. */
export function useSignIn() {
  const shown = useShown()

  /** The account that a sign-in answered. A refusal, or an answer that is no account, is told to the user. */
  function accountOf(reply: UserRecord | ApiRefusal): UserRecord | undefined {
    // What stands between the phone and the server may answer with a page of its own.
    if (reply && typeof reply === 'object' && !('msg' in reply) && reply.id && reply.token) return reply
    $prompt.toast(messageOf(reply) || '登录失败，请重试')
    return undefined
  }

  /** Holds the account and returns the user to what she was doing, or takes her home. */
  async function complete(user: UserRecord, phone: string, text: string, mayGoBack = false) {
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

  return { accountOf, complete }
}
