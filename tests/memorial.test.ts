import type { Page } from 'playwright-core'
import { test } from 'vitest'
import { gone, press, useApp } from './app'

const app = useApp()

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true })
const sheet = (page: Page, name: string) => page.getByRole('dialog', { name })

test('a visit: what is offered and written at a memorial is seen there', async () => {
  const page = await app.openSignedIn('/clan/tree/index?projectId=1')
  await page.getByRole('button', { name: '搜索' }).click()
  await page.getByPlaceholder('请输入名字').fill('建业')
  await page.getByRole('button', { name: '搜索' }).click()
  await page.getByRole('button', { name: '陈建业' }).click()
  await button(page, /^长子\s*陈建业$/).click()
  await button(page, '查看陈建业的资料').click()
  await button(page, '纪念').first().click()
  await page.getByRole('heading', { name: '陈建业' }).waitFor()
  await page.getByRole('button', { name: '音乐', pressed: true }).waitFor()

  await button(page, '祭拜').click()
  const gifts = sheet(page, '供奉祭拜')
  await gifts.getByText('268', { exact: true }).waitFor()
  await gifts.getByRole('button', { name: /时令芦柑/ }).click()
  await gifts.getByRole('button', { name: '增加' }).click()
  await gifts.getByRole('button', { name: '立即祭拜' }).dblclick()
  await page.getByRole('status').getByText('时令芦柑*2').click()
  await button(page, '祭拜').click()
  // Bought once, however often the button was tapped.
  await gifts.getByText('258', { exact: true }).waitFor()
  await gifts.getByRole('button', { name: '关闭' }).click()

  await button(page, '祭拜日志').click()
  await sheet(page, '日志').getByText('敬献芦柑一盘，共2份').first().waitFor()
  await sheet(page, '日志').getByRole('button', { name: '关闭' }).click()

  await button(page, '寄哀').click()
  const board = sheet(page, '寄哀留言板')
  await board.getByPlaceholder('笔尖写不完的追悼').fill('伯父，柑橘是今年新摘的。')
  await page.goBack()
  await button(page, '继续填写').click()
  await board.getByRole('button', { name: '发送' }).click()
  await board.getByRole('listitem').filter({ hasText: '柑橘是今年新摘的' }).getByText('删除').waitFor()
  await board.getByRole('button', { name: '关闭' }).click()

  await button(page, '生平').click()
  const life = sheet(page, '生平')
  for (const part of ['父亲的算盘', '0:12', '老厝门前']) await life.getByText(part, { exact: true }).waitFor()
  await life.getByRole('button', { name: '老厝门前' }).click()
  await button(page, '查看第9张').waitFor()
  await page.goBack()

  // A new visit shows the last ones at once.
  await page.goto(`${app.url}/#/sacrifice/ranking?projectId=1`)
  await page.getByRole('listitem').filter({ hasText: '陈晓岚' }).getByText('孝心值：129').waitFor()
  // A giver who is searched for keeps his place, and stands on no podium.
  await page.getByPlaceholder('输入关键字搜索').fill('陈志明')
  await button(page, '搜索').click()
  await gone(page.getByRole('img', { name: '第1名' }))
  await page.getByRole('listitem').filter({ hasText: '陈志明' }).getByText('4', { exact: true }).waitFor()
  await page.goto(`${app.url}/#/sacrifice/detail?id=11`)
  await button(page, '祭拜日志').getByText('敬献芦柑一盘，共2份').waitFor()
})

test('what the editor saves is seen at once: name, style and music; what was turned off stays silent', async () => {
  const page = await app.openSignedIn('/sacrifice/detail?id=11')
  const music = (pressed: boolean) => page.getByRole('button', { name: '音乐', pressed }).waitFor()
  await music(true)
  await button(page, '陵墓').click()
  await button(page, '纪念').waitFor()
  await music(true)
  await button(page, '音乐').click()
  await music(false)

  // The scene below follows the last of two choices.
  await button(page, '设置').click()
  await page.getByText('抽象版').click()
  await button(page, '保存').click()
  await button(page, '纪念').waitFor()
  await button(page, '设置').click()
  await page.getByRole('textbox', { name: '逝者姓名' }).fill('陈建业公')
  await page.getByText('现代版二').click()
  await gone(button(page, '删除'))
  await button(page, '保存').click()
  await page.getByRole('heading', { name: '陈建业公' }).waitFor()
  await music(false)
  await button(page, '纪念').click()
  await page.getByRole('heading', { name: '陈建业公纪念馆' }).waitFor()
  await music(true)

  await button(page, '音乐').click()
  await button(page, '设置').click()
  await page.getByText('抽象版').click()
  await button(page, '保存').click()
  // Only the page of this style shows the dates.
  await page.getByText('1994年10月7日').waitFor()
  await music(false)

  await page.getByRole('button', { name: '收藏', pressed: true }).click()
  await page.getByRole('button', { name: '收藏', pressed: false }).waitFor()
  await page.goto(`${app.url}/#/mine/favotite`)
  await page.getByText('纪念', { exact: true }).click()
  await button(page, /林友仁/).waitFor()
  await gone(button(page, /陈建业公/))
})

