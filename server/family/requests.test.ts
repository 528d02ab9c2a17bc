// @vitest-environment node
import { beforeEach, expect, test } from 'vitest'
import clanCollect from '@/api/clanCollect'
import contribution from '@/api/contribution'
import projectBind from '@/api/project/projectBind'
import user from '@/api/user'
import type { Household } from '@/types/collect'
import type { DonationPledge } from '@/types/content'
import { Role } from '@/types/project'
import { data, signInAs, useLocalServer } from '../../tests/local'
import { contents, pledges } from '../areas/content/records'
import { notices } from '../base/notify'
import { people } from '../sample/people'
import { applications, families, places } from './records'

const server = useLocalServer()
const { db } = server
const asker = people.liSiyuan
const { chenXiaolan: owner, chenWenyuan: coManager, chenXiaofeng: collector, chenZhiming: editor } = people
const family = { projectId: 1 }
const as = ({ id }: { id: number }) => signInAs(server, id)

beforeEach(() => {
  db(notices).remove(() => true)
  as(asker)
})

/** The users who got a message since the last call, each with the page that it leads to. */
async function newMessages() {
  const all = { owner, coManager, collector, editor, asker }
  const news: Record<string, string | undefined> = {}
  for (const [name, account] of Object.entries(all)) {
    as(account)
    const { list } = await data(user.message(-1, account.id, null, 1, 9))
    if (list!.length) news[name] = list!.map(({ page }) => page).join()
  }
  db(notices).remove(() => true)
  return news
}

test('those who review applications hear of one, and the applicant of what they decide', async () => {
  db(families).get(1)!.appConfig.isJoinRequest = 1
  const application = { fatherName: '李父', name: '李思源', phone: '139', village: '村' }
  for (const [status, page] of [
    [-1, '/clan/detail?id=1'],
    [1, '/clan/index?id=1'],
  ] as const) {
    as(asker)
    await data(projectBind.join(family, application))
    const queue = '/clan/admin/member-apply?projectId=1'
    expect(await newMessages()).toEqual({ owner: queue, coManager: queue })
    as(coManager)
    await data(projectBind.review(family, { ids: [db(applications).all.at(-1)!.id], status }))
    expect(await newMessages()).toEqual({ asker: page })
  }
})

test('those who look after a lineage’s households hear of one that was submitted', async () => {
  const region = { province: '福建省', city: '泉州市', county: '安溪县', countyId: 1, town: '镇', townId: 1 }
  const head = { name: '李有福', phone: '13900000007', sex: '男', generation: 3, village: '村' } as const
  const form = { id: 0, clanId: 1, adminId: null, collectId: 1, ...region, ...head } as Household
  const id = await data(clanCollect.family.register(family, form))
  expect(await newMessages()).toEqual({})
  as(asker)
  await data(clanCollect.family.finish(id))
  const page = `/clan/collect/member-map?familyId=${id}`
  expect(await newMessages()).toEqual({ owner: page, coManager: page, collector: page })
  as(collector)
  await data(clanCollect.family.disable(id))
  expect(await newMessages()).toEqual({ asker: page })
})

test('whoever is removed from a family hears of it, and nobody who leaves', async () => {
  for (const [remover, expected] of [
    [owner, { asker: '/clan/detail?id=1' }],
    [asker, {}],
  ] as const) {
    db(places).add({ ...family, userId: asker.id, role: Role.member })
    as(remover)
    await data(projectBind.quit(family, asker.id))
    expect(await newMessages()).toEqual(expected)
  }
})

test('those who confirm donations hear of a pledge, and the donor that it has arrived', async () => {
  const { id: newsId } = db(contents).find(row => row.contentType === 3 && row.projectId === 1)!
  const pledge = { newsId, name: '李思源', phone: '139', message: '', amount: 100 } as DonationPledge
  await data(contribution.add([pledge]))
  const desk = `/content/donation-manage?id=${newsId}`
  expect(await newMessages()).toEqual({ owner: desk, coManager: desk })
  as(owner)
  await data(contribution.confirm(db(pledges).all.at(-1)!.id, '100'))
  expect(await newMessages()).toEqual({ asker: `/content/notice-details?id=${newsId}` })
})
