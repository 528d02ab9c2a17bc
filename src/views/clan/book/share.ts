import { watch } from 'vue'
import type { FamilyPage } from '@/composables/useFamilyPage'
import { useShare } from '@/composables/useShare'
import type { BookPreview } from '@/types/book'
import { sharePoster } from './poster'

type BookPage = FamilyPage<{ projectId: number; id: number }, Promise<unknown>> & { data: BookPreview }

/** The card with which a book is shared: it leads to the book's own page. */
export function useBookCard(page: BookPage, nameOf: (book: BookPreview) => string) {
  const { share } = useShare()
  watch(
    () => page.data,
    (book, before) => {
      if (before || !book) return
      const { projectId, id } = page.ids
      share.title = `邀请你查看-${nameOf(book)}`
      share.path = `/clan/book/details?id=${id}&projectId=${projectId}`
      // Without the poster the card has the usual picture.
      sharePoster(book).then(
        picture => (share.imageUrl = picture),
        () => {},
      )
    },
  )
  return share
}
