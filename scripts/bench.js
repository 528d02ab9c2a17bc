// What a user feels of the built app's speed: what has to load, how soon a page can be used, how soon a tap answers.
import { gzipSync } from 'node:zlib'
import { chromium } from 'playwright-core'
import { build, preview } from 'vite'
import { needChromium } from './chromium.js'

const GOAL_SIZE = 150
const RUNS = 7
const median = list => list.sort((a, b) => a - b)[Math.floor(list.length / 2)]
const show = (what, value, goal = '') =>
  console.log(`${what.padEnd(52)} ${value}${goal && `   (goal: ${goal})`}`)
const ms = value => `${value.toFixed(value < 10 ? 2 : 0)} ms`

const executablePath = needChromium()
await build({ logLevel: 'error' })
process.env.QARVEL_DATA = 'memory'
const server = await preview({ preview: { port: 0, host: '127.0.0.1' }, logLevel: 'error' })
const url = server.resolvedUrls.local[0].replace(/\/$/, '')
const browser = await chromium.launch({ executablePath })

/** A phone that has never seen the app. */
async function fresh() {
  const context = await browser.newContext({ viewport: { width: 375, height: 812 }, locale: 'zh-CN' })
  return context.newPage()
}

/** Waits until what a tap brought is on the screen, and gives the time since the tap. */
const firstPaint = (page, tap, seen) =>
  page.evaluate(
    async ([tapSelector, seenSelector]) => {
      const start = performance.now()
      document.querySelector(tapSelector).click()
      while (!document.querySelector(seenSelector)) await new Promise(requestAnimationFrame)
      await new Promise(requestAnimationFrame)
      return performance.now() - start
    },
    [tap, seen],
  )

async function startUp() {
  const page = await fresh()
  const sizes = []
  const own = /\.(js|css|html|woff2?)(\?|$)|\/$/
  page.on('response', response => {
    if (own.test(response.url()))
      sizes.push(response.body().then(body => [response.url(), gzipSync(body).length]))
  })
  const start = performance.now()
  await page.goto(`${url}/#/`)
  await page.locator('.page:not([inert]) .h-tabs, .page:not([inert]) .tabs').first().waitFor()
  await page.getByText('立即创建我的家谱').first().waitFor()
  const time = performance.now() - start
  const files = await Promise.all([...sizes])
  const tap = await firstPaint(
    page,
    '.page:not([inert]) [aria-label="我的"], .page .van-tabbar-item:last-child',
    '.counters',
  )
  await page.context().close()
  return { time, tap, size: files.reduce((sum, [, size]) => sum + size, 0) / 1024, files }
}

const starts = []
for (let i = 0; i < RUNS; i++) starts.push(await startUp())
if (process.argv.includes('--files'))
  for (const [file, size] of starts[0].files.sort((a, b) => b[1] - a[1]))
    console.log(`${(size / 1024).toFixed(1).padStart(7)} KB  ${file}`)
show(
  'Loaded before the home tab can be used (compressed)',
  `${starts[0].size.toFixed(0)} KB`,
  `under ${GOAL_SIZE} KB`,
)
show('From opening the address to a usable page', ms(median(starts.map(({ time }) => time))))
show('From a tap to the first paint of the next page', ms(median(starts.map(({ tap }) => tap))))

await browser.close()
await server.close()
process.exit(0)
