// The built app's speed as a user feels it: what has to load, how soon a page can be used, how soon a tap answers.
import { mkdirSync, mkdtempSync, rmSync } from 'node:fs'
import { gzipSync } from 'node:zlib'
import { chromium } from 'playwright-core'
import { build, preview, runnerImport } from 'vite'
import { needChromium } from './chromium.js'

const GOAL_SIZE = 120
const RUNS = 7
const median = list => list.sort((a, b) => a - b)[Math.floor(list.length / 2)]
const show = (what, value, goal = '') =>
  console.log(`${what.padEnd(52)} ${value}${goal && `   (goal: ${goal})`}`)
const ms = value => `${value.toFixed(value < 10 ? 2 : 0)} ms`

const executablePath = needChromium()
// Apart from the usual build, which may be in use.
const outDir = 'node_modules/.bench'
await build({ logLevel: 'error', build: { outDir, emptyOutDir: true } })
process.env.QARVEL_DATA = 'memory'
const server = await preview({
  build: { outDir },
  preview: { port: 0, host: '127.0.0.1' },
  logLevel: 'error',
})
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
  // The table of all pages is the first that the app fetches ahead; held back, it keeps the rest out of the start's size.
  const table = /\/files-[\w-]+\.js/
  let fetchAhead
  const ahead = new Promise(resolve => (fetchAhead = resolve))
  await page.route(table, async route => {
    await ahead
    await route.continue()
  })
  page.on('response', response => {
    if (own.test(response.url()))
      sizes.push(response.body().then(body => [response.url(), gzipSync(body).length]))
  })
  const start = performance.now()
  await page.goto(`${url}/#/`)
  await page.locator('.page:not(.below) .h-tabs, .page:not(.below) .tabs').first().waitFor()
  await page.getByText('立即创建我的家谱').first().waitFor()
  const time = performance.now() - start
  page.removeAllListeners('response')
  const files = await Promise.all(sizes)
  // By the first tap, a user's phone has fetched ahead what that opens.
  const fetched = page.waitForResponse(table)
  fetchAhead()
  await fetched
  await page.waitForFunction(
    () => {
      const { length } = performance.getEntriesByType('resource')
      const still = length === globalThis.fetched
      globalThis.fetched = length
      return still
    },
    null,
    { polling: 500 },
  )
  const tap = await firstPaint(
    page,
    '.page:not(.below) [aria-label="我的"], .page .van-tabbar-item:last-child',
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

/**
 * Opens a page on slow 3G. The network takes nearly all of the time, so a busy machine changes little; what is counted is the
 * same at every run.
 */
async function openFarAway(path, seen) {
  const page = await fresh()
  const network = await page.context().newCDPSession(page)
  await network.send('Network.enable')
  await network.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: 400,
    downloadThroughput: 50_000,
    uploadThroughput: 50_000,
  })
  let files = 0
  page.on('response', () => files++)
  const start = performance.now()
  await page.goto(`${url}/#${path}`)
  await page.locator(seen).first().waitFor()
  const time = performance.now() - start
  await page.context().close()
  return { time, files }
}
for (const [what, path, seen, seconds, most] of [
  ['The home tab', '/', 'text=立即创建我的家谱', 7, 15],
  ['The tree', '/clan/tree/index?projectId=1', '.tree-canvas [role=button], .tree-canvas button', 14, 60],
]) {
  const { time, files } = await openFarAway(path, seen)
  show(`${what} on slow 3G`, `${(time / 1000).toFixed(1)} s`, `under ${seconds} s`)
  show('  files that it waits for', files, `under ${most}`)
}

show('From opening the address to a usable page', ms(median(starts.map(({ time }) => time))))
show('From a tap to the first paint of the next page', ms(median(starts.map(({ tap }) => tap))))

