import { onScopeDispose, readonly, ref } from 'vue'
import { pages, usePageEntry, type Page } from './pages'

interface Player {
  audio: HTMLAudioElement
  page: Page | null
  /** The user has not turned it off. */
  wanted: boolean
}

/** The players of all pages. */
const players: Player[] = []
/** Videos and recordings with a sound of their own that run now. */
const others = new Set<EventTarget>()

const height = ({ page }: Player) => (page ? pages.indexOf(page) : -1)
const topmost = () => [...players].sort((a, b) => height(a) - height(b)).at(-1)

/**
 * The topmost page that has a player decides what is heard: its piece, or nothing once it was turned off there. The pieces
 * below wait until that page is closed, and all do while the app is not seen.
 */
function settle() {
  const top = topmost()
  const heard = top?.wanted && !document.hidden && !others.size ? top : undefined
  for (const player of players)
    if (player === heard) player.audio.play().catch(waitForTap)
    else player.audio.pause()
}

/** Browsers let nothing sound before the user has touched the page. */
function waitForTap(error: Error) {
  if (error.name === 'NotAllowedError')
    document.addEventListener('click', settle, { once: true, capture: true })
}

function yieldTo({ target }: Event) {
  if (!(target instanceof HTMLMediaElement) || target.muted) return
  others.add(target)
  settle()
  // Heard on the element itself, which may have left the page by then.
  target.addEventListener('pause', () => (others.delete(target), settle()), { once: true })
}

let watching = false
function watch() {
  if (watching) return
  watching = true
  document.addEventListener('visibilitychange', settle)
  document.addEventListener('play', yieldTo, true)
}

/**
 * The music of a page, which ends with it. Music that cannot be played stays silent, as does a page that opens where the user
 * has turned the music off.
 *
 *     const music = useMusic()
 *     watch(() => page.data, record => music.follow(record.music))
 *     <button :aria-pressed="music.playing.value" @click="music.toggle()">音乐</button>
 */
export function useMusic({ loop = true, isOn = true } = {}) {
  const page = usePageEntry()
  const playing = ref(false)
  let player: Player | undefined

  function take(url: string) {
    if (!player) {
      watch()
      const audio = new Audio()
      audio.loop = loop
      audio.addEventListener('play', () => (playing.value = true))
      audio.addEventListener('pause', () => (playing.value = false))
      audio.addEventListener('ended', () => stop())
      player = { audio, page, wanted: isOn && topmost()?.wanted !== false }
      players.push(player)
    }
    if (player.audio.getAttribute('src') !== url) player.audio.src = url
  }

  /** Plays the piece at this address, or goes on with the one that was stopped. */
  function play(url?: string) {
    if (url) take(url)
    if (player) player.wanted = true
    settle()
  }

  function stop() {
    if (player) player.wanted = false
    settle()
  }

  function end() {
    if (!player) return
    player.audio.pause()
    player.audio.removeAttribute('src')
    players.splice(players.indexOf(player), 1)
    player = undefined
    settle()
  }
  onScopeDispose(end)

  /** Plays what the page's record names now, unless the user has turned the music off. */
  function follow(url: string) {
    if (!url) return end()
    take(url)
    settle()
  }

  return {
    playing: readonly(playing),
    isOff: () => player?.wanted === false,
    play,
    follow,
    toggle: () => (playing.value ? stop() : play()),
  }
}
