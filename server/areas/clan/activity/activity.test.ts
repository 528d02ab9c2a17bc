import { expect, test } from 'vitest'
import { api } from '@/api'
import type { ActivityStored } from '@/types/activity'
import type { ApiReply } from '@/types/common'
import { dataOf } from '@/utils/reply'
import { STRANGER, useSmallFamily } from '../../../family/fixture'
import { join } from '../../../family/access'
import { people } from '../../../sample/people'
import { secondsOf } from './duration'

const family = useSmallFamily()
const scope = () => ({ projectId: family.projectId, clanId: family.clanId })

async function album() {
  await api.activity.save(scope(), { id: null, title: '清明', date: '2026-04-05', introduce: '' })
  const { list } = dataOf(await api.activity.list(scope(), { pageIndex: 1, pageSize: 10 }))
  return list![0]!.id
}

async function upload(activityId: number, name = 'a.png', subType = 701) {
  const body = new FormData()
  body.set('file', new File(['picture'], name))
  body.set('activityId', String(activityId))
  body.set('subType', String(subType))
  const { session } = await import('@/utils/session')
  const reply = await fetch('http://localhost/app/api/project/activity/upload', {
    method: 'POST',
    headers: { Authorization: `Bearer ${session.user!.token}`, projectId: String(family.projectId) },
    body,
  })
  return (await reply.json()) as ApiReply<ActivityStored>
}

async function addPhoto(activityId: number) {
  const stored = dataOf(await upload(activityId))
  const sent = { ...stored, id: 0, activityId, type: 1 as const, introduce: '合影' }
  const save = () => api.activity.saveUploads(scope(), [{ ...sent, media: { path: 'x', cover: 'x' } }])
  expect([await save(), await save()]).toMatchObject([{ msg: 1 }, { msg: 1 }])
  return stored
}

test('a photo stands in the album once, with the file that was sent', async () => {
  const id = await album()
  const { media } = await addPhoto(id)
  const { details, imgCount } = dataOf(await api.activity.details(scope(), id))
  expect(details).toMatchObject([{ introduce: '合影', media: { path: media.path } }])
  expect(imgCount).toBe(1)
  expect(await upload(id, 'page.html')).toMatchObject({ msg: 0 })
})

test('an introduction keeps the gap before its first paragraph', async () => {
  const id = await album()
  const introduce = '　　清明时节，\n　　合族祭祖。'
  await api.activity.save(scope(), { id, title: '清明', date: '2026-04-05', introduce })
  expect(dataOf(await api.activity.details(scope(), id)).introduce).toBe(introduce)
})

test('members look, like and answer; only managers and uploaders change the album', async () => {
  const id = await album()
  await addPhoto(id)
  const mediaId = dataOf(await api.activity.details(scope(), id)).details![0]!.id
  const comment = (content: string, parentId: number | null) =>
    api.activity.comment(scope(), { detailsId: mediaId, content, parentId })
  await comment('好', null)

  join(family.db, people.chenJianguo.id, family.projectId)
  family.as(people.chenJianguo.id)
  expect(await api.activity.likeMedia(scope(), mediaId)).toMatchObject({ msg: 1 })
  const first = dataOf(await api.activity.comments(scope(), mediaId)).list![0]!
  await comment('是啊', first.id)
  const answer = dataOf(await api.activity.comments(scope(), mediaId)).list![0]!.children![0]!
  await comment('对', answer.id)
  const { total, list } = dataOf(await api.activity.comments(scope(), mediaId))
  expect([total, list!.length, list![0]!.children!.length]).toEqual([3, 1, 2])
  for (const refused of [
    await api.activity.remove(scope(), id),
    await api.activity.removeMedia(scope(), mediaId),
    await api.activity.removeComment(scope(), first.id),
    await upload(id),
  ])
    expect(refused).toMatchObject({ msg: 405 })

  // The same ids under another family's name lead nowhere.
  family.as(STRANGER)
  expect(await api.activity.details({ projectId: 1, clanId: 1 }, id)).not.toMatchObject({ msg: 1 })
})

test('reads how long a video runs', () => {
  const mp4 = Buffer.alloc(60)
  mp4.write('mvhd', 8)
  mp4.writeUInt32BE(1000, 24)
  mp4.writeUInt32BE(75_500, 28)
  expect([secondsOf(mp4), secondsOf(Buffer.from('mvhd')), secondsOf(Buffer.alloc(0))]).toEqual([75.5, 0, 0])
})
