import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { gone, press, useApp } from './app'

const app = useApp()

/** How many members the sample family has. */
async function memberCount(page: Page) {
  const token = await page.evaluate(() => JSON.parse(localStorage.getItem('userInfo')!).value.token as string)
  const reply = await page.request.get(`${app.url}/app/api/clan-member/v3/home`, {
    headers: { Authorization: `Bearer ${token}`, projectId: '1', clanId: '1' },
  })
  return (await reply.json()).data.project.memberCount as number
}

test('a child is added, moved, corrected, found, read about and deleted', async () => {
  const page = await app.openSignedIn('/clan/tree/index?projectId=1')
  const card = (name: string) => page.locator('.tree-person', { hasText: name })
  const left = async (name: string) => (await card(name).boundingBox())!.x
  const before = await memberCount(page)

  await card('陈晓辉').click()
  await press(page, '添加儿子')
  await page.getByText('陈晓辉 之子').waitFor()
  await expect.poll(() => page.getByLabel('排行', { exact: true }).inputValue()).toBe('次子')
  await page.getByLabel('名', { exact: true }).fill('子墨')
  // A shaky finger taps twice.
  await page.getByRole('button', { name: '保存信息' }).dblclick()
  await card('陈子墨').getByText('次子').waitFor()
  expect(await memberCount(page)).toBe(before + 1)

  // The mother stands there already, and is not added again.
  await card('陈子墨').click()
  await press(page, '添加母亲')
  await press(page, '父母是陈晓辉&王丽珍')

  expect(await left('陈子墨')).toBeGreaterThan(await left('陈子轩'))
  await card('陈子墨').click()
  await press(page, '调整排行：向左')
  await press(page, '确定')
  await expect.poll(async () => (await left('陈子墨')) < (await left('陈子轩'))).toBe(true)

  await card('陈子墨').click()
  await press(page, '编辑信息')
  await page.getByText('陈晓辉&王丽珍').waitFor()
  await press(page, '选择排行')
  await page.getByRole('radio', { name: '长子' }).click()
  await press(page, '保存信息')
  await card('陈子墨').getByText('长子').waitFor()

  await press(page, '搜索')
  await page.getByPlaceholder('请输入名字').fill('子墨')
  await press(page, '搜索')
  await page.getByRole('button', { name: '陈子墨' }).click()
  await page.locator('.tree-person.chosen', { hasText: '陈子墨' }).waitFor()

  await press(page, '行传')
  // The tree has a search of its own.
  await page.locator('article').first().waitFor()
  await press(page, '搜索')
  // The text below names him, too.
  await page.getByPlaceholder('请输入名字').waitFor()
  await press(page, '子墨')
  await page.getByRole('button', { name: '陈子墨' }).click()
  const paragraph = page.locator('article', { hasText: '陈晓辉之长子' })
  await paragraph.getByRole('button', { name: '陈子墨', exact: true }).waitFor()

  await paragraph.getByRole('button', { name: '编辑' }).click()
  await press(page, '删除')
  await press(page, '确定')
  await page.locator('article').first().waitFor()
  await gone(page.getByText('陈子墨'))
  expect(await memberCount(page)).toBe(before)
})

test('a child whose answer was lost is there once after the next tap, also where nothing was typed', async () => {
  const page = await app.openSignedIn('/clan/tree/index?projectId=1')
  const before = await memberCount(page)
  await page.locator('.tree-person', { hasText: '陈晓辉' }).click()
  await press(page, '添加儿子')

  await app.loseAnswer(page, '**/clan-member/save/**')
  await press(page, '保存信息')
  await page.getByText('网络异常，请稍后重试').waitFor()
  expect(await memberCount(page)).toBe(before + 1)
  await press(page, '保存信息')
  await page.getByText('保存成功').waitFor()
  expect(await memberCount(page)).toBe(before + 1)
})

