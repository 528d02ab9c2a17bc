// @vitest-environment node
import { writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { temporaryFolder } from '../../tests/disk'
import { media } from '../areas/clan/activity/records'
import { contents } from '../areas/content/records'
import { createLocalServer } from '../index'

const folder = temporaryFolder('films')

test('films of older records lose the picture of the sea that is none of theirs; photos keep it', () => {
  const { db, close } = createLocalServer()
  const [post] = db(contents).all
  const [photo] = db(media).all
  close()
  const sea = '/images/sample/photo-sea-wide.png'
  const film = { path: '/uploads/0123456789abcdef01234567.mp4', cover: sea }
  const tables = {
    contents: [{ ...post, media: [film] }],
    activityMedia: [
      { ...photo, id: 1, ...film },
      { ...photo, id: 2, path: sea, cover: sea },
    ],
  }
  writeFileSync(join(folder, 'records.json'), JSON.stringify({ tables, lastIds: {} }))
  const next = createLocalServer({ file: join(folder, 'records.db') })
  const cover = '/images/app2/film.png'
  expect(next.db(contents).get(post!.id)!.media).toMatchObject([{ ...film, cover }])
  expect(
    next
      .db(media)
      .all.slice(0, 2)
      .map(({ cover }) => cover),
  ).toEqual([cover, sea])
  next.close()
})
