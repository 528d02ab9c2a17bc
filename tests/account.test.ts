import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { people } from '../server/sample/people'
import { gone, press, useApp, USER } from './app'

const app = useApp()

const type = (page: Page, label: string, text: string) => page.getByLabel(label, { exact: true }).fill(text)
/** Beside the box lie the links to the agreements. */
const agree = (page: Page) => page.getByRole('checkbox').click({ position: { x: 9, y: 9 } })
const address = (page: Page) => decodeURIComponent(new URL(page.url()).hash.slice(1))
const heard = (page: Page, text: string) => page.getByRole('status').getByText(text).waitFor()

/** The code that the local server "sent" last. */
async function sentCode(page: Page, phone: string) {
  const codes = (await (await page.request.get(`${app.url}/dev-console/sms`)).json()) as {
    phone: string
    code: string
  }[]
  return codes.find(sent => sent.phone === phone)!.code
}

async function askForCode(page: Page, phone: string) {
  await press(page, '获取验证码')
  await heard(page, '发送成功')
  await type(page, '请输入验证码', await sentCode(page, phone))
}

async function signIn(page: Page, phone = USER.phone) {
  await type(page, '请输入您的手机号', phone)
  await type(page, '密码由6-12位字符组成', USER.password)
  await agree(page)
  await press(page, /^登录$/)
}

/** The password is changed on another phone. */
async function endSession(page: Page) {
  const { phone, password } = USER
  const { token } = await (
    await page.request.post(`${app.url}/app/api/login/account`, { data: { phone, password } })
  ).json()
  await page.request.post(`${app.url}/app/api/login/password/change`, {
    data: { oldPassword: password, newPassword: password },
    headers: { Authorization: `Bearer ${token}` },
  })
}

test('signing in by password leads back to what the user was doing', async () => {
  const page = await app.open('/mine/index')
  await page.getByRole('button', { name: /优惠券$/ }).click()
  await page.getByText('您还没有登录，是否现在登录?').waitFor()
  await page.getByRole('button', { name: '确定登录' }).click()
  await expect.poll(() => address(page)).toBe('/pages/account/index')

  await type(page, '请输入您的手机号', USER.phone)
  await type(page, '密码由6-12位字符组成', 'wrong-one')
  await press(page, /^登录$/)
  await heard(page, '请先阅读并同意《服务协议》和《隐私政策》')
  await agree(page)
  await press(page, /^登录$/)
  await heard(page, '手机号或密码错误')
  await type(page, '密码由6-12位字符组成', USER.password)
  await press(page, /^登录$/)

  await expect.poll(() => address(page)).toBe('/mine/index')
  await page.getByText('陈晓岚').waitFor()
})

test('a new number registers with a code, and a known one signs in with one', async () => {
  const phone = '13900001234'
  const page = await app.open('/pages/account/register')
  await type(page, '请输入您的手机号', phone)
  await askForCode(page, phone)
  await expect.poll(() => page.getByRole('button', { name: /^\d+$/ }).isDisabled()).toBe(true)
  await type(page, '密码由6-12位字符组成', 'grandma1')
  await type(page, '再次确认密码', 'grandma1')
  await agree(page)
  await press(page, '注册')
  await expect.poll(() => address(page)).toBe('/pages/index/index')

  await page.goto(`${app.url}/#/mine/set/set`)
  await press(page, '退出登录')
  await page.getByRole('button', { name: '确定', exact: true }).click()
  await press(page, '点击登录')
  await press(page, '手机验证码登录')
  await expect.poll(() => page.getByLabel('请输入您的手机号').inputValue()).toBe(phone)
  // A number gets one code a minute.
  await press(page, '获取验证码')
  await heard(page, '发送失败')
  await type(page, '请输入您的手机号', USER.phone)
  await askForCode(page, USER.phone)
  await agree(page)
  await press(page, /^登录$/)
  await expect.poll(() => address(page)).toBe('/pages/index/index')
})

test('the profile is edited, and signing out leaves no trace of the user', async () => {
  const page = await app.openSignedIn('/mine/index')
  await page.getByText('陈晓岚').waitFor()
  await press(page, '个人信息')
  await press(page, '编辑信息')
  await type(page, '昵称', '晓岚奶奶')
  await press(page, '完成')
  await page.getByRole('heading', { name: '晓岚奶奶' }).waitFor()
  await page.goBack()
  await page.getByText('晓岚奶奶').first().waitFor()

  await press(page, '设置')
  await press(page, '退出登录')
  await page.getByRole('button', { name: '确定', exact: true }).click()
  await press(page, '点击登录')
  await page.getByRole('checkbox').waitFor()
  await page.goBack()
  await expect.poll(() => address(page)).toBe('/mine/set/set')
  await page.goBack()
  await expect.poll(() => address(page)).toBe('/mine/index')
  await gone(page.getByText('晓岚奶奶'))
  expect(await page.evaluate(() => localStorage.getItem('userInfo'))).toBeNull()
})

test('whoever is signed out while writing signs in and saves what she wrote', async () => {
  const page = await app.openSignedIn('/mine/address/index')
  await page.getByRole('button', { name: /^编辑陈文渊/ }).click()
  await type(page, '收货人', '陈文渊先生')
  await endSession(page)
  app.allowError('not signed in')
  await press(page, '确认')
  await heard(page, '登录已失效，请重新登录')
  await press(page, '确认')
  await page.getByRole('button', { name: '确定登录' }).click()
  await signIn(page)
  await press(page, '确认')
  await page.getByText('陈文渊先生').waitFor()
})

test('a page that needs a sign-in opens none in place of an article that is being written', async () => {
  const page = await app.openSignedIn('/content/article-publish')
  const title = page.getByRole('textbox').first()
  await title.fill('清明祭祖记')
  await endSession(page)
  app.allowError('not signed in')
  await press(page, '存草稿')
  await heard(page, '登录已失效，请重新登录')
  await press(page, '预览')
  await page.getByRole('checkbox').waitFor()
  await page.goBack()
  await expect.poll(() => title.inputValue()).toBe('清明祭祖记')
  await press(page, '预览')
  await signIn(page)
  await expect.poll(() => title.inputValue()).toBe('清明祭祖记')
  await press(page, '预览')
  await expect.poll(() => address(page)).toBe('/content/article-preview')
})

test('a comment outlives its writer’s session and a lost answer, and is there once; somebody else begins at home', async () => {
  const page = await app.openSignedIn('/content/details?id=1')
  const line = page.getByRole('textbox').last()
  const write = async (text: string) => {
    await press(page, '良言一句三冬暖~')
    await line.fill(text)
    await endSession(page)
    app.allowError('not signed in')
    await press(page, '确定')
    await heard(page, '登录已失效，请重新登录')
    await press(page, '确定')
    await press(page, '确定登录')
  }
  await write('说到心里去了')
  await signIn(page)
  await expect.poll(() => line.inputValue()).toBe('说到心里去了')
  await app.loseAnswer(page, '**/content/reply?*')
  await press(page, '确定')
  await heard(page, '网络异常，请稍后重试')
  await press(page, '确定')
  const floors = page.locator('.reply-thread').getByText('说到心里去了')
  await floors.first().waitFor()
  await expect.poll(() => floors.count()).toBe(1)

  await write('还有一句')
  await signIn(page, people.linXiuying.phone)
  await expect.poll(() => address(page)).toMatch(/^\/pages\/(index|mobrin)\/index/)
})
