/** Shows pictures large over the app, beginning with the one that was tapped. */
export async function previewPictures(images: string[], startPosition = 0) {
  const { showImagePreview } = await import('./image-preview')
  showImagePreview({ images, startPosition, closeable: true })
}
