import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { gone, press, useApp } from './app'

const app = useApp()

const LIST = '/mine/address/index'

/** The titles of the live pages, the shown one last. */
const stack = (page: Page) =>
  page
    .mainFrame()
    .locator('.page')
    .evaluateAll(all => all.map(element => element.getAttribute('aria-label')))

test('pages below stay alive while others lie over them', async () => {
  const page = await app.openSignedIn(LIST)
  await page.getByText('陈文渊').waitFor()
  // Only this very page has these: a mark on its element, and how far it is scrolled.
  await page.setViewportSize({ width: 375, height: 200 })
  await page.locator('.scroller').evaluate(element => {
    element.dataset.mark = 'mine'
    element.scrollTop = 60
  })

  await page.getByText('新增收货地址').click()
  await expect.poll(() => stack(page)).toHaveLength(2)
  await expect.poll(() => page.title()).toBe('编辑地址')
  await gone(page.getByText('陈文渊'))

  await page.goBack()
  await expect.poll(() => stack(page)).toEqual(['收货地址'])
  expect(await page.title()).toBe('收货地址')
  const scroller = page.locator('.scroller')
  expect(await scroller.evaluate(element => [element.dataset.mark, element.scrollTop])).toEqual(['mine', 60])
})

test('one address lies there twice, and every way back or home leaves the right pages', async () => {
  const page = await app.openSignedIn(LIST)
  await page.getByText('陈文渊').waitFor()
  await page.locator('.scroller').evaluate(element => (element.dataset.mark = 'first'))
  const mark = () => page.locator('.scroller').evaluate(element => element.dataset.mark)

  // A message's tap opens its page above the one that is shown.
  await page.evaluate(payload => qarvel!.push({ title: '地址', content: '请核对', payload }), LIST)
  await page.getByText('请核对').click()
  await expect.poll(() => stack(page), { timeout: 5000 }).toEqual(['收货地址', '收货地址'])
  expect(await mark()).toBeUndefined()
  await page.goBack()
  await expect.poll(() => stack(page)).toEqual(['收货地址'])
  expect(await mark()).toBe('first')
  await page.goForward()
  await expect.poll(() => stack(page)).toHaveLength(2)

  // Opened at its address, a page has none below it: its back button leads home.
  await app.restart(page, '/mine/address/edit')
  await expect.poll(() => stack(page)).toHaveLength(1)
  await page.getByRole('button', { name: '返回' }).click()
  await page.getByText('立即创建我的家谱').waitFor()

  // A tab takes the place of all pages.
  await page.getByText('我的', { exact: true }).click()
  await page.getByRole('button', { name: '设置' }).click()
  await expect.poll(() => stack(page)).toEqual(['我的', '设置'])
})

/** A finger over something: it taps the same place at each given millisecond, however late a busy machine gets to it. */
async function fingerOver(page: Page, target: Locator) {
  // Once it stands still.
  await target.click({ trial: true })
  const { x, y, width, height } = (await target.boundingBox())!
  const touchPoints = [{ x: x + width / 2, y: y + height / 2 }]
  const devtools = await page.context().newCDPSession(page)
  const start = Date.now()
  return async (at: number) => {
    const met = await page.evaluateHandle(() => {
      // The click follows within the same task.
      const done = new Promise(resolve =>
        addEventListener('mouseup', () => setTimeout(resolve), { once: true }),
      )
      return { done }
    })
    const timestamp = (start + at) / 1000
    await devtools.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints, timestamp })
    await devtools.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [], timestamp })
    await met.evaluate(({ done }) => done)
  }
}

test('the second tap of a double tap presses nothing on the page or the sheet that the first one opened', async () => {
  const page = await app.openSignedIn(LIST)
  await page.getByText('新增收货地址').click()
  const regions = page.getByRole('dialog')
  const beside = await fingerOver(page, page.getByText('省 市 区'))
  await beside(0)
  await regions.waitFor()
  await beside(200)
  await regions.click({ trial: true })
  await beside(800)
  await gone(regions)

  // The form's own button lies where that of the list did.
  await page.goBack()
  const save = await fingerOver(page, page.getByText('新增收货地址'))
  await save(0)
  await page.getByLabel('收货人').waitFor()
  await save(200)
  const complaint = page.getByText('请输入姓名', { exact: true })
  expect(await complaint.all()).toEqual([])
  await save(800)
  await complaint.waitFor()
})

