import { backPages, openPage, type OpenMode } from '@/platform/history'
import * as wayBack from '@/platform/leaving'
import { stackDepth } from '@/platform/pages'
import { clearWebCache } from '@/platform/web'
import { findRoute } from '@/router/routes'

interface Handlers {
  success?: () => void
  fail?: (error: unknown) => void
  complete?: () => void
}

export interface NavigateOptions extends Handlers {
  url: string
}

export interface BackOptions extends Handlers {
  delta?: number
}

async function settle(move: Promise<void>, { success, fail, complete }: Handlers) {
  try {
    await move
    success?.()
  } catch (error) {
    if (fail) fail(error)
    else console.error(error)
  } finally {
    complete?.()
  }
}

const forward = (mode: OpenMode) => (target: string | NavigateOptions) => {
  const options = typeof target === 'string' ? { url: target } : target
  clearWebCache()
  void settle(openPage(options.url, mode), options)
}

/** Tabs are ordinary pages that replace the whole stack, but no other page can be opened as one. */
function tab(target: string | NavigateOptions) {
  const options = typeof target === 'string' ? { url: target } : target
  if (findRoute(options.url)?.tab) launch(options)
  else void settle(Promise.reject(new Error(`not a tab: ${options.url}`)), options)
}

const nav = forward('push')
const redirect = forward('replace')
const launch = forward('relaunch')

let leaving: Promise<void> | undefined

/** One step at a time: the browser would add up two quick taps and leave the app. */
function close(delta: number) {
  const late = new Promise<void>(resolve => setTimeout(resolve, 1000))
  return (leaving = Promise.race([backPages(delta), late]).finally(() => (leaving = undefined)))
}

/** Closes `delta` pages, or goes home when there are not enough. Resolves when they are gone. */
async function back(target?: number | BackOptions | null) {
  const options: BackOptions = typeof target === 'number' ? { delta: target } : target || { delta: 1 }
  const { delta } = options
  if (leaving) await settle(leaving, options)
  else if (delta != null && stackDepth() > delta) await settle(close(delta), options)
  else launch('/pages/index/index')
}

/** The arrow's deed: it closes the sheet on top, or else the page. */
const leave = (closePage: () => void = () => void back()) => wayBack.leave(closePage)

/** The way through the app's pages. `back` is for what is done; whoever only wants to go back gets `leave`. */
export const $navigate = { nav, redirect, launch, tab, back, leave }
