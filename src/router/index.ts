import type { Component } from 'vue'
import { createRouter, createWebHashHistory, type RouteLocationNormalized } from 'vue-router'
import { feedback, startWaiting } from '@/platform/feedback'
import { installPages } from '@/platform/history'
import * as wayBack from '@/platform/leaving'
import { stackDepth, topPage } from '@/platform/pages'
import { quitApp, restartApp, whenFileIsMissing } from '@/platform/web'
import { $navigate } from '@/utils/navigate'
import { $prompt } from '@/utils/prompt'
import { NO_ANSWER } from '@/utils/request'
import { guard } from './guard'
import { HOME, NOT_FOUND, routes } from './routes'
import { offerRestart } from './update'

type Loader = () => Promise<{ default: Component }>

/** The main pages, which a first tap may open before the table of all pages is there. */
const first = import.meta.glob<{ default: Component }>([
  '../views/pages/{index,mobrin}/index.vue',
  '../views/{find,seekroot,mine}/index.vue',
])
/** Pages for whoever builds the app; a shipped app has none of them. */
const tools: Record<string, Loader> = import.meta.env.DEV
  ? import.meta.glob<{ default: Component }>(['../views/dev/**/*.vue', '../views/pages/account/debug.vue'])
  : {}

async function loaderOf(path: string): Promise<Loader | undefined> {
  const file = `../views${path === '/' ? HOME : path}.vue`
  return first[file] ?? tools[file] ?? (await import('./files')).files[file]
}

export const router = createRouter({
  history: createWebHashHistory(),
  strict: true,
  sensitive: true,
  routes: [
    ...Object.keys(tools)
      .filter(file => file.startsWith('../views/dev/'))
      .map(file => ({ path: file.slice('../views'.length, -'.vue'.length), component: {} })),
    ...routes,
  ],
})

/** Gives the page's file. */
async function load(path: string) {
  try {
    return (await (await loaderOf(path))!()).default
  } catch (error) {
    // Some browsers remember that a file could not be fetched until the app starts again.
    if (stackDepth()) void offerRestart().then(offered => offered || $prompt.toast(NO_ANSWER))
    else feedback.launchFailed = restartApp
    throw error
  }
}

whenFileIsMissing(() => void offerRestart())

// The first to be asked, so that a step back that only closes a layer opens no page.
installPages(router, load, wayBack)

let latest: RouteLocationNormalized | undefined
/** Ends the sign that the latest page is long in coming. */
let stopWaiting = () => {}

router.beforeEach(async (to, from) => {
  latest = to
  stopWaiting()
  // The start shows by itself that it loads. Later on, another tap may lead elsewhere.
  if (stackDepth()) stopWaiting = startWaiting('加载中...', false, false)
  const decision = await guard(to, from)
  // One whose file cannot be looked up now says so when it is fetched.
  const known = decision !== true || (await loaderOf(to.path).catch(() => true))
  // The router drops a navigation that a newer one has overtaken, unless it still leads elsewhere.
  if (latest !== to) return true
  if (decision !== true) return decision
  // A shipped app has the addresses of its builders' pages, but not the pages.
  return known ? true : { path: NOT_FOUND, query: {} }
})
const endWaiting = (to: RouteLocationNormalized) => to === latest && stopWaiting()
router.afterEach(endWaiting)
router.onError((error, to) => {
  console.error(error)
  endWaiting(to)
})

/** Fetches what the user most likely opens next, one by one, while she looks at the first page. */
async function fetchAhead() {
  const { files } = await import('./files')
  const likely = [
    ...Object.values(first),
    files['../views/clan/index.vue'],
    files['../views/clan/tree/index.vue'],
    // Any page may ask or offer something, also without a network.
    () => import('@/components/h-modal/h-modal.vue'),
    () => import('@/components/h-feedback/h-sheet.vue'),
    () => import('@/components/h-entry-icon/glyphs'),
  ]
  for (const file of likely) await file?.()
}
if (import.meta.env.PROD)
  void router.isReady().then(() => setTimeout(() => void fetchAhead().catch(() => {}), 2000))

/** Goes back a page, as the phone's key does. From the home page, or with no page below, it leaves the app. */
export const leavePage = () =>
  $navigate.leave(() => {
    const home = ['/', HOME].includes(topPage()?.path ?? '/')
    if (home || stackDepth() < 2) quitApp()
    else void $navigate.back()
  })
