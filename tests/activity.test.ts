import { expect, test } from 'vitest'
import { gone, useApp } from './app'

const app = useApp()

const picture = (name: string) => ({
  name,
  mimeType: 'image/png',
  buffer: Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg==',
    'base64',
  ),
})

test('an album is made with pictures, swiped through, liked and commented', async () => {
  const page = await app.openSignedIn('/clan/activity/index?projectId=1')
  await page.getByRole('button', { name: '创建活动纪念' }).click()
  await page.getByPlaceholder('请输入活动标题').fill('中秋博饼')
  await page.getByText('请选择日期').click()
  await page.getByRole('button', { name: '确认' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await page.getByRole('heading', { name: '中秋博饼' }).click()

  await page.getByRole('button', { name: '立即上传' }).click()
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: /照片/ }).click()
  await (await chooser).setFiles([picture('a.png'), picture('b.png')])
  await page.getByRole('textbox').nth(1).waitFor()
  // They lie in no album yet.
  await page.goBack()
  await page.getByRole('button', { name: '继续填写' }).click()
  await page.getByRole('textbox').first().fill('六个骰子，满堂红')
  await page.getByRole('textbox').last().fill('状元是小堂妹')
  await page.getByRole('button', { name: '确定' }).click()

  await page.getByRole('button', { name: '六个骰子，满堂红' }).click()
  const item = page.locator('.item:not([inert])')
  await item.getByText('六个骰子，满堂红').waitFor()
  await page.locator('.item').nth(1).waitFor()
  await page.locator('.items').evaluate(element => element.scrollBy({ top: element.clientHeight }))
  await item.getByText('状元是小堂妹').waitFor()

  const opened = page.url().split('&id=')[1]
  await item.getByRole('button', { name: '分享' }).click()
  const link = page.getByRole('textbox', { name: '分享链接' })
  await expect.poll(() => link.inputValue()).toMatch(/\/clan\/activity\/slide\?projectId=1&id=\d+/)
  await expect.poll(() => link.inputValue()).not.toContain(`&id=${opened}`)
  await page.goBack()

  const like = item.getByRole('button', { name: '点赞' })
  await like.click()
  await expect.poll(() => like.innerText()).toContain('1')
  await item.getByRole('button', { name: '评论' }).click()
  await page.getByRole('textbox', { name: '评论' }).fill('恭喜状元！')
  await page.goBack()
  await item.getByRole('button', { name: '评论' }).click()
  await page.getByRole('button', { name: '发送' }).click()
  await page.getByText('1条评论').waitFor()
  await page.getByRole('button', { name: '回复' }).click()
  await page.getByRole('textbox', { name: '回复:' }).fill('谢谢大家')
  await page.getByRole('button', { name: '发送' }).click()
  await page.getByText('2条评论').waitFor()
  await page.getByText('谢谢大家').waitFor()

  // A picture that is deleted where its text is edited takes the feed with it.
  await page.goBack()
  await gone(page.getByText('谢谢大家'))
  await item.getByRole('button', { name: '更多' }).click()
  await page.getByText('编辑', { exact: true }).click()
  await page.getByRole('button', { name: '删除照片' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()

  // Nothing is stored twice, and the way back leads through the album to the list.
  await expect.poll(() => page.locator('.media-tile').count()).toBe(1)
  await page.goBack()
  await page.getByRole('button', { name: '查看中秋博饼' }).waitFor()
})
