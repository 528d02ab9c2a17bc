import { expect, test } from 'vitest'
import { keepDragsOnPage } from './drags'

keepDragsOnPage()

test.each([
  { title: 'a tree stays on its page', page: '<div class="sideways"><i></i></div>', kept: 'none' },
  { title: 'a form lets the browser go back', page: '<form><i></i></form>', kept: '' },
])('a drag on $title, also while a toast covers it', ({ page, kept }) => {
  document.body.innerHTML = `${page}<div class="layer mask"><b>保存成功</b></div>`
  const [below, toast] = ['i', 'b'].map(name => document.querySelector(name)!)
  for (const touched of [[below!], [toast!, toast!.parentElement!, below!]]) {
    document.elementsFromPoint = () => touched
    document.documentElement.style.overscrollBehaviorX = 'auto'
    window.dispatchEvent(
      Object.assign(new Event('touchstart'), { changedTouches: [{ clientX: 40, clientY: 600 }] }),
    )
    expect(document.documentElement.style.overscrollBehaviorX).toBe(kept)
  }
})
