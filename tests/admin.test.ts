import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { people } from '../server/sample/people'
import { press, useApp } from './app'

const app = useApp()

const card = (page: Page, name: string) => page.locator('.tree-person', { hasText: name })

async function addSon(page: Page, father: string, name: string) {
  await card(page, father).click()
  await press(page, '添加儿子')
  await page.getByLabel('名', { exact: true }).fill(name)
  await press(page, '保存信息')
  await card(page, name).waitFor()
}

/** Lets a relative send from a phone of their own. */
async function relative(page: Page, projectId: string) {
  const { phone } = people.liSiyuan
  const data = { phone, password: 'qarvel123' }
  const { token } = await (await page.request.post(`${app.url}/app/api/login/account`, { data })).json()
  const headers = { Authorization: `Bearer ${token}`, projectId }
  return async (path: string, data: object) => {
    const reply = await page.request.post(`${app.url}/app/api${path}`, { data, headers })
    expect(await reply.json()).toMatchObject({ msg: 1 })
  }
}

async function foundFamily() {
  const page = await app.openSignedIn('/clan/admin/project-edit')
  await page.context().grantPermissions(['geolocation'])
  await page.context().setGeolocation({ latitude: 24.51, longitude: 117.65 })
  await page.reload()
  await page.getByText('福建省-漳州市').waitFor()
  await page.getByLabel('家族名称').fill('荥阳郑氏')
  await page.getByLabel('姓氏').fill('郑')
  await page.getByLabel('始迁祖名').fill('怀德')
  return page
}

test('who corrects a family that was founded unheard is told of it, and founds another by one more tap alone', async () => {
  const page = await foundFamily()
  await app.loseAnswer(page, '**/project/v2/add-or-edit*')
  await press(page, '立即创建')
  await page.getByText('网络异常，请稍后重试').waitFor()
  await page.getByLabel('始迁祖名').fill('怀仁')
  await press(page, '立即创建')
  await page.getByText('之前的提交已经成功，再点一次将重新提交').waitFor()
  await press(page, '立即创建')
  await card(page, '郑怀仁').waitFor()
})

test('a family is founded, closed, joined and corrected, and its log tells so', async () => {
  const page = await foundFamily()
  await page.getByRole('button', { name: '立即创建' }).dblclick()

  // The guide's example shows where to tap.
  const example = await card(page, '长子').boundingBox()
  expect(await card(page, '郑怀德').boundingBox()).toEqual(example)
  await press(page, '知道了')
  const projectId = /projectId=(\d+)/.exec(page.url())![1]!
  await addSon(page, '郑怀德', '明远')
  await addSon(page, '郑明远', '子谦')

  await press(page, '操作')
  await press(page, '家族管理')
  await press(page, '隐私设置')
  await page.getByRole('radio', { name: /^隐私/ }).click()
  await page.getByRole('switch', { name: '允许使用密码访问家族' }).click()
  await page.getByRole('button', { name: '暂无密码' }).click()
  await page.getByLabel('密码').fill('rongyang')
  await press(page, '完成')
  await page.getByText('*******').waitFor()
  await press(page, '完成')
  await page.getByText('保存成功').or(page.getByText('保存成功')).first().waitFor()
  await page.goBack()

  const send = await relative(page, projectId)
  await send('/project/bind/request', {
    name: '郑思源',
    phone: people.liSiyuan.phone,
    fatherName: '',
    village: '',
  })
  await press(page, '成员申请')
  await press(page, '审核通过')
  await press(page, '确定')
  await page.locator('article').getByText('已审核').waitFor()
  await page.goBack()

  const [{ id: memberId }] = await page.evaluate(
    async ([url, projectId]) => {
      const { token } = JSON.parse(localStorage.getItem('userInfo')!).value
      const headers = { Authorization: `Bearer ${token}`, projectId: projectId! }
      const reply = await fetch(`${url}/app/api/clan-member/v2/search?name=子谦`, { headers })
      return (await reply.json()).data.list
    },
    [app.url, projectId],
  )
  const proposed = { memberId, firstName: '郑', name: '子廉', sex: '男', relation: '生', rankingText: '长子' }
  await send('/clan-member/correction/save', { ...proposed, married: 0, memberStatus: 0, job: '教师' })
  await press(page, '纠正管理')
  await press(page, '查看详情')
  await expect.poll(() => page.getByLabel('名', { exact: true }).inputValue()).toBe('子廉')
  await expect.poll(() => page.getByLabel('职位').inputValue()).toBe('教师')
  await press(page, '通过审核')
  await press(page, '确定')
  await page.locator('article').getByText('已审核').waitFor()
  await page.goBack()

  await press(page, '操作日志')
  for (const text of ['创建家族', '修改隐私设置', '通过成员申请', '通过纠正'])
    await page.getByText(text).waitFor()
  await page.goBack()
  await page.getByText('族务管理').waitFor()
  await page.goBack()
  await card(page, '郑子廉').waitFor()
})

test('two who edit a family at once keep what each of them changed, and neither undoes the other unasked', async () => {
  const path = '/clan/admin/project-edit?id=1'
  const [one, other] = [await app.openSignedIn(path), await app.openSignedIn(path, people.chenWenyuan.phone)]
  const field = (page: Page, label: string) => page.getByLabel(label, { exact: true })
  const save = async (page: Page, notice: string) => {
    await press(page, '确认保存')
    await page.getByText(notice).waitFor()
  }
  const hall = await field(one, '堂号').inputValue()
  await field(other, '家族简介').fill('源出颍川。')
  await field(one, '堂号').fill('思源堂')
  await save(one, '保存成功')
  await save(other, '保存成功')
  await expect.poll(() => field(other, '堂号').inputValue()).toBe('思源堂')

  // The first page is still open, and knows nothing of the other's text.
  await field(one, '堂号').fill(hall)
  await save(one, '保存成功')
  await expect.poll(() => field(one, '家族简介').inputValue()).toBe('源出颍川。')

  await field(other, '堂号').fill('永思堂')
  await save(other, `堂号（现为“${hall}”）刚被他人修改，再次保存将以您填写的为准`)
  await save(other, '保存成功')
  await one.reload()
  await expect.poll(() => field(one, '堂号').inputValue()).toBe('永思堂')
})

test('who deletes a family is told what was paid for there, and may then delete it', async () => {
  const page = await app.openSignedIn('/clan/admin/project-edit?id=1')
  const remove = async () => {
    await press(page, '删除')
    await page.getByText('是否确定删除当前家族？').waitFor()
    await press(page, '确定')
  }
  await remove()
  await page.getByText(/笔捐款.*再次删除将一并删除/).waitFor()
  await press(page, '确定')
  await remove()
  await page.getByText('删除成功').waitFor()
})
