import { expect, test } from 'vitest'
import type { Waiting } from '@/views/dev/waiting'
import { gone, press, useApp } from './app'

const app = useApp()

test('a household of three generations is registered, corrected, and entered into the tree', async () => {
  const relative = await app.openSignedIn('/clan/collect/family?projectId=1&clanId=99', '13900001010')
  await relative.getByLabel('户主姓名').fill('陈有福')
  await relative.getByLabel('联系电话').fill('13900003000')
  // The link is older than the family's lineages.
  await relative.getByRole('button', { name: '分支' }).click()
  await relative.getByRole('radio', { name: '漳州支谱' }).click()
  await relative.getByText('请选择户主世数').click()
  await relative.getByText('12世(晓)').click()
  await relative.getByLabel('镇', { exact: true }).fill('石桥镇')
  await relative.getByLabel('村', { exact: true }).fill('古塘村')
  await relative.getByRole('button', { name: '下一步' }).click()

  for (const [who, button, name] of [
    // The sheet of a head who is still alone opens by itself.
    ['', '添加儿子', '大海'],
    ['陈大海', '添加女儿', '小雨'],
  ] as const) {
    if (who) await relative.getByRole('button', { name: who }).first().click()
    await relative.getByRole('button', { name: button }).click()
    if (!who) await relative.getByRole('button', { name: '我知道了' }).click()
    await relative.getByLabel('名', { exact: true }).fill(name)
    await relative.getByRole('button', { name: '保存信息' }).click()
    await relative.getByText(`陈${name}`).first().waitFor()
  }
  await relative.getByRole('button', { name: '已完成采丁' }).click()
  await relative.getByRole('button', { name: '确定' }).click()
  await relative.getByText('总人数：3').waitFor()
  await relative.goBack()
  await relative.getByText('已提交的家庭无法修改').waitFor()

  const manager = await app.openSignedIn('/clan/collect/index?projectId=1')
  await manager
    .getByRole('row', { name: /陈有福.*古塘村.*3.*已完成/s })
    .getByText('陈有福')
    .click()
  await manager.getByRole('button', { name: '编辑成员' }).click()
  await manager.getByRole('button', { name: '陈小雨' }).click()
  await manager.getByRole('button', { name: '编辑信息' }).click()
  await manager.getByRole('button', { name: '我知道了' }).click()
  await manager.getByLabel('名', { exact: true }).fill('晓雨')
  await manager.getByRole('button', { name: '保存信息' }).click()
  await manager.getByRole('button', { name: '陈晓雨' }).waitFor()
  await gone(manager.getByRole('button', { name: '陈小雨' }))

  // The office has a page of its own, which a built app lacks.
  const households = `${app.url}/dev-console/households`
  const waiting: Waiting[] = await (await manager.request.get(households)).json()
  const address = `${households}/${waiting.find(({ name }) => name === '陈有福')!.id}`
  const { data: places } = await (await manager.request.get(address)).json()
  expect(places[0].name).toMatch(/^陈有福的父亲是11世/)
  const linked = await manager.request.post(address, { data: places[0] })
  expect(await linked.json()).toMatchObject({ msbox: '新增3位族员' })
  await app.restart(manager, '/clan/member/select?projectId=1')
  await manager.getByPlaceholder('请输入名字').fill('陈 大海')
  await press(manager, '搜索')
  await manager.getByRole('button', { name: /陈大海.*第13世.*陈有福/ }).waitFor()
})

test('the administrator orders the form by dragging, and hands a lineage to a collector', async () => {
  const manager = await app.openSignedIn('/clan/collect/index?projectId=1')
  const tap = (name: string | RegExp) => manager.getByRole('button', { name, exact: true }).click()

  await tap('采丁设置')
  await tap(/表单内容/)
  const handle = manager.getByLabel('拖动葬地')
  await handle.hover()
  const { x, y } = (await handle.boundingBox())!
  await manager.mouse.down()
  // Past six fields, to the top.
  await manager.mouse.move(x, y - 300, { steps: 10 })
  await manager.mouse.up()
  await tap('保存设置')
  await manager.getByText('性别、葬地、常用名').waitFor()
  await tap(/设置采丁起始世数/)
  await manager.getByText('自定义').click()
  // The list ends before this generation.
  await manager.getByLabel('设置采丁起始世数').pressSequentially('160')
  await tap('选择')
  await tap(/设置采丁起始世数\s*160世/)
  await manager.getByText('不限制').click()
  await tap('立即发起采丁')
  await manager.getByRole('img', { name: '《颍川陈氏族谱》采丁海报' }).waitFor()
  await tap('返回管理')

  await tap('采丁员')
  await tap('增加新采丁员')
  await manager.getByLabel('姓名').fill('张伟')
  await manager.getByLabel('手机').fill('13900001011')
  await manager.getByRole('checkbox', { name: '漳州支谱' }).click()
  await tap('确定添加')
  const card = manager.getByRole('article').filter({ hasText: '张伟' })
  await card.getByText('分支管理：[龙岩支谱]').waitFor()
  await card.getByRole('button', { name: '邀请协作' }).click()
  const invitation = new URL(await manager.getByLabel('分享链接').inputValue()).hash.slice(1)

  const collector = await app.openSignedIn(invitation, '13900001011')
  await collector.getByRole('button', { name: '确定' }).click()
  await collector.getByText('采丁管理').waitFor()
  await collector.getByRole('button', { name: '张伟' }).click()
  await collector.getByRole('menuitemradio', { name: '全部采丁员' }).click()
  await collector.getByRole('row', { name: /陈国泰/ }).waitFor()
  // Only those of the lineage.
  await expect.poll(() => collector.getByRole('row', { name: /采集/ }).count()).toBe(5)
})
