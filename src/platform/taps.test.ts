import { expect, test } from 'vitest'
import { dropStrayTaps } from './taps'

dropStrayTaps()

test('the second tap of a double tap never presses what has taken the place of the first', () => {
  document.body.innerHTML = '<div class="page"><a>文章</a><button><i></i>展开</button></div>'
  const [article, toggle, icon] = ['a', 'button', 'i'].map(name => document.querySelector(name)!)
  const pressed: string[] = []
  for (const control of [article!, toggle!])
    control.addEventListener('click', () => pressed.push(control.tagName))
  const tap = (met: Element) => {
    document.elementFromPoint = () => met
    met.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1, clientX: 50, clientY: 50 }))
  }

  tap(icon!)
  tap(toggle!)
  expect(pressed).toEqual(['BUTTON', 'BUTTON'])
  tap(article!)
  expect(pressed).toEqual(['BUTTON', 'BUTTON'])
})
