import { people } from '@server/sample/people'
import { villages } from '@server/sample/villages'

/** The sample user writes this everywhere. */
export const content = '昔我往矣'
const { phone } = people.chenXiaolan

const ARTICLE = 19_000
/** A family that shows itself to its own people alone. */
const CLOSED = { projectId: 6, clanId: 7 }

/** Her calls that fill the tables in which the samples have nothing of her. */
export const deeds: [operation: string, input?: object][] = [
  ['POST /user/detail/save', { nickName: '陈晓岚', original: '{}' }],
  ['POST /content/add', { contentType: 1, publishType: 1, content, status: 3 }],
  ['POST /content/add', { contentType: 3, publishType: 1, content, status: 0 }],
  [
    'POST /contribution/add',
    [{ newsId: 19, name: '陈晓岚', phone, amount: 100, message: content, remark: content }],
  ],
  ['GET /content/blacklist/add/:userId', { userId: 14 }],
  ['POST /report/add?formKey=1', { toUserId: 14, content }],
  ['POST /project/activity/reply', { detailsId: 103, content }],
  ['POST /find/like/:id', { id: 1 }],
  ['POST /find/collect/:id', { id: 1 }],
  ['POST /findComment/add', { findId: 1, content }],
  ['POST /find/order/edit', { name: '陈晓岚', phone, province: '福建省' }],
  ['POST /seek-root/add', { firstName: '陈', phone, province2: '福建省', content }],
  ['POST /seek-root/reply', { seekRootId: 1, content }],
  ['GET /seek-root/like', { id: 1, value: true }],
  ['GET /seek-root/block', { seekRootId: 2 }],
  ['GET /osgBook/health'],
  ['POST /surname/v3/content/comment/add', { contentId: ARTICLE, details: content }],
  ['POST /surname/v3/content/comment/like/:id', { id: 1 }],
  ['POST /surname/v3/content/like/:id', { id: ARTICLE }],
  ['POST /surname/v3/content/history/:id', { id: ARTICLE }],
  ['POST /sacrifice/message/add', { sacrificeId: 11, content }],
  ['POST /sacrifice/pool/payment', { sacrificeId: 11, itemId: 1, count: 1, payType: 0 }],
  ['GET /hall/info/:id', { id: 1, isView: true }],
  ['POST /hongbao/exchange/:code', { code: 'JIAPU2026' }],
  ['POST /productComment/add', { orderItemId: 1101, score: 5, content }],
  [
    'POST /named',
    { familyName: '陈', sex: 1, city: 350_600, year: 2026, month: 12, day: 21, designatedName: '' },
  ],
  ['POST /question/setQuestionGoodOrSad', { id: 1, type: 1 }],
  ['POST /feedback/add', { type: 1, content, phone }],
  ['GET /task/execute/:kind', { kind: 1 }],
  ['GET /task/execute/:kind', { kind: 0 }],
  ['GET /task/drawTaskReward/:id', { id: 1 }],
  ['GET /pointProduct/changeCredit/:id', { id: 4 }],
  ['POST /village/correction/save', { villageId: villages.gutang, remark: content }],
  ['POST /clan-member/correction/save', { memberId: 20, content }],
  ['POST /project/add-history'],
  ['GET /project-admin/search/:phone', { phone: people.liSiyuan.phone }],
  ['POST /project/sort', { projectIds: [1] }],
  ['POST /project/bind/relative', { ...CLOSED, name: '王继达' }],
  ['POST /project/bind/request', { ...CLOSED, name: '陈晓岚', phone, fatherName: content }],
  ['POST /project/bind/password/:password', { ...CLOSED, password: 'sanhuai' }],
]
