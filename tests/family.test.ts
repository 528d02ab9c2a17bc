import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Replies as MemberReplies } from '@/api/clanMember'
import type { ApiReply } from '@/types/common'
import { gone, press, useApp } from './app'

const app = useApp()

/** A closed family, with the phones of its administrator and of somebody who has no place in it. */
const FAMILY = { id: 6, name: '太原王氏家乘', password: 'sanhuai' }
const KEEPER = '13900000006'
const STRANGER = { phone: '13900001010', name: '李思源' }
/** Has no place there either. */
const OTHER = '13900001011'
const VISITOR = '13900001008'
const RELATIVE = '13900001009'

const open = (page: Page, path: string) => page.goto(`${app.url}/#${path}`)

/** Calls the server in the name of the user who is signed in on the page. */
async function ask<T>(page: Page, path: string, data?: object) {
  const token = await page.evaluate(() => JSON.parse(localStorage.getItem('userInfo')!).value.token as string)
  const reply = await page.request.fetch(`${app.url}/app/api${path}`, {
    method: data ? 'POST' : 'GET',
    headers: { Authorization: `Bearer ${token}`, projectId: String(FAMILY.id) },
    data,
  })
  return (await reply.json()) as T
}

/** Keeps calls from the server until the result is called. */
async function holdBack(page: Page, address: RegExp) {
  let release!: () => void
  const wait = new Promise<void>(resolve => (release = resolve))
  await page.route(address, route => wait.then(() => route.continue()))
  return release
}

test('a stranger finds the ways into a closed family, proves who she is, and helps with one branch', async () => {
  // The invitation shares the family's home; who may not see it lands on the page with the ways in.
  const guest = await app.openSignedIn(`/clan/index?id=${FAMILY.id}`, STRANGER.phone)
  await press(guest, '申请加入')
  await guest.getByLabel('父亲名字').fill('王传家')
  await guest.getByLabel('本人名字').fill('王思源')
  await guest.getByLabel('所属村庄').fill('晋源')
  await press(guest, '确定')
  await guest.getByText('申请提交成功，等待管理员审核').waitFor()
  await gone(guest.getByRole('button', { name: '申请加入' }))

  await press(guest, '密码访问')
  await guest.getByPlaceholder('请输入密码').fill('guessed')
  await press(guest, '确定')
  await press(guest, '我知道了')
  await press(guest, '密码访问')
  await guest.getByPlaceholder('请输入密码').fill(FAMILY.password)
  await press(guest, '确定')
  await guest.getByText('家族动态').waitFor()

  // A second tap at the same place folds the menu again.
  const toggle = (await guest.locator('.family-menu .toggle').boundingBox())!
  const tap = () => guest.mouse.click(toggle.x + toggle.width / 2, toggle.y + toggle.height / 2)
  await tap()
  await guest.getByRole('button', { name: '返回Tavo' }).waitFor()
  await tap()
  await gone(guest.getByRole('button', { name: '返回Tavo' }))
  await guest.getByText('家族动态').waitFor()

  const keeper = await app.openSignedIn('/mine/message/index', KEEPER)
  const message = keeper.getByRole('listitem').filter({ hasText: '王思源申请加入' })
  await message.getByRole('button', { name: '查看' }).click()
  await press(keeper, '审核通过')
  await press(keeper, '确定')
  await gone(keeper.getByRole('button', { name: '审核通过' }))
  // Her app has been open since before she had a family.
  await open(guest, '/sacrifice/edit')
  await press(guest, '选择族员')
  await guest.getByRole('button', { name: '选择', exact: true }).first().waitFor()
  await open(keeper, `/clan/team/index?projectId=${FAMILY.id}`)

  type Found = MemberReplies['GET /clan-member/v2/search']
  const { data } = await ask<Found>(keeper, `/clan-member/v2/search?name=${encodeURIComponent('王')}`)
  const member = data!.list!.find(({ status, fatherName }) => !status && fatherName)!
  const ancestor = data!.list!.find(({ generation }) => generation === 1)!
  const pointOut = async (name: string) => {
    await open(guest, `/clan/bind?id=${FAMILY.id}&name=${encodeURIComponent(member.fullName)}`)
    await press(guest, '下一步')
    await guest.getByText('请指出你的儿子').waitFor()
    await guest.getByRole('radio', { name }).click()
    await press(guest, '确定')
  }
  await pointOut('王继钧')
  await guest.getByText('您的认证不通过').waitFor()
  await press(guest, '我知道了')
  await pointOut('王继达')
  await guest.getByText('家族动态').waitFor()
  await open(guest, '/pages/index/index')
  await guest.getByText(FAMILY.name).first().waitFor()

  await press(keeper, '新增协作者')
  await keeper.getByLabel('授权协作手机').fill(STRANGER.phone)
  await press(keeper, '选择修谱范围')
  await keeper.getByRole('radio', { name: '指定族员' }).click()
  await keeper.getByPlaceholder('输入关键字搜索').fill(member.fullName)
  await press(keeper, '搜索')
  await press(keeper, /^选择$/)
  await press(keeper, /^确定$/)
  await press(keeper, '确定新增')
  await keeper.getByText(STRANGER.name).waitFor()

  const edit = async (id: number) => {
    const record = await ask<MemberReplies['GET /clan-member/edit-data']>(
      guest,
      `/clan-member/edit-data?id=${id}`,
    )
    return (await ask<ApiReply>(guest, '/clan-member/save/v2/child', record.data ?? { id })).msg
  }
  expect([await edit(member.id), await edit(ancestor.id)]).toEqual([1, 405])
  await press(keeper, '操作记录')
  await keeper.getByText(`编辑族员：${member.fullName}`).waitFor()
})

