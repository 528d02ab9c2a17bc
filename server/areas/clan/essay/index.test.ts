import { expect, test } from 'vitest'
import { api } from '@/api'
import pw from '@/api/pw/pw'
import pwCatalog from '@/api/pw/pwCatalog'
import type { EssayCatalog } from '@/types/book'
import type { ApiReply } from '@/types/common'
import { listOf } from '@/utils/reply'
import { foundLineage } from '../../../family/founding'
import { STRANGER, useSmallFamily } from '../../../family/fixture'
import { places } from '../../../family/records'

const small = useSmallFamily()
const { db, as } = small

/** Asks like the editor that was opened from the family's list, which knows the lineages by their catalogs. */
const client = () => small.client(0)
const catalogs = async () =>
  listOf(await client().get<ApiReply<(EssayCatalog & { clanId: number })[]>>('/pwCatalog/catalogList'))
async function write(catalogName: string, title: string, lineage?: number) {
  const clanId = lineage ?? (await catalogs()).find(({ name }) => name === catalogName)?.clanId
  return client().post('/pw/save', { id: 0, clanId, type: 1, src: '', content: '文', catalogName, title })
}

async function essaysIn(catalog: string) {
  const groups = listOf(await pw.list({ projectId: small.projectId }))
  return groups.find(({ name }) => name === catalog)!.children!
}
const titles = async (catalog: string) => (await essaysIn(catalog)).map(({ name }) => name)

function secondLineage() {
  const form = { name: '二房', firstName: '陈', hall: '', province: '', city: '', district: '' }
  return foundLineage(db, small.projectId, { ...form, ancestor: '启贤' }).id
}

test('an essay that is begun from the family’s list is for a lineage that has its catalog and is the writer’s to write for', async () => {
  const second = secondLineage()
  const scopes = [{ clanId: second, memberIds: [] }]
  const { projectId } = small
  db(places).add({ projectId, userId: STRANGER, role: 4, permissions: ['projectEditArticle'], scopes })

  as(STRANGER)
  expect((await catalogs())[0]).toMatchObject({ name: '谱序', clanId: second })
  await pwCatalog.add({ clanId: second, title: '二房人物' })
  expect(await write('二房人物', '启贤公传')).toMatchObject({ msg: 1 })

  // Others find that catalog in the family's list, too.
  as(2)
  expect(await write('二房人物', '启贤公墓志')).toMatchObject({ msg: 1 })
  expect(await write('三房人物', '传')).toMatchObject({ msg: 0, msbox: '请选择类目' })
  expect(await titles('二房人物')).toEqual(['启贤公传', '启贤公墓志'])
})

test('the family’s list tells what its reader may not write in', async () => {
  const clanId = secondLineage()
  await pwCatalog.add({ clanId: small.clanId, title: '长房人物' })
  await write('谱序', '旧序')
  await write('谱序', '二房序', clanId)
  const scopes = [{ clanId, memberIds: [] }]
  const { projectId } = small
  db(places).add({ projectId, userId: STRANGER, role: 4, permissions: ['projectEditArticle'], scopes })
  const fixed = async () =>
    listOf(await pw.list({ projectId })).flatMap(({ name, isFixed, children }) =>
      [{ name, isFixed }, ...children!].flatMap(one => (one.isFixed ? one.name : [])),
    )
  expect(await fixed()).toEqual([])
  as(STRANGER)
  expect(await fixed()).toEqual(['旧序', '长房人物'])
})

test('essays of two lineages change places in the catalog that they share', async () => {
  await write('谱序', '旧序')
  await write('谱序', '二房序', secondLineage())
  const [old, later] = await essaysIn('谱序')
  await pw.sort([
    { id: old!.id, sort: 1 },
    { id: later!.id, sort: 0 },
  ])
  expect(await titles('谱序')).toEqual(['二房序', '旧序'])
})

test('a deleted lineage leaves its essays and catalogs to the family', async () => {
  const clanId = secondLineage()
  for (const title of ['二房人物', '诗文']) await pwCatalog.add({ clanId, title })
  await pwCatalog.add({ clanId: small.clanId, title: '诗文' })
  await write('二房人物', '启贤公传')
  expect(await api.project.clan.remove({ projectId: small.projectId, clanId })).toMatchObject({ msg: 1 })
  expect(await titles('二房人物')).toEqual(['启贤公传'])
  const left = listOf(await pwCatalog.getCatalogList(small.clanId)).filter(({ isSystem }) => !isSystem)
  expect(left.map(({ name }) => name).sort()).toEqual(['二房人物', '诗文'])
})
