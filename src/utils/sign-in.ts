import { currentPath } from '@/platform/pages'
import { $cache } from './cache'
import { $navigate } from './navigate'
import { $prompt } from './prompt'
import { session } from './session'

export const SIGN_IN = '/pages/account/index'
/** Signing in must not lead back to a page that signs in. */
export const SIGN_IN_PAGES = /^\/pages\/account\//

export const getPath = currentPath

/** Gives the account that is held now, if any. Despite its name it waits for no sign-in. */
export const waitLogin = async () => session.user

/** Keeps the address of the page that opens once the user has signed in. */
export function returnTo(path: string) {
  if (!SIGN_IN_PAGES.test(path)) $cache.set('jumpUrl', path, true)
}

export function toLogin() {
  returnTo(getPath())
  $navigate.nav(SIGN_IN)
}

/**
 * Resolves when a user is signed in. Otherwise asks whether to sign in and never settles,
 * so the flow that waits for it ends here: set no busy flag before it.
 */
export function check(force = false, showCancel = true): Promise<void> {
  if (session.hasLogin || force) return Promise.resolve()
  void $prompt
    .modal({
      content: '您还没有登录，是否现在登录?',
      showCancel,
      cancelText: '我再想想',
      confirmText: '确定登录',
    })
    .then(({ confirm }) => confirm && toLogin())
  return new Promise(() => {})
}
