import { BuildConfig } from '@/config'
import { findRoute } from '@/router/routes'
import { isWebAddress } from './check'
import { session } from './session'

/** These pages sign in with what their address carries, so only the app itself may open them. */
const CLOSED = ['/pages/account/h5-auto', '/pages/account/debug']

/** The page that a text from outside (a push message, a scanned code, a link) may open, or null. */
export function openablePath(text: string): string | null {
  const path = `/${text.trim().replace(/^\/+/, '')}`
  const route = findRoute(path)
  return route && !CLOSED.includes(route.path) ? path : null
}

function originOf(address: string) {
  const full = /^https?:\/\//i.test(address) ? address : `https://${address}`
  return URL.canParse(full) ? new URL(full).origin : null
}

/** Where the product's own pages lie. */
const ownOrigins = () =>
  [BuildConfig.baseUrl, BuildConfig.siteUrl, BuildConfig.ebookUrl, ...BuildConfig.trustedHosts]
    .filter(Boolean)
    .map(originOf)

export interface WebAddress {
  href: string
  /** One of the product's own pages, which the app's web view may show. Any other goes to the system's browser, after asking. */
  embed: boolean
}

/** The web page that a text from outside names; null for everything that is not one, such as a script. */
export function webAddress(text: string): WebAddress | null {
  if (!isWebAddress(text)) return null
  const url = new URL(text)
  return { href: url.href, embed: ownOrigins().includes(url.origin) }
}

/**
 * Adds the user's token to the address of one of the product's own pages. Any other address stays as it is.
 * It stands behind the "#", which no server gets to see or to log; the product's web apps read the query of their route there.
 */
export function withToken(text: string): string {
  const token = session.user?.token
  if (!token || !webAddress(text)?.embed) return text
  const url = new URL(text)
  const [route, query = ''] = url.hash.split(/\?(.*)/s)
  const values = new URLSearchParams(query)
  values.set('token', token)
  url.hash = `${route || '#/'}?${values}`
  return url.href
}
