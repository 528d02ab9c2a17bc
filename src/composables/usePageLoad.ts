import { watchEffect } from 'vue'
import { wouldLoseText } from '@/platform/leaving'
import { onLoad, onShow, usePageEntry, whenShown, type PageQuery } from '@/platform/pages'
import { findRoute } from '@/router/routes'
import { $navigate } from '@/utils/navigate'
import { $prompt } from '@/utils/prompt'
import { queryId } from '@/utils/query'
import { Refusal } from '@/utils/reply'
import { session } from '@/utils/session'
import { useLoad, type Loaded, type Read } from './useLoad'

/** The ids that a page was opened with. One whose name ends in "?" may be missing, and is 0 then. */
export type Named<K extends string> = { [N in K as N extends `${infer Name}?` ? Name : N]: number }

export interface PageOptions<K extends string, I, R> {
  /** Names of ids in the address, or a function that reads it and gives null when something is missing. */
  ids?: readonly K[] | ((query: PageQuery) => I | null)
  /** The text of the top bar, where it depends on what was read. */
  title?: (data: Read<R>, ids: I) => string
  /** Also reads anew whenever the user comes back to the page. */
  reloadOnShow?: boolean
  /**
   * Reads only once, as for a form: its user goes on from there, and another read would undo that. Forms in which something was
   * typed are never read again by themselves.
   */
  once?: boolean
  /**
   * Called when the server refuses the first read. Without it the user is told why, and the page closes;
   * "stay" keeps it open, with the reason and another try, unless it is a closed family that refuses.
   */
  refused?: 'stay' | ((reason: string, ids: I) => unknown)
}

export interface PageLoadOptions<K extends string, I, R> extends PageOptions<K, I, R> {
  load?: (ids: I, query: PageQuery) => R
}

export interface OpenedPage<I, R> extends Loaded<Read<R>> {
  ids: I
  /** All that the address says, for what is no id. */
  query: PageQuery
}

/** Ends the first read without data: the page cannot go on, and `act` takes the user elsewhere. */
export class Ended extends Error {
  constructor(readonly act: () => unknown) {
    super('page ended')
  }
}

/** For a page's `load`: another page takes this one's place, or with "launch" that of all pages. */
export function openInstead(url: string, mode: 'redirect' | 'launch' = 'redirect'): never {
  throw new Ended(() => $navigate[mode](url))
}

/** Tells the user why the page cannot go on, and closes it. */
export const endPage = (reason?: string): never => {
  throw new Ended(() => $prompt.error(reason))
}

/** Tells the user why the page cannot go on, and closes it. A closed family's own page takes its place. */
function tellRefusal({ message, projectId }: Refusal) {
  if (!projectId) return $prompt.error(message)
  $prompt.toast(message)
  return $navigate.redirect(`/clan/detail?id=${projectId}`)
}

function readIds(source: readonly string[] | ((query: PageQuery) => unknown), query: PageQuery) {
  if (typeof source === 'function') return source(query)
  const ids = source.map(key => [key, queryId(query[key.replace('?', '')])] as const)
  if (ids.some(([key, id]) => !id && !key.endsWith('?'))) return null
  return Object.fromEntries(ids.map(([key, id]) => [key.replace('?', ''), id]))
}

/** The common half of `usePageLoad` and `useFamilyPage`. */
export function useOpenedPage<K extends string, I, R>(
  { ids = [], title, reloadOnShow, once, refused }: PageOptions<K, I, R>,
  read: (ids: I, query: PageQuery) => unknown,
): OpenedPage<I, R> {
  const entry = usePageEntry()
  const query = entry?.query ?? {}
  const found = readIds(ids, query) as I | null
  let ended = false
  /** A page that needs a signed-in user stays as it is after signing out. Reading would only lead to the sign-in page. */
  const mayRead = () => !ended && (session.hasLogin || !findRoute(entry?.path ?? '')?.login)

  /** Ends the page. A late answer may want that while another page lies above: it waits until this one is seen again. */
  async function finish(act: () => unknown) {
    ended = true
    await whenShown(entry)
    await act()
  }

  const page: OpenedPage<I, R> = Object.assign(
    useLoad(() => read(found ?? endPage(), query), {
      ended(error) {
        if (error instanceof Ended) void finish(error.act)
        else if (!(error instanceof Refusal) || page.state === 'ready') return false
        else if (refused === 'stay' && !error.projectId) return false
        else
          void finish(() =>
            typeof refused === 'function' ? refused(error.message, page.ids) : tellRefusal(error),
          )
        return true
      },
      mayRepeat: () => !once && mayRead() && !(entry && wouldLoseText(entry)),
    }) as Loaded<Read<R>>,
    { ids: found ?? ({} as I), query },
  )

  onLoad(() => page.reload())
  let shown = false
  onShow(() => {
    // After a sign-in, or with the network back, the user need not tap "retry".
    const again = shown && mayRead() && (reloadOnShow || page.state === 'failed')
    shown = true
    return again ? page.reload() : undefined
  })
  if (title)
    watchEffect(() => {
      if (entry && page.state === 'ready') entry.title = title(page.data, page.ids)
    })
  return page
}

/**
 * Opens a page outside the families: the ids of its address, and what it reads first.
 *
 *     const page = usePageLoad({ ids: ['id'], load: ({ id }) => api.address.get(id) })
 *     <HPageBody v-slot="{ data }" :page="page">…</HPageBody>
 */
export function usePageLoad<K extends string = never, I = Named<K>, R = undefined>({
  load,
  ...options
}: PageLoadOptions<K, I, R> = {}): OpenedPage<I, R> {
  return useOpenedPage<K, I, R>(options, (ids, query) => load?.(ids, query))
}
