import { jpegFrom } from './canvas'

/** A film's picture is no larger than lists and players show it. */
const MOST_PX = 960 * 540
/** In ms: a phone that needs longer can't show the film. */
const PATIENCE = 8000

/** Waits for a word of a player. */
const heard = (player: HTMLVideoElement, word: string) =>
  new Promise<void>((resolve, reject) => {
    player.addEventListener(word, () => resolve(), { once: true })
    player.addEventListener('error', reject, { once: true })
  })

async function draw(player: HTMLVideoElement): Promise<Blob> {
  await heard(player, 'loadedmetadata')
  // iPhones draw nothing of a film that never played.
  await player.play().catch(() => {})
  player.pause()
  const seen = heard(player, 'seeked')
  // The first moment is often dark.
  player.currentTime = Math.min(1, player.duration / 2)
  await seen
  return jpegFrom(player, { width: player.videoWidth, height: player.videoHeight }, MOST_PX)
}

/** A picture of how a film begins, or nothing where the phone can't show it. */
export async function frameOf(film: Blob): Promise<Blob | undefined> {
  const player = document.createElement('video')
  const src = URL.createObjectURL(film)
  Object.assign(player, { muted: true, playsInline: true, preload: 'auto', src })
  const tired = new Promise<undefined>(resolve => setTimeout(resolve, PATIENCE))
  try {
    return await Promise.race([draw(player), tired])
  } catch {
    return undefined
  } finally {
    player.removeAttribute('src')
    player.load()
    URL.revokeObjectURL(src)
  }
}
