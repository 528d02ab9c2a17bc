import type { FileChooser, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { press, useApp } from './app'

const app = useApp()

const picture = {
  name: 'letter.png',
  mimeType: 'image/png',
  buffer: Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
    'base64',
  ),
}

async function write(page: Page, text: string) {
  await page.locator('textarea').fill(text)
  // The second click meets the box while it fades away.
  await page.getByRole('button', { name: /^确定$/ }).dblclick()
  await page.getByText('回复成功！').waitFor()
}

/** The type of the tab that opens with the downloaded book, and whether it could lead the app elsewhere. */
async function openBook(page: Page) {
  const opened = page.waitForEvent('popup')
  await press(page, '打开')
  const tab = await opened
  await tab.waitForURL(/^blob:/)
  return tab.evaluate(() => ({ type: document.contentType, hasOpener: !!opener }))
}

/** The search that the test publishes. */
const card = (page: Page) => page.getByRole('article').filter({ hasText: '找叔公陈阿水' })

test('a search for roots is published, answered on its floors and spread', async () => {
  const seeker = await app.openSignedIn('/seekroot/seekroot', '13900001010')
  const count = async () => Number((await seeker.getByText('累计').innerText()).replace(/\D/g, ''))
  const before = await count()
  await seeker.getByRole('article').last().scrollIntoViewIfNeeded()
  await press(seeker, '+ 发布寻根')
  await seeker.getByLabel('姓氏').fill('陈')
  await seeker.getByLabel('手机号').fill('13900001010')
  await seeker.getByRole('button', { name: /祖籍地/ }).click()
  for (const region of ['福建省', '漳州市', '龙海区'])
    await seeker.getByRole('menuitemradio', { name: region }).click()
  await seeker.getByPlaceholder('请输入您的寻根信息详情~').fill('找叔公陈阿水，他在石码渡口摆过渡。')
  // The first time nothing is picked, and the phone doesn't say so.
  const choosers: FileChooser[] = []
  seeker.on('filechooser', chooser => choosers.push(chooser))
  const choose = async () => {
    await seeker.getByText('添加照片').click()
    return choosers.length
  }
  await expect.poll(choose).toBe(2)
  await choosers[1]!.setFiles(picture)
  await seeker.locator('.van-uploader__preview-image').waitFor()
  await app.loseAnswer(seeker, '**/seek-root/add*')
  await press(seeker, '立即发布')
  await seeker.getByText('网络异常，请稍后重试').waitFor()
  await press(seeker, '立即发布')
  // One's own post is seen, and counted.
  await expect.poll(async () => (await card(seeker).boundingBox())!.y).toBeGreaterThan(0)
  await expect.poll(count).toBe(before + 1)
  await card(seeker).getByRole('button', { name: '漳州龙海 陈氏寻根' }).click()
  await seeker.getByText('找叔公陈阿水').waitFor()

  const relative = await app.openSignedIn('/seekroot/seekroot')
  // A phone that can share says when it is done.
  await relative.evaluate(() =>
    Object.assign(navigator, {
      share: async ({ url }: ShareData) => void (document.body.dataset.sent = url),
    }),
  )
  await card(relative).getByRole('button', { name: '助力 0' }).click()
  await press(relative, '微信好友')
  await press(relative, '关闭')
  await card(relative).getByRole('button', { name: '助力 1' }).waitFor()
  await expect
    .poll(() => relative.locator('body').getAttribute('data-sent'))
    .toMatch(/seekroot\/details\?id=\d+/)

  await card(relative).getByRole('button', { name: '漳州龙海 陈氏寻根' }).click()
  await press(relative, '良言一句三冬暖~')
  await write(relative, '阿水叔公就住我家隔壁！')
  await relative.getByText('第2楼').waitFor()
  await press(relative, '助力')
  await press(relative, '微信好友')
  await relative.getByText('第3楼').waitFor()
  await expect.poll(() => relative.getByText(/陈晓岚在.*助力/).count()).toBe(2)
  await press(relative, '关闭')
  await relative.goBack()
  await card(relative).getByRole('button', { name: '助力 2' }).waitFor()

  await seeker.reload()
  const comment = seeker.getByRole('article').filter({ hasText: '阿水叔公就住我家隔壁！' })
  await comment.getByRole('button', { name: '回复陈晓岚' }).click()
  await write(seeker, '太好了，他身体还好吗？')
  await press(seeker, '查看1条回复')
  await press(seeker, '我也说几句~')
  await write(seeker, '我周末就回去。')
  await seeker.getByText('2条回复', { exact: true }).waitFor()
  await seeker.getByRole('dialog').getByText('太好了，他身体还好吗？').waitFor()
})

test('a volume is found, bought with coins, downloaded and read on', async () => {
  const page = await app.openSignedIn('/seekroot/index')
  await press(page, '输入关键字搜索')
  // The keyboard is open already.
  await page.locator('[type=search]:focus').fill('漳浦')
  await press(page, /^搜索$/)
  await press(page, /漳浦陈氏宗谱/)
  await press(page, '第2册')
  await page.getByRole('img', { name: '第1页', exact: true }).waitFor()
  await press(page, '付费下载')
  await press(page, '立即支付')
  await press(page, /^确定$/)
  await page.getByText('谱币支付').click()
  await page
    .getByRole('dialog', { name: '购买', exact: true })
    .getByRole('button', { name: '立即支付' })
    .click()
  await press(page, /^确定$/)
  await page.getByText('购买成功').waitFor()
  await press(page, /^确定$/)

  await press(page, '下载PDF')
  await page.getByRole('dialog').getByRole('button', { name: '下载PDF' }).click()
  await page.getByText('已下载(1)').waitFor()
  const book = { type: 'application/pdf', hasOpener: false }
  expect(await openBook(page)).toEqual(book)
  // As on an iPhone
  await page.evaluate(() => Object.defineProperty(navigator, 'vendor', { value: 'Apple Computer, Inc.' }))
  expect(await openBook(page)).toEqual(book)
  await page.goBack()
  await page.getByRole('dialog').waitFor()
  await page.goBack()

  await press(page, '点击阅谱')
  await page.getByText(/^1\/\d+/).waitFor()
  // Over the end of the first batch, and then far ahead
  for (let i = 2; i <= 6; i++) {
    await press(page, '下一页')
    await page.getByText(new RegExp(`^${i}/`)).waitFor()
  }
  await press(page, '跳转')
  await page.getByRole('textbox').fill('40')
  await press(page, /^确定$/)
  await page.getByText(/^40\//).waitFor()
  await page.goBack()
  await page.getByText(/已阅读[1-9]\d?%/).waitFor()

  await page.goto(`${app.url}/#/seekroot/my-osg`)
  await page.getByRole('tab', { name: '购买记录' }).click()
  await page.locator('article', { hasText: '漳浦陈氏宗谱' }).getByText('购买分册:第2册').waitFor()
  await page.getByRole('tab', { name: '我的藏谱' }).click()
  await page.locator('article', { hasText: '漳浦陈氏宗谱' }).getByText('购1').waitFor()
})
