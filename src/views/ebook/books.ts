import { ref, shallowRef } from 'vue'
import { api } from '@/api'
import { useSending } from '@/composables/useSending'
import type { SharePayload } from '@/composables/useShare'
import type { EbookRecord, ReadingPosition } from '@/types/ebook'
import { $auth, $navigate, $prompt } from '@/utils'
import { dataOf } from '@/utils/reply'

const WEB_READER = 1

/** The page on which a book is read. */
export const readerOf = ({ id, name, bookType }: Pick<EbookRecord, 'id' | 'name' | 'bookType'>) =>
  bookType === WEB_READER
    ? `/ebook/book/book?id=${id}&name=${encodeURIComponent(name)}`
    : `/ebook/details?id=${id}`

/** The place in the book that was closed last, on its way to the server. */
let keeping: Promise<unknown> = Promise.resolve()

/** Keeps where the user stands in a book. */
export function keepPlace(place: ReadingPosition) {
  const sent = api.book.history(place)
  keeping = sent.catch(() => {})
  return sent
}

/** Settles once the server has the last reading place, so that lists show it. No book waits long for a silent server. */
export const placeKept = () => Promise.race([keeping, $auth.delay(2000)])

export async function toShelf() {
  await $auth.check()
  $navigate.nav('/ebook/shelf')
}

/** The book has a price and is not bought yet. */
export const isLocked = ({ price, isBuy }: EbookRecord) => !!price && !isBuy

/** The tools of the footers below a book: the shelf, buying and sharing. */
export function useBookTools(bookOf: () => EbookRecord, onBought: () => unknown) {
  const [onShelf] = useSending(
    async () => {
      const book = bookOf()
      dataOf(await (book.isShelf ? api.book.shelf.delete(book.id) : api.book.shelf.add(book.id)))
      book.isShelf = !book.isShelf
      $prompt.success(book.isShelf ? '已加入书架！' : '已移出书架！')
    },
    { signedIn: true },
  )

  /** A bought book stands on the shelf, too. */
  function bought({ isShelf } = { isShelf: true }) {
    Object.assign(bookOf(), { isBuy: true, isShelf })
    return onBought()
  }

  const isBuyOpen = ref(false)
  async function onBuy() {
    await $auth.check()
    const book = bookOf()
    // The book may have been bought on a page above.
    const reply = await api.book.get(book.id)
    if (reply.msg === 1 && reply.data.isBuy) return bought(reply.data)
    isBuyOpen.value = true
  }

  const share = shallowRef<SharePayload>()
  function onShare() {
    const { id, name, cover } = bookOf()
    share.value = { id, title: name, imageUrl: cover, path: `/ebook/details?id=${id}` }
  }
  /** The share is only counted, so a failure needs no notice. */
  const onShared = () => api.book.share(bookOf().id).catch(() => {})

  return { onShelf, isBuyOpen, onBuy, bought, share, onShare, onShared }
}
