import { inflateSync } from 'node:zlib'
import type { Route } from 'playwright-core'
import { expect, test } from 'vitest'
import { gone, press, useApp } from './app'

// An edition takes ten minutes, which pass when the test says so: the server runs in this process.
process.env.QARVEL_BOOK_SECONDS = '600'
const { now } = Date
let passed = 0
Date.now = () => now() + passed
const letItBeMade = () => (passed += 600_000)

const app = useApp()

/** The text that a reader of the file can search and copy. */
function textOf(pdf: Buffer) {
  const source = pdf.toString('latin1')
  const streams = [...source.matchAll(/stream\n([^]*?)\nendstream/g)].map(([, data]) =>
    inflateSync(Buffer.from(data!, 'latin1')).toString('latin1'),
  )
  const characterMap = streams.find(stream => stream.includes('beginbfchar')) ?? ''
  // Without a font of this machine in the file, the codes are the characters themselves.
  const known = new Map(
    [...characterMap.matchAll(/<(\w+)> <(\w+)>/g)].map(([, code, sign]) => [code!, sign!]),
  )
  return streams
    .flatMap(stream => [...stream.matchAll(/<([\da-f]+)> Tj/g)])
    .map(([, hex]) => hex!.replace(/.{4}/g, code => known.get(code) ?? code))
    .map(hex => String.fromCharCode(...(hex.match(/.{4}/g) ?? []).map(code => parseInt(code, 16))))
    .join(' ')
}

test('from tree to paper', async () => {
  const page = await app.openSignedIn('/clan/book/create?projectId=1')
  await page.clock.install()
  await press(page, '版式：选择')
  await page.getByRole('radio', { name: '宝塔式' }).click()
  await press(page, '保存设置')
  await press(page, '封面扉页：更换')
  await page.getByRole('radio', { name: '精装封面' }).click()
  await press(page, '保存设置')
  // Another family's book is looked at meanwhile.
  await page.evaluate(() => (location.hash = '/clan/book/create?projectId=2'))
  await page.getByRole('heading', { name: '西河林氏族谱', exact: true }).waitFor()
  await page.goBack()
  await page.getByText('宝塔式').waitFor()
  await press(page, '编辑信息')
  await page.getByLabel('谱书名称').fill('写错的名称')
  await press(page, '取消')
  await page.getByRole('heading', { name: '颍川陈氏族谱', exact: true }).waitFor()
  await app.loseAnswer(page, '**/sample/create*')
  await press(page, '制作谱书')
  await press(page, '确定')
  await page.getByText('网络异常，请稍后重试').waitFor()
  await press(page, '制作谱书')
  await press(page, '确定')
  await page.getByText('生成中').waitFor()

  /** Pages ask every ten seconds how the book is getting on. */
  const follow = async (text: string) => {
    await page.getByText(text).waitFor()
    letItBeMade()
    await expect
      .poll(async () => {
        await page.clock.fastForward(10_000)
        return page.getByText(text).count()
      })
      .toBe(0)
  }
  await app.restart(page, '/clan/book/create?projectId=1')
  await follow('生成中')

  // The book opens on the right: its next page comes from the left.
  await page.getByRole('button', { name: '阅读' }).first().click()
  await page.getByRole('button', { name: '第1页' }).waitFor()
  const id = /id=(\d+)$/.exec(page.url())![1]
  // A finger turns a page that it can see.
  const leaf = page.locator('.sheet.shown img')
  await expect.poll(() => leaf.evaluate(image => (image as HTMLImageElement).naturalWidth)).toBeGreaterThan(0)
  await leaf.click({ trial: true })
  await page.mouse.move(100, 400)
  await page.mouse.down()
  await page.mouse.move(300, 410, { steps: 5 })
  await page.mouse.up()
  await page.getByRole('button', { name: '第2页' }).waitFor()
  await press(page, '目录')
  await press(page, '陈世福派下')
  await page.getByRole('button', { name: '第6页' }).waitFor()

  const phone = await page.context().newPage()
  await phone.addInitScript(() =>
    Object.defineProperty(navigator, 'userAgent', { get: () => 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_0)' }),
  )
  await phone.goto(app.url)
  // A new phone asks first.
  await press(phone, '同意')
  await app.restart(phone, `/clan/book/publish?id=${id}`)
  await phone.getByText('谱币(268)').waitFor()
  await press(phone, '立即支付')
  await phone.getByText('发布过程大约需要30分钟时间').waitFor()
  await phone.close()

  await app.restart(page, `/clan/book/details?projectId=1&id=${id}`)
  await follow('发布中')
  await app.restart(page, `/clan/book/download?projectId=1&id=${id}`)
  await press(page, '下载文件')
  const link = await page.getByText(/^http.*\.pdf$/).innerText()
  const text = textOf(await (await page.request.get(link)).body())
  expect(['陈氏族谱', '世福', '承绪', '承业'].filter(name => !text.includes(name))).toEqual([])
  await page.goBack()

  await press(page, '印刷谱书')
  await page.getByText('页相符').waitFor()
  const copies = page.getByRole('group', { name: '购买数量' }).getByRole('spinbutton')
  for (const tooMany of ['99999', '100000']) {
    await copies.fill(tooMany)
    await expect.poll(() => copies.inputValue()).toBe('10000')
  }
  await copies.fill('50')
  await press(page, '立即下单')
  await press(page, '新华东路')
  await press(page, /^陈文渊/)
  await page.getByText('石码镇').waitFor()
  const other = await page.context().newPage()
  await other.goto(page.url())
  await other.getByRole('button', { name: '立即支付' }).waitFor()
  await press(page, '立即支付')
  await page.getByRole('dialog').getByRole('button', { name: '立即支付' }).click()
  await page.frameLocator('iframe.payment').getByRole('button', { name: '确认支付' }).click()
  await page.getByText('下单成功').waitFor()
  await press(page, '确定')
  // Another phone still offers to pay the order, and finds it paid.
  await press(other, '立即支付')
  await other.getByText('待发货').waitFor()
  await other.close()
  // It goes where it was ordered to, so neither page of the order offers another address by now.
  const [query] = /id=\d+/.exec(other.url())!
  for (const area of ['book', 'shop']) {
    await app.restart(page, `/clan/${area}/order-confirm?${query}`)
    await page.getByRole('button', { name: '查看订单' }).waitFor()
    await gone(page.getByText('更改'))
  }

  await app.restart(page, '/mine/order/index')
  await page.getByText('颍川陈氏族谱').first().waitFor()
})

test('who orders at a price that is no longer up to date reads it, and then orders the same at the new one', async () => {
  const page = await app.openSignedIn('/mine/order/index')
  const dearer = async (route: Route) => {
    const response = await route.fetch()
    const [first, second, freight, ...others] = await response.json()
    const json = [first, second, { ...freight, minValue: freight.minValue + 1 }, ...others]
    await route.fulfill({ response, json })
  }
  await page.route('**/calculate/config/list', dearer, { times: 1 })
  await app.restart(page, '/clan/book/order-create?id=1')
  await page.getByRole('group', { name: '购买数量' }).getByRole('spinbutton').fill('20')
  const total = () => page.getByText('合计').innerText()
  const before = await total()
  await press(page, '立即下单')
  await page.getByText('价格已更新').waitFor()
  await expect.poll(total).not.toBe(before)
  await press(page, '立即下单')
  await page.getByText('×20').waitFor()
})