/** From a tap on one of 400 posts that were scrolled past until the page that it opens stands still above them. */
async function openAboveMany() {
  const page = await fresh()
  await page.route('**/content/v2/list*', async route => {
    const reply = await (await route.fetch()).json()
    const { list } = reply.data
    const more = Array.from({ length: 400 - list.length }, (_, i) => ({
      ...list[i % list.length],
      id: 10_000 + i,
    }))
    await route.fulfill({ json: { ...reply, data: { list: [...list, ...more], hasNext: false } } })
  })
  await page.goto(`${url}/#/clan/index?id=1`)
  const drawn = page.locator('.h-post > *')
  while ((await drawn.count()) < 400) await drawn.last().scrollIntoViewIfNeeded()
  const times = []
  for (let i = 0; i < RUNS; i++) {
    await page.waitForTimeout(500)
    times.push(await firstPaint(page, '.h-post [role=link]', '.below + .page:not(.slide-enter-active)'))
    await page.goBack()
    await page.locator('.below').waitFor({ state: 'detached' })
  }
  await page.context().close()
  return times
}
show('From a tap among 400 posts to the page above them', ms(median(await openAboveMany())), 'under 500 ms')

/** A window of 1,000 members in four rows. */
function bigWindow() {
  let id = 0
  const person = (level, fatherId) => {
    const uniqueId = ++id
    const children = Array.from({ length: [9, 10, 10, 0][level] }, () => person(level + 1, uniqueId))
    return {
      id: uniqueId,
      uniqueId,
      fatherId,
      children,
      wife: [],
      isWife: 0,
      hasChild: !!children.length,
      fullName: '陈文远',
      firstName: '陈',
      sex: '男',
      status: 0,
      photo: '',
      dna: '',
      generation: level + 1,
      isAncestor: level ? 0 : 1,
      relation: '生',
      rankingText: '长子',
      rankingOfSex: 0,
    }
  }
  return person(0, 0)
}
// As the app gets it.
const root = JSON.parse(JSON.stringify(bigWindow()))

const timed = run => {
  const times = []
  for (let i = 0; i < 300; i++) {
    const start = performance.now()
    run()
    times.push(performance.now() - start)
  }
  return median(times)
}
const { layoutTree } = (await runnerImport('./src/components/family-tree/layout.ts')).module
const own = timed(() => layoutTree(root, { familyId: 1 }))
// The layout of d3-hierarchy takes twice as long.
show('Placing 1,000 members of the tree', ms(own), 'under 2 ms')

/** From the answer with the members to their first frame. */
async function drawTree() {
  const page = await fresh()
  await page.route('**/clan-member/family/v3*', route =>
    route.fulfill({ json: { msg: 1, msbox: '', data: [root] } }),
  )
  await page.addInitScript(() => {
    const load = globalThis.fetch
    globalThis.fetch = async (...call) => {
      const answer = await load(...call)
      if (String(call[0].url ?? call[0]).includes('/family/v3')) globalThis.answered = performance.now()
      return answer
    }
  })
  await page.goto(`${url}/#/clan/tree/index?projectId=1`)
  const time = await page.evaluate(async () => {
    while (!document.querySelector('.tree-canvas [role=button], .tree-canvas button'))
      await new Promise(requestAnimationFrame)
    await new Promise(requestAnimationFrame)
    return performance.now() - globalThis.answered
  })
  await page.context().close()
  return time
}
const drawn = []
for (let i = 0; i < RUNS; i++) drawn.push(await drawTree())
show('From their arrival to the drawn screen', ms(median(drawn)), 'under 150 ms')

