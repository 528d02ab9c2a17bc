import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { gone, press, useApp } from './app'

const app = useApp()
const confirm = (page: Page) => page.locator('.van-dialog').getByRole('button', { name: '确定' }).click()
const fill = (page: Page, label: string, text: string) =>
  page.getByLabel(label, { exact: true }).last().fill(text)

const terms = {
  负责人: '陈晓岚',
  负责人联系方式: '13800000001',
  支行名称: '漳州芗城支行',
  收款人: '颍川堂理事会',
  收款账号: '0622200000000000018',
  收款人联系方式: '13900000006',
  最低捐款金额: '0.2',
  功德榜最低金额: '100',
  详细地址: '石拱桥头',
}

async function give(page: Page, name: string, amount: string) {
  await press(page, '我要捐款')
  await press(page, '新建捐款人')
  await fill(page, '姓名', name)
  await fill(page, '金额', amount)
  await fill(page, '电话', '13900001000')
  await press(page, '确定')
  await confirm(page)
  await page.getByText('提交成功！').waitFor()
}

test('a donation drive is begun by an administrator, and its total is what has come from all, to the cent', async () => {
  const page = await app.openSignedIn('/content/article-publish?contentType=3&publishType=1&projectId=1')
  await page.getByRole('textbox', { name: '标题' }).fill('重修石拱桥')
  await page.getByRole('textbox', { name: '段落' }).fill('桥墩被水冲坏了一角。')
  await press(page, '发布')
  await page.getByText('请完善捐款信息').waitFor()
  await press(page, '捐款信息')
  // Another family's drive is looked at meanwhile.
  const leader = page.getByLabel('负责人', { exact: true })
  await leader.waitFor()
  await page.evaluate(
    () => (location.hash = '/content/article-publish?contentType=3&publishType=1&projectId=2'),
  )
  await press(page, '捐款信息')
  await leader.waitFor()
  await page.goBack()
  await gone(leader)
  await page.goBack()
  for (const [label, text] of Object.entries(terms)) await fill(page, label, text)
  await press(page, '截止时间')
  await press(page, '确定')
  await press(page, '捐款地址')
  for (const name of ['福建省', '漳州市', '芗城区'])
    await page.locator('.van-cascader').getByText(name, { exact: true }).last().click()
  await page.getByText('福建省-漳州市-芗城区').waitFor()
  await press(page, '完成')
  await page.getByText('已完善').waitFor()
  await press(page, '发布')
  await page.getByText('发布成功!').waitFor()

  const donors = [
    { phone: '13900001006', name: '吴丽华', amount: '100.1' },
    { phone: '13900001003', name: '林秀英', amount: '0.2' },
  ]
  for (const { phone, name, amount } of donors) {
    const donor = await app.openSignedIn('/clan/index?id=1', phone)
    await donor.getByText('重修石拱桥').click()
    await donor.getByText('0622 2000 0000 0000 018').waitFor()
    await give(donor, name, amount)
  }

  const feed = async () => {
    await app.restart(page, '/clan/index?id=1')
  }
  await feed()
  await page.getByText('重修石拱桥').click()
  await press(page, '我要捐款')
  await press(page, '捐款管理')
  for (const { name, amount } of donors) {
    await page.getByRole('radio', { name }).click()
    await press(page, '审核')
    await fill(page, '最终审核金额', amount)
    await press(page, '确认完成审核')
    await confirm(page)
    await page.getByRole('radio', { name }).getByLabel('已完成').waitFor()
  }
  await feed()
  const card = page.getByRole('article').filter({ hasText: '重修石拱桥' })
  await expect.poll(() => card.getByText('总金额').textContent()).toMatch(/100\.3$/)
})

test('an append whose answer is lost counts once, and nobody audits or deletes what was added meanwhile unseen', async () => {
  app.allowError('net::ERR_FAILED')
  const open = async () => {
    const page = await app.openSignedIn('/content/donation-manage?id=19')
    await page.getByRole('radio', { name: '陈国栋' }).click()
    return page
  }
  const page = await open()
  const other = await open()
  const third = await open()
  await press(page, '审核')
  await fill(page, '最终审核金额', '3000')

  await other.route('**/contribution/append?*', async route => {
    await route.fetch()
    await route.abort()
  })
  await press(other, '追加')
  await fill(other, '追加', '50')
  await press(other, '确认追加')
  await confirm(other)
  await other.getByRole('radio', { name: '陈国栋' }).getByText('3050元').waitFor()

  await press(page, '确认完成审核')
  await confirm(page)
  await page.getByText('捐款金额有变化').waitFor()
  await press(third, '删除')
  await confirm(third)
  await third.getByText('捐款金额有变化').waitFor()
  await page.getByRole('dialog').getByText('3050元').waitFor()
  await other.getByRole('radio', { name: '陈国栋' }).getByText('未完成').waitFor()
})
