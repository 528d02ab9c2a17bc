import { shallowReactive, shallowRef, toValue, type MaybeRefOrGetter } from 'vue'
import { onShow } from '@/platform/pages'
import type { ApiReply, PageReply } from '@/types/common'
import { latestOnly } from '@/utils/latest'
import { readOpen } from '@/utils/readOpen'
import { refuse } from '@/utils/reply'
import { refusalOf, tellFailure } from '@/utils/request'
import { session } from '@/utils/session'
import { useReadAgain } from './useReadAgain'

export type ListState = 'loading' | 'more' | 'end' | 'empty' | 'failed'

export interface PagedList<T> {
  /** The rows that have been loaded so far. */
  list: T[]
  state: ListState
  /** Why the last page failed, as far as the server said. */
  error: string
  total: number
  /** Loads the next page, or the first, unless one is on its way or there is none. */
  next: () => Promise<void>
  /** Starts again from the first page, at once, and drops what earlier calls still answer. Items stay until the new ones are there when `keep` is set. */
  restart: (options?: { keep?: boolean }) => Promise<void>
  /** Reads all pages that are shown anew and then changes them at once, so that the user stays where she was. Before the first page came there is nothing to do. */
  refresh: () => Promise<void>
}

type Answer<T> = ApiReply<PageReply<T> | T[]>

/** The page that was answered. An empty list may come as no data at all. */
function pageOf<T>(reply: Answer<T>): Partial<PageReply<T>> {
  if (reply?.msg !== 1) refuse(reply?.msbox)
  const { data } = reply
  return Array.isArray(data) ? { list: data } : (data ?? {})
}

interface ListOptions<T, R> {
  /** Makes a row of what the server sends, which is the row itself otherwise. */
  toRow?: (sent: R) => T
  /**
   * Names a row, by its id unless said otherwise. Others may add to a list while it is read: what they add moves rows onto the
   * next page, where they come a second time.
   */
  key?: (row: T) => unknown
}

/** Some rows stand for what has no record yet, and share the id 0. */
const idOf = (row: unknown) => (row as { id?: unknown }).id || row

/**
 * One list that loads page by page. `load` asks for a page; a bare list in the reply is the whole list. `<h-list :source="list">`
 * begins it, draws its states and asks for more when its end comes near.
 * What the user searches or filters by goes into `query`. `load` gets it as it stood when the list last started, so that no
 * later page belongs to what is only being typed; call `restart` to search.
 * Pages may take rows out of `list` or put some in: the next page follows on all the same. A list of the user's own records
 * is read anew whenever its page is seen again: `onShow(list.refresh)`.
 *
 *     const query = reactive({ name: '' })
 *     const members = usePagedList((pageIndex, query) => api.member.list({ ...query, pageIndex }), query)
 */
export function usePagedList<R, Q extends object = object, T = R>(
  load: (pageIndex: number, query: Q) => Promise<Answer<R>>,
  query?: MaybeRefOrGetter<Q>,
  { toRow = sent => sent as unknown as T, key = idOf }: ListOptions<T, R> = {},
): PagedList<T> {
  let searched: Q
  /** The first page came for a signed-in user. */
  let isUsers = false
  let page = 0
  /** How many rows came from the server; the list has others once its page has changed it. */
  let received = 0
  /** How many rows the server had with the last page; 0 where it doesn't tell. */
  let total = 0
  const reads = latestOnly()
  let busy = false

  const rowsOf = ({ list }: Partial<PageReply<R>>) => (list ?? []).map(sent => toRow(sent))

  /** Asks for pages and shows them, unless another read has begun by then. When that fails, the list is left in the given state. */
  async function read(
    numbers: number[],
    take: (pages: Partial<PageReply<R>>[]) => unknown,
    otherwise: ListState = 'failed',
  ) {
    const isLatest = reads.begin()
    busy = true
    source.state = 'loading'
    try {
      const replies = await readOpen(() => Promise.all(numbers.map(number => load(number, searched))))
      if (!isLatest()) return
      busy = false
      await take(replies.map(pageOf))
    } catch (error) {
      if (!isLatest()) return
      busy = false
      source.error = refusalOf(error)?.msbox ?? ''
      source.state = otherwise
      // The end of the list says so, unless the items that were kept hide it.
      if (!page && source.list.length) tellFailure(error)
    }
  }

  async function fetchPage(first: boolean) {
    if (first) {
      searched = { ...toValue(query) } as Q
      isUsers = session.hasLogin
      isRead()
    }
    await read([page + 1], ([found = {}]) => {
      // Another phone has deleted some since the page before, and as many rows have moved up onto that.
      const isMoved = !first && Number(found.total) < total
      // Until all pages could be read anew, no other may follow.
      if (isMoved) received = -1
      else show([...(first ? [] : source.list), ...rowsOf(found)], found)
      page++
      return isMoved && readAgain()
    })
  }

  /** Reads anew what is shown. */
  function readAgain(otherwise?: ListState) {
    isRead()
    const numbers = Array.from({ length: page }, (_, i) => i + 1)
    return read(numbers, pages => show(pages.flatMap(rowsOf), pages.at(-1)!), otherwise)
  }

  function show(rows: T[], { total: now = 0, hasNext }: Partial<PageReply<R>>) {
    total = now
    source.list = [...new Map(rows.map(row => [key(row), row])).values()]
    received = source.list.length
    source.total = now || source.list.length
    source.state = hasNext ? 'more' : source.list.length ? 'end' : 'empty'
  }

  const rows = shallowRef<T[]>([])
  const source: PagedList<T> = shallowReactive<PagedList<T>>({
    get list() {
      return rows.value
    },
    set list(left) {
      rows.value = left
      if (!left.length && source.state === 'end') source.state = 'empty'
    },
    state: 'loading',
    error: '',
    total: 0,
    async next() {
      if (busy || source.state === 'end' || source.state === 'empty') return
      // The server counts on from the rows that it has now, and would leave out as many as were taken away.
      if (page && source.list.length !== received) await readAgain()
      else await fetchPage(!page)
    },
    async restart({ keep = false } = {}) {
      page = 0
      if (!keep) source.list = []
      await fetchPage(true)
    },
    async refresh() {
      // After signing out, the user would be asked to sign in at every return to the page.
      if (isUsers && !session.hasLogin) return
      if (!page) return source.state === 'failed' ? source.next() : undefined
      // The rows stay while the server cannot send newer ones.
      await readAgain(source.state === 'loading' ? 'more' : source.state)
    },
  })
  // The first page may have been on its way since before the payment.
  const isRead = useReadAgain(() => (busy && !page ? fetchPage(true) : source.refresh()))
  onShow(async () => {
    // Its page may begin to read it anew right now.
    await Promise.resolve()
    // The first record of an empty list is often made on the page above.
    if (source.state === 'empty') await source.refresh()
  })
  return source
}
