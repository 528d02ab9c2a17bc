/*
 * Gives the expected requests for accounts, chat, help, payments, coupons, posts, comments and the
 * search for roots. Each entry pairs a closure that makes one API call with the verb and address
 * it must request, followed by the body where a POST has one. `rows` takes the module name, the
 * entries and the request options they share, and the groups are spread into one flat array that
 * api.test.ts loads through its glob. The closures matter: building the table calls nothing, and
 * each call runs only inside its test, after `httpWrapper` has been mocked.
 */
import { api } from '@/api'
import { rows, some, type CallRow } from './row'

/**
 * `user.check('old')` requests the same address as `user.check()`: the token goes into the
 * options, not the query. `check2('push', 'old')` splits its arguments, the first into the body as
 * `cid` and the second into the options. Optional arguments must vanish when missing, so
 * `userAndMemberDetails(5, null, 7)` asks with projectId=5&memberId=7 and no userId. Positions
 * matter in `message(-1, 3, 4, 2, 9)`, which fills type, userId, operateId, pageIndex and pageSize
 * in that order. `logout('9')` expects an empty object as its body while `bindPhone` expects none,
 * and `toEqual` tells the two apart.
 */
const { user, user2, userAvatar, userAvatarBox, userGrowLevel, chat, question, agent } = api
/**
 * `payment.undone(3)` leaves outTradeNo out, and passing 'T5' adds it to the same address.
 * `charge.confirm('T5', null)` expects outTradeNo alone, as the test drops null fields from the
 * body it saw. In `payment.confirm` the result object stays nested under resultData, and the
 * dropping reaches only the top level. A zero is a real value here: `task.getList(0)` ends in /0.
 * Reserved characters are escaped, so the returnUrl '/a?b=1' is written %2Fa%3Fb%3D1 in the query
 * and the code 'a b/c' is a%20b%2Fc in the path, where a bare slash would start a new segment.
 */
const { payment, coupon, charge, coin, point, signIn, task, hongbao, withdraw, address, orderCenter } = api
/**
 * Null and '' part ways in these modules. `content.list` with publishType null and firstName ''
 * expects no publishType but an empty firstName=, whereas `seekRoot.list(null, null, null, 2, 9)`
 * expects userId= and firstName= to be there, empty, with sort=0. `replyList` does the same for
 * userId, parentId and sort. `content.get(5)` and `content.getEdit(5)` differ only in the path,
 * /content/5 against /content/get/5. `seekRoot` covers several route prefixes: /seek-root,
 * /seekRoot, /osgBook, /osgOrder and /osgCollect. Its `osgCollect(5)` is a POST whose id sits in
 * the query, so the row has no body.
 */
const { content, find, findComment, seekRoot, osg } = api
/**
 * The two values differ from each other, so a call that swaps them fails. Some calls receive this
 * very object and others a spread copy, so none may change it, or the rows run later would send
 * something else. Where it is spread doesn't matter, because `normal` in api.test.ts sorts the
 * query by name on both sides. For `orderCenter.getList({ ...page, typeList: [1, 3] })` both end
 * as pageIndex=2&pageSize=9&typeList=1&typeList=3. The sort is stable, so repeated names keep
 * their order, and [3, 1] would not match this row.
 */
const page = { pageIndex: 2, pageSize: 9 }
/**
 * Expected options of the calls sent with `auth` off, such as logging in, the help questions and
 * the lists of `find`, `seekRoot` and `osg`. The test compares options whole after dropping null
 * ones, so false counts as a value, and a row without options passes only when the call sets none.
 * That is why one module appears in several groups: `find.list` belongs here and `find.like` does
 * not. Changing `auth` in an API module therefore means moving the method's row to another group
 * as well. `loginGuest` needs `quiet` besides, so its group writes its own object in place of this
 * one.
 */
const signedOut = { auth: false }

