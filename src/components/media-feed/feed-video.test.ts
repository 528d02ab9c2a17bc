import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import FeedVideo from './feed-video.vue'

test('a film that the phone stops at its beginning goes on without its sound, and one that a call stops does not', async () => {
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue()
  vi.spyOn(HTMLMediaElement.prototype, 'pause').mockReturnValue()
  const feed = mount(FeedVideo, { props: { src: '/a.mp4', current: true, playing: true, silent: false } })
  const film = feed.get('video')
  const time = vi.spyOn(film.element, 'currentTime', 'get')

  time.mockReturnValue(12)
  await film.trigger('pause')
  expect(feed.emitted('refused')).toBeUndefined()
  time.mockReturnValue(0.04)
  await film.trigger('pause')
  expect(feed.emitted('refused')).toEqual([[false]])
})
