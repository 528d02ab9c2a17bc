import type { Replies } from '@/api/memberCenter/userAvatar'
import { DressType, type DressItem } from '@/types/user'
import { CouponMode } from '@/types/wallet'
import { accounts, type Account, type DressKind } from '../../base/accounts'
import { forUsers, ok, refuse, type Call, type Operations } from '../../base/operations'
import { createOrder, forPayers, onSettled } from '../../base/payment'
import { sentFile } from '../../base/uploads'
import { levelOf } from './userGrowLevel'

type Offer = Omit<DressItem, 'own' | 'isDressUp'>

/** Free ones first, then those for higher levels, then the ones that cost something. */
function offers(names: string[], picture: (n: number) => string): Offer[] {
  return names.map((name, i) => {
    const type = i < 2 ? DressType.free : i < 5 ? DressType.level : DressType.sold
    return {
      id: i + 1,
      name,
      img: picture(i + 1),
      type,
      price: type === DressType.sold ? i * 2 - 4 : 0,
      levelId: type === DressType.level ? i : null,
    }
  })
}

const all: Record<DressKind, Offer[]> = {
  userAvatar: offers(
    ['青竹', '白鹭', '木棉', '远山', '古榕', '瑞鹤', '锦鲤', '牡丹'],
    n => `/images/sample/avatar-${n}.png`,
  ),
  userAvatarBox: offers(
    ['素环', '竹节', '祥云', '回纹', '莲瓣', '金穗', '龙凤', '如意'],
    n => `/images/sample/frame-${n}.png`,
  ),
}
const titles = { userAvatar: '个性头像', userAvatarBox: '个性头像框' }
const couponModes = { userAvatar: CouponMode.avatars, userAvatarBox: CouponMode.frames }

const item = (kind: DressKind, id: number) => all[kind].find(row => row.id === id) ?? refuse('装扮不存在')

/** The picture of the frame that somebody wears; empty for none. */
export const frameOf = ({ dress }: Account) =>
  all.userAvatarBox.find(({ id }) => id === dress.userAvatarBox.worn)?.img ?? ''

function wear(user: Account, kind: DressKind, id: number) {
  user.dress[kind].worn = id
  if (kind === 'userAvatar') user.photo = id ? item(kind, id).img : user.ownPhoto
}

function list(kind: DressKind, { user }: Call): DressItem[] {
  const { owned, worn } = user.dress[kind]
  return all[kind].map(row => ({
    ...row,
    own: owned.includes(row.id) || row.id === worn,
    isDressUp: row.id === worn,
  }))
}

/** Users own what they put on, if it is free or of a level that they have reached. */
function putOn(kind: DressKind, { user, int }: Call) {
  const { id, type, levelId } = item(kind, int('id'))
  const { owned } = user.dress[kind]
  if (type === DressType.sold && !owned.includes(id)) refuse('请先购买')
  if (levelOf(user.growth).currentGrowLevel.level < (levelId ?? 0)) refuse('等级不足')
  if (!owned.includes(id)) owned.push(id)
  wear(user, kind, id)
}

function operationsOf(kind: DressKind): Operations {
  onSettled<number>(kind, (db, order) => {
    const user = db(accounts).get(order.userId)
    if (!user) return
    if (!user.dress[kind].owned.includes(order.data)) user.dress[kind].owned.push(order.data)
    wear(user, kind, order.data)
  })
  return {
    [`GET /${kind}/list`]: forPayers(call => ok(list(kind, call))),
    [`GET /${kind}/dressUp/:id`]: forUsers(call => {
      putOn(kind, call)
      return ok()
    }),
    [`GET /${kind}/dressDown`]: forUsers(({ user }) => {
      wear(user, kind, 0)
      return ok()
    }),
    [`POST /${kind}/createOrder`]: forUsers(call => {
      const { id, name, type, price } = item(kind, call.int('avatarId'))
      if (type !== DressType.sold || call.user.dress[kind].owned.includes(id)) refuse('无需购买')
      return ok(
        createOrder(call, {
          kind,
          amount: price * 100,
          title: `${titles[kind]}：${name}`,
          payType: call.int('payType'),
          data: id,
          once: `${call.user.id}-${id}`,
          couponMode: couponModes[kind],
        }),
      )
    }),
  }
}

export default {
  ...operationsOf('userAvatar'),
  ...operationsOf('userAvatarBox'),
  // The user's own picture; it is shown once the avatar is taken off.
  'POST /userAvatar/updateAvatar': forUsers(call => {
    const { user, text } = call
    const photo = sentFile(call, text('photo'))
    if (!photo.startsWith('/uploads/')) refuse('图片地址无效')
    user.ownPhoto = photo
    if (!user.dress.userAvatar.worn) user.photo = user.ownPhoto
    return ok()
  }),
} satisfies Operations<Replies>
