import { expect, test } from 'vitest'
import { useApp } from './app'

const app = useApp()

/** Shows one of the product's own pages in the app, in the name of the sample user. */
async function embed(address: string) {
  const page = await app.openSignedIn()
  const token = await page.evaluate(() => JSON.parse(localStorage.getItem('userInfo')!).value.token)
  const url = `${app.url}${address}&token=${token}`
  await app.restart(page, `/pages/other/webview?url=${encodeURIComponent(url)}`)
  return page.frameLocator('iframe')
}

test('an essay is written and read on the embedded pages', async () => {
  const page = await app.openSignedIn('/clan/essay/editor?projectId=1&catalogName=家训')
  const web = page.frameLocator('iframe')
  await web.getByLabel('标题').fill('祭扫须知')
  await web.getByLabel('内容').fill('清明前三日清扫墓道。\n<b>不得燃放爆竹</b>')

  await web.getByRole('button', { name: '管理类目' }).click()
  await page.getByRole('button', { name: '新建类目' }).click()
  await page.getByPlaceholder('请输入', { exact: true }).fill('碑记')
  await page.getByRole('button', { name: '完成' }).click()
  await page.getByRole('radio', { name: '碑记' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect.poll(() => web.getByLabel('谱文类目').inputValue()).toBe('碑记')

  // Left too soon, and opened again.
  const reopen = async () => {
    await app.restart(page, '/clan/essay/editor?projectId=1&catalogName=家训')
  }
  await reopen()
  await web.getByRole('button', { name: '接着写' }).click()
  app.allowError('ERR_FAILED')
  await page.route(
    '**/pw/save*',
    async route => {
      await route.fetch()
      await route.abort()
    },
    { times: 1 },
  )
  await web.getByRole('button', { name: '保存' }).click()
  await web.getByText('网络异常，请稍后重试').waitFor()
  await web.getByRole('button', { name: '保存' }).click()
  await web.getByText('已保存').waitFor()
  await reopen()
  await expect.poll(() => web.getByLabel('内容').inputValue()).toBe('')
  await app.restart(page, '/clan/essay/index?projectId=1')
  await expect.poll(() => page.getByText('祭扫须知').count()).toBe(1)

  // An essay that was begun once and taken up in two places becomes two, also where its answer was lost before.
  const address = '/clan/essay/editor?projectId=1&catalogName=家训'
  const other = await page.context().newPage()
  const texts = { 不得堆放杂物: page, 不得喧哗: other }
  const save = async (phone: typeof page) => {
    const editor = phone.frameLocator('iframe')
    await app.loseAnswer(phone, '**/pw/save*')
    await editor.getByRole('button', { name: '保存' }).click()
    await editor.getByText('网络异常，请稍后重试').waitFor()
  }
  for (const [title, wasSent] of [['宗祠规约'], ['祠堂守则', true]] as const) {
    await app.restart(page, address)
    await web.getByLabel('标题').fill(title)
    await web.getByLabel('内容').fill('祠内')
    if (wasSent) await save(page)
    for (const phone of Object.values(texts)) {
      await app.restart(phone, address)
      await phone.frameLocator('iframe').getByRole('button', { name: '接着写' }).click()
    }
    for (const [text, phone] of Object.entries(texts)) {
      const editor = phone.frameLocator('iframe')
      await editor.getByLabel('内容').fill(`祠内${text}`)
      await save(phone)
      await editor.getByRole('button', { name: '保存' }).click()
      await editor.getByText('已保存').waitFor()
    }
  }
  await app.restart(page, '/clan/essay/index?projectId=1')
  for (const title of ['宗祠规约', '祠堂守则']) await expect.poll(() => page.getByText(title).count()).toBe(2)

  const preview = await embed('/m/#/appPwPreview?id=100001')
  await preview.getByText('<b>不得燃放爆竹</b>').waitFor()
  await expect.poll(() => preview.getByRole('heading').textContent()).toBe('祭扫须知')
})

test('a saved essay can move among the catalogs of its own lineage', async () => {
  const page = await app.openSignedIn('/clan/essay/category?clanId=2')
  await page.getByRole('button', { name: '新建类目' }).click()
  await page.getByPlaceholder('请输入', { exact: true }).fill('龙岩人物')
  await page.getByRole('button', { name: '完成' }).click()
  await page.getByRole('radio', { name: '龙岩人物' }).waitFor()

  await app.restart(page, '/clan/essay/editor?projectId=1')
  const web = page.frameLocator('iframe')
  await web.getByLabel('标题').fill('新序')
  await web.getByLabel('内容').fill('序')
  const catalogs = () => web.getByLabel('谱文类目').locator('option').allTextContents()
  expect(await catalogs()).toContain('龙岩人物')
  await web.getByRole('button', { name: '保存' }).click()
  await expect.poll(catalogs).not.toContain('龙岩人物')
})
