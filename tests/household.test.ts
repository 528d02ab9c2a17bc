import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { gone, press, useApp } from './app'

const app = useApp()

/** Keeps the server silent about a call until the function that it gives is called. */
async function silence(page: Page, path: string) {
  let answer = () => {}
  const answered = new Promise<void>(resolve => (answer = resolve))
  await page.route(path, async route => {
    await answered
    await route.continue()
  })
  return answer
}

/** Opens the campaign's form and registers a household under its head. */
async function register(name: string, user: string, phone = user) {
  const page = await app.openSignedIn('/clan/collect/family?projectId=1&clanId=1', user)
  await page.getByLabel('户主姓名').fill(name)
  await page.getByLabel('联系电话').fill(phone)
  await page.getByText('请选择户主世数').click()
  await page.getByText('11世(国)').click()
  await page.getByLabel('镇', { exact: true }).fill('石桥镇')
  await page.getByLabel('村', { exact: true }).fill('古塘村')
  await page.getByRole('button', { name: '下一步' }).click()
  return page
}

test('whose head is registered already sees that household first, and may still register another', async () => {
  // One of the sample households, which opens to who knows its phone.
  const page = await register('陈国强', '13900001010', '13900002001')
  const leaveMembers = async () => {
    await page.getByText('给陈国强添加家人').waitFor()
    await page.getByRole('button', { name: '关闭' }).click()
    await page.goBack()
  }
  await page.getByText('点此查看').click()
  await page.getByRole('button', { name: '洪丽卿' }).click()
  await page.getByText('当前为预览模式').first().waitFor()
  await gone(page.getByRole('button', { name: '提交审核' }))
  await page.goBack()

  await page.getByRole('button', { name: '以上都不是' }).click()
  await leaveMembers()
  // From now on the form edits that household, so that it is not registered twice.
  await page.getByRole('button', { name: '保存', exact: true }).waitFor()
  await gone(page.getByText('以上都不是'))

  // The question whether to leave goes as soon as the save has its answer.
  const answer = await silence(page, '**/family/v2/save')
  await page.getByLabel('联系电话').fill('13900003001')
  await page.getByRole('button', { name: '保存', exact: true }).click()
  await page.getByText('提交中').waitFor()
  await page.evaluate(() => history.back())
  await page.getByRole('button', { name: '继续填写' }).waitFor()
  answer()
  await leaveMembers()
  await page.getByLabel('联系电话').fill('13900003002')
  await gone(page.getByRole('button', { name: '继续填写' }))
})

test('a relative who may not see the family adds a son with his portrait and dates', async () => {
  const office = await app.openSignedIn()
  const { token } = await office.evaluate(() => JSON.parse(localStorage.getItem('userInfo')!).value)
  const closed = await office.request.post(`${app.url}/app/api/project/v2/edit-privacy`, {
    headers: { authorization: `Bearer ${token}`, projectId: '1' },
    data: { appConfig: { privacyType: 0 } },
  })
  expect(await closed.json()).toMatchObject({ msg: 1 })

  const page = await register('陈大木', '13900001011')
  await page.getByRole('button', { name: '添加儿子' }).click()
  await page.getByRole('button', { name: '我知道了' }).click()
  await page.getByLabel('名', { exact: true }).fill('小木')

  await page.getByText('选择/上传头像').click()
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '点击上传' }).click()
  await (await chooser).setFiles('public/static/icon-192.png')
  await press(page, '确定')
  await gone(page.getByRole('dialog', { name: '裁剪图片' }))
  await press(page, '确定')
  await page.getByRole('button', { name: '删除头像' }).waitFor()

  const pickYear = async (field: string, year: string) => {
    await page.getByText(field).click()
    await page.getByRole('button', { name: year }).click()
    await press(page, '确定')
  }
  await pickYear('请选择出生日期', '2001年')
  await page.getByRole('radio', { name: '否' }).click()
  await pickYear('请选择去世日期', '2003年')
  await expect.poll(() => page.getByPlaceholder('请输入享年').inputValue()).toBe('3')

  // While the server is silent, the way back still asks, and takes an answer.
  const answer = await silence(page, '**/member/save*')
  await page.getByRole('button', { name: '保存信息' }).click()
  await page.getByText('提交中').waitFor()
  await page.evaluate(() => history.back())
  await page.getByRole('button', { name: '继续填写' }).click()
  answer()
  await page.getByRole('button', { name: '陈小木' }).waitFor()
})
