import { START_LOCATION, type NavigationGuardReturn, type RouteLocationNormalized } from 'vue-router'
import { BuildConfig } from '@/config'
import { isStepBack, pageState } from '@/platform/history'
import { isWriting } from '@/platform/leaving'
import { privacy } from '@/platform/privacy'
import { referralOf } from '@/utils/referral'
import { session } from '@/utils/session'
import { returnTo, SIGN_IN, toLogin } from '@/utils/sign-in'
import { prepare } from './initial'
import { findRoute, HOME, PRIVACY } from './routes'

/** Every redirect replaces the whole stack. */
const relaunch = (path: string, query = {}) => ({
  path,
  query,
  replace: true,
  force: true,
  state: pageState('relaunch'),
})

/** The home page has two addresses. */
const addressOf = ({ fullPath }: RouteLocationNormalized) => fullPath.replace(/^\/(?=$|\?)/, HOME)

/** Asks a guest to sign in before the page opens. */
function askSignIn(to: RouteLocationNormalized, isStart: boolean) {
  // Whatever is being written stays below the sign-in page, and can be gone back to.
  if (isWriting()) {
    if (isStepBack(to)) return true
    toLogin()
    return false
  }
  if (isStart) returnTo(to.fullPath)
  return relaunch(SIGN_IN)
}

/** Makes sure that an account is held, then decides where a navigation may lead. */
export async function guard(
  to: RouteLocationNormalized,
  from: RouteLocationNormalized,
): Promise<NavigationGuardReturn> {
  // The launch has read it; a page could take it for a code that was scanned.
  const { scene, ...query } = to.query
  if (referralOf(scene)) return { path: to.path, query }
  const path = to.path === '/' ? HOME : to.path
  // A user who comes by a link gets there, also when the app has to ask for consent first.
  const isStart = from === START_LOCATION
  if (isStart && !privacy.agreed() && path !== HOME && path !== PRIVACY) returnTo(to.fullPath)
  if (!session.user) await prepare(to.path)

  // The launch counts as coming from the page that it opens.
  const sameHome = path === HOME && (from === START_LOCATION || addressOf(from) === addressOf(to))

  if (sameHome && BuildConfig.isOsgVersion === 1) return relaunch('/seekroot/index')
  if (path.startsWith('/clan/activity/slide') && !path.startsWith('/clan/activity/slide-app'))
    return relaunch('/clan/activity/slide-app', to.query)
  if (findRoute(path)?.login && !session.hasLogin) return askSignIn(to, isStart || from.path === PRIVACY)
  if (sameHome && session.user?.defaultPage === 0) return relaunch('/pages/mobrin/index')
  return true
}
