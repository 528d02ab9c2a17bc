import { expect, test } from 'vitest'
import { useApp } from './app'

const app = useApp()

/** Says whether the line with the caret is on the screen, with nothing over it. */
function seesCaret() {
  const field = document.activeElement
  if (!(field instanceof HTMLTextAreaElement)) return false
  const { lineHeight, paddingTop } = getComputedStyle(field)
  const { left, top, width } = field.getBoundingClientRect()
  const height = parseFloat(lineHeight)
  const line = field.value.slice(0, field.selectionEnd).split('\n').length - 1
  const start = top + parseFloat(paddingTop) + line * height - field.scrollTop
  return [start + 3, start + height - 3].every(y =>
    document.elementFromPoint(left + width / 2, y)?.contains(field),
  )
}

/** The fields whose letters are so small that an iPhone enlarges the page when somebody writes there. */
const smallFields = () =>
  [...document.querySelectorAll('input:not([type=file]), textarea')]
    .filter(field => parseFloat(getComputedStyle(field).fontSize) < 16)
    .map(field => field.outerHTML)

test.each([
  ['an address', '/mine/address/edit'],
  ['a person', '/mine/person/person'],
  ['an essay', '/clan/essay/edit?clanId=1'],
  ['a post', '/content/post-publish?publishType=1&projectId=1'],
  ['a notice', '/content/article-publish?contentType=3&publishType=1&projectId=1'],
  ['a correction', '/clan/correction?id=6&projectId=1&clanId=1'],
  ['a family, below a bar of its own', '/clan/admin/project-edit?id=1'],
  ['a search for relatives, below a bar of its own', '/seekroot/publish'],
])('one sees the line that one types in the form for %s', async (_form, path) => {
  const page = await app.openSignedIn(path)
  const field = page.locator('textarea').last()
  await field.tap()
  expect(await page.evaluate(smallFields)).toEqual([])
  // The keyboard opens.
  await page.setViewportSize({ width: 375, height: 482 })
  await expect.poll(() => page.evaluate(seesCaret)).toBe(true)

  await field.fill('')
  await field.evaluate(element => element.removeAttribute('maxlength'))
  const unseen: string[] = []
  const type = async (text: string) => {
    await page.keyboard.insertText(text)
    // The field grows, and the page scrolls, with the next picture.
    await page.evaluate(() => new Promise(done => requestAnimationFrame(() => requestAnimationFrame(done))))
    if (!(await page.evaluate(seesCaret))) unseen.push(text)
  }
  for (let line = 1; line <= 35; line++) {
    await type(`第${line}行`)
    if (line < 35) await page.keyboard.press('Enter')
  }
  // A mistake in a line that has left the screen.
  await field.evaluate((element: HTMLTextAreaElement) => {
    element.setSelectionRange(2, 2)
    element.closest('main')!.scrollTop = 1e6
  })
  await type('改')
  expect(unseen).toEqual([])
})
