import { shallowReactive } from 'vue'
import type { ApiReply, PageReply } from '@/types/common'

export type ListState = 'loading' | 'more' | 'end' | 'empty' | 'failed'

export interface PagedList<T> {
  /** What has been loaded so far. */
  list: T[]
  state: ListState
  /** Why the last page failed, as far as the server said. */
  error: string
  total: number
  /** Loads the next page, unless one is on its way or there is none. */
  next: () => Promise<void>
  /** Starts again from the first page, at once, and drops what earlier calls still answer. Items stay until the new ones are there when `keep` is set. */
  restart: (options?: { keep?: boolean }) => Promise<void>
}

type Answer<T> = ApiReply<PageReply<T> | T[]>

/**
 * One list that loads page by page; call `restart` to begin. `load` asks for a page; a bare list in the reply is the whole list.
 * `<h-list :source="list">` draws its states and asks for more while its end is in view.
 */
export function usePagedList<T>(load: (pageIndex: number) => Promise<Answer<T>>): PagedList<T> {
  let page = 0
  let run = 0
  let busy = false

  async function fetchPage(first: boolean) {
    const mine = run
    busy = true
    source.state = 'loading'
    // A call that gets no answer has been told by the HTTP layer; the list offers another try.
    const reply = await load(page + 1).catch(() => undefined)
    if (mine !== run) return
    busy = false
    if (reply?.msg !== 1) {
      source.error = reply?.msbox ?? ''
      source.state = 'failed'
      return
    }
    // An empty list may come as no data at all.
    const found: Partial<PageReply<T>> = Array.isArray(reply.data) ? { list: reply.data } : (reply.data ?? {})
    page++
    source.list = [...(first ? [] : source.list), ...(found.list ?? [])]
    source.total = found.total || source.list.length
    source.state = found.hasNext ? 'more' : source.list.length ? 'end' : 'empty'
  }

  const source: PagedList<T> = shallowReactive<PagedList<T>>({
    list: [],
    state: 'loading',
    error: '',
    total: 0,
    async next() {
      if (!busy && (source.state === 'more' || source.state === 'failed')) await fetchPage(!page)
    },
    async restart({ keep = false } = {}) {
      run++
      page = 0
      if (!keep) source.list = []
      await fetchPage(true)
    },
  })
  return source
}
