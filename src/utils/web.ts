import { BuildConfig } from '@/config'
import { dial } from '@/platform/phone'
import { openablePath } from './links'
import { $navigate } from './navigate'

/** Shows a web page in the app's web view. */
export const openWeb = (url: string) => $navigate.nav(`/pages/other/webview?url=${encodeURIComponent(url)}`)

/** Shows a page of the product's web site, such as an agreement. */
export const openSitePage = (path: string) => openWeb(BuildConfig.siteUrl + path)

/** Opens a link from a text: a page of the app, a phone number, or a web page in the app's web view. */
export function openLink(href: string) {
  const inside = openablePath(
    href.startsWith(BuildConfig.h5Url) ? href.slice(BuildConfig.h5Url.length) : href,
  )
  if (inside) $navigate.nav(inside)
  else if (/^tel:/i.test(href)) dial(href.slice(4))
  else if (/^https?:\/\//i.test(href)) openWeb(href)
}

/** The address that the shown web page has just asked for. */
let asked = ''

/** Opens a page of the app for a web page that may ask for it. */
export function openForWeb(path: string) {
  asked = path
  $navigate.nav(path)
}

/** Whether a page was opened by a web page, not by a link, a push message or a scanned code. It can be asked once. */
export function wasAskedByWeb(path: string): boolean {
  // The two may be encoded differently.
  const plain = (text: string) => text.split('?')[0] + String(new URLSearchParams(text.split(/\?(.*)/s)[1]))
  const isSame = !!asked && plain(asked) === plain(path)
  asked = ''
  return isSame
}
