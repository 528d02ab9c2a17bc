import { beforeEach, expect, test, vi } from 'vitest'
import { createApp, h, toHandlers } from 'vue'
import { whenHeld } from './holding'

const action = vi.fn()
let item: Element

beforeEach(() => {
  vi.useFakeTimers()
  action.mockClear()
  const place = document.createElement('div')
  createApp(() => h('button', toHandlers(whenHeld(action)))).mount(place)
  item = place.firstElementChild!
  return () => vi.useRealTimers()
})

/** Whether the browser goes on with what it does by itself. */
const tell = (name: string) =>
  item.dispatchEvent(Object.assign(new Event(name, { cancelable: true }), { pointerType: 'touch' }))

test.each([
  { phone: 'an iPhone', events: ['pointerdown', 1000], times: 1 },
  { phone: 'an Android phone', events: ['pointerdown', 500, 'contextmenu', 500], times: 1 },
  { phone: 'a phone set to wait longer', events: ['pointerdown', 1000, 'contextmenu'], times: 1 },
  { phone: 'a finger that taps', events: ['pointerdown', 100, 'pointerup', 1000], times: 0 },
  { phone: 'a finger that scrolls', events: ['pointerdown', 100, 'pointercancel', 1000], times: 0 },
])('$phone holds $times times', ({ events, times }) => {
  for (const event of events)
    if (typeof event === 'number') vi.advanceTimersByTime(event)
    else tell(event)
  expect(action).toHaveBeenCalledTimes(times)
  // The finger that leaves would tap what lies below it.
  expect(tell('touchend')).toBe(!times)

  // A keyboard's menu key
  tell('contextmenu')
  expect(action).toHaveBeenCalledTimes(times + 1)
})
