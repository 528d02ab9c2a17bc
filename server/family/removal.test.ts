import { expect, test } from 'vitest'
import { api } from '@/api'
import { callOperation, signInAs, signInSample, useLocalServer } from '../../tests/local'
import { activities, media } from '../areas/clan/activity/records'
import { campaigns, collectors, households, persons } from '../areas/clan/collect/records'
import { contents, pledges } from '../areas/content/records'
import { essays } from '../areas/clan/essay'
import { halls, tablets } from '../areas/sacrifice/hall/halls'
import { memorials } from '../areas/sacrifice/memorials'
import { notices } from '../base/notify'
import { idsOf, tables, type Row } from '../base/records'
import { editions, plans } from '../book/editions'
import { people as users } from '../sample/people'
import { lineages, members } from './records'

const server = useLocalServer()
const { db } = server

test('all that areas keep of a family goes with it, but not what users have paid for or made for themselves', async () => {
  // He is asked for a relative, whose name the server notes.
  const { token } = signInAs(server, users.chenZixuan.id)
  await callOperation(server.handle, token, 'POST /project/bind/relative', { name: '陈子轩' })
  signInSample(server)
  const projectId = 1
  const ofFamily = (row: { projectId?: unknown }) => row.projectId === projectId
  const clanIds = idsOf(db(lineages).where(ofFamily))
  const [albums, houses, shrines, campaign, people] = [
    idsOf(db(activities).where(ofFamily)),
    idsOf(db(households).where(ofFamily)),
    idsOf(db(halls).where(ofFamily)),
    idsOf(db(contents).where(row => ofFamily(row) && row.contentType === 3)),
    idsOf(db(members).where(({ clanId }) => clanIds.has(clanId))),
  ]
  const left = () => ({
    albums: db(activities).where(ofFamily).length,
    photos: db(media).where(({ activityId }) => albums.has(activityId)).length,
    campaigns: db(campaigns).where(ofFamily).length,
    collectors: db(collectors).where(ofFamily).length,
    households: db(households).where(ofFamily).length,
    relatives: db(persons).where(({ familyId }) => houses.has(familyId)).length,
    posts: db(contents).where(ofFamily).length,
    donors: db(pledges).where(({ newsId }) => campaign.has(newsId)).length,
    essays: db(essays).where(({ clanId }) => clanIds.has(clanId)).length,
    halls: db(halls).where(ofFamily).length,
    tablets: db(tablets).where(({ hallId }) => shrines.has(hallId)).length,
    memorials: db(memorials).where(({ memberId }) => people.has(memberId)).length,
    notices: db(notices).where(ofFamily).length,
    plans: db(plans).where(ofFamily).length,
    books: db(editions).where(({ plan }) => ofFamily(plan)).length,
  })
  const own = async () => [
    (await api.orderCenter.getList({ pageIndex: 1, pageSize: 99 })).data?.list!.length,
    db(memorials).where(({ userId }) => !!userId).length,
  ]
  const before = await own()
  expect(before).not.toContain(0)
  expect(Object.entries(left()).filter(([, count]) => !count)).toEqual([])
  // First it names what others have given.
  expect(await api.project.remove({ projectId })).toMatchObject({ msg: 0 })
  expect(await api.project.remove({ projectId })).toMatchObject({ msg: 1 })
  expect(Object.entries(left()).filter(([, count]) => count)).toEqual([])
  expect(await own()).toEqual(before)
  // A village goes on without its lineage. A new table forgets its family's records with `forgetWithFamily`.
  const isLeft = (row: Row & { projectId?: unknown; clanId?: number }) =>
    ofFamily(row) || clanIds.has(row.clanId!)
  expect(tables.filter(table => db(table).find(isLeft)).map(({ name }) => name)).toEqual(['villages'])
})
