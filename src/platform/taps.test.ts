import { expect, test, vi } from 'vitest'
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

test.each([
  { title: 'quick taps go on', gaps: [250, 250, 400], answers: 0 },
  { title: 'a pause follows them', gaps: [250, 250, 500], answers: 1 },
  { title: 'taps come slowly', gaps: [500, 500], answers: 2 },
])('the question that a tap has opened gets $answers answers when $title', ({ gaps, answers }) => {
  document.body.innerHTML = '<div class="page"><button>删除</button></div>'
  const remove = document.querySelector('button')!
  const heard = vi.fn()
  remove.addEventListener('click', () => {
    document.body.insertAdjacentHTML('beforeend', '<div class="van-popup"><button>确定</button></div>')
    document.querySelector('.van-popup button')!.addEventListener('click', heard)
  })
  // The question lies over the button that has opened it.
  const met = () => document.querySelector('.van-popup button') ?? remove
  document.elementFromPoint = met

  x += 100
  let at = x * 1000
  for (const gap of [0, ...gaps]) {
    const tap = new MouseEvent('click', { bubbles: true, detail: 1, clientX: x, clientY: 50 })
    Object.defineProperty(tap, 'timeStamp', { value: (at += gap) })
    met().dispatchEvent(tap)
  }
  expect(heard).toHaveBeenCalledTimes(answers)
})

test('a question is answered once it has come up', () => {
  document.body.innerHTML =
    '<div class="van-dialog van-dialog-bounce-enter-active"><button>确定</button></div>'
  const heard = vi.fn()
  const agree = document.querySelector('button')!
  agree.addEventListener('click', heard)
  const tap = () => agree.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1, clientX: -100 }))
  tap()
  expect(heard).not.toHaveBeenCalled()
  document.querySelector('.van-dialog')!.className = 'van-dialog'
  tap()
  expect(heard).toHaveBeenCalledOnce()
})
