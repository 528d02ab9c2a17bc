import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { gone, press, useApp } from './app'

const app = useApp()
const confirm = (page: Page) => page.locator('.van-dialog').getByRole('button', { name: '确定' }).click()

/** The smallest picture that can be cropped. */
const picture = {
  name: 'photo.png',
  mimeType: 'image/png',
  buffer: Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAgAAAAICAIAAABLbSncAAAAEUlEQVR4nGO44KCAFTEMLQkA3ntMAZQ6QMoAAAAASUVORK5CYII=',
    'base64',
  ),
}

test('an article is begun, found again on another phone, published, answered, changed and deleted', async () => {
  const address = '/content/article-publish?publishType=1&projectId=1'
  const page = await app.openSignedIn(address)
  await page.getByRole('textbox', { name: '标题' }).fill('阿公回家那一年')
  await page.getByRole('textbox', { name: '段落' }).fill('阿嬷只说：“饭在锅里。”')
  await press(page, '样式')
  await page.getByRole('button', { name: '粗体' }).click()
  await page.getByRole('region', { name: '段落样式' }).getByRole('button', { name: '确定' }).click()
  await page.getByRole('button', { name: '图片' }).last().click()
  const chosen = page.waitForEvent('filechooser')
  await press(page, '点击添加照片')
  await (await chosen).setFiles(picture)
  await press(page, '确定')
  await page.locator('.editor-block img').waitFor()
  await press(page, '存草稿')
  await page.getByText('保存成功!').waitFor()

  const other = await app.openSignedIn(address)
  const bold = other.locator('.paragraph').first()
  await expect.poll(() => bold.evaluate(element => getComputedStyle(element).fontWeight)).toBe('700')
  await press(other, '预览')
  await other.getByRole('heading', { name: '阿公回家那一年' }).waitFor()
  await other.locator('.h-article-detail img').waitFor()
  await press(other, '编辑')
  await press(other, '发布')
  await other.getByText('发布成功!').waitFor()

  const reader = await app.openSignedIn('/clan/index?id=1', '13900001006')
  await reader.getByText('阿公回家那一年').click()
  await press(reader, '良言一句三冬暖~')
  await reader.getByRole('textbox').last().fill('看哭了')
  await press(reader, '确定')
  await reader.getByText('第1楼').waitFor()

  await app.restart(other, '/clan/index?id=1')
  await other.getByText('阿公回家那一年').click()
  await other.getByText('看哭了').waitFor()
  await press(other, '回复吴丽华')
  await other
    .getByRole('textbox')
    .last()
    .fill(`我也是${'\n'.repeat(50)}保重`)
  await press(other, '确定')
  await press(other, '查看1条回复')
  await other.getByText('保重').scrollIntoViewIfNeeded()
  await press(other, '我也说几句~')
  await other.getByRole('textbox').last().fill('替我问候阿公')
  await press(other, '确定')
  await other.getByText('替我问候阿公').waitFor()
  const answers = other.getByRole('dialog').locator('.body')
  await expect.poll(() => answers.evaluate(({ scrollTop }) => scrollTop)).toBeLessThan(20)
  await other.goBack()
  await other.getByRole('button', { name: '更多' }).first().click()
  const entry = (name: string) => other.locator('.van-action-sheet').getByRole('button', { name }).click()
  await entry('编辑')
  await other.getByRole('textbox', { name: '标题' }).fill('阿公回家')
  await press(other, '发布')
  await other.getByRole('heading', { name: '阿公回家', exact: true }).waitFor()
  await other.getByRole('button', { name: '更多' }).first().click()
  await entry('删除')
  await confirm(other)
  await other.getByText('删除成功').waitFor()
  await gone(other.getByText('阿公回家'))
})

test('a card shows what was done on the page of its post, and another phone does not undo it', async () => {
  const card = (phone: Page) => phone.locator('.h-content-card', { hasText: '汤圆出锅了' })
  const author = await app.openSignedIn('/clan/index?id=1')
  await author.locator('.h-content-card').last().scrollIntoViewIfNeeded()
  await press(author, /^发布$/)
  await press(author, '发帖')
  await author.getByRole('textbox').first().fill('汤圆出锅了')
  await press(author, '确认发布')
  // The circle shows its author the new post, however far down it was read.
  await expect.poll(async () => (await card(author).boundingBox())!.y).toBeGreaterThan(0)

  const open = () => app.openSignedIn('/clan/index?id=1', '13900001002')
  const page = await open()
  const other = await open()
  const mark = (phone: Page, name: string) => card(phone).getByRole('button', { name })
  await mark(other, '点赞').waitFor()

  await card(page).getByText('汤圆出锅了').click()
  await press(page, '良言一句三冬暖~')
  await page.getByRole('textbox').last().fill('真热闹')
  await press(page, '确定')
  await page.getByText('第1楼').waitFor()
  await press(page, '点赞')
  await page.goBack()
  await mark(page, '取消').waitFor()
  await card(page).getByText('真热闹').waitFor()

  await mark(other, '点赞').click()
  await mark(other, '取消').waitFor()
  await other.reload()
  await mark(other, '取消').waitFor()
})

test('no sheet tells of an author in a public circle, where no family knows them, and no button offers one', async () => {
  const page = await app.openSignedIn('/content/details?id=26')
  await page.getByText('陈晓峰', { exact: true }).click()
  await gone(page.getByRole('button', { name: /^陈晓峰/ }))
  await press(page, '良言一句三冬暖~')
  await page.getByRole('dialog').getByRole('textbox').waitFor()
})

test('a donation is promised, raised, and stands on the stele once it has come', async () => {
  const donor = await app.openSignedIn('/content/notice-details?id=19', '13900001006')
  await press(donor, '我要捐款')
  await press(donor, '新建捐款人')
  const field = (name: string) => donor.getByRole('textbox', { name }).last()
  await field('姓名').fill('吴丽华')
  await donor.getByLabel('金额').last().fill('1200.50')
  await field('电话').fill('13900001006')
  await press(donor, '确定')
  await confirm(donor)
  await donor.getByText('1200.5元').waitFor()
  await press(donor, '我的捐款')
  await donor.getByRole('radio', { name: /1200.5元/ }).click()
  await press(donor, '追加')
  await donor.getByLabel('追加', { exact: true }).fill('99.5')
  await donor.getByText('1300元').waitFor()
  await press(donor, '确认追加')
  await confirm(donor)
  await donor.getByText('提交成功！').waitFor()

  const page = await app.openSignedIn('/content/donation-manage?id=19')
  await page.getByRole('radio', { name: /1300元/ }).click()
  await press(page, '审核')
  await page.getByLabel('最终审核金额').fill('1300')
  await press(page, '确认完成审核')
  await confirm(page)
  await page.getByText('提交成功！').waitFor()
  await app.restart(page, '/content/merit-list?id=19')
  await page.getByText('1300元').waitFor()
})
