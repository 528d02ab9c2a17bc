import { watch } from 'vue'
import { topPage } from './pages'

/** Shows pictures large over the app, beginning with the one that was tapped, until another page opens. */
export async function previewPictures(images: string[], startPosition = 0) {
  const { showImagePreview } = await import('./image-preview')
  const preview = showImagePreview({ images, startPosition, closeable: true })
  watch(topPage, () => preview?.close(), { once: true })
}
