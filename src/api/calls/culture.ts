/*
 * Expects the requests of surnames, memorial offerings, halls and their tablets, the shop, e-books
 * and naming. The constants below supply shared queries, bodies and options, and the rows spread
 * or pass them into the calls. A module is split into several `rows` groups wherever its calls
 * carry different options, since a group has one set of options for all its entries. What comes
 * out is one flat list, which api.test.ts joins with the other tables and runs row by row.
 * `BuildConfig` serves a single row, the shop contact, whose address is absolute.
 */
import { api } from '@/api'
import { BuildConfig } from '@/config'
import { rows, some, type CallRow } from './row'

/**
 * Similar names lead to different routes, so go by the path and not by the method name.
 * `surname.content.get(5)` puts the id in the path, /surname/v3/content/get/5, while
 * `surname.content.search(5, 7)` goes to /surname/v3/content/get with surnameId and type as the
 * query. `surname.get` uses v2 and `surname.getV3` uses v3. `surname.news` goes to /gw-news,
 * outside /surname. `named.getCity(0, 1)` goes to /city/city-list, and its pid=0 must be sent, not
 * taken for a missing value. `surname.check()` and `guide()` without a name have no query at all,
 * and `edition(null, 5)` keeps only id=5.
 */
const { surname, sacrifice, vrSacrifice, hall, mall, book, named } = api
/**
 * 2 and 9 differ from the defaults that the API modules fill in, so an argument that is ignored
 * shows up. `hall.list()` falls back to pageIndex=1&pageSize=10, and `hall.list(5, '陈', 2, 9)`
 * must replace both. Zero counts as missing in `hall.favoriteList('', 0, 0)`, which also gives 1
 * and 10 and drops the empty key, and in `hall.tablet.list(5, 0, 0)`, where the page becomes 1 but
 * type stays 0. `hall.tablet.delpage(5)` differs: it defaults to pageIndex=0. `hall.list()` still
 * sends an empty name=, so the empty string has no single rule across these methods.
 */
const page = { pageIndex: 2, pageSize: 9 }
/**
 * Query shared by the article, album and video lists under `sacrifice.lifetime`, whose paths
 * differ only in that one word. With `page` spread in, each expects
 * type=2&targetId=5&pageIndex=2&pageSize=9. The addresses are written out by hand, so a change to
 * `page` or to this object must be repeated in them. Next to the lists, `article.get(5)`,
 * `album.get(5)` and `video.get(5)` take the id in the path, and `lifetime.member(5)` sends it as
 * memberId=5 in the query. `lifetime.get` takes an object instead, so its caller picks the key,
 * here tombId.
 */
const media = { type: 2, targetId: 5, ...page }
/**
 * `as const` keeps payType as the literal 1 instead of widening it to number, which lets it fit a
 * parameter that accepts only certain numbers. The object is spread into both the call and the
 * expected body of `sacrifice.pool.payment` and `book.order.create`, so those rows assert that the
 * fields pass through unchanged. returnUrl contains ? and = and must arrive as it is, because a
 * body is not part of the address. Confirming differs by module:
 * `sacrifice.pool.paymentConfirm('T5')` posts outTradeNo, while `vrSacrifice.payConfirm('T5')` is
 * a GET with orderCode and `mall.order.confirm` a GET with code.
 */
const payment = { payType: 1, returnUrl: '/a?b=1' } as const
/**
 * Expected options of the shop's browsing calls: catalogue, products, buy logs and reading
 * comments. Collecting, the cart, orders and writing a comment are in the next `mall` group, which
 * expects no options, so adding `auth: false` to one of them fails its row.
 * `mall.product.getContact()` stands apart: the test takes an address as it is unless it starts
 * with a slash, so a row written '/config/app/mall-contact.json' would get /app/api put in front
 * and not match. `getProductCommentList(5)` shows that the filter is optional: the product id is
 * in the path, and type and paging follow only when given.
 */
const signedOut = { auth: false }
/**
 * First argument of `hall.listIn`, `getIn` and `saveIn` and of `sacrifice.list.family` and
 * `ranks`, expected back as the request options. `hall.getIn(family, 5)` and `hall.get(5)`
 * therefore request the same /hall/get/5, and only the options separate them. In
 * `sacrifice.list.family` the query has a clanId of its own, sent as an empty clanId= while the
 * options carry 8, so the two must not be merged. The null generation disappears there, but the
 * empty key stays. `ranks(family, 'popularity', '')` puts its second argument in the path and adds
 * pageSize=50 by itself.
 */