/** Turns the pages of a long book by swipes: how long the slowest frame took while the finger moved, and what was loaded. */
async function turnPages() {
  const page = await fresh()
  const loaded = new Set()
  await page.route('**/clan-print/v4/sample/preview*', async route => {
    const reply = await (await route.fetch()).json()
    const { images, fullSize } = reply.data
    const inner = images.slice(fullSize.length)
    reply.data.images = Array.from({ length: 300 }, (_, i) => `${inner[i % inner.length]}?${i}`)
    reply.data.pageCount = 300
    await route.fulfill({ json: reply })
  })
  page.on('request', request => request.url().includes('/clan-print/page/') && loaded.add(request.url()))
  await page.goto(`${url}/#/clan/book/read?projectId=1&id=1`)
  await page.locator('.book-swiper img').first().waitFor()
  await page.waitForTimeout(1000)
  const frames = []
  for (let turn = 0; turn < 5; turn++) {
    await page.evaluate(() => {
      globalThis.frames_ = []
      const watch = time => {
        globalThis.frames_.push(time)
        globalThis.watching = requestAnimationFrame(watch)
      }
      globalThis.watching = requestAnimationFrame(watch)
    })
    await page.mouse.move(40, 400)
    await page.mouse.down()
    await page.mouse.move(340, 400, { steps: 30 })
    frames.push(
      await page.evaluate(() => {
        cancelAnimationFrame(globalThis.watching)
        return Math.max(...globalThis.frames_.slice(1).map((time, i) => time - globalThis.frames_[i]))
      }),
    )
    await page.mouse.up()
    await page.waitForTimeout(600)
  }
  await page.context().close()
  return { slowest: median(frames), loaded: loaded.size }
}
const turning = await turnPages()
show('Slowest frame while a page of 300 follows the finger', ms(turning.slowest), 'under 20 ms')
show('Pages loaded after five turns', turning.loaded, '8')

/** Swipes through a hundred videos: how soon each runs once it fills half the screen, and how evenly the feed moves. */
async function swipeVideos() {
  const page = await fresh()
  await page.route('**/find/list*', async route => {
    const reply = await (await route.fetch()).json()
    const { list } = reply.data
    const works = Array.from({ length: 99 }, (_, i) => ({ ...list[i % list.length], id: 10_000 + i }))
    await route.fulfill({ json: { ...reply, data: { list: works, hasNext: false } } })
  })
  await page.goto(`${url}/#/find/video-app?id=1`)
  await page.locator('.media-feed video').nth(1).waitFor()
  // The first tap gives the sound.
  await page.mouse.click(180, 300)
  await page.waitForTimeout(1000)
  const swipes = await page.evaluate(async () => {
    const frame = () => new Promise(requestAnimationFrame)
    const items = document.querySelector('.media-feed .items')
    const measured = []
    for (let i = 1; i < 100; i++) {
      items.scrollTo({ top: i * items.clientHeight, behavior: 'smooth' })
      let slowest = 0
      let last = await frame()
      let half
      let started
      while (!started || items.scrollTop < i * items.clientHeight - 1) {
        const now = await frame()
        slowest = Math.max(slowest, now - last)
        last = now
        if (items.scrollTop >= (i - 0.5) * items.clientHeight) half ??= now
        const video = document.querySelector(`.media-feed [data-index="${i}"] video`)
        if (half && video && !video.paused && !video.muted && video.currentTime > 0) started ??= now
        if (half && now - half > 5000) throw new Error(`video ${i} does not start`)
      }
      measured.push({ slowest, start: started - half, players: document.querySelectorAll('video').length })
    }
    return measured
  })
  await page.context().close()
  return swipes
}
const swipes = await swipeVideos()
const starts_ = swipes.map(({ start }) => start)
show('From a swipe to the next video that runs', ms(median(starts_)), 'under 100 ms')
show('  the slowest of a hundred', ms(Math.max(...starts_)))
show('Slowest frame of a swipe', ms(median(swipes.map(({ slowest }) => slowest))), 'under 20 ms')
show('Most players at once', Math.max(...swipes.map(({ players }) => players)), '3')

/** What the last run left: Windows deletes no database that was closed a moment ago. */
const RECORDS = 'node_modules/.bench-records'
rmSync(RECORDS, { recursive: true, force: true })
mkdirSync(RECORDS)