test('the second tap of a double tap answers no question that the first one brought', async () => {
  const page = await app.openSignedIn('/seekroot/book-details?id=1701')
  // An earlier payment with coins got no answer, which is asked about before the next one.
  await page.evaluate(() => {
    const { value: user } = JSON.parse(localStorage.getItem('userInfo')!) as { value: { id: number } }
    const attempt = { time: Date.now(), outTradeNo: '', confirmUrl: '', doubtful: true }
    localStorage.setItem(`payments-${user.id}`, JSON.stringify({ value: [attempt] }))
  })
  await press(page, '付费下载')
  await press(page, '立即支付')
  await press(page, '确定')
  await page.getByText('谱币支付').click()
  await press(page, '立即支付')
  await page.getByText('确定使用谱币支付？').waitFor()
  const agree = await fingerOver(page, page.getByRole('button', { name: '确定' }))
  await agree(0)
  const question = page.getByText('上一次支付的结果还不明确')
  await question.waitFor()
  await agree(200)
  // Late for a second tap, but soon after the one before.
  await agree(600)
  await question.click({ trial: true })
  await press(page, '取消')
  await page.getByRole('button', { name: '付费下载' }).waitFor()
})

test('the way back closes a sheet before its page, and leaves what was typed', async () => {
  const page = await app.openSignedIn('/mine/address/edit')
  const regions = page.getByRole('dialog')
  const openRegions = async () => {
    await page.getByText('省 市 区').click()
    await regions.waitFor()
  }
  await page.getByPlaceholder('请输入姓名').fill('陈文渊')

  // Nothing lies below the page, which must not end the app either.
  await openRegions()
  await page.goBack()
  await gone(regions)
  await expect.poll(() => page.getByPlaceholder('请输入姓名').inputValue()).toBe('陈文渊')
  // The page asks once about the typed text; then nothing but the app's end is left.
  await page.evaluate(() => history.back())
  await page.getByRole('button', { name: '离开' }).click()
  await expect.poll(() => page.url()).toBe('about:blank')

  await page.goto(`${app.url}/#${LIST}`)
  await page.getByText('新增收货地址').click()
  for (const back of [() => page.goBack(), () => page.evaluate(() => qarvelBack!())]) {
    await openRegions()
    await back()
    await gone(regions)
    expect(await stack(page)).toHaveLength(2)
  }
  await page.goBack()
  await expect.poll(() => stack(page)).toEqual(['收货地址'])
  // The browser stands where the stack does: forward opens the same page again.
  await page.goForward()
  await expect.poll(() => stack(page)).toHaveLength(2)
})

test('the way back closes a sheet of the first page also after a page that was opened from it', async () => {
  const page = await app.openSignedIn('/sacrifice/detail?id=11')
  await page.getByRole('button', { name: '生平' }).click()
  const life = page.getByRole('dialog', { name: '生平' })
  await life.getByText('查看全部').first().click()
  await expect.poll(() => stack(page)).toHaveLength(2)
  await page.getByRole('button', { name: '返回' }).click()
  await expect.poll(() => stack(page)).toHaveLength(1)
  await life.waitFor()
  await page.evaluate(() => history.back())
  await gone(life)
  expect(await stack(page)).toHaveLength(1)
})

test('an address that is typed into the browser opens above a form, which keeps its text', async () => {
  const page = await app.openSignedIn(LIST)
  await page.getByText('新增收货地址').click()
  const name = page.getByPlaceholder('请输入姓名')
  await name.fill('陈文渊')
  await page.goto(`${app.url}/#/mine/set/set`)
  await expect.poll(() => stack(page)).toEqual(['收货地址', '编辑地址', '设置'])
  await page.goBack()
  await expect.poll(() => name.inputValue()).toBe('陈文渊')
  await page.evaluate(() => history.back())
  await press(page, '离开')
  await expect.poll(() => stack(page)).toEqual(['收货地址'])
})

