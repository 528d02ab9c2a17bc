import { effectScope } from 'vue'
import { beforeEach, expect, test, vi } from 'vitest'
import { useMusic } from './audio'

/** Before the first tap a browser refuses to play. */
let tapped: boolean
let heard: Set<string | null>

beforeEach(() => {
  tapped = true
  heard = new Set()
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockImplementation(async function (this: HTMLMediaElement) {
    if (!tapped) throw new DOMException('', 'NotAllowedError')
    heard.add(this.getAttribute('src'))
    this.dispatchEvent(new Event('play'))
  })
  vi.spyOn(HTMLMediaElement.prototype, 'pause').mockImplementation(function (this: HTMLMediaElement) {
    heard.delete(this.getAttribute('src'))
    this.dispatchEvent(new Event('pause'))
  })
})

function open(url: string) {
  const page = effectScope()
  const music = page.run(() => useMusic())!
  music.play(url)
  return { ...music, close: () => page.stop() }
}

test('a page that lies above plays its own piece; the one below goes on after it', () => {
  const hall = open('hall.mp3')
  const tomb = open('tomb.mp3')
  expect([...heard]).toEqual(['tomb.mp3'])
  expect([hall.playing.value, tomb.playing.value]).toEqual([false, true])
  tomb.close()
  expect([...heard]).toEqual(['hall.mp3'])
  hall.toggle()
  open('none.mp3').close()
  expect([...heard]).toEqual([])
  hall.toggle()
  expect([...heard]).toEqual(['hall.mp3'])
  hall.close()
  expect([...heard]).toEqual([])
})

test('music begins with the first tap where the browser asks for one', async () => {
  tapped = false
  const hall = open('hall.mp3')
  await vi.waitFor(() => expect(heard.size).toBe(0))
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