test('a right password takes nobody along who has left the page before the answer', async () => {
  const page = await app.openSignedIn('/mine/address/index', VISITOR)
  const below = page.getByText('还没有收货地址')
  await below.waitFor()
  await open(page, `/clan/detail?id=${FAMILY.id}`)
  await press(page, '密码访问')
  await page.getByPlaceholder('请输入密码').fill(FAMILY.password)
  const answer = await holdBack(page, /bind\/password/)
  await press(page, '确定')
  await page.goBack()
  await gone(page.getByPlaceholder('请输入密码'))
  await page.goBack()
  await below.waitFor()

  // Whatever is shown by then is read anew.
  const read = page.waitForResponse(/address\/list/)
  answer()
  await read
  expect(page.url()).toContain('/mine/address/index')
})

test('whoever closes the question before a right answer comes finds the family open', async () => {
  const page = await app.openSignedIn(`/clan/detail?id=${FAMILY.id}`, RELATIVE)
  await press(page, '族员验证')
  await page.getByPlaceholder('输入你的名字').fill('王厚福')
  await press(page, '下一步')
  await page.getByRole('radio', { name: '王继达' }).click()
  const answer = await holdBack(page, /verify-member/)
  await press(page, '确定')
  await page.goBack()
  await gone(page.getByText('请指出你的儿子'))
  answer()
  await press(page, '进入家族')
  await page.getByText('家族动态').waitFor()
})

test('whom a manager invites to a member proves it in a family that is closed to everybody else', async () => {
  const keeper = await app.openSignedIn(`/clan/tree/index?projectId=${FAMILY.id}`, KEEPER)
  const ways = { isScan: 0, isPassword: 0, isVerifyByRelative: 0, isVerifyByBirth: 0 }
  expect(await ask(keeper, '/project/v2/edit-privacy', { appConfig: ways })).toMatchObject({ msg: 1 })
  const name = '王淑贞'
  await keeper.locator('.tree-person', { hasText: name }).click()
  await press(keeper, '邀请绑定')
  const link = await keeper.getByLabel('分享链接').inputValue()
  const path = link.slice(link.indexOf('#') + 1)

  const guest = await app.openSignedIn(path.replace(/&key=[^&]*/, ''), OTHER)
  await press(guest, '下一步')
  await guest.getByText('您的认证不通过').waitFor()
  await guest.goto('about:blank')
  await open(guest, path)
  await press(guest, '下一步')
  await guest.getByText('请指出你的').waitFor()
  await guest.getByRole('radio', { name: '王忠铨' }).click()
  await press(guest, '确定')
  await guest.getByText('家族动态').waitFor()
})

test('the floating button lies over no button of a post', async () => {
  const page = await app.openSignedIn()
  await app.restart(page, '/clan/index?id=1')
  const remove = page.getByRole('button', { name: '删除' }).first()
  // It would lie over the one that deletes a comment here.
  const { y } = (await remove.boundingBox())!
  await page.setViewportSize({ width: 375, height: Math.round(y) + 118 })
  await app.restart(page, '/clan/index?id=1')
  const isFree = () =>
    remove.evaluate(button => {
      const { x, y, width, height } = button.getBoundingClientRect()
      return button.contains(document.elementFromPoint(x + width / 2, y + height / 2))
    })
  await expect.poll(isFree).toBe(true)
})
