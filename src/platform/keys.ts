import { closeLayer } from './leaving'

/** Vant draws many a button, wheel and list as something that hears taps alone. Here keys do the same. */

const PRESSED = ['button', 'checkbox', 'menuitem', 'menuitemradio', 'radio', 'switch', 'tab']
  .map(role => `[class*=van-][role=${role}]:not(button)`)
  .join()
/** A place of a wheel. */
const PLACE = '.van-picker-column__item'
/** A province, a city and so on, below the tab of its own list. */
const REGION = '.van-cascader__option'

/** Turns a wheel by one place, or goes to the next region. Says whether there is one. */
function step(from: HTMLElement, way: 'nextElementSibling' | 'previousElementSibling') {
  const isTab = from.matches('[role=tabpanel]')
  const to = isTab ? from.querySelector(REGION) : from.matches(`${PLACE}, ${REGION}`) && from[way]
  if (!(to instanceof HTMLElement)) return false
  const isPlace = to.matches(PLACE)
  if (isPlace) to.click()
  to.focus({ preventScroll: isPlace })
  return true
}

function hear(target: HTMLElement, key: string) {
  if (key === 'ArrowDown') return step(target, 'nextElementSibling')
  if (key === 'ArrowUp') return step(target, 'previousElementSibling')
  const isPressed = (key === 'Enter' || key === ' ') && target.matches(PRESSED)
  if (isPressed) target.click()
  return isPressed
}

export function hearKeys() {
  window.addEventListener('keydown', event => {
    const { key, target, defaultPrevented } = event
    if (defaultPrevented) return
    if (key === 'Escape') closeLayer()
    else if (target instanceof HTMLElement && hear(target, key)) event.preventDefault()
  })
}

/** Where the Tab key stops in a sheet: at all that can be used, and once in each wheel. */
function isStop(part: HTMLElement) {
  if (part.tabIndex < 0 || part.matches(`:disabled, [inert], [inert] *, ${PLACE}:not(${PLACE}--selected)`))
    return false
  return !!part.getClientRects().length && getComputedStyle(part).visibility === 'visible'
}

/** Lets the Tab key go round in a sheet, and not on to what lies below it. */
export function stayInside(sheet: HTMLElement, event: KeyboardEvent) {
  const { key, target, shiftKey, defaultPrevented } = event
  if (key !== 'Tab' || defaultPrevented) return
  event.preventDefault()
  const parts = [sheet, ...sheet.querySelectorAll<HTMLElement>('*')]
  const stops = parts.filter(part => part === target || isStop(part))
  const next = stops.indexOf(target as HTMLElement) + (shiftKey ? -1 : 1)
  stops.at(next % stops.length)!.focus()
}
