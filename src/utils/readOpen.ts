import { topPage } from '@/platform/pages'
import { findRoute } from '@/router/routes'
import { delay } from './delay'
import { isSignedOut } from './request'
import { session } from './session'

/** Waits until an account is held, though not for ever. */
async function accountHeld() {
  for (let tries = 0; !session.user && tries < 100; tries++) await delay(50)
}

/**
 * Reads for the shown page. When the user's session turns out to have ended, and guests may see the page, the guest reads
 * it, once.
 */
export async function readOpen<R>(read: () => R): Promise<Awaited<R>> {
  const isOpen = !findRoute(topPage()?.path ?? '')?.login
  const wasSignedIn = session.hasLogin
  try {
    return await read()
  } catch (error) {
    if (!isOpen || !wasSignedIn || !isSignedOut(error)) throw error
    // The guest's account is on its way.
    await accountHeld()
    return await read()
  }
}
