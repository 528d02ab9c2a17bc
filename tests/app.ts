import { chromium, type Browser, type Page } from 'playwright-core'
import { preview, type PreviewServer } from 'vite'
import { afterAll, afterEach, beforeAll, expect } from 'vitest'
import { findChromium } from '../scripts/chromium.js'

/** The sample user. */
export const USER = { phone: '13800000001', password: 'qarvel123' }

/** The page on the screen. Those below it, and one that slides away, stay in the document. */
export const shown = (page: Page) => page.locator('.page:not(.below, [inert])')

export interface App {
  url: string
  /** A phone of its own, opened at a page of the app. */
  open(path?: string): Promise<Page>
  /** The same, with the sample user signed in, or another of the sample people. */
  openSignedIn(path?: string, phone?: string): Promise<Page>
  /** A line that the app may write to the console as an error in this test. */
  allowError(text: string | RegExp): void
}

/** A toast takes the taps below it for as long as it is read, which no test needs. What waits for the server still does. */
const letTapsThroughToasts = () =>
  addEventListener('DOMContentLoaded', () => {
    const style = document.createElement('style')
    style.textContent = '.layer:has(> [role=status]):not(:has(.spinner)) { pointer-events: none !important }'
    document.head.append(style)
  })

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

  const app: App = {
    url: '',
    async open(path = '/') {
      const context = await browser.newContext({
        viewport: { width: 375, height: 812 },
        hasTouch: true,
        locale: 'zh-CN',
        timezoneId: 'Asia/Shanghai',
      })
      const page = await context.newPage()
      await page.addInitScript(letTapsThroughToasts)
      page.setDefaultTimeout(10_000)
      page.on('pageerror', error => errors.push(String(error)))
      page.on('console', message => message.type() === 'error' && errors.push(message.text()))
      await page.goto(`${app.url}/#${path}`)
      return page
    },
    async openSignedIn(path = '/', phone = USER.phone) {
      const page = await app.open('/pages/other/not-found')
      const reply = await page.request.post(`${app.url}/app/api/login/account`, {
        data: { ...USER, phone },
      })
      const user = await reply.json()
      await page.evaluate(value => localStorage.setItem('userInfo', JSON.stringify({ value })), user)
      await page.goto('about:blank')
      await page.goto(`${app.url}/#${path}`)
      return page
    },
    allowError: text => void allowed.push(text),
  }
  return app
}
