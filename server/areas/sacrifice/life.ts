import type { Replies } from '@/api/sacrifice/sacrifice'
import {
  LifeOwner,
  type LifeAlbumRow,
  type LifeArticleRow,
  type LifeStory,
  type LifeTextBlock,
  type LifeVideo,
} from '@/types/sacrifice'
import { twoDigits } from '@/utils/time'
import { ok, paged, refuse, type Call, type Operations } from '../../base/operations'
import { pictureOf, sizeOf } from '../../sample/pictures'
import { filmOf } from '../film'
import { halls, openHall } from './hall/halls'
import { vrWorks } from './vrSacrifice'
import { memorialOf, memorials, openMemorial } from './memorials'
import { incenseAt, incenseOf, newestAt, worshipRecord } from './offerings'
import { openPlace } from './places'
import { sampleAlbums, sampleArticles, sampleVideos } from './media'

/** The hall or person whose pictures, videos and texts are asked for. A memorial and its tomb share them. */
interface Subject {
  kind: 'hall' | 'person'
  id: number
}

/** The halls and memorials that show the sample pictures, videos and texts, by their ids. */
const withSamples: Record<Subject['kind'], number[]> = { hall: [1, 2], person: [2, 11, 12, 13, 14, 21] }
const mediaOf = <T extends { kind: Subject['kind'] }>(all: T[], { kind, id }: Subject) =>
  withSamples[kind].includes(id) ? all.filter(row => row.kind === kind) : []

/** The subject that a list's `type` and `targetId` name, for who may see it. */
function openSubject(call: Call): Subject {
  const id = call.int('targetId')
  if (call.int('type') === LifeOwner.hall) {
    openHall(call, id)
    return { kind: 'hall', id }
  }
  if (call.int('type') === LifeOwner.member) return { kind: 'person', id: memorialOf(call, id).id }
  if (call.db(memorials).get(id)) openMemorial(call, id)
  else if (!call.db(vrWorks).get(id)) refuse('纪念馆不存在或已删除')
  return { kind: 'person', id }
}

const albumRow = ({ id, title, pictures }: (typeof sampleAlbums)[number]): LifeAlbumRow => ({
  id,
  title,
  cover: pictureOf(pictures[0]!),
  count: pictures.length,
})
const articleRow = ({
  id,
  title,
  source,
  friendlyTime,
  picture,
}: (typeof sampleArticles)[number]): LifeArticleRow => ({
  id,
  title,
  source,
  friendlyTime,
  image: pictureOf(picture),
})
const videoRow =
  ({ origin }: Call) =>
  ({ id, scene }: (typeof sampleVideos)[number]): LifeVideo => {
    const { path, duration } = filmOf(origin, scene)
    const preview = `/images/sample/photo-${scene}-tall.png`
    return { id, url: path, preview, durationTime: `0:${twoDigits(duration)}` }
  }

/** How much of each list the digest shows. */
const SOME = 3

function about(
  call: Call,
): Pick<LifeStory['data'], 'name' | 'photo' | 'birthData' | 'deathData' | 'lifeTime'> {
  const hall = call.db(halls).get(call.int('hallId'))
  if (hall)
    return { name: hall.name, photo: hall.image, birthData: null, deathData: null, lifeTime: hall.story }
  const { person } = openMemorial(call, call.int('tombId') || call.int('sacrificeId'))
  return { ...person, lifeTime: person.lifeTime ?? '' }
}

export default {
  'GET /sacrifice/lifetime/get': call => {
    const { db } = call
    const place = openPlace(call)
    const [kind, number] = place.split('-')
    const subject: Subject = { kind: kind === 'hall' ? 'hall' : 'person', id: Number(number) }
    const albums = mediaOf(sampleAlbums, subject)
    const videos = mediaOf(sampleVideos, subject)
    const articles = mediaOf(sampleArticles, subject)
    return ok({
      data: {
        ...about(call),
        popularity: kind === 'hall' ? incenseAt(db, place) : incenseOf(db, subject.id),
        articleCount: articles.length,
        videoCount: videos.length,
        albumCount: albums.length,
      },
      pools: newestAt(db, place)
        .slice(0, SOME)
        .map(row => worshipRecord(db, row)),
      articles: articles.slice(0, SOME).map(articleRow),
      videos: videos.slice(0, SOME).map(videoRow(call)),
      albums: albums.slice(0, SOME).map(albumRow),
    })
  },
  'GET /sacrifice/lifetime/video/list': call =>
    paged(call, mediaOf(sampleVideos, openSubject(call)).map(videoRow(call))),
  'GET /sacrifice/lifetime/album/list': call =>
    paged(call, mediaOf(sampleAlbums, openSubject(call)).map(albumRow)),
  'GET /sacrifice/lifetime/article/list': call =>
    paged(call, mediaOf(sampleArticles, openSubject(call)).map(articleRow)),
  'GET /sacrifice/lifetime/album/get/:id': ({ int }) => {
    const { id, title, pictures } =
      sampleAlbums.find(row => row.id === int('id')) ?? refuse('相册不存在或已删除')
    return ok({ id, title, details: pictures.map(name => ({ url: pictureOf(name) })) })
  },
  'GET /sacrifice/lifetime/article/get/:id': ({ int }) => {
    const found = sampleArticles.find(row => row.id === int('id')) ?? refuse('文章不存在或已删除')
    const { image, ...row } = articleRow(found)
    const texts = found.text.split('\n').map((content): LifeTextBlock => ({ type: 2, content }))
    const picture: LifeTextBlock = { type: 3, image: { url: image, ...sizeOf(found.picture) } }
    return ok({ ...row, details: [texts[0]!, picture, ...texts.slice(1)] })
  },
} satisfies Operations<Replies>