test('floating buttons step aside while their page is scrolled, and come back', async () => {
  const page = await app.openSignedIn('/clan/index?id=1')
  const publish = page.getByRole('button', { name: '发布', exact: true })
  await publish.waitFor()
  const opacity = () => publish.evaluate(button => getComputedStyle(button.parentElement!).opacity)
  const scroll = () => page.locator('.scroller').evaluate(element => (element.scrollTop += 10))
  await expect.poll(() => scroll().then(opacity)).toBe('0')
  await expect.poll(opacity).toBe('1')
})

test('a mouse drags pictures and wheels as a finger does, and presses nothing by that', async () => {
  const page = await app.open('/mall/goodsDetails?id=1')
  const film = page.getByLabel('播放视频')
  await film.click({ trial: true })
  const { x, y, width } = (await film.boundingBox())!
  // More than half of the width turns a picture, however slow the drag is.
  await page.mouse.move(x + width * 0.7, y + 100)
  await page.mouse.down()
  await page.mouse.move(x + width * 0.1, y + 100, { steps: 5 })
  await page.mouse.up()
  await page.getByText('2/6', { exact: true }).waitFor()
  await film.waitFor()
  // A trackpad can still go back a page.
  expect(await page.evaluate(() => document.documentElement.style.overscrollBehaviorX)).toBe('')
})

test('after an update the open app offers to start anew, and says what would be lost', async () => {
  const page = await app.openSignedIn('/mine/address/edit')
  await page.getByLabel('收货人').fill('林秀英')
  app.allowError(/404|dynamically imported module|preload CSS/)
  const newest = '<script type="module" src="/assets/newer.js"></script>'
  await page.route(`${app.url}/`, route => route.fulfill({ contentType: 'text/html', body: newest }))
  await page.route('**/assets/**', route => route.fulfill({ status: 404 }))

  const question = page.getByText('填写的内容还没有保存')
  // The app waits three seconds to hear of a new version. A busy machine may take longer to tell, and the user tries again.
  const openAnother = () =>
    expect.poll(async () => {
      await page.evaluate(() => (location.hash = `/mine/coupon?at=${Date.now()}`))
      return question.waitFor({ timeout: 5000 }).then(() => 'asked', String)
    })
  await openAnother().toBe('asked')
  await press(page, '继续填写')
  await expect.poll(() => page.getByLabel('收货人').inputValue()).toBe('林秀英')

  await openAnother().toBe('asked')
  await page.unrouteAll()
  await press(page, '重新打开')
  await page.getByText('可领取').waitFor()
})

test.each([
  '/mine/message/comment',
  '/content/notice-details?id=19',
  '/clan/admin/log?projectId=1',
  '/clan/admin/bind-apply?projectId=1',
  '/clan/team/index?projectId=1',
  '/clan/activity/index?projectId=1',
  '/clan/book/create?projectId=1',
  '/clan/team/create?projectId=1',
  '/clan/elite?projectId=1',
  '/sacrifice/ranking?projectId=1',
])('a long link stays on the narrowest screen, also in place of a name: %s', async path => {
  const page = await app.openSignedIn()
  await page.setViewportSize({ width: 320, height: 600 })
  const link = `https://example.com/${'x'.repeat(50)}`
  await page.route('**/app/api/**', async route => {
    const response = await route.fetch()
    const body = (await response.text()).replace(
      /"(nickName|name|content|village|title)":"[^"]+"/g,
      `"$1":"${link}"`,
    )
    await route.fulfill({ response, body })
  })
  await app.restart(page, path)
  await page.getByText(link).first().waitFor()
  await page.unrouteAll({ behavior: 'ignoreErrors' })
  const beyond = ({ scrollWidth, clientWidth }: Element) => scrollWidth - clientWidth
  expect(await page.locator('.scroller').evaluate(beyond)).toBe(0)
  const names = await page
    .getByText(link)
    .evaluateAll(all => all.map(one => one.getBoundingClientRect().right))
  expect(Math.max(...names)).toBeLessThan(320)
})
