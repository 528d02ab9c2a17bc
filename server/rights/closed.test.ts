// @vitest-environment node
import { families } from '../family/records'
import { people } from '../sample/people'
import { member, relatives, testRights, users } from './table'

/** A closed family shows these to its own people alone. */

const id = member('陈世泽')
const { phone } = people.chenZixuan
/** The closed family of 陈文渊, which collects nothing. */
const other = { projectId: 6, clanId: 7 }
const page = { pageIndex: 1, pageSize: 10 }

testRights(
  [
    ['GET /project/circle', relatives],
    ['GET /project/get/:id', relatives, { id: 1 }],
    ['GET /project/list/v2/clan', users],
    ['POST /project/add-history', relatives],
    ['GET /project/history-list', relatives],
    ['GET /project/bind/groups', relatives],
    ['GET /user/detail/user-and-member', relatives, { memberId: id }],
    ['GET /user/detail/user-and-member', relatives, { userId: people.chenZixuan.id }],

    ['GET /clan-member/v3/home', relatives],
    ['GET /clan-member/family/v3', relatives, { id }],
    ['GET /clan-member/edit-data', relatives, { id }],
    ['GET /clan-member/detail/:id', relatives, { id }],
    ['GET /clan-member/favorite', relatives, { id }],
    ['GET /clan-member/v2/search', relatives, { name: '世泽' }],
    ['GET /clan-member/search', relatives, { name: '世泽' }],
    ['GET /clan-member/groups/branch', relatives],
    ['POST /clan-member/v3/preview/list', relatives],
    ['POST /clan-member/v2/preview/list', relatives],
    ['GET /clan-member/correction/:id', relatives, { id }],
    ['POST /clan-member/admin/correction/check/', relatives, { id, content: '有误' }],
    ['POST /clan-member/correction/save', relatives, { memberId: id, content: '有误' }],
    ['GET /clan-member/list/v2/generation', relatives],
    ['GET /clan-member/list/v2/village', relatives],
    ['GET /clanCircle/member-list', relatives],
    ['GET /elite/v2/list', relatives],
    ['GET /surname/v3/member/tree/list', relatives, { memberId: id }],
    ['GET /surname/v3/member/details/:id', relatives, { id }],
    [
      'POST /project/bind/bind-request',
      ['chenZixuan'],
      { memberId: member('陈子轩'), name: '陈子轩', phone },
    ],

    [
      'POST /project/bind/relative',
      ['chenZixuan'],
      { clanId: 1, name: '陈子轩' },
      { clanId: 3, name: '林国华' },
    ],

    // Relatives need these for a registration, so they stay open where the family collects.
    ['GET /clan/v2/config', ['chenWenyuan'], other],
    ['GET /project/v2/config', ['chenWenyuan'], other],
    ['GET /project/v2/area', ['chenWenyuan'], other],
    ['GET /project/list/v2/generation', ['chenWenyuan'], other],

    ['GET /pw/:id', relatives, { id: 1 }],
    ['GET /pw/v3/list', relatives],
    ['GET /clanArticle/v2/chapters', relatives],
    ['GET /pwCatalog/catalogList', relatives],
    ['GET /clan-print/v6/sample/publish/list', relatives],
    ['GET /clan-print/v5/sample/list', relatives],
    ['GET /clan-print/v4/sample/preview', relatives, { id: 1 }],
    ['POST /clan-print/v2/sample/favorite/:id', relatives, { id: 1 }],

    ['GET /hall/v3/list', relatives],
    ['GET /hall/info/:id', relatives, { id: 1 }],
    ['POST /hall/favorite', relatives, { hallId: 1 }],
    ['GET /hall/tablet/list', relatives, { hallId: 1 }],
    ['GET /hall/tablet/search', relatives, { hallId: 1, name: '世泽' }],
    ['GET /sacrifice/redirect', relatives, { id: 11 }],
    ['GET /sacrifice/get', relatives, { id: 11 }],
    ['GET /sacrifice/get', relatives, { memberId: id }],
    ['POST /sacrifice/custom/add-or-edit', relatives, { memberId: id, name: '陈世泽' }],
    ['GET /sacrifice/list/v2/project', relatives],
    ['POST /sacrifice/favorite', relatives, { sacrificeId: 11 }],
    ['GET /sacrifice/ranking/v2/filialPiety', relatives],
    ['GET /sacrifice/ranking/v2/popularity', relatives],
    ['GET /sacrifice/message/list', relatives, { sacrificeId: 11 }],
    ['POST /sacrifice/message/add', relatives, { sacrificeId: 11, content: '思念' }],
    ['GET /sacrifice/pool/list/desk', relatives, { sacrificeId: 11 }],
    ['GET /sacrifice/pool/list', relatives, { sacrificeId: 11 }],
    ['POST /sacrifice/pool/payment', relatives, { sacrificeId: 11, itemId: 8, count: 1, payType: 1 }],
    ['GET /sacrifice/log/list', relatives, { sacrificeId: 11 }],
    ['GET /sacrifice/log/list/scroll', relatives, { sacrificeId: 11 }],
    ['GET /sacrifice/lifetime/get', relatives, { sacrificeId: 11 }],
    ['GET /sacrifice/lifetime/video/list', relatives, { type: 2, targetId: 11 }],
    ['GET /sacrifice/lifetime/album/list', relatives, { type: 2, targetId: 11 }],
    ['GET /sacrifice/lifetime/article/list', relatives, { type: 2, targetId: 11 }],

    ['GET /content/v2/list', relatives, { publishType: 1, ...page }],
    ['GET /content/:id', relatives, { id: 1 }],
    ['GET /content/like/:id', relatives, { id: 1 }],
    ['GET /content/share/:id', relatives, { id: 1 }],
    ['POST /content/reply', relatives, { contentId: 1, content: '好' }],
    ['POST /content/add', relatives, { contentType: 0, publishType: 1, content: '冬至', status: 3 }],
    ['GET /content/reply/like/:id', relatives, { id: 1 }],
    ['GET /content/reply/list', relatives, { contentId: 1 }],
    ['GET /content/donation/:id', relatives, { id: 19 }],
    ['GET /content/donation/list', relatives, { id: 19, ...page }],
    [
      'POST /contribution/add',
      relatives,
      [{ newsId: 19, name: '李思源', phone: '13700000000', amount: 100 }],
    ],

    ['GET /project/v2/ticket/check', relatives],
    ['GET /project/activity', relatives],
    ['GET /project/activity/:id', relatives, { id: 1 }],
    ['GET /project/activity/get/:id', relatives, { id: 1 }],
    ['POST /project/activity/like/:id', relatives, { id: 1 }],
    ['GET /filespace/stat', relatives],
    ['POST /project/activity/details/like/:id', relatives, { id: 101 }],
    ['POST /project/activity/details/share/:id', relatives, { id: 101 }],
    ['GET /project/activity/slide/:id', relatives, { id: 101 }],
    ['GET /project/activity/slide', relatives, { activityId: 1 }],
    ['GET /project/activity/reply/:id', relatives, { id: 101 }],
    ['POST /project/activity/reply/like/:id', relatives, { id: 1 }],
    ['GET /village/v2/projectList', relatives],
    ['GET /village/memberList', relatives, { villageId: 350602005010 }],
  ],
  db => void (db(families).get(1)!.appConfig.privacyType = 0),
)