const family = { projectId: 5, clanId: 8 }

/**
 * A list body such as [5, 6] is compared as an array, in order, while an object body first loses
 * its null fields. So `sacrifice.custom.edit` expects { id: 0, isRemind: false } without memberId,
 * and the empty imgs of `productCommentAdd` must be kept. `book.shelf.batchDelete('5,6')` takes a
 * string whose comma must reach the path unescaped, since `URL` doesn't turn %2C back into a
 * comma. In `surname.firstName('陈/?')` the slash and question mark are escaped, or the path would
 * split and a query would begin. `book.history` must set both `quiet` and `keepalive`; one alone
 * fails.
 */
export default [
  ...rows('surname', [[() => surname.groupList('', true), 'GET /surname/v2/group-list?name=&all=true']], {
    loading: false,
  }),
  ...rows('surname', [
    [() => surname.list({ name: '陈', ...page }), 'GET /surname/v2/list?name=陈&pageIndex=2&pageSize=9'],
    [() => surname.rankList(10), 'GET /surname/v2/rank-list?top=10'],
    [() => surname.get('陈', 5), 'GET /surname/v2/get?firstName=陈&id=5'],
    [() => surname.edition(null, 5), 'GET /surname/v2/edition?id=5'],
    [() => surname.getV3('陈'), 'GET /surname/v3/get?firstName=陈'],
    [() => surname.info(5), 'GET /surname/v3/info/5'],
    [() => surname.product(5), 'GET /surname/v3/product/5'],
    [() => surname.check(), 'GET /surname/v3/check'],
    [() => surname.check('陈'), 'GET /surname/v3/check?firstName=陈'],
    [() => surname.guide(), 'GET /surname/v3/guide'],
    [() => surname.guide('陈'), 'GET /surname/v3/guide?firstName=陈'],
    [() => surname.firstName('陈/?'), 'POST /surname/v3/first-name/陈%2F%3F'],
    [
      () => surname.article.ancestorList(page),
      'GET /surname/v2/article/ancestor-list?pageIndex=2&pageSize=9',
    ],
    [() => surname.article.get(5, 7), 'GET /surname/v2/article/get?surnameId=5&type=7'],
    [() => surname.celebrity.list(5), 'GET /surname/v2/celebrity/list?surnameId=5'],
    [() => surname.celebrity.recommend(5), 'GET /surname/v2/celebrity/recommend-list?surnameId=5'],
    [() => surname.celebrity.get(5), 'GET /surname/v2/celebrity/get/5'],
    [() => surname.hall.list(5), 'GET /surname/v2/hall/list?surnameId=5'],
    [() => surname.hall.recommend(5), 'GET /surname/v2/hall/recommend-list?surnameId=5'],
    [() => surname.hall.get(5), 'GET /surname/v2/hall/get/5'],
    [() => surname.news.tagList(), 'GET /gw-news/tag/list'],
    [() => surname.news.typeList(), 'GET /gw-news/type/list'],
    [() => surname.news.list({ tabId: null, ...page }), 'GET /gw-news/list?pageIndex=2&pageSize=9'],
    [() => surname.news.get(5), 'GET /gw-news/get/5'],
    [
      () => surname.content.list({ surnameId: 5, type: 3, query: '', ...page }),
      'GET /surname/v3/content/list?surnameId=5&type=3&query=&pageIndex=2&pageSize=9',
    ],
    [() => surname.content.hotList(5), 'GET /surname/v3/content/hot-list/5'],
    [() => surname.content.init(5), 'GET /surname/v3/content/get-init/5'],
    [() => surname.content.get(5), 'GET /surname/v3/content/get/5'],
    [() => surname.content.search(5, 7), 'GET /surname/v3/content/get?surnameId=5&type=7'],
    [() => surname.content.like(5), 'POST /surname/v3/content/like/5'],
    [() => surname.content.share(5), 'POST /surname/v3/content/share/5'],
    [() => surname.content.history(5), 'POST /surname/v3/content/history/5'],
    [() => surname.content.single(5, 1), 'GET /surname/v3/content/single/get?surnameId=5&type=1'],
    [
      () => surname.content.commentList({ contentId: 5, ...page }),
      'GET /surname/v3/content/comment/list?contentId=5&pageIndex=2&pageSize=9',
    ],
    [() => surname.content.commentGet(5), 'GET /surname/v3/content/comment/get/5'],
    [
      () => surname.content.commentAdd({ contentId: 5, details: '好', parentId: null }),
      'POST /surname/v3/content/comment/add',
      { contentId: 5, details: '好' },
    ],
    [() => surname.content.commentLike(5), 'POST /surname/v3/content/comment/like/5'],
    [() => surname.content.commentDislike(5), 'POST /surname/v3/content/comment/dislike/5'],
    [() => surname.content.commentDelete(5), 'POST /surname/v3/content/comment/delete/5'],
    [() => surname.member.info(5), 'GET /surname/v3/member/info/5'],
    [() => surname.member.special(5), 'GET /surname/v3/member/special/5'],
    [() => surname.member.treeHome(5), 'GET /surname/v3/member/tree/home/5'],
    [
      () => surname.member.treeList({ memberId: 5, location: 'top', rankingType: 1 }),
      'GET /surname/v3/member/tree/list?memberId=5&location=top&rankingType=1',
    ],
    [() => surname.member.details(5), 'GET /surname/v3/member/details/5'],
  ]),

  ...rows('sacrifice', [
    [() => sacrifice.total(), 'GET /sacrifice/total'],
    [() => sacrifice.redirect(5, 6), 'GET /sacrifice/redirect?id=5&memberId=6'],
    [() => sacrifice.get(5, 6), 'GET /sacrifice/get?id=5&memberId=6&tomb=false'],
    [() => sacrifice.get(null, 6, true), 'GET /sacrifice/get?memberId=6&tomb=true'],
    [() => sacrifice.favorite({ tombId: 5 }), 'POST /sacrifice/favorite', { tombId: 5 }],
    [() => sacrifice.list.all(page), 'GET /sacrifice/list/all?pageIndex=2&pageSize=9'],
    [() => sacrifice.list.project(page), 'GET /sacrifice/list/project?pageIndex=2&pageSize=9'],
    [() => sacrifice.list.type(page), 'GET /sacrifice/list/type?pageIndex=2&pageSize=9'],
    [() => sacrifice.list.favorite(page), 'GET /sacrifice/list/favorite?pageIndex=2&pageSize=9'],
    [() => sacrifice.ranking.popularity(page), 'GET /sacrifice/ranking/popularity?pageIndex=2&pageSize=9'],
    [() => sacrifice.ranking.filialPiety(page), 'GET /sacrifice/ranking/filialPiety?pageIndex=2&pageSize=9'],
    [
      () => sacrifice.custom.list({ key: '', userId: 6, ...page }),
      'GET /sacrifice/custom/list?key=&userId=6&pageIndex=2&pageSize=9',
    ],
    [() => sacrifice.custom.get(5), 'GET /sacrifice/custom/get/5'],
    [
      () => sacrifice.custom.edit(some({ id: 0, memberId: null, isRemind: false })),
      'POST /sacrifice/custom/add-or-edit',
      { id: 0, isRemind: false },
    ],
    [() => sacrifice.custom.delete(5), 'POST /sacrifice/custom/delete/5'],
    [
      () => sacrifice.message.list({ hallId: 5, tombId: null, ...page }),
      'GET /sacrifice/message/list?hallId=5&pageIndex=2&pageSize=9',
    ],
    [
      () => sacrifice.message.add({ sacrificeId: 5, content: '安息' }),
      'POST /sacrifice/message/add',
      { sacrificeId: 5, content: '安息' },
    ],
    [() => sacrifice.message.delete(5), 'POST /sacrifice/message/delete/5'],
    [() => sacrifice.item.categories('宗祠'), 'GET /sacrifice/item/categories?display=宗祠'],
    [
      () => sacrifice.item.list({ categoryId: 5, display: '祭祀' }),
      'GET /sacrifice/item/list?categoryId=5&display=祭祀',
    ],
    [() => sacrifice.pool.desk({ hallId: 5 }), 'GET /sacrifice/pool/list/desk?hallId=5'],
    [
      () => sacrifice.pool.list({ tombId: 5, itemId: 6, ...page }),
      'GET /sacrifice/pool/list?tombId=5&itemId=6&pageIndex=2&pageSize=9',
    ],
    [
      () => sacrifice.pool.payment({ itemId: 6, count: 2, tombId: 5, ...payment }),
      'POST /sacrifice/pool/payment',
      { itemId: 6, count: 2, tombId: 5, ...payment },
    ],
    [() => sacrifice.pool.paymentConfirm('T5'), 'POST /sacrifice/pool/payment/confirm', { outTradeNo: 'T5' }],
    [() => sacrifice.lifetime.get({ tombId: 5 }), 'GET /sacrifice/lifetime/get?tombId=5'],
    [() => sacrifice.lifetime.member(5), 'GET /sacrifice/lifetime/member/get?memberId=5'],
    [
      () => sacrifice.lifetime.article.list(media),
      'GET /sacrifice/lifetime/article/list?type=2&targetId=5&pageIndex=2&pageSize=9',
    ],
    [() => sacrifice.lifetime.article.get(5), 'GET /sacrifice/lifetime/article/get/5'],
    [
      () => sacrifice.lifetime.album.list(media),
      'GET /sacrifice/lifetime/album/list?type=2&targetId=5&pageIndex=2&pageSize=9',
    ],
    [() => sacrifice.lifetime.album.get(5), 'GET /sacrifice/lifetime/album/get/5'],
    [
      () => sacrifice.lifetime.video.list(media),
      'GET /sacrifice/lifetime/video/list?type=2&targetId=5&pageIndex=2&pageSize=9',
    ],
    [() => sacrifice.lifetime.video.get(5), 'GET /sacrifice/lifetime/video/get/5'],
    [() => sacrifice.music.list('安魂'), 'GET /sacrifice/music/list?key=安魂'],
    [
      () => sacrifice.log.list({ hallId: 5, ...page }),
      'GET /sacrifice/log/list?hallId=5&pageIndex=2&pageSize=9',
    ],
    [
      () => sacrifice.log.history({ type: 1, ...page }),
      'GET /sacrifice/log/list/history?type=1&pageIndex=2&pageSize=9',
    ],
  ]),

  ...rows(
    'sacrifice',
    [
      [
        () =>
          sacrifice.list.family(family, {
            key: '',
            type: 1,
            userId: 6,
            generation: null,
            clanId: '',
            ...page,
          }),
        'GET /sacrifice/list/v2/project?key=&type=1&userId=6&clanId=&pageIndex=2&pageSize=9',
      ],
      [
        () => sacrifice.ranks(family, 'popularity', ''),
        'GET /sacrifice/ranking/v2/popularity?key=&pageSize=50',
      ],
    ],
    family,
  ),
  ...rows(
    'sacrifice',
    [
      [
        () => sacrifice.log.scroll({ hallId: 5, start: 3, end: 0, pageSize: 10 }),
        'GET /sacrifice/log/list/scroll?hallId=5&start=3&end=0&pageSize=10',
      ],
    ],
    { quiet: true },
  ),

  ...rows('vrSacrifice', [
    [() => vrSacrifice.info(5), 'GET /vr/work/5'],
    [() => vrSacrifice.payConfirm('T5'), 'GET /vr/sacrifices/payconfirm?orderCode=T5'],
  ]),

  ...rows(
    'hall',
    [
      [() => hall.listIn(family, page), 'GET /hall/v3/list?name=&isHot=false&pageIndex=2&pageSize=9'],
      [() => hall.getIn(family, 5), 'GET /hall/get/5'],
      [() => hall.saveIn(family, some({ id: 0 })), 'POST /hall/v2/save', { id: 0 }],
    ],
    family,
  ),
  ...rows('hall', [
    [() => hall.favorite(5), 'POST /hall/favorite', { hallId: 5 }],
    [() => hall.list(), 'GET /hall/v2/list?name=&pageIndex=1&pageSize=10'],
    [() => hall.list(5, '陈', 2, 9), 'GET /hall/v2/list?projectId=5&name=陈&pageIndex=2&pageSize=9'],
    [() => hall.favoriteList('', 0, 0), 'GET /hall/favorite/list?pageIndex=1&pageSize=10'],
    [() => hall.favoriteList('陈', 2, 9), 'GET /hall/favorite/list?key=陈&pageIndex=2&pageSize=9'],
    [() => hall.types(), 'GET /hall/typelist'],
    [() => hall.get(5), 'GET /hall/get/5'],
    [() => hall.info(5), 'GET /hall/info/5?isView=false'],
    [() => hall.info(5, true), 'GET /hall/info/5?isView=true'],
    [() => hall.save(some({ id: 0, name: '思源堂' })), 'POST /hall/save', { id: 0, name: '思源堂' }],
    [() => hall.delhall(5), 'POST /hall/delete/5'],
    [() => hall.tablet.list(5, 0, 0), 'GET /hall/tablet/list?hallId=5&type=0&pageIndex=1'],
    [() => hall.tablet.list(5, 2, 3), 'GET /hall/tablet/list?hallId=5&type=2&pageIndex=3'],
    [() => hall.tablet.search(5, '陈明'), 'GET /hall/tablet/search?hallId=5&name=陈明'],
    [
      () => hall.tablet.binding(some({ id: 0, memberId: 6, sort: 7 })),
      'POST /hall/tablet/binding',
      { id: 0, memberId: 6, sort: 7 },
    ],
    [() => hall.tablet.unbundle(5), 'GET /hall/tablet/unbundle?id=5'],
    [() => hall.tablet.delpage(5), 'GET /hall/tablet/delpage?hallId=5&type=0&pageIndex=0'],
    [() => hall.tablet.delpage(5, 2, 3), 'GET /hall/tablet/delpage?hallId=5&type=2&pageIndex=3'],
  ]),

  ...rows(
    'mall',
    [
      [() => mall.productCatalog.getList(), 'GET /productCatalog/list'],
      [() => mall.product.getList('族谱'), 'GET /product/list?query=族谱'],
      [() => mall.product.getDetail(5), 'GET /product/detail/5'],
      [() => mall.product.getSku(5), 'GET /product/sku/5'],
      [() => mall.product.getContact(), `GET ${BuildConfig.baseUrl}/config/app/mall-contact.json`],
      [() => mall.order.getProductBuyLogs(5), 'GET /mallOrder/getProductBuyLogs?productId=5'],
      [() => mall.comment.getProductCommentList(5), 'GET /productComment/list/5'],
      [
        () => mall.comment.getProductCommentList(5, { type: 1, ...page }),
        'GET /productComment/list/5?type=1&pageIndex=2&pageSize=9',
      ],
      [() => mall.comment.getProductCommentStat(5), 'GET /productComment/stat/5'],
    ],
    signedOut,
  ),
  ...rows('mall', [
    [() => mall.productCollect.addOrDelete(5), 'POST /productCollect/add', { productId: 5 }],
    [() => mall.productCollect.getList(), 'GET /productCollect/list'],
    [() => mall.productCollect.delete([5, 6]), 'POST /productCollect/delete', [5, 6]],
    [() => mall.shopCart.add({ skuId: 5, num: 2 }), 'POST /shopCart/add', { skuId: 5, num: 2 }],
    [() => mall.shopCart.delete([5, 6]), 'POST /shopCart/delete', [5, 6]],
    [() => mall.shopCart.getList(), 'GET /shopCart/list'],
    [() => mall.shopCart.changeNum({ id: 5, num: 2 }), 'POST /shopCart/changeNum', { id: 5, num: 2 }],
    [
      () => mall.shopCart.changeShopCart({ id: 5, skuId: 6, num: 2 }),
      'POST /shopCart/changeShopCart',
      { id: 5, skuId: 6, num: 2 },
    ],
    [
      () => mall.shopCart.selectShopCart({ allSelect: true, allSelectStatus: false }),
      'POST /shopCart/selectShopCart',
      { allSelect: true, allSelectStatus: false },
    ],
    [() => mall.shopCart.moveToCollect([5, 6]), 'POST /shopCart/moveToCollect', [5, 6]],
    [() => mall.shopCart.getCartNum(), 'GET /shopCart/getNum'],
    [() => mall.order.checkOutFormCart(), 'GET /mallOrder/checkoutFromCart'],
    [
      () => mall.order.checkOutFormSku({ skuId: 5, num: 2 }),
      'POST /mallOrder/checkoutFromSku',
      { skuId: 5, num: 2 },
    ],
    [
      () => mall.order.create(some({ total: 10, payMethod: 2, couponId: null })),
      'POST /mallOrder/create',
      { total: 10, payMethod: 2 },
    ],
    [() => mall.order.confirm('T5&a'), 'GET /mallOrder/confirm?code=T5%26a'],
    [
      () => mall.order.getList({ payStatus: 1, deliverStatus: 0, pageSize: 99999 }),
      'GET /mallOrder/list?payStatus=1&deliverStatus=0&pageSize=99999',
    ],
    [
      () => mall.order.editAddress(some({ id: 5, distinct: '晋江' })),
      'POST /mallOrder/editAddress',
      { id: 5, distinct: '晋江' },
    ],
    [() => mall.order.cancelOrder(5), 'POST /mallOrder/cancelOrder/5'],
    [() => mall.order.getDetail(5), 'GET /mallOrder/detail/5'],
    [() => mall.order.getDetailByCode('T5'), 'GET /mallOrder/detail?code=T5'],
    [() => mall.order.repay(5), 'GET /mallOrder/repay/5'],
    [() => mall.order.confirmReceipt(5), 'POST /mallOrder/confirmReceipt/5'],
    [
      () => mall.comment.productCommentAdd({ orderItemId: 5, score: 4, content: '好', imgs: [] }),
      'POST /productComment/add',
      { orderItemId: 5, score: 4, content: '好', imgs: [] },
    ],
  ]),

  ...rows('book', [
    [() => book.list({ name: '', ...page }), 'GET /book/v2/list?name=&pageIndex=2&pageSize=9'],
    [() => book.get(5), 'GET /book/v2/get/5'],
    [() => book.share(5), 'POST /book/v2/share/5'],
    [() => book.chapter.list(5), 'GET /book/v2/chapter/list?bookId=5'],
    [() => book.chapter.get(6, 5), 'GET /book/v2/chapter/get?id=6&bookId=5'],
    [() => book.score.add({ bookId: 5, fraction: 4 }), 'POST /book/v2/score/add', { bookId: 5, fraction: 4 }],
    [() => book.shelf.list(), 'GET /book/v2/shelf/list'],
    [() => book.shelf.add(5), 'POST /book/v2/shelf/add', { bookId: 5 }],
    [() => book.shelf.delete(5), 'POST /book/v2/shelf/delete', { bookId: 5 }],
    [() => book.shelf.batchDelete('5,6'), 'POST /book/v2/shelf/batch-delete/5,6'],
    [
      () => book.order.create({ bookId: 5, ...payment }),
      'POST /book/v2/order/create',
      { bookId: 5, ...payment },
    ],
    [() => book.order.confirm({ outTradeNo: 'T5' }), 'POST /book/v2/order/confirm', { outTradeNo: 'T5' }],
  ]),
  ...rows(
    'book',
    [
      [
        () => book.history({ bookId: 5, chapterId: 6, position: 70 }),
        'POST /book/v2/history',
        { bookId: 5, chapterId: 6, position: 70 },
      ],
    ],
    { quiet: true, keepalive: true },
  ),

  ...rows('named', [
    [() => named.message(), 'GET /named/message'],
    [() => named.postTestName(some({ name: '明', sex: 0 })), 'POST /named/score', { name: '明', sex: 0 }],
    [
      () => named.postCalcName(some({ familyName: '陈', ignore: [] })),
      'POST /named',
      { familyName: '陈', ignore: [] },
    ],
    [() => named.getCalcNameDetails(5), 'GET /named/named-record-details?id=5'],
    [() => named.getTestNameLog(page), 'GET /named/score-record?pageIndex=2&pageSize=9'],
    [() => named.getCalcNameLog(page), 'GET /named/named-record?pageIndex=2&pageSize=9'],
    [() => named.getCity(0, 1), 'GET /city/city-list?pid=0&rank=1'],
    [() => named.nameDelete(5), 'POST /named/delete/5'],
    [() => named.createOrder({ id: 5, payType: 1 }), 'POST /named/createOrder', { id: 5, payType: 1 }],
  ]),
] satisfies CallRow[]
