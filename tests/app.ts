import {
  chromium,
  selectors,
  type Browser,
  type BrowserContextOptions,
  type Locator,
  type Page,
  type Route,
} from 'playwright-core'
import { preview, type PreviewServer } from 'vite'
import { afterAll, afterEach, beforeAll, expect } from 'vitest'
import { findChromium } from '../scripts/chromium.js'
import { age } from './old-phone'

/** The sample user. */
export const USER = { phone: '13800000001', password: 'qarvel123' }

const FINDERS = ['getByLabel', 'getByPlaceholder', 'getByRole', 'getByText', 'locator'] as const

/** Narrows what was found to what a user can see, or reach with a finger. Playwright tries again until there is something. */
await selectors.register('user', () => ({
  queryAll(element: Element, can: 'see' | 'reach') {
    // Pages below, and one that slides away, stay in the document, as does a sheet until it has faded.
    const page = element.closest('.page')
    const slides = '.frame > .page[class*=slide-], .page:not(.below) .van-popup[class*=-leave-active]'
    if (page && (page.matches('.below') || document.querySelector(slides))) return []
    // A question that is just coming up takes no answer.
    if (element.closest('.van-dialog[class*=-enter-active]')) return []
    // A page's title names none of its fields.
    if (page === element) return []
    if (can === 'see') return [element]

    const { left, right, top, bottom } = element.getBoundingClientRect()
    const within = (middle: number, end: number) => Math.min(Math.max(middle, 1), end - 1)
    const x = within((left + right) / 2, innerWidth)
    const y = within((top + bottom) / 2, innerHeight)
    const layer = (part: Element | null) => part?.closest('.van-popup, .van-overlay, [role=dialog], .page')
    return layer(document.elementFromPoint(x, y)) === layer(element) ? [element] : []
  },
}))

/** Lets a page find only what its user sees. Its `mainFrame()` still finds everything. */
function findAsUser(page: Page) {
  const frame = page.mainFrame()
  for (const name of FINDERS) {
    const find = frame[name] as (...what: unknown[]) => Locator
    Object.assign(page, { [name]: (...what: unknown[]) => find.apply(frame, what).locator('user=see') })
  }
  page.frameLocator = (selector = 'iframe') => page.locator(selector).contentFrame()
}

/** Presses the button with this name, or a part of it. One that lies under a sheet or a dialog does not count. */
export async function press(page: Page, name: string | RegExp) {
  await page.getByRole('button', { name }).locator('user=reach').click()
}

/** Waits until the user no longer sees something. */
export async function gone(thing: Locator) {
  const frame = thing.page().mainFrame()
  const has = frame.locator('main').locator('user=see')
  await frame.locator('body', { has, hasNot: thing.filter({ visible: true }) }).waitFor()
}

export interface App {
  url: string
  /** A phone of its own, opened at a page of the app. */
  open(path?: string): Promise<Page>
  /** The same, with the sample user signed in, or another of the sample people. */
  openSignedIn(path?: string, phone?: string): Promise<Page>
  /** Ends the app on a phone, and starts it again at a page. */
  restart(page: Page, path: string): Promise<void>
  /** The server carries out the next call whose address matches, but its answer gets lost. */
  loseAnswer(page: Page, address: string): Promise<unknown>
  /** A line that the app may write to the console as an error in this test. */
  allowError(text: string | RegExp): void
}

/**
 * A toast takes the taps below it for as long as it is read, which no test needs; what waits for the server still does.
 * It can be read until the next tap, since a busy machine may look for it late.
 */
const easeToasts = () => {
  const toast = '.layer:has(> [role=status]):not(:has(.spinner))'
  const read = new WeakSet<Node>()
  let kept: Element | undefined
  const forget = () => {
    for (const shown of document.querySelectorAll(toast)) read.add(shown)
    kept?.remove()
  }
  addEventListener('pointerdown', forget, true)
  addEventListener('DOMContentLoaded', () => {
    const style = document.createElement('style')
    style.textContent = `${toast} { pointer-events: none !important }`
    document.head.append(style)
    new MutationObserver(changes => {
      for (const { target, removedNodes } of changes)
        for (const node of removedNodes) {
          if (!(node instanceof Element) || !node.matches(toast) || read.has(node)) continue
          forget()
          kept = node
          target.appendChild(node)
        }
    }).observe(document, { childList: true, subtree: true })
  })
}

/**
 * Starts the built app for one test file, with records of its own that are gone afterwards.
 * A script error, or an error on the console that was not allowed, fails the test.
 */
export function useApp(): App {
  let server: PreviewServer
  let browser: Browser
  let errors: string[] = []
  let allowed: (string | RegExp)[] = []

  beforeAll(async () => {
    process.env.QARVEL_DATA = 'memory'
    server = await preview({ preview: { port: 0, host: '127.0.0.1' }, logLevel: 'error' })
    browser = await chromium.launch({
      executablePath: findChromium(),
      args: ['--disable-gpu', '--disable-background-networking', '--no-first-run'],
    })
    app.url = server.resolvedUrls!.local[0]!.replace(/\/$/, '')
  })

  afterEach(async () => {
    const unexpected = errors.filter(text => !allowed.some(known => text.match(known)))
    errors = []
    allowed = []
    for (const context of browser.contexts()) await context.close()
    expect(unexpected).toEqual([])
  })

  afterAll(async () => {
    await browser?.close()
    await server?.close()
  })

  async function openPhone(path = '/', storageState?: BrowserContextOptions['storageState']) {
    const context = await browser.newContext({
      viewport: { width: 375, height: 812 },
      hasTouch: true,
      locale: 'zh-CN',
      timezoneId: 'Asia/Shanghai',
      storageState,
    })
    await context.addInitScript(easeToasts)
    await age(context)
    context.setDefaultTimeout(60_000)
    context.on('weberror', error => errors.push(String(error.error())))
    context.on('console', message => message.type() === 'error' && errors.push(message.text()))
    context.on('page', findAsUser)
    const page = await context.newPage()
    await page.goto(`${app.url}/#${path}`)
    return page
  }

  const app: App = {
    url: '',
    open: path => openPhone(path),
    async openSignedIn(path, phone = USER.phone) {
      const reply = await fetch(`${app.url}/app/api/login/account`, {
        method: 'POST',
        headers: { 'Content-Type': 'application/json' },
        body: JSON.stringify({ ...USER, phone }),
      })
      const userInfo = JSON.stringify({ value: await reply.json() })
      const localStorage = [{ name: 'userInfo', value: userInfo }]
      return openPhone(path, { cookies: [], origins: [{ origin: app.url, localStorage }] })
    },
    async restart(page, path) {
      await page.goto('about:blank')
      await page.goto(`${app.url}/#${path}`)
    },
    loseAnswer(page, address) {
      app.allowError(/net::ERR_FAILED|no answer/)
      const lose = async (route: Route) => {
        await route.fetch()
        await route.abort()
      }
      return page.route(address, lose, { times: 1 })
    },
    allowError: text => void allowed.push(text),
  }
  return app
}