/**
 * How long a server answers nobody, at the longest, while somebody uses it. `fill` gives it many more records, and `use` makes
 * the user's calls.
 */
async function longestStop(fill, use, phone = '13800000001') {
  const folder = mkdtempSync(`${RECORDS}/`)
  const { alias } = server.config.resolve
  const { createLocalServer } = (await runnerImport('./server/index.ts', { resolve: { alias } })).module
  const start = () => createLocalServer({ file: `${folder}/records.db` })
  const filled = start()
  fill(name => filled.db({ name }))
  filled.close()

  const { handle, close } = start()
  const headers = { projectid: '1', clanid: '1' }
  const send = async (method, path, fields) => {
    const url = new URL(`http://localhost/app/api${path}`)
    if (method === 'GET') url.search = new URLSearchParams(fields)
    const body = method === 'GET' ? undefined : JSON.stringify(fields)
    const reply = await (await handle(new Request(url, { method, headers, body }))).json()
    if (reply.msg === 0) throw new Error(reply.msbox)
    // Others get their turn between two calls.
    await new Promise(resolve => setTimeout(resolve))
    return reply
  }
  const { token } = await send('POST', '/login/account', { phone, password: 'qarvel123' })
  headers.authorization = `Bearer ${token}`
  const stops = []
  for (let i = 0; i < RUNS; i++) {
    // Until all is saved that came before.
    await new Promise(resolve => setTimeout(resolve, 3000))
    let last = performance.now()
    let longest = 0
    const watch = setInterval(() => {
      const now = performance.now()
      longest = Math.max(longest, now - last)
      last = now
    })
    await use(send, i)
    await new Promise(resolve => setTimeout(resolve, 500))
    clearInterval(watch)
    stops.push(longest)
  }
  close()
  return median(stops)
}

const repeat = (name, more) => db => {
  const rows = db(name)
  const samples = [...rows.all]
  for (let i = 0; i < more; i++) rows.add(samples[i % samples.length])
}
const address = {
  name: '林秀英',
  phone: '13800000009',
  province: '福建省',
  city: '漳州市',
  district: '龙海区',
}
const saving = await longestStop(repeat('members', 20_000), (send, i) =>
  send('POST', '/address/save', { ...address, detail: `豆巷村 ${i} 号` }),
)
show('Longest stop for all while an address is saved', ms(saving), 'under 20 ms')
const starting = await longestStop(repeat('orders', 100_000), send => send('POST', '/user/check/user', {}))
show('Longest stop at an app’s start, of 100,000 orders', ms(starting), 'under 20 ms')

/** Lets the sample lineage grow to 20,000 people: its first ancestor gets all the others as descendants again and again. */
function grow(db) {
  db('families').get(1).appConfig.isVerifyByRelative = 1
  const members = db('members')
  const [first, ...others] = members.all.filter(({ clanId }) => clanId === 1)
  for (let count = others.length + 1; count < 20_000; count += others.length) {
    const ids = new Map([[first.id, first.id]])
    const copied = id => ids.get(id) ?? 0
    for (const { id, fatherId, motherId, husbandId, ...member } of others) {
      const ties = { fatherId: copied(fatherId), motherId: copied(motherId), husbandId: copied(husbandId) }
      ids.set(id, members.add({ ...member, ...ties }).id)
    }
  }
}
const stranger = '13900001010'
const asking = await longestStop(
  grow,
  async send => {
    await send('GET', '/hall/tablet/search', { hallId: 1, name: '陈' })
    // With a member, it asks for the next relative: whoever begins anew has to wait after some times.
    await send('POST', '/project/bind/relative', { type: 0, clanId: 1, name: '陈国栋', memberId: 1 })
  },
  stranger,
)
show('  while one of 20,000 is searched in a hall and asked for', ms(asking), 'under 100 ms')

await browser.close()
await server.close()
process.exit(0)
