/** Shows pictures large over the app, beginning with the one that was tapped. */
export async function previewPictures(images: string[], startPosition = 0) {
  const [{ showImagePreview }] = await Promise.all([
    import('vant/es/image-preview'),
    import('vant/es/image-preview/style/index'),
    import('./popups'),
  ])
  showImagePreview({ images, startPosition, closeable: true })
}
