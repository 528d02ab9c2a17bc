import { onScopeDispose, readonly, ref } from 'vue'

interface Player {
  audio: HTMLAudioElement
  /** The user has not turned it off. */
  wanted: boolean
}

/** Those of all pages; the one that was started last comes last. */
const players: Player[] = []
/** Videos and recordings with a sound of their own that run now. */
const others = new Set<EventTarget>()

/** One piece sounds at a time. The ones before it wait until its page is closed, and all do while the app is not seen. */
function settle() {
  const heard = document.hidden || others.size ? undefined : players.findLast(({ wanted }) => wanted)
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
 * The music of a page, which ends with it. Music that cannot be played stays silent.
 *
 *     const music = useMusic()
 *     music.play(record.music)
 *     <button :aria-pressed="music.playing.value" @click="music.toggle()">音乐</button>
 */
export function useMusic({ loop = true } = {}) {
  const playing = ref(false)
  let player: Player | undefined

  function create(): Player {
    watch()
    const audio = new Audio()
    audio.loop = loop
    audio.addEventListener('play', () => (playing.value = true))
    audio.addEventListener('pause', () => (playing.value = false))
    audio.addEventListener('ended', () => stop())
    return { audio, wanted: false }
  }

  /** Plays the piece at this address, or goes on with the one that was stopped. */
  function play(url?: string | null) {
    if (url) {
      player ??= create()
      if (player.audio.getAttribute('src') !== url) player.audio.src = url
    }
    if (!player) return
    player.wanted = true
    remove(player)
    players.push(player)
    settle()
  }

  function stop() {
    if (!player) return
    player.wanted = false
    settle()
  }

  const remove = (found: Player) => {
    const index = players.indexOf(found)
    if (index >= 0) players.splice(index, 1)
  }

  onScopeDispose(() => {
    if (!player) return
    player.audio.pause()
    player.audio.removeAttribute('src')
    remove(player)
    settle()
  })

  return { playing: readonly(playing), play, stop, toggle: () => (playing.value ? stop() : play()) }
}
