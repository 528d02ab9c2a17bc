import compat from '@mdn/browser-compat-data' with { type: 'json' }
import type { BrowserContext } from 'playwright-core'

/** Vue and the tests' own tools need these. */
const KEPT = ['HTMLElement.inert', 'Element.checkVisibility', 'URL.parse_static']

/**
 * Members of the browser's objects that are younger than Chromium 87, as "AbortSignal.reason". Lint knows only the objects
 * themselves.
 */
const younger = Object.entries(compat.api).flatMap(([owner, members]) =>
  Object.entries(members)
    .filter(([, { __compat }]) => Number([__compat?.support.chrome_android].flat()[0]?.version_added) > 87)
    .map(([name]) => `${owner}.${name}`)
    .filter(member => !KEPT.includes(member)),
)

function forget(members: string[]) {
  // The browser's own pages, as the one that shows a PDF, stay as they are.
  if (!location.protocol.startsWith('http')) return
  for (const member of members) {
    const [owner = '', name = ''] = member.split('.')
    const type = Reflect.get(window, owner)
    // Response.json() is younger than the json() that each response has.
    const isStatic = name.endsWith('_static')
    const holder = isStatic ? type : type?.prototype
    if (holder) Reflect.deleteProperty(holder, name.replace('_static', ''))
  }
  // Such a phone doesn't tell either that no file was picked.
  const hush = (event: Event) => event.target instanceof HTMLInputElement && event.stopImmediatePropagation()
  addEventListener('cancel', hush, true)
}

/** Lets the app run as in the oldest browser that it promises to support. */
export const age = (phone: BrowserContext) => phone.addInitScript(forget, younger)