test('a correction opens again as it was proposed', async () => {
  const correction = '/clan/correction?id=6&projectId=1&clanId=1'
  const page = await app.openSignedIn(correction)
  const name = page.getByLabel('名', { exact: true })
  const isAlive = page.getByRole('radiogroup', { name: '是否健在' })
  await expect.poll(() => name.inputValue()).toBe('世福')

  await name.fill('世辐')
  await isAlive.getByRole('radio', { name: '是' }).click()
  await press(page, '选择关系')
  await page.getByRole('radio', { name: '承嗣' }).click()
  await press(page, '提交纠正')
  await page.getByText('确定提交吗?').waitFor()
  await press(page, '确定')
  await page.getByText('提交成功,请耐心等待管理员审核.').waitFor()
  await press(page, '确定')
  await expect.poll(() => page.url()).not.toContain('correction')

  await page.goto(`${app.url}/#${correction}`)
  await expect.poll(() => name.inputValue()).toBe('世辐')
  await expect
    .poll(() => isAlive.getByRole('radio', { name: '是' }).getAttribute('aria-checked'))
    .toBe('true')
  await page.getByRole('button', { name: '选择关系' }).getByText('承嗣').waitFor()
  await press(page, '提交纠正')
  await page.getByText('确定要重新提交纠错申请吗?').waitFor()
})

test('names stay on one line of their cards when the phone enlarges letters', async () => {
  const page = await app.openSignedIn('/clan/tree/index?projectId=1')
  const height = (text: string) =>
    page.getByText(text, { exact: true }).evaluate(element => {
      const letters = document.createRange()
      letters.selectNodeContents(element)
      return Math.round(letters.getBoundingClientRect().height)
    })
  const [button, name] = [await height('搜索'), await height('陈晓辉')]

  const phone = await page.context().newCDPSession(page)
  const screen = { width: 375, height: 812, deviceScaleFactor: 1, mobile: true }
  await phone.send('Emulation.setDeviceMetricsOverride', screen)
  await page.addStyleTag({ content: 'body { text-size-adjust: 160% !important }' })
  await expect.poll(() => height('搜索')).toBeGreaterThan(button * 1.4)
  await expect.poll(() => height('陈晓辉')).toBe(name)
})

test.each([
  ['Tan John Wei Ming', 375],
  ['Tan John Wei Ming [John]', 375],
  ['WONG WAI MAN', 375],
  ['Tan John Wei Ming', 320],
  ['古丽巴哈尔·买买提', 320],
])('%s has the whole name on its card where the screen has %i px', async (name, width) => {
  const page = await app.openSignedIn()
  await page.setViewportSize({ width, height: 812 })
  const [fullName, realName = ''] = name.split(/ \[|\]/)
  await page.route('**/clan-member/family/v3?*', async route => {
    const response = await route.fetch()
    const body = (await response.text()).replaceAll(
      '"fullName":"陈晓辉"',
      JSON.stringify({ fullName, realName }).slice(1, -1),
    )
    await route.fulfill({ response, body })
  })
  await app.restart(page, '/clan/tree/index?projectId=1')
  const hidden = await page.getByText(name, { exact: true }).evaluate(element => {
    const letters = document.createRange()
    letters.selectNodeContents(element)
    const [shown, all, card] = [element, letters, element.closest('button')!].map(one =>
      one.getBoundingClientRect(),
    )
    return Math.max(shown!.top - all!.top, all!.bottom - Math.min(shown!.bottom, card!.bottom))
  })
  // Letters have some room around them. A line that is missing takes 11 px.
  expect(hidden).toBeLessThan(5)
})

test('in the text, too, a long name leaves room for the pencil beside it', async () => {
  const page = await app.openSignedIn()
  await page.route('**/clan-member/**', async route => {
    const response = await route.fetch()
    await route.fulfill({
      response,
      body: (await response.text()).replaceAll('陈晓岚', 'Lim Boon Heng Wei Ming'),
    })
  })
  await app.restart(page, '/clan/tree/preview?projectId=1')
  const entry = page.locator('header', { hasText: 'Lim Boon Heng Wei Ming' })
  const pencil = await entry.getByRole('button', { name: '编辑' }).first().boundingBox()
  expect(pencil!.x + pencil!.width).toBeLessThanOrEqual(375)
})
