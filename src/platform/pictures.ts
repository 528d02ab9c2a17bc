import { whenOnline } from './lifecycle'

/**
 * A picture that doesn't come leaves its place empty, where browsers draw a torn sheet, and is fetched again as soon as the
 * phone finds a network.
 */
export function hideTornPictures() {
  const mark = (torn: boolean) => (event: Event) => {
    if (event.target instanceof HTMLImageElement) event.target.toggleAttribute('data-torn', torn)
  }
  document.addEventListener('error', mark(true), true)
  document.addEventListener('load', mark(false), true)
  whenOnline(() => {
    for (const picture of document.querySelectorAll<HTMLImageElement>('img[data-torn]'))
      picture.src = String(picture.src)
  })
}

/** Fetches pictures before they are shown, as the tap that shows them may find no network. */
export function fetchPictures(addresses: string[]) {
  for (const address of addresses) new Image().src = address
}