test('whoever deletes a memorial at its tomb is back where they came from', async () => {
  const page = await app.openSignedIn('/sacrifice/mine')
  await button(page, /郑玉叶/).click()
  await button(page, '陵墓').click()
  await button(page, '纪念').waitFor()
  await button(page, '设置').click()
  await press(page, '删除')
  await button(page, '确定').click()
  await button(page, '创建纪念').waitFor()
  await gone(button(page, /郑玉叶/))
})

test('two managers who delete the same page or tablet take away that one alone, and see what is left', async () => {
  const open = async (phone: string) => {
    const page = await app.openSignedIn('/sacrifice/hall/manage?id=1', phone)
    await button(page, '我知道了').click()
    await button(page, /左龛/).click()
    await page.getByText('供奉 300 位').waitFor()
    await button(page, '编辑').click()
    await button(page, '删页').click()
    return page
  }
  const [first, second] = [await open('13800000001'), await open('13900000006')]
  await button(first, '确定').click()
  await first.getByText('供奉 270 位').waitFor()
  await button(second, '确定').click()
  await second.getByText('这一页的灵位刚有变化').waitFor()
  await button(second, '确定').click()
  await second.getByText('供奉 270 位').waitFor()

  for (const page of [first, second]) {
    await button(page, /^移除/).first().click()
    await page.getByText('供奉 269 位').waitFor()
  }
  await second.getByText('灵位不存在或已移除').waitFor()
})

test('somebody who is still alive gets a tablet only on a second thought', async () => {
  const page = await app.openSignedIn('/sacrifice/hall/manage?id=1')
  await button(page, '我知道了').click()
  await button(page, '加页').click()
  await button(page, '添加族员到第3位').click()
  await page.getByRole('searchbox').fill('陈晓')
  await button(page, '搜索').click()
  await button(page, /^陈晓岚/).click()
  await page.getByText('陈晓岚仍健在，确定要立灵位吗?').waitFor()
  await button(page, '取消').click()
  await button(page, /^陈晓辉/).click()
  await button(page, '确定').click()
  await page.getByText('陈晓辉').waitFor()
  await button(page, '编辑').click()
  await button(page, '移除陈晓辉').click()
  await button(page, '添加族员到第3位').waitFor()
})

test('a free offering whose answer was lost is given once, and no doubtful payment', async () => {
  const page = await app.openSignedIn('/sacrifice/detail?id=12')
  const offer = async () => {
    await button(page, '祭拜').click()
    await sheet(page, '供奉祭拜')
      .getByRole('button', { name: /三炷清香/ })
      .click()
    await sheet(page, '供奉祭拜').getByRole('button', { name: '立即祭拜' }).click()
  }
  await app.loseAnswer(page, '**/pool/payment*')
  await offer()
  await page.getByText('网络异常，请稍后重试').waitFor()
  await sheet(page, '供奉祭拜').getByRole('button', { name: '立即祭拜' }).click()
  await page.getByText('购买成功').waitFor()
  await offer()
  await page.getByText('免费祭品每天只能送一次').waitFor()
  await button(page, '确定').click()
  await gone(page.getByText('免费祭品每天只能送一次'))
})

test.each([
  { kind: 'a work', address: '/sacrifice/tomb-vr?id=2', total: 12 },
  { kind: 'a tomb', address: '/sacrifice/tomb-vr3?id=13', total: 13 },
  { kind: 'a hall', address: '/sacrifice/hall/vr?id=1', total: 36 },
])('incense is paid for in the scene of $kind, which shows it then', async ({ address, total }) => {
  const page = await app.openSignedIn(address)
  const scene = page.frameLocator('iframe[title="网页"]')
  await scene.getByText(`已有 ${total} 炷清香`).waitFor()
  await scene.getByRole('button', { name: /敬献清香/ }).click()
  await page.frameLocator('iframe[title="支付"]').getByRole('button', { name: '确认支付' }).click()
  await scene.getByText(`已有 ${total + 1} 炷清香`).waitFor()
})

test('no link starts the payment of a VR scene', async () => {
  const page = await app.openSignedIn('/sacrifice/hall/index?projectId=1')
  await page.getByText('颍川堂').first().waitFor()
  const order = encodeURIComponent(JSON.stringify({ provider: 'wxpay', orderInfo: 'x', outTradeNo: 'Q1' }))
  await page.goto(`${app.url}/#/sacrifice/pay?type=0&param=${order}`)
  await page.getByText('颍川堂').first().waitFor()
  await gone(page.locator('iframe[title="支付"]'))
})
