import { shallowReactive, toValue, type MaybeRefOrGetter } from 'vue'
import type { ApiReply, PageReply } from '@/types/common'
import { latestOnly } from '@/utils/latest'
import { $prompt } from '@/utils/prompt'
import { NO_ANSWER } from '@/utils/request'

export type ListState = 'loading' | 'more' | 'end' | 'empty' | 'failed'

export interface PagedList<T> {
  /** What has been loaded so far. */
  list: T[]
  state: ListState
  /** Why the last page failed, as far as the server said. */
  error: string
  total: number
  /** Loads the next page, or the first, unless one is on its way or there is none. */
  next: () => Promise<void>
  /** Starts again from the first page, at once, and drops what earlier calls still answer. Items stay until the new ones are there when `keep` is set. */
  restart: (options?: { keep?: boolean }) => Promise<void>
  /** Reads all pages that are shown anew and then changes them at once, so that the user stays where she was. */
  refresh: () => Promise<void>
}

type Answer<T> = ApiReply<PageReply<T> | T[]>

/** An empty list may come as no data at all. */
const pageOf = <T>({ data }: Answer<T>): Partial<PageReply<T>> =>
  Array.isArray(data) ? { list: data } : (data ?? {})

/**
 * One list that loads page by page. `load` asks for a page; a bare list in the reply is the whole list. `<h-list :source="list">`
 * begins it, draws its states and asks for more when its end comes near.
 * What the user searches or filters by goes into `query`. `load` gets it as it stood when the list last started, so that no
 * later page belongs to what is only being typed; call `restart` to search.
 *
 *     const query = reactive({ name: '' })
 *     const members = usePagedList((pageIndex, query) => api.member.list({ ...query, pageIndex }), query)
 */
export function usePagedList<T, Q extends object = object>(
  load: (pageIndex: number, query: Q) => Promise<Answer<T>>,
  query?: MaybeRefOrGetter<Q>,
): PagedList<T> {
  let searched: Q
  let page = 0
  const reads = latestOnly()
  let busy = false

  async function fetchPage(first: boolean) {
    const isLatest = reads.begin()
    busy = true
    source.state = 'loading'
    if (first) searched = { ...toValue(query) } as Q
    const reply = await load(page + 1, searched).catch(() => undefined)
    if (!isLatest()) return
    busy = false
    if (reply?.msg !== 1) {
      // The end of the list says so, unless the items that were kept hide it.
      if (!reply && first && source.list.length) $prompt.toast(NO_ANSWER)
      source.error = reply?.msbox ?? ''
      source.state = 'failed'
      return
    }
    const found = pageOf(reply)
    page++
    source.list = [...(first ? [] : source.list), ...(found.list ?? [])]
    settle(found)
  }

  function settle({ total, hasNext }: Partial<PageReply<T>>) {
    source.total = total || source.list.length
    source.state = hasNext ? 'more' : source.list.length ? 'end' : 'empty'
  }

  const source: PagedList<T> = shallowReactive<PagedList<T>>({
    list: [],
    state: 'loading',
    error: '',
    total: 0,
    async next() {
      if (!busy && source.state !== 'end' && source.state !== 'empty') await fetchPage(!page)
    },
    async restart({ keep = false } = {}) {
      page = 0
      if (!keep) source.list = []
      await fetchPage(true)
    },
    async refresh() {
      if (!page) return source.next()
      const isLatest = reads.begin()
      const before = source.state === 'loading' ? 'more' : source.state
      busy = true
      source.state = 'loading'
      const replies = await Promise.all(Array.from({ length: page }, (_, i) => load(i + 1, searched))).catch(
        (): Answer<T>[] => [],
      )
      if (!isLatest()) return
      busy = false
      const pages = replies.map(reply => pageOf(reply))
      const last = pages.at(-1)
      // What is shown stays while the server cannot say anything newer.
      if (!last || replies.some(reply => reply.msg !== 1)) {
        source.state = before
        return
      }
      source.list = pages.flatMap(({ list = [] }) => list)
      settle(last)
    },
  })
  return source
}
