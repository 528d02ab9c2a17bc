import type { Replies } from '@/api/mall'
import type { ProductReview } from '@/types/mall'
import { faceOf } from '../../base/accounts'
import { forgetWithAccount } from '../../base/closing'
import { forUsers, needVoice, ok, paged, refuse, type Operations } from '../../base/operations'
import { table, type Row } from '../../base/records'
import { day, stamp } from '../../base/time'
import { sentPictures } from '../../base/uploads'
import { goods } from '../../sample/goods'
import { shopOrders } from './records'
import { general, ofGenealogy, reviewers } from './sayings'

interface Review extends Omit<ProductReview, 'nickName' | 'photo'>, Row {
  goodId: number
  /** The account that tells the name and the picture. Samples have their own. */
  userId?: number
  nickName?: string
  photo?: string
}

const reviews = table<Review>('goodReviews', () =>
  goods
    .flatMap(({ id: goodId }) =>
      goodId === 1
        ? ofGenealogy.map(saying => ({ goodId, saying }))
        : general
            .filter((_, i) => (i * 3 + goodId) % general.length < 2 + (goodId % 3))
            .map(saying => ({ goodId, saying })),
    )
    .map(({ goodId, saying: [score, content, ...pictures] }, i) => {
      const [nickName, portrait] = reviewers[(i * 5 + goodId) % reviewers.length]!
      return {
        id: i + 1,
        goodId,
        score,
        content,
        nickName,
        photo: `/images/sample/portrait-${portrait}.png`,
        createTime: `${day(-2 - ((i * 11) % 190))} ${10 + (i % 11)}:${10 + (i % 47)}:00`,
        imgs: pictures.map(name => ({ path: `/images/sample/goods-${name}.png` })),
      }
    }),
)
forgetWithAccount(({ db, user }) => db(reviews).remove(({ userId }) => userId === user.id))

const MOST_LETTERS = 1000

/** 1 good, 2 middle, 3 bad. */
const kindOf = ({ score }: Review) => (score > 3 ? 1 : score === 3 ? 2 : 3)

export default {
  'GET /productComment/list/:productId': call => {
    const type = call.int('type')
    const found = call
      .db(reviews)
      .where(review => review.goodId === call.int('productId') && (!type || kindOf(review) === type))
      .sort((a, b) => b.createTime.localeCompare(a.createTime))
    return paged(call, found, ({ goodId: _, id: __, userId, nickName = '', photo = '', ...review }) => ({
      ...review,
      ...(userId ? faceOf(call.db, userId) : { nickName, photo }),
    }))
  },
  'GET /productComment/stat/:productId': ({ db, int }) => {
    const count = (kind: number) =>
      db(reviews).where(review => review.goodId === int('productId') && kindOf(review) === kind).length
    return ok({ postitive: count(1), middle: count(2), negative: count(3) })
  },
  'POST /productComment/add': forUsers(call => {
    const { db, user, input, int, limited } = call
    needVoice(call)
    const order = db(shopOrders).find(
      ({ userId, items }) => userId === user.id && items.some(({ id }) => id === int('orderItemId')),
    )
    const item = order?.items.find(({ id }) => id === int('orderItemId')) ?? refuse('订单商品不存在')
    if (order?.state !== 'received') refuse('收货后才能评价')
    if (item.isReviewed) refuse('您已经评价过这件商品')
    const score = int('score')
    if (score < 1 || score > 5) refuse('请选择综合服务')
    const content = limited('content', MOST_LETTERS) || refuse('请输入您的评价内容')
    const imgs = sentPictures(call, input.imgs)
    item.isReviewed = true
    db(reviews).add({
      goodId: item.goodId,
      score,
      content,
      userId: user.id,
      createTime: stamp(),
      imgs,
    })
    return ok()
  }),
} satisfies Operations<Replies>
