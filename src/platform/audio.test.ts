import { beforeEach, expect, test, vi } from 'vitest'
import { openTestPage } from '../../tests/page'
import { useMusic } from './audio'
import { pages } from './pages'

/** Before the first tap a browser refuses to play. */
let tapped: boolean
let running: Set<HTMLMediaElement>
const heard = () => [...running].map(element => element.getAttribute('src'))

beforeEach(() => {
  tapped = true
  running = new Set()
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockImplementation(async function (this: HTMLMediaElement) {
    if (!tapped) throw new DOMException('', 'NotAllowedError')
    running.add(this)
    this.dispatchEvent(new Event('play'))
  })
  vi.spyOn(HTMLMediaElement.prototype, 'pause').mockImplementation(function (this: HTMLMediaElement) {
    running.delete(this)
    this.dispatchEvent(new Event('pause'))
  })
})

/** A page on top of those that are open. */
function open(url = '') {
  let music!: ReturnType<typeof useMusic>
  const view = openTestPage({
    setup() {
      music = useMusic()
      return () => null
    },
  })
  music.follow(url)
  function close() {
    pages.pop()
    view.unmount()
  }
  return { ...music, close }
}

test('the topmost page that has a piece decides what is heard, also when it was turned off there', () => {
  const hall = open('hall.mp3')
  const tomb = open('tomb.mp3')
  expect(heard()).toEqual(['tomb.mp3'])
  expect([hall.playing.value, tomb.playing.value]).toEqual([false, true])
  tomb.toggle()
  expect(heard()).toEqual([])
  // The record of the page below comes late.
  hall.follow('late.mp3')
  expect(heard()).toEqual([])
  tomb.close()
  expect(heard()).toEqual(['late.mp3'])

  const form = open()
  expect(heard()).toEqual(['late.mp3'])
  form.close()
  hall.toggle()
  const silent = open('silent.mp3')
  expect(heard()).toEqual([])
  silent.toggle()
  expect(heard()).toEqual(['silent.mp3'])
  silent.close()
  expect(heard()).toEqual([])
  hall.close()
})

test('another piece does not start music that was turned off, and none ends it', () => {
  const hall = open('one.mp3')
  hall.follow('two.mp3')
  expect(heard()).toEqual(['two.mp3'])
  hall.toggle()
  hall.follow('three.mp3')
  expect(heard()).toEqual([])
  hall.toggle()
  expect(heard()).toEqual(['three.mp3'])
  hall.follow('')
  hall.toggle()
  expect(heard()).toEqual([])
  hall.close()
})

test('music begins with the first tap where the browser asks for one', async () => {
  tapped = false
  const hall = open('hall.mp3')
  await vi.waitFor(() => expect(running.size).toBe(0))
  tapped = true
  document.body.click()
  expect(hall.playing.value).toBe(true)
  hall.close()
})

test('music waits while a video runs, also when the video is taken away', () => {
  const hall = open('hall.mp3')
  const video = document.createElement('video')
  document.body.append(video)
  void video.play()
  expect(hall.playing.value).toBe(false)
  video.remove()
  video.pause()
  expect(hall.playing.value).toBe(true)
  hall.close()
})
