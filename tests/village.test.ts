import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { gone, press, useApp } from './app'

const app = useApp()

const fact = (page: Page, label: string) =>
  page.locator('dl > div', { hasText: label }).first().locator('dd').textContent()

const XITOU = 350627004005

test('a village is found region by region, corrected by a visitor, and the correction accepted by its manager', async () => {
  const page = await app.openSignedIn('/village/index?projectId=1')
  await press(page, '古塘村')
  await page.getByRole('heading', { name: '古塘村' }).waitFor()
  await page.getByRole('button', { name: '管理村庄' }).waitFor()

  await press(page, '切换村庄')
  await page.getByText('福建省/漳州市/芗城区/河口镇/前洋村').waitFor()
  await page.getByRole('tab', { name: '全部村庄' }).click()
  for (const name of ['福建省', '漳州市', '南靖县', '东溪镇', '溪头村'])
    await page.getByText(name, { exact: true }).click()
  await page.getByRole('heading', { name: '溪头村' }).waitFor()

  await press(page, '提交纠正')
  const name = page.getByLabel('别名')
  await expect.poll(() => name.isEnabled()).toBe(true)
  await name.fill('和气楼、守仁楼')
  await page.getByLabel('纠正补充').fill('楼里的老人两个名字都叫。')
  // A careless step back does not lose the typed text.
  await page.goBack()
  await press(page, '继续填写')
  await expect.poll(() => name.inputValue()).toBe('和气楼、守仁楼')
  await page.getByRole('button', { name: '提交纠正' }).click()
  await page.getByText('本庄人员').waitFor()
  expect(await fact(page, '别名')).toBe('和气楼')

  const manager = await app.openSignedIn(`/village/details?id=${XITOU}`, '13900001008')
  await press(manager, '管理村庄')
  await manager.getByText('纠正列表', { exact: true }).last().click()
  await press(manager, '楼里的老人两个名字都叫。')
  await press(manager, '通过审核')
  await press(manager, '确定')
  await manager.getByText('已审', { exact: true }).waitFor()
  await manager.goBack()
  await manager.goBack()
  await expect.poll(() => fact(manager, '别名')).toBe('和气楼、守仁楼')
})

test('a manager rewrites the entry of a village, with its pictures', async () => {
  const page = await app.openSignedIn('/village/admin/edit?villageId=350602005010')
  await page.getByLabel('面积').fill('3.8平方公里')
  await press(page, '轮播图')
  await press(page, '删除第1张')
  await gone(page.getByRole('button', { name: '删除第4张' }))
  await page.goBack()
  await page.getByText('已选择3张').waitFor()
  await press(page, '确认完善')
  await page.getByText('操作成功！').waitFor()

  await page.goto(`${app.url}/#/village/details?id=350602005010`)
  await expect.poll(() => fact(page, '面积')).toBe('3.8平方公里')
})

test('the page of a village shows an article as its writer has just corrected it, and none that went offline', async () => {
  const page = await app.openSignedIn('/village/details?id=350602005010', '13900001001')
  const edit = async () => {
    await page.getByLabel('更多', { exact: true }).click()
    await press(page, '编辑')
  }
  await page.getByText('村口老榕的三百二十岁').click()
  await edit()
  await page.getByLabel('标题').fill('村口老榕的三百三十岁')
  await press(page, '发布')
  await page.getByRole('heading', { name: '村口老榕的三百三十岁' }).waitFor()
  await page.goBack()
  const article = page.getByRole('link', { name: '村口老榕的三百三十岁' })
  await article.click()

  await edit()
  await press(page, '存草稿')
  await press(page, '确定')
  await page.getByText('保存成功!').waitFor()
  await page.goBack()
  await page.getByRole('heading', { name: '村口老榕的三百三十岁' }).waitFor()
  await page.goBack()
  await page.getByRole('heading', { name: '古塘村' }).waitFor()
  await gone(article)
})
