// @vitest-environment node
import { villages } from '../sample/villages'
import { managers, testRights, users, writers } from './table'

/** Rights in circles: to change posts, donations, albums and the gazetteers of villages. */

const post = { publishType: 1, content: '冬至', status: 3 }
const POST = 0
const NOTICE = 2
/** 林秀英 has written the first post, and 陈建国 the first reply to it. */
const author = 'linXiuying'
const pledge = { newsId: 19, name: '李思源', phone: '13700000000', amount: 100 }
const album = { title: '祭祖', date: '2026-12-21' }
/** A photo of an album, which 林秀英 has uploaded, and what she has said of another. */
const PHOTO = 103
const COMMENT = 2
const village = { id: villages.gutang, villageId: villages.gutang, name: '古塘村' }
const keepers = managers
const CORRECTION = 100_001

function upload() {
  const form = new FormData()
  form.append('activityId', '1')
  form.append('subType', '701')
  form.append('file', new File(['picture'], 'picture.png'))
  return form
}

testRights([
  ['GET /content/get/:id', [author], { id: 1 }],
  ['POST /content/add', writers, { contentType: POST, ...post }],
  ['POST /content/add', managers, { contentType: NOTICE, ...post }],
  ['POST /content/add', [author], { id: 1, contentType: POST, ...post }],
  ['GET /content/del/:id', [...managers, author], { id: 1 }],
  ['GET /content/like/:id', users, { id: 1 }],
  ['POST /content/top/:id', managers, { id: 1 }],
  ['POST /content/reply', writers, { contentId: 1, content: '好' }],
  ['GET /content/reply/like/:id', users, { id: 1 }],
  ['GET /content/reply/del/:id', [...managers, 'chenJianguo', author], { id: 1 }],

  ['POST /contribution/add', writers, [pledge]],
  ['GET /contribution/append', [...managers, 'chenJianguo'], { id: 1, amount: 100 }],
  ['GET /contribution/confirm', managers, { id: 1, amount: 20_000 }],
  ['GET /contribution/delete/:id', managers, { id: 1 }],
  ['GET /contribution/details', managers, { id: 19 }],

  ['POST /project/activity', managers, album],
  ['POST /project/activity', managers, { id: 1, ...album }],
  ['POST /project/activity/:id', managers, { id: 1 }],
  ['POST /project/activity/upload', managers, upload],
  ['GET /project/activity/details/:id', [...managers, author], { id: PHOTO }],
  ['POST /project/activity/details', [...managers, author], [{ id: PHOTO, introduce: '祭祖' }]],
  ['POST /project/activity/details', [author], [{ userFileId: PHOTO, introduce: '祭祖' }]],
  ['POST /project/activity/details/introduce', [...managers, author], { id: PHOTO, introduce: '祭祖' }],
  ['POST /project/activity/details/cover/:id', managers, { id: PHOTO }],
  ['POST /project/activity/details/delete/:id', [...managers, author], { id: PHOTO }],
  ['POST /project/activity/reply', writers, { detailsId: PHOTO, content: '好' }],
  ['POST /project/activity/reply/delete/:id', [...managers, author], { id: COMMENT }],

  ['POST /village/save', keepers, village],
  ['GET /village/correction/list', keepers, village],
  ['GET /village/correction/detail/:id', keepers, { id: CORRECTION }],
  ['GET /village/correction/accept/:id', keepers, { id: CORRECTION }],
  ['GET /village/correction/reject/:id', keepers, { id: CORRECTION }],
])