/**
 * The test walks these rows, not the methods of `api`, so a new method is covered only once it
 * gets a row. Write an address from the part after /app/api, which the test puts in front. Chinese
 * text may stay unescaped, as both sides go through `URL`, which encodes it. An & inside a value
 * must be escaped: `scanLogin('a&b=c')` is written code=a%26b%3Dc, since a bare & would start a
 * second parameter. List zeros and empty strings in a body, as in { id: 5, address: '' }, because
 * only null and undefined are dropped before comparing.
 */
export default [
  ...rows('user', [[() => user.check(), 'GET /user/check/user']]),
  ...rows('user', [[() => user.check('old'), 'GET /user/check/user']], { token: 'old' }),
  ...rows('user', [[() => user.check2('push', 'old'), 'POST /user/check/user', { cid: 'push' }]], {
    token: 'old',
    quiet: true,
  }),
  ...rows('user', [[() => user.loginGuest(), 'GET /login/guest']], { auth: false, quiet: true }),
  ...rows('user', [[() => user.messageCount(), 'GET /user/message/count']], { quiet: true }),
  ...rows('agent', [[() => agent.join('s'), 'GET /agent/join?shareValue=s']], { quiet: true }),
  ...rows(
    'user',
    [
      [() => user.debugLogin('a b'), 'GET /user/login/debug?code=a%20b'],
      [
        () => user.loginWithAccount({ phone: '1', password: 'p', code: '' }),
        'POST /login/account',
        { phone: '1', password: 'p', code: '' },
      ],
      [
        () => user.loginWithPhone({ phone: '1', code: '2', cid: null }),
        'POST /login/phone',
        { phone: '1', code: '2' },
      ],
      [() => user.sendCode('1/2'), 'GET /sms/1%2F2'],
    ],
    signedOut,
  ),
  ...rows('user', [
    [() => user.scanLogin('a&b=c'), 'GET /login/scan?code=a%26b%3Dc'],
    [
      () => user.changePassword({ oldPassword: 'a', newPassword: 'b' }),
      'POST /login/password/change',
      { oldPassword: 'a', newPassword: 'b' },
    ],
    [() => user.changePhone(some({ oldPhone: '1' })), 'POST /user/change/phone', { oldPhone: '1' }],
    [() => user.logout('9'), 'POST /login/logout/9', {}],
    [() => user.bind2(5), 'GET /user/bind/clan/member/id?memberId=5'],
    [() => user.bind2(5, '1'), 'GET /user/bind/clan/member/id?memberId=5&phone=1'],
    [() => user.bindChange(5), 'GET /user/bind/v2/change?projectId=5'],
    [() => user.bindApply(5, '1-5'), 'GET /user/bind/clan/member/apply?id=5&dna=1-5'],
    [() => user.bindInfo({ nickName: '陈' }), 'POST /user/bind/wxinfo2', { nickName: '陈' }],
    [() => user.bindWXPhone({ iv: 'i' }), 'POST /user/bind/wxphone', { iv: 'i' }],
    [() => user.bindPhone('a/b'), 'POST /user/bind/phone/a%2Fb'],
    [() => user.bindAdmin(5, { a: 1 }), 'GET /user/bind/account/5?a=1'],
    [() => user.friendAttention(5), 'GET /user/friend/attention/5'],
    [() => user.friendDelete(5), 'GET /user/friend/delete/5'],
    [() => user.fansDelete(5), 'GET /user/friend/fans-delete/5'],
    [() => user.friendList(), 'GET /user/friend/list'],
    [() => user.fansList(), 'GET /user/friend/fans'],
    [() => user.currency(), 'GET /user/currency'],
    [
      () => user.message(-1, 3, 4, 2, 9),
      'GET /user/message/list?type=-1&userId=3&operateId=4&pageIndex=2&pageSize=9',
    ],
    [() => user.saveFirstName('陈'), 'GET /user/first-name?firstName=陈'],
    [() => user.firstNameCount(), 'GET /user/first-name/count'],
    [() => user.updatePhoto('u'), 'POST /user/update/photo', { id: 0, url: 'u' }],
    [() => user.isPublishLock(5), 'GET /user/is-publish-lock/5'],
    [() => user.userAndMemberDetails(5, 6), 'GET /user/detail/user-and-member?projectId=5&userId=6'],
    [() => user.userAndMemberDetails(5, null, 7), 'GET /user/detail/user-and-member?projectId=5&memberId=7'],
    [() => user.userOrMemberDetail(6, 7), 'GET /user/detail/user-or-member?userId=6&memberId=7'],
    [() => user.detail(5), 'GET /user/detail?id=5'],
    [() => user.detailSave(some({ id: 5, address: '' })), 'POST /user/detail/save', { id: 5, address: '' }],
    [() => user.setDefaultPage(0), 'POST /user/default-page/0'],
  ]),
  ...rows('user2', [[() => user2.getBaseInfo(), 'GET /user/baseInfo']]),
  ...rows('userAvatar', [
    [() => userAvatar.getList(), 'GET /userAvatar/list'],
    [() => userAvatar.dressUp(5), 'GET /userAvatar/dressUp/5'],
    [() => userAvatar.dressDown(), 'GET /userAvatar/dressDown'],
    [() => userAvatar.update({ photo: 'p' }), 'POST /userAvatar/updateAvatar', { photo: 'p' }],
  ]),
  ...rows('userAvatarBox', [
    [() => userAvatarBox.getList(), 'GET /userAvatarBox/list'],
    [
      () => userAvatarBox.createOrder({ avatarId: 5, payType: 1, returnUrl: '/a', couponId: null }),
      'POST /userAvatarBox/createOrder',
      { avatarId: 5, payType: 1, returnUrl: '/a' },
    ],
    [() => userAvatarBox.confirmOrder('T5'), 'POST /userAvatarBox/confirmOrder', { outTradeNo: 'T5' }],
  ]),
  ...rows('userGrowLevel', [[() => userGrowLevel.getList(), 'GET /userGrowLevel/list']]),

  ...rows('chat', [
    [() => chat.getConversations(), 'GET /chat/conversations'],
    [() => chat.getConversation(5), 'GET /chat/conversation?id=5'],
    [() => chat.readMessage(5), 'GET /chat/readMessage?id=5'],
    [() => chat.unReadCount(), 'GET /chat/unReadCount'],
  ]),
  ...rows(
    'question',
    [
      [() => question.getList(), 'GET /question/list?refresh=false'],
      [() => question.getList(true), 'GET /question/list?refresh=true'],
      [() => question.questionSearch('怎么&改'), 'GET /question/search?kw=怎么%26改'],
      [
        () => question.setQuestionGoodOrSad({ id: 5, type: 1 }),
        'POST /question/setQuestionGoodOrSad',
        { id: 5, type: 1 },
      ],
    ],
    signedOut,
  ),
  ...rows('question', [
    [() => question.feedbackTypeList(), 'GET /feedbackType/list'],
    [() => question.questionFeedbackAdd(some({ type: 5 })), 'POST /feedback/add', { type: 5 }],
  ]),
  ...rows('feedback', [[() => api.feedback.add(some({ name: 'n' })), 'POST /feedback/add', { name: 'n' }]]),
  ...rows('report', [
    [() => api.report.add(some({ userId: 2, toUserId: 3 })), 'POST /report/add', { userId: 2, toUserId: 3 }],
  ]),
  ...rows('article', [
    [() => api.article.getDownloadExplain('红包规则条款'), 'GET /article/content?type=红包规则条款'],
  ]),
  ...rows('tencent', [[() => api.tencent.report('c'), 'GET /tencent/report?clickId=c']]),
  ...rows('log', [[() => api.log.list({ a: 1 }), 'POST /log/list', { a: 1 }]]),
  ...rows('agent', [
    [() => agent.teams(page), 'GET /agent/members?pageIndex=2&pageSize=9'],
    [() => agent.images.remove(5), 'GET /agent/images/delete/5'],
  ]),

  ...rows('payment', [
    [() => payment.undone(3), 'GET /payment/undone?payType=3'],
    [() => payment.undone(3, 'T5'), 'GET /payment/undone?payType=3&outTradeNo=T5'],
    [
      () => payment.confirm('T5', { state: 1 }),
      'POST /payment/confirm',
      { outTradeNo: 'T5', resultData: { state: 1 } },
    ],
  ]),
  ...rows('coupon', [
    [
      () => coupon.list({ ...page, status: 0, mode: null }),
      'GET /coupon/list?status=0&pageIndex=2&pageSize=9',
    ],
    [() => coupon.get(1, 30), 'GET /coupon/get?mode=1&amount=30'],
    [() => coupon.receive({ issueMode: 0, code: 'c' }), 'POST /coupon/receive', { issueMode: 0, code: 'c' }],
    [() => coupon.product(5), 'GET /coupon/product/5'],
    [
      () => coupon.issue.list({ platform: 'App-android', ...page }),
      'GET /coupon/issue/list?platform=App-android&pageIndex=2&pageSize=9',
    ],
    [() => coupon.issue.wx(5), 'GET /coupon/issue/wx/5'],
  ]),
  ...rows('charge', [
    [() => charge.list(), 'GET /charge/list'],
    [
      () => charge.payment({ id: 5, payType: 1, returnUrl: '/a?b=1', couponId: null }),
      'GET /charge/payment?id=5&payType=1&returnUrl=%2Fa%3Fb%3D1',
    ],
    [() => charge.confirm('T5', null), 'POST /charge/confirm', { outTradeNo: 'T5' }],
    [() => charge.rechargeConfirm('T5'), 'GET /charge/rechargeConfirm?orderCode=T5'],
  ]),
  ...rows('coin', [[() => coin.memberCoinLog(page), 'GET /clanBalance/log?pageIndex=2&pageSize=9']]),
  ...rows('point', [
    [() => point.getList(), 'GET /pointProduct/list'],
    [() => point.memberPointLog(page), 'GET /memberPoint/log?pageIndex=2&pageSize=9'],
    [() => point.changeCredit(5), 'GET /pointProduct/changeCredit/5'],
  ]),
  ...rows('signIn', [
    [() => signIn.getSignInLog(), 'GET /signIn/log'],
    [() => signIn.signIn(), 'GET /signIn'],
  ]),
  ...rows('task', [
    [() => task.getList(0), 'GET /task/list/0'],
    [() => task.drawTaskReward(5), 'GET /task/drawTaskReward/5'],
    [() => task.execute(0), 'GET /task/execute/0'],
    [() => task.describe(2), 'GET /task/describe/2'],
  ]),
  ...rows('hongbao', [
    [
      () => hongbao.receive({ ...page, expired: true }),
      'GET /hongbao/receive?expired=true&pageIndex=2&pageSize=9',
    ],
    [() => hongbao.exchange('a b/c'), 'POST /hongbao/exchange/a%20b%2Fc'],
  ]),
  ...rows('withdraw', [[() => withdraw.list('2026-01'), 'GET /withdraw/list/month?month=2026-01']]),
  ...rows('address', [
    [() => address.save(some({ id: 0, isDefault: 0 })), 'POST /address/save', { id: 0, isDefault: 0 }],
    [() => address.setDefault(5), 'GET /address/default/5'],
    [() => address.del(5), 'GET /address/delete/5'],
    [() => address.get(5), 'GET /address/get/5'],
    [() => address.getDefault(), 'GET /address/get/default'],
    [() => address.list(), 'GET /address/list'],
  ]),
  ...rows('orderCenter', [
    [
      () => orderCenter.getList({ ...page, typeList: [1, 3] }),
      'GET /orderCenter/list?typeList=1&typeList=3&pageIndex=2&pageSize=9',
    ],
    [
      () => orderCenter.getList({ ...page, typeList: null, orderListType: 3, payStatus: '待支付' }),
      'GET /orderCenter/list?orderListType=3&payStatus=待支付&pageIndex=2&pageSize=9',
    ],
    [() => orderCenter.getExpressInfo(5), 'GET /mallOrder/getExpressInfo/5'],
  ]),

  ...rows('content', [
    [() => content.add(some({ id: 0, projectId: null })), 'POST /content/add', { id: 0 }],
    [
      () => content.list({ ...page, type: 7, publishType: null, firstName: '' }),
      'GET /content/v2/list?type=7&firstName=&pageIndex=2&pageSize=9',
    ],
    [() => content.get(5), 'GET /content/5'],
    [() => content.getEdit(5), 'GET /content/get/5'],
    [() => content.draft(1), 'GET /content/draft?contentType=1'],
    [() => content.del(5), 'GET /content/del/5'],
    [() => content.like(5), 'GET /content/like/5'],
    [
      () => content.reply(some({ contentId: 5, parentId: 0 })),
      'POST /content/reply',
      { contentId: 5, parentId: 0 },
    ],
    [() => content.delReply(5), 'GET /content/reply/del/5'],
    [() => content.follow(5), 'GET /content/follow/5'],
    [() => content.addBlackList(5), 'GET /content/blacklist/add/5'],
    [() => content.getReplyList(some({ contentId: 5 })), 'GET /content/reply/list?contentId=5'],
    [() => content.replyLike(5), 'GET /content/reply/like/5'],
    [
      () => content.donationList({ id: 5, type: 0, ...page }),
      'GET /content/donation/list?id=5&type=0&pageIndex=2&pageSize=9',
    ],
    [() => content.getDonation(5), 'GET /content/donation/5'],
    [() => content.share(5), 'GET /content/share/5'],
    [() => content.tagList(), 'GET /content/tag/list?pageIndex=1&pageSize=9999&orderBy=Sort&order=ascending'],
    [() => content.top(5), 'POST /content/top/5'],
  ]),
  ...rows(
    'find',
    [
      [
        () => find.list({ ...page, type: 'image', topId: 5, isDetail: true }),
        'GET /find/list?type=image&topId=5&isDetail=true&pageIndex=2&pageSize=9',
      ],
      [() => find.get(5), 'GET /find/get/5'],
      [() => find.order.list(page), 'GET /find/order/list?pageIndex=2&pageSize=9'],
      [() => find.order.edit(some({ name: '陈' })), 'POST /find/order/edit', { name: '陈' }],
    ],
    signedOut,
  ),
  ...rows('find', [
    [() => find.collectList(page), 'GET /find/collectList?pageIndex=2&pageSize=9'],
    [() => find.like(5), 'POST /find/like/5'],
    [() => find.collect(5), 'POST /find/collect/5'],
    [() => find.share(5), 'POST /find/share/5'],
    [() => find.v2.list(page), 'GET /find/v2/list?pageIndex=2&pageSize=9'],
  ]),
  ...rows('findComment', [[() => findComment.getList(5), 'GET /findComment/comments/5']], signedOut),
  ...rows('findComment', [
    [
      () => findComment.add({ findId: 5, content: '好', parentId: null }),
      'POST /findComment/add',
      { findId: 5, content: '好' },
    ],
    [
      () => findComment.like({ commentId: 5, type: 0 }),
      'POST /findComment/addLike',
      { commentId: 5, type: 0 },
    ],
  ]),

  ...rows(
    'seekRoot',
    [
      [() => seekRoot.get(5), 'GET /seek-root/get/5'],
      [
        () => seekRoot.list(null, null, null, 2, 9),
        'GET /seek-root/list?userId=&firstName=&sort=0&pageIndex=2&pageSize=9',
      ],
      [
        () => seekRoot.replyList(5, null, null, null, 2, 9),
        'GET /seek-root/reply-list?seekRootId=5&userId=&parentId=&sort=0&pageIndex=2&pageSize=9',
      ],
      [
        () => seekRoot.replyList(5, 6, 7, 1, 2, 9),
        'GET /seek-root/reply-list?seekRootId=5&userId=6&parentId=7&sort=1&pageIndex=2&pageSize=9',
      ],
      [() => seekRoot.getList({ ...page, kw: '' }), 'GET /seekRoot/list?kw=&pageIndex=2&pageSize=9'],
      [() => seekRoot.getHotFamilyName(page), 'GET /osgBook/getHotFamilyName?pageIndex=2&pageSize=9'],
    ],
    signedOut,
  ),
  ...rows('seekRoot', [
    [() => seekRoot.add(some({ type: 0, hall: null })), 'POST /seek-root/add', { type: 0 }],
    [
      () => seekRoot.reply({ seekRootId: 5, parentId: null, content: '好' }),
      'POST /seek-root/reply',
      { seekRootId: 5, content: '好' },
    ],
    [() => seekRoot.like(5, false), 'GET /seek-root/like?id=5&value=false'],
    [() => seekRoot.replyLike(5, true), 'GET /seek-root/reply-like?id=5&value=true'],
    [() => seekRoot.share(5), 'POST /seek-root/share/5'],
    [() => seekRoot.del(5), 'POST /seek-root/delete/5'],
    [() => seekRoot.replyDelete(5), 'POST /seek-root/reply-delete/5'],
    [() => seekRoot.block({ seekRootId: null, shieldId: 5 }), 'GET /seek-root/block?shieldId=5'],
    [() => seekRoot.getSeekRootInfo(), 'GET /seekRoot/info'],
    [() => seekRoot.getMySeekRoot(), 'GET /seekRoot/my'],
    [() => seekRoot.osgCollect(5), 'POST /osgCollect/collectOrCancel?id=5'],
    [() => seekRoot.getOsgDetail(5), 'GET /osgBook/detail/5'],
    [() => seekRoot.getOsgBookPreviewList(5, page), 'GET /osgBook/previewList/5?pageIndex=2&pageSize=9'],
    [() => seekRoot.getOsgBookHealth(), 'GET /osgBook/health'],
    [() => seekRoot.getOsgBookNotice(), 'GET /osgBook/osgNotice'],
    [() => seekRoot.getReadInfo(5), 'GET /osgBook/getReadInfo?id=5'],
    [() => seekRoot.getOsgOrderDetail(5), 'GET /osgOrder/detail/5'],
    [() => seekRoot.getOsgBookMyList(page), 'GET /osgBook/myList?pageIndex=2&pageSize=9'],
    [() => seekRoot.getOsgBookReadList(page), 'GET /osgBook/readList?pageIndex=2&pageSize=9'],
  ]),
  ...rows(
    'osg',
    [
      [
        () => osg.GetList({ ...page, firstName: '陈' }),
        'GET /osg/list?isRecommend=false&firstName=陈&pageIndex=2&pageSize=9',
      ],
      [() => osg.GetList(page, true), 'GET /osg/list?isRecommend=true&pageIndex=2&pageSize=9'],
    ],
    signedOut,
  ),
  ...rows('osg', [
    [() => osg.detail(5), 'GET /osg/detail/5'],
    [
      () => osg.payment(some({ osgClanId: 5, orderId: 0 })),
      'POST /osg/payment/wx',
      { osgClanId: 5, orderId: 0 },
    ],
    [() => osg.confirm('T5'), 'POST /osg/payment/wx/confirm', { outTradeNo: 'T5' }],
    [() => osg.cancelOrder(5), 'GET /osg/order/cancel/5'],
    [() => osg.delOrder(5), 'GET /osg/order/delete/5'],
  ]),
] satisfies CallRow[]
