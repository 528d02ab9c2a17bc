import { reactive, ref, shallowReactive } from 'vue'
import { useOwnSpinner } from '@/platform/pages'
import { latestOnly } from '@/utils/latest'
import { dataOf, type DataOf } from '@/utils/reply'
import { readOpen } from '@/utils/readOpen'
import { refusalOf, tellFailure } from '@/utils/request'
import { useReadAgain } from './useReadAgain'

/** The result of a read: the data of the server's reply, or the answer itself where it has no envelope. */
export type Read<R> = DataOf<Awaited<R>>

export type LoadState = 'loading' | 'ready' | 'failed'

/** Something that is read from the server before it can be shown. `<h-page-body :page>` draws its states. */
export interface Loaded<T> {
  /** The result. It is typed as if it were always there, since nothing that needs it is drawn before `state` is "ready". */
  data: T
  state: LoadState
  /** Why the read failed, as far as the server said. */
  error: string
  /** Reads anew and drops what earlier calls still answer. What is shown stays until the new data are there. */
  reload: () => Promise<void>
}

interface LoadOptions {
  /** Sees what the read threw before anything is shown, and tells whether it has dealt with that. */
  ended?: (error: unknown) => boolean
  /** Whether the same may be read again although nobody has asked for it. */
  mayRepeat?: () => boolean
}

/**
 * Reads what a part of a page shows; call `reload` to begin. `read` may give the server's reply as it is. It is called
 * again by itself when something was paid or saved elsewhere that may be shown here, as `useReadAgain` says.
 */
export function useLoad<R>(
  read: () => R,
  { ended = () => false, mayRepeat = () => true }: LoadOptions = {},
): Loaded<Read<R>> {
  type Data = Read<R>
  const reads = latestOnly()
  /** Also those whose answer is no longer wanted. */
  const reading = ref(0)
  // Either the page says so, or what it shows is only being refreshed.
  useOwnSpinner(() => reading.value > 0)
  /** The latest read, once there was one. Some make a record first, of which there must not be two. */
  let latest: Promise<void> | undefined
  const isRead = useReadAgain(async () => {
    if (!latest) return
    await latest
    // Nobody has asked for it, and what was bought can often be read no longer.
    if (mayRepeat()) await (latest = readOnce({ quiet: true }))
  })

  function fail(error: unknown, quiet: boolean) {
    if (ended(error)) return
    const reason = refusalOf(error)?.msbox
    if (source.state !== 'ready') {
      source.error = reason ?? ''
      source.state = 'failed'
    } else if (!quiet) tellFailure(error)
  }

  async function readOnce({ quiet = false } = {}) {
    const isLatest = reads.begin()
    isRead()
    reading.value++
    if (source.state === 'failed') source.state = 'loading'
    try {
      const data = dataOf(await readOpen(read))
      if (!isLatest()) return
      // Forms edit the record in place.
      source.data = data && typeof data === 'object' ? (reactive(data) as Data) : data
      source.state = 'ready'
    } catch (error) {
      if (isLatest()) fail(error, quiet)
    } finally {
      reading.value--
    }
  }

  const source: Loaded<Data> = shallowReactive<Loaded<Data>>({
    data: undefined as Data,
    state: 'loading',
    error: '',
    reload: () => (latest = readOnce()),
  })
  return source
}
