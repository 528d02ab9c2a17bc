import { expect, test } from 'vitest'
import { dropStrayTaps } from './taps'

dropStrayTaps()

let x = 0
test.each([
  {
    title: 'what has taken the place of its button is not pressed',
    first: 'i',
    now: 'a',
    second: 'a',
    count: 1,
  },
  { title: 'a button that stays is pressed', first: 'i', now: 'i', second: 'button', count: 2 },
  { title: 'a button that moved a little is pressed', first: 'i', now: 'a', second: 'button', count: 2 },
  { title: 'a button beside one that stays is pressed', first: 'i', now: 'button', second: 'a', count: 2 },
  { title: 'the next row of a wheel is pressed', first: 'li', now: 'li + li', second: 'li + li', count: 2 },
])('at the second tap of a double tap $title', ({ first, now, second, count }) => {
  document.body.innerHTML =
    '<div class="page"><a>文章</a><button><i></i>展开</button><ul><li>1990</li><li>1991</li></ul></div>'
  const find = (name: string) => document.querySelector(name)!
  document.elementFromPoint = () => find(now)
  let pressed = 0
  for (const name of ['a', 'button', 'ul']) find(name).addEventListener('click', () => pressed++)

  // Far from the taps of the other cases.
  x += 100
  for (const met of [first, second])
    find(met).dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1, clientX: x, clientY: 50 }))
  expect(pressed).toBe(count)
})
