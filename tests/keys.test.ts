import { expect, test } from 'vitest'
import { gone, useApp } from './app'

const app = useApp()

test('keys alone open, use and close pages, sheets and questions, and return to where they were', async () => {
  const page = await app.openSignedIn('/mine/address/index')
  const keys = async (...names: string[]) => {
    for (const name of names) await page.keyboard.press(name)
  }
  const frame = page.mainFrame()
  const hasFocus = (role: 'button' | 'dialog' | 'region', name: string) =>
    frame.getByRole(role, { name }).and(frame.locator(':focus')).waitFor()
  const enter = async (name: string) => {
    await page.getByRole('button', { name }).focus()
    await keys('Enter')
  }

  await enter('编辑陈文渊的地址')
  await hasFocus('region', '编辑地址')

  await enter('省 市 区')
  await hasFocus('dialog', '请选择')
  // The sheet is drawn anew once the address's region is known.
  await page.getByRole('tab', { name: '龙海区' }).waitFor()
  await keys('Shift+Tab', 'ArrowDown')
  const isInside = () => page.evaluate(() => !!document.activeElement?.closest('[role=dialog]'))
  for (let i = 0; i < 8; i++) {
    await keys('Tab')
    expect(await isInside()).toBe(true)
  }
  await keys('Escape')
  await hasFocus('button', '省 市 区')

  // The second press is meant for the button, and answers nothing.
  await enter('删除该地址')
  await hasFocus('dialog', '删除')
  await keys('Enter')
  await hasFocus('dialog', '删除')
  await keys('Escape')
  await gone(page.getByRole('dialog'))
  await hasFocus('button', '删除该地址')

  await enter('返回')
  await hasFocus('button', '编辑陈文渊的地址')
})
